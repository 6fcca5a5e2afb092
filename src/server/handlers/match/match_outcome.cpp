/*
 * Registers a Settle for its match type when a MatchOutcome is constructed, and finds it by that
 * type. The first one for a type stays.
 */
#include "server/handlers/match/match_outcome.h"

#include <map>
#include <utility>

namespace server {

namespace {

std::map<battle::MatchType, MatchOutcome::Settle>& Outcomes() {
    // Made on first use, so constants in other files can register whatever their order of
    // initialization.
    static std::map<battle::MatchType, MatchOutcome::Settle> outcomes;
    return outcomes;
}

}  // namespace

MatchOutcome::MatchOutcome(battle::MatchType matchType, Settle settle) {
    Outcomes().emplace(matchType, std::move(settle));
}

const MatchOutcome::Settle* MatchOutcome::Find(battle::MatchType matchType) {
    const auto outcome = Outcomes().find(matchType);
    return outcome == Outcomes().end() ? nullptr : &outcome->second;
}

}  // namespace server
