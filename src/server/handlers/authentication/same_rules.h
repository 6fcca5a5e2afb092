#pragma once

#include "metagame/progression/match/metagame_match_builder.h"
#include "server/route.h"

namespace server {

// A copy of the game with other rules would see battles end in another way than the server does, so it is told to
// update. Copies that are too old to name their rules are among them; programs that aren't the game say nothing of
// themselves.
template <class LoginArgs>
void RequireSameRules(const LoginArgs& args) {
    if (args.has_payload() && !metagame::MetagameMatchBuilder::IsSameEngine(args.payload().rules()))
        throw Refusal{"OXI-010", "A copy of the game that has other rules"};
}

}  // namespace server
