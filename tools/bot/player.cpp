#include "player.h"

#include <algorithm>

#include "foundation/time/safe_clock.h"
#include "metagame/economy/seasons/metagame_seasons_cache.h"
#include "metagame/economy/seasons/metagame_seasons_client.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/economy/store/metagame_store_client.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/heroes/deck/metagame_deck_cache.h"
#include "metagame/heroes/summon/metagame_faction_summon_cache.h"
#include "metagame/heroes/summon/metagame_faction_summon_client.h"
#include "metagame/progression/battles.h"
#include "metagame/progression/bounties/metagame_bounty_cache.h"
#include "metagame/progression/bounties/metagame_bounty_client.h"
#include "metagame/progression/gauntlet/metagame_gauntlet_cache.h"
#include "metagame/progression/gauntlet/metagame_gauntlet_client.h"
#include "metagame/progression/match/metagame_match_client.h"
#include "metagame/progression/match/stage_match.h"
#include "metagame/progression/towers/metagame_tower_faction_client.h"
#include "metagame/social/guild/metagame_guild_cache.h"
#include "metagame/social/guild/metagame_guild_client.h"
#include "metagame/social/mailbox/metagame_mailbox_client.h"

namespace bot {

bool Player::HasTeams(battle::MatchType mode, std::int32_t battles) const {
    for (std::int32_t i = 0; i < battles; ++i) {
        const auto heroes = Provider().DeckCache().GetDeckHeroes(mode, i);
        if (std::ranges::none_of(heroes, [](const metagame::HeroPtr& hero) { return hero != nullptr; })) return false;
    }
    return true;
}

void Player::OpenScreens() {
    metagame::MetagameProvider& provider = Provider();
    const auto now = provider.SafeClock().Now();
    if (provider.BountyCache().ShouldRefresh()) provider.BountyClient().GetBounties({}, {});
    if (provider.FeatureFlagCache().IsGauntletEnabled() && provider.GauntletCache().ShouldRefresh()) {
        Follow(provider.GauntletClient().RefreshGauntlet());
    }
    Follow(provider.TowerFactionClient().RefreshFactionTowers());
    if (now >= provider.FactionSummonCache().UnixRefreshAt()) provider.FactionSummonClient().GetFactionSummon();
    const auto seasons = provider.SeasonsCache().GetAllSeasons();
    if (std::ranges::any_of(seasons,
                            [&](const auto& season) { return provider.SeasonsCache().ShouldRefresh(season->Kind); })) {
        provider.SeasonsClient().Refresh({}, {});
    }
    if (provider.MailboxCache().ShouldUpdateMail()) provider.MailboxClient().GetAllValid({}, {});
    if (provider.GuildCache().HasGuild()) Follow(provider.GuildClient().RefreshGuildBossMatches());
    const auto& offers = provider.ConfigCache().StoreConfig().Offers;
    const bool isStoreOld = std::ranges::any_of(
        offers, [&](const auto& offer) { return provider.StoreCache().GetStoreOffer(offer.Id).UnixRefreshAt <= now; });
    Follow(provider.StoreClient().RefreshStore(isStoreOld));
}

void Player::Fight(battle::MatchType mode, const Stages& stages) {
    Note("{} {}", base::ToText(mode), stages.front().StageCode());
    const engine::Task<> fight = FightAll(mode, stages);
    Await([fight] { return fight.IsDone(); });
}

engine::Task<> Player::FightAll(battle::MatchType mode, Stages stages) {
    for (std::int32_t match = 0; match >= 0 && match < stages.front().GetNumberOfMatches();) {
        const auto& stage = stages[std::min(static_cast<std::size_t>(match), stages.size() - 1)];
        auto starting = Provider().MatchClient().StartMatch(mode, match);
        const metagame::Result<> started = co_await starting;
        if (!started) {
            Failure()(started.Error.Code);
            co_return;
        }
        const auto battle = metagame::BuildPlayerMatch(Provider(), mode, match, stage);
        metagame::MatchReport report = testing::Play(*battle);
        secondsFought_ += report.FinalTick / 10.0;
        auto reporting = Provider().MatchClient().ReportMatch(std::move(report), &stage);
        const metagame::Result<metagame::MatchResult> result = co_await reporting;
        if (!result) {
            Failure()(result.Error.Code);
            co_return;
        }
        Note("{}", result.Data.Won ? "won" : "lost");
        match = result.Data.GetNextMatchIndex();
    }
}

}  // namespace bot
