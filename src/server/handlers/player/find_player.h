#pragma once

#include <string>

#include "server/document_list.h"

namespace server {

class RouteContext;

// With their names. Those of the house are there, too.
extern const DocumentList playersByLastVisit;

// For whoever keeps the server: the player of this name, or with these characters, which the game shows beside it.
// Refuses when that is nobody, or several.
std::string FindPlayer(RouteContext& context, const std::string& called);
// A line for each player: those characters, when they were here last, and the name.
std::string DescribePlayers(RouteContext& context);

}  // namespace server
