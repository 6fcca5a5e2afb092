#pragma once

#include "metagame/heroes/summon/summon_result.h"
#include "ui/framework/reply.h"

namespace ui {

// The failure callback of a summon. The server refuses only those whose heroes would find neither a place nor room in
// the mailbox, and the player is told so.
inline metagame::FailureCallback ExplainSummonFailure(const Reply<metagame::SummonResult>& reply) {
    return metagame::Unguarded(
        [unknown = reply.Failure(), full = reply.Failure("mailbox_is_full")](const std::string& code) {
            (code == metagame::Error::Explained ? full : unknown)(code);
        });
}

}  // namespace ui
