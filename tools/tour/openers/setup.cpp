/*
 * Opens two screens that come before a legends match: the choice of an opponent's teams, with data
 * from the server, and the formation of one's own.
 */
#include "metagame/framework/metagame_provider.h"
#include "metagame/social/pvp/metagame_pvp_legends_client.h"
#include "tour/playtest/opener.h"
#include "ui/framework/reply.h"
#include "ui/screens/campaign/setup/deck_formation_view_controller.h"
#include "ui/screens/campaign/setup/pvp_match_setup_view_controller.h"

namespace tour {

const Opener legendsSetup("LegendsSetup", [](ui::ViewControllerFactory& factory) -> ui::ScreenTask<> {
    metagame::MetagamePvPClient& legends = factory.UIContext().Provider().PvPLegendsClient();
    // Awaited first, so that the opponents are asked for after the leaderboard has been refreshed.
    co_await legends.RefreshLeaderboard();
    // Turns a call that answers through two callbacks into a task that can be awaited.
    const ui::Reply<std::vector<metagame::LeaderboardPlayer>> reply;
    legends.GetPossibleOpponents(reply.Success(), reply.Failure());
    const auto opponents = co_await reply.Task();
    // at() throws when there are no opponents, so the opener fails here and not on an empty
    // screen.
    const auto stages = co_await legends.GetPreMatchEnemies(opponents.Data.at(0).PlayerId);
    const auto screen = co_await factory.CreatePvpMatchSetupViewController();
    screen->Setup(battle::MatchType::PvpLegends, stages.Data);
    co_return screen;
});

const Opener legendsFormation("LegendsFormation", [](ui::ViewControllerFactory& factory) -> ui::ScreenTask<> {
    const auto screen = co_await factory.CreateDeckFormationViewController();
    screen->Setup(battle::MatchType::PvpLegends);
    co_return screen;
});

}  // namespace tour
