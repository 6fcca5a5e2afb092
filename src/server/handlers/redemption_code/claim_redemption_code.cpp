/*
 * Pays out the rewards of a redemption code once per player. FindCode looks the key up in the
 * server's own configuration; the handler then checks that the code exists, has not been claimed
 * and has not expired, in that order, before it notes the key in the player's store record and
 * grants the rewards.
 */
#include <algorithm>
#include <string>
#include <vector>

#include "base/ordered_map.h"
#include "foundation/util/text_case.h"
#include "metagame/economy/rewards/reward.h"
#include "protocol/claim_redemption_code.pb.h"
#include "protocol/routes/redemption_code.h"
#include "server/handlers/economy/grant_rewards.h"
#include "server/own_config.h"
#include "server/records/store.pb.h"
#include "server/route.h"

namespace server {

namespace {

// content/server/redemption_codes.json, by the code, written with or without capitals.
struct RedemptionCodes {
    struct Code {
        std::int64_t UnixExpiresAt = 0;  // 0: never
        std::vector<metagame::Reward> Rewards;
        FIELDS(UnixExpiresAt, Rewards)
    };
    base::OrderedMap<std::string, Code> Codes;
    FIELDS(Codes)
};

// Clients send it in lower case.
const RedemptionCodes::Code* FindCode(const RouteContext& context, const std::string& key) {
    // The configured name is lowered but the key is not, so a key with capitals matches nothing,
    // and a code has just one spelling in the claimed list.
    for (const auto& [name, code] : OwnConfig<RedemptionCodes>(context, "redemption_codes").Codes) {
        if (foundation::ToLower(name) == key) return &code;
    }
    return nullptr;
}

}  // namespace

const Serve<routes::ClaimRedemptionCode> claimRedemptionCode([](RouteContext& context,
                                                                const protos::ClaimRedemptionCodeArgs& args) {
    const RedemptionCodes::Code* code = FindCode(context, args.key());
    Check(code, "error_redemption_code_not_exists");
    auto& claimed = *context.Own<records::StoreMemory>().mutable_claimed_codes();
    Check(std::ranges::find(claimed, args.key()) == claimed.end(), "error_redemption_code_already_claimed");
    // The moment of expiry itself is still in time: with UnixExpiresAt 500, a claim at 500 passes
    // and one at 501 doesn't.
    Check(code->UnixExpiresAt == 0 || context.Now() <= code->UnixExpiresAt, "error_redemption_code_has_expired");
    *claimed.Add() = args.key();
    protos::RewardsResponse answer;
    *answer.mutable_rewards() = GrantRewards(context, code->Rewards);
    return answer;
});

}  // namespace server
