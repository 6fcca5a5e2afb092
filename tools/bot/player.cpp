/*
 * Carries out what takes the player longer than a single call: refreshing screens and fighting a
 * row of battles. Both start a coroutine and leave a condition with Await, so they return before
 * the work is done, and the caller has to keep the game running until IsWaiting turns false.
 */
#include "player.h"

#include <algorithm>

#include "battle/stages/shooter_factory.h"
#include "battle/stages/steering.h"
#include "bot/refresh.h"
#include "engine/core/random.h"
#include "foundation/time/safe_clock.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/heroes/deck/metagame_deck_cache.h"
#include "metagame/progression/battles.h"
#include "metagame/progression/match/metagame_match_client.h"
#include "metagame/progression/match/stage_match.h"

namespace bot {

bool Player::HasTeams(battle::MatchType mode, std::int32_t battles) const {
    for (std::int32_t i = 0; i < battles; ++i) {
        const auto heroes = Provider().DeckCache().GetDeckHeroes(mode, i);
        // Empty places come as null, so a deck counts as soon as one place is taken.
        if (std::ranges::none_of(heroes, [](const metagame::HeroPtr& hero) { return hero != nullptr; })) return false;
    }
    return true;
}

void Player::OpenScreens() {
    const engine::Task<> refresh = RefreshAsScreensDo(Provider());
    Await([refresh] { return refresh.IsDone(); });
}

void Player::Fight(battle::MatchType mode, const Stages& stages) {
    // Needs at least one stage, as FightAll does.
    Note("{} {}", base::ToText(mode), stages.front().StageCode());
    const engine::Task<> fight = FightAll(mode, stages);
    Await([fight] { return fight.IsDone(); });
}

metagame::MatchReport Player::RunThroughForest(std::int32_t number) {
    // A single draw seeds a generator of its own. However many numbers the run uses up, the
    // player's chance moves on by just one.
    engine::Random chance(random_());
    const auto run = battle::ShooterFactory::GetForestRunMatch(Provider(), number, chance).value();
    return testing::Play(*run.Match, battle::Steer);
}

engine::Task<> Player::FightAll(battle::MatchType mode, Stages stages) {
    // The reported result names the next battle, and a negative index ends the row. The stages are
    // held by value because the coroutine outlives the call that started it.
    for (std::int32_t match = 0; match >= 0 && match < stages.front().GetNumberOfMatches();) {
        // With one stage for two battles, index 1 falls back to stage 0; with three stages it
        // takes stage 1.
        const auto& stage = stages[std::min(static_cast<std::size_t>(match), stages.size() - 1)];
        auto starting = Provider().MatchClient().StartMatch(mode, match);
        const metagame::Result<> started = co_await starting;
        if (!started) {
            Failure()(started.Error.Code);
            co_return;
        }
        metagame::MatchReport report = mode == battle::MatchType::Shooter
                                           ? RunThroughForest(stage.Stage)
                                           : testing::Play(*metagame::BuildPlayerMatch(Provider(), mode, match, stage));
        // Ten ticks make a second, so a FinalTick of 450 adds 45. This has to be read before the
        // report is moved away.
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
