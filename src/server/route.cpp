/*
 * Maps route names to handlers: AddHandler fills the table as Serve objects are constructed, and
 * FindHandler looks a route up in it.
 */
#include "server/route.h"

#include <map>
#include <stdexcept>
#include <string>

namespace server {
namespace {

std::map<std::string_view, Handler>& Handlers() {
    // Made on first use, so it exists for the first global Serve object, whichever source file is
    // initialized first.
    static std::map<std::string_view, Handler> handlers;
    return handlers;
}

}  // namespace

const Handler* FindHandler(std::string_view route) {
    const auto found = Handlers().find(route);
    return found == Handlers().end() ? nullptr : &found->second;
}

void AddHandler(std::string_view route, Handler handler) {
    if (!Handlers().emplace(route, std::move(handler)).second) {
        throw std::logic_error("Two handlers for " + std::string(route));
    }
}

}  // namespace server
