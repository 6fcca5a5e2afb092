#pragma once

#include <string>

namespace ui {

class Guide;
class ITabViewController;

// Sends a player who has come to a tab too early on to another one. `tabName` is the key of that one's name.
void PointAtTab(const ITabViewController& from, const Guide& guide, std::string_view tabName, std::string lockMessage,
                std::string report);

}  // namespace ui
