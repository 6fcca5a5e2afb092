/*
 * Clears the list of ended seasons of everything but passes. What a season still owes is collected
 * into one letter, which is sent if it holds any reward, and the season is then deleted either
 * way. MailLeftPrizes drives this, with IsOwed deciding whether a pack offer's prizes count and
 * CollectAll draining them.
 */
#include "server/handlers/seasons/left_prizes.h"

#include <algorithm>
#include <stdexcept>
#include <string>
#include <vector>

#include "metagame/economy/seasons/season_kinds.h"
#include "metagame/economy/store/metagame_pack_offer_config.h"
#include "metagame/economy/vip/metagame_vip_config.h"
#include "metagame/social/mailbox/mailbox_entry.h"
#include "protocol/data_season.pb.h"
#include "server/handlers/mailbox/mail.h"
#include "server/handlers/seasons/seasons.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

using metagame::MailboxMessageType;
using metagame::PlayerSeason;
using metagame::Reward;

namespace {

bool IsPass(std::string_view kind) {
    return kind.starts_with(metagame::SeasonKinds::GauntletPass) ||
           kind.starts_with(metagame::SeasonKinds::HeroExpPass);
}

// A pack's first gift leads to its purchase, and goes with the offer. What follows a purchase belongs to it.
bool IsOwed(const PlayerSeason& season) {
    // Seasons that aren't pack offers are owed in full. For a pack the score is read as the number
    // of free steps passed: with a score of 2 and five steps, the first two are searched for a
    // product, and a score beyond the last step is cut to the number of steps.
    if (!metagame::SeasonKinds::IsPackOfferKind(season.Kind)) return true;
    const auto& steps = season.Config.Rewards.BasicRewards.FreeLane.Entries();
    const auto taken = std::min<std::ptrdiff_t>(season.Score, std::ssize(steps));
    return std::any_of(steps.begin(), steps.begin() + taken, [](const auto& step) { return step.HasProduct(); });
}

std::vector<Reward> CollectAll(PlayerSeason& season, std::int32_t vipLevel) {
    std::vector<Reward> all;
    // One round isn't enough, because score gained in it can bring further steps within reach; the
    // loop ends at the first round that yields nothing.
    for (auto rewards = season.CollectRewards(vipLevel); !rewards.empty(); rewards = season.CollectRewards(vipLevel)) {
        for (const Reward& reward : rewards) {
            // Each step of a pack that is taken opens the next.
            const bool isScore = reward.Category == metagame::Categories::Season && reward.Type == season.Kind;
            // Score for this same season is used up here and doesn't go into the letter.
            isScore ? season.AddScore(reward.Amount) : all.push_back(reward);
        }
    }
    return all;
}

std::string GetTitleKey(const RouteContext& context, const std::string& kind) {
    if (metagame::SeasonKinds::IsHeroGrowthBundlesKind(kind)) return "hero_growth_bundles";
    try {
        // A kind that the pack configuration doesn't know ends up in the catch below, so an old
        // season still gets a title and its letter.
        return Config<metagame::MetagamePackOfferConfig>(context).GetPackItemFromSeasonKind(kind).TitleKey;
    } catch (const std::invalid_argument&) {
        return "limited_offers";  // a pack that is no longer made
    }
}

metagame::MailboxEntry WriteTo(const RouteContext& context, const std::string& kind) {
    const bool isRoad = metagame::SeasonKinds::IsKingsRoadKind(kind);
    metagame::MailboxEntry mail =
        WriteMail(context, isRoad ? MailboxMessageType::KingsRoadFinished : MailboxMessageType::Custom);
    if (!isRoad) mail.Metadata = {{"Title", GetTitleKey(context, kind)}, {"Message", "mailbox_offer_over_message"}};
    // Players have paid for what a pack holds, and often for their way along the road.
    mail.UnixExpiresAt = 0;
    return mail;
}

}  // namespace

void MailLeftPrizes(RouteContext& context) {
    const std::int32_t vipLevel = Config<metagame::MetagameVIPConfig>(context).GetVIPLevel(context.Player().vipexp());
    auto& ended = *GetEndedSeasons(context).mutable_seasons();
    // The index moves on past passes alone: deleting an entry brings the next one to the same
    // place.
    for (int i = 0; i < ended.size();) {
        PlayerSeason season(ended[i]);
        if (IsPass(season.Kind)) {
            ++i;
            continue;
        }
        metagame::MailboxEntry mail = WriteTo(context, season.Kind);
        if (IsOwed(season)) mail.Rewards = CollectAll(season, vipLevel);
        if (!mail.Rewards.empty()) SendMail(context, context.PlayerId(), mail);
        ended.DeleteSubrange(i, 1);
    }
}

}  // namespace server
