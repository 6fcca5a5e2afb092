#pragma once

#include <string>
#include <vector>

#include "server/route_context.h"

namespace server {

// Makes an account in the state that content/server/new_account.json describes, and returns its id. With a main account
// it belongs to the same person.
std::string CreateAccount(RouteContext& context, int serverNumber, const std::string& mainId = "");

// The logged-in player's accounts, one on each server; without those that are lost.
std::vector<std::string> AccountsOfPerson(RouteContext& context);

// A new security token for the account, to be put into the answer. Only its hash is kept.
std::string IssueToken(RouteContext& context, const std::string& playerId);
bool TokenOpens(Document& account, const std::string& token);
// The same, without counting as a use of the token.
bool HasToken(Document& account, const std::string& token);

// The newest server that is open to players.
int CurrentServer(const RouteContext& context);

// What the logged-in player's client gets: their state, brought up to date, with what is kept elsewhere.
protos::AuthenticatePayload StateAtLogin(RouteContext& context);

std::string HashOfSecret(const std::string& secret);

}  // namespace server
