// The match setup screen: from Play to the battle, and back.

#include <map>

#include "analytics/catalogue/analytics_wrapper.h"
#include "battle/simulation/match/match.h"
#include "engine/core/log.h"
#include "foundation/audio/audio_manager.h"
#include "foundation/storage/local_persistence_player.h"
#include "foundation/storage/player_run.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/deck/metagame_deck_cache.h"
#include "metagame/heroes/deck/metagame_deck_client.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/portrait/metagame_portrait_cache.h"
#include "metagame/heroes/portrait/metagame_portrait_client.h"
#include "metagame/progression/gauntlet/metagame_gauntlet_cache.h"
#include "metagame/progression/match/metagame_match_client.h"
#include "metagame/progression/match/stage_match.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "ui/components/heroes/hero_slots_helper.h"
#include "ui/framework/factory/gameplay_setup.h"
#include "ui/framework/popups/generic_popup.h"
#include "ui/framework/popups/screens.h"
#include "ui/framework/root/result_resolving.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/framework/screen.h"
#include "ui/screens/battle/results/next_stage.h"
#include "ui/screens/battle/screen/start_battle.h"
#include "ui/screens/campaign/setup/match_setup_view_controller.h"
#include "ui/screens/campaign/setup/setup_roles.h"
#include "ui/screens/campaign/towers/challenges_view_controller.h"
#include "ui/screens/competition/pvp/pvp_challenge.h"
#include "ui/screens/competition/screens.h"
#include "ui/screens/guild/boss/guild_boss.h"
#include "ui/screens/hub/hub_roles.h"
#include "ui/screens/store/screens.h"

namespace ui {

using battle::MatchType;

namespace {

// Null for a mode that costs no ticket.
const PvPMode* FindPvPMode(MatchType matchType) {
    // A null answer is what takes the other modes past the ticket check and past the wait for an
    // opponent.
    return matchType == MatchType::PvpArena ? &ArenaMode : matchType == MatchType::PvpLegends ? &LegendsMode : nullptr;
}

}  // namespace

// Goes through everything that can refuse a match and starts it only when nothing has. While more
// decks follow, a press merely selects the next one and ends here.
Task<> MatchSetupViewController::OnPlayButtonPressedAsync() {
    const auto busy = BeBusy();
    // Diamonds that were spent and then refunded have to be made good first.
    if (Provider().CurrenciesCache().Hard() < 0) co_return co_await PresentRefundPopup();
    // The order matters: validation is reached only on the last deck. When it fails, it has
    // already brought the empty deck into sight and given the reason.
    if (TrySelectNextDeck() || !ValidateDeckFormations()) co_return;
    // The results lead back here, past the screens that count the attempts.
    if (RefuseTowerFloor(*this, matchType_)) co_return;
    if (matchType_ == MatchType::Guild && RefuseGuildBoss(*this, CurrentMatchInfo().StageConfig.Id)) co_return;
    if (const PvPMode* mode = FindPvPMode(matchType_); mode && !HasPvPTicket(Provider(), *mode))
        co_return Tips().ShowAlertMessageTip(mode->NoTicketTip);
    if (battle::HasAny(matchType_, MatchType::Gauntlet)) {
        const Task<> checked =
            ResolveWithBackToMainMenuOnError(Provider().GauntletCache().ValidateHasGauntlet(), Wireframe(),
                                             MainHubTab::None, DismissCancellationToken());
        co_await checked;
        // The next run has other opponents.
        const metagame::MetagameGauntletCache& run = Provider().GauntletCache();
        // The finish time tells one run from another. If it is no longer runEndsAt_, the stages on
        // this screen belong to a different run, so it closes instead of playing them.
        if (run.ShouldRefresh() || run.UnixFinishAt() != runEndsAt_) {
            co_await Popups().ShowInfoPopup("gauntlet_new_run", "btn_ok", DismissCancellationToken());
            co_return Close();
        }
    }
    co_await StartMatch();
}

Task<> MatchSetupViewController::PresentRefundPopup() {
    const auto popup = co_await CreateGenericPopupViewController(Factory(), DismissCancellationToken());
    popup->Setup(
        "refund_title", "refund_message", BackBehaviour::UseButton1,
        ButtonData::TertiaryButton("btn_go_to_store", [asked = popup.Get()] { asked->Answer(true); }),
        ButtonData::TertiaryButton("settings_support", Guard([this] { ShowCustomerSupport(Context()).Forget(); })));
    // The support button gives no answer, so this wait goes on while the player writes to support;
    // the store button answers true.
    const bool toStore = co_await Ask(popup);
    if (toStore) co_await GoToStore();
}

// The offers go on the stack first and the diamond shop on top, so closing the shop leaves the
// player among the offers.
Task<> MatchSetupViewController::GoToStore() {
    const auto offers = co_await CreateOffersViewController(Factory(), DismissCancellationToken());
    co_await PresentStackFullScreen(offers);
    if (const auto screen = offers.As<IOffersScreen>()) screen->ShowVIPTab();
    const auto shop = co_await CreateDiamondShopPopupViewController(Factory(), DismissCancellationToken());
    co_await PresentStackPopup(shop);
}

// Sends all decks in one request, not just the one in sight. The client reports through two
// callbacks, and the reply turns them into a task that the caller can await whenever it likes.
Task<metagame::Result<>> MatchSetupViewController::SetDecks() {
    std::vector<metagame::SetDeckInfo> decks;
    for (const MatchInfo& info : matchInfos_) {
        // The size is read before the new entry is added, so the decks are numbered 0, 1, 2.
        // Heroes are kept in the order of the pitch here and have to be put into the engine's
        // order for the server.
        decks.push_back({static_cast<int>(decks.size()),
                         metagame::MetagameDeckCache::GetHeroIds(HeroSlotsHelper::ToEngineOrder(info.PlayerHeroes))});
    }
    const Reply<> reply;
    Provider().DeckClient().SetMultipleDecks(matchType_, decks, reply.Success(), reply.Failure());
    return reply.Task();
}

// Saves the decks, settles the opponent where there is one, and begins the battle before knowing
// whether the server took the requests. If either turns out to have failed, the player is brought
// back here and told that the battle does not count.
Task<> MatchSetupViewController::StartMatch() {
    // The requests travel while the curtain falls. Only a battle against a player has to wait for them, since the
    // server chooses what the other side fields.
    const Task<metagame::Result<>> decksSaved = SetDecks();
    if (FindPvPMode(matchType_)) {
        co_await Call(decksSaved);
        // This replaces matchInfos_ with the server's stages, so it has to come before the set-up
        // below reads them.
        const bool hasEnemy = co_await SetPvPMatchEnemy();
        if (!hasEnemy) co_return;
    }

    GameplaySetup setup;
    setup.StageConfig = matchInfos_.front().StageConfig;
    setup.AllStageConfigs = GetStageConfigs();
    setup.Match = metagame::BuildPlayerMatch(Provider(), matchType_, 0, setup.StageConfig);
    setup.OnMatchEnded = Guard([this](MatchEnd end) { OnMatchEnded(std::move(end)).Forget(); });

    // There may be no audio manager, in which case there is no music to stop.
    if (auto* audio = foundation::AudioManager::Instance()) audio->StopCurrentMusic();
    metagame::QuestTracker& tracker = Provider().QuestCache().QuestTracker();
    tracker.StartTrack("match");
    const Task<metagame::Result<>> announced =
        Provider().MatchClient().StartMatch(matchType_, 0, DismissCancellationToken());
    // The very first results list no more quests than its start has advanced.
    if (matchType_ == MatchType::Campaign && Provider().PlayerCache().CampaignStageId() == 1)
        tracker.SetIsTrackFreeze("match", true);
    // Has to come before the set-up is moved into StartBattle, since the match is read from it.
    ReportMatchEntering(*setup.Match);

    const Task<bool> starting = StartBattle(*this, std::move(setup));
    const bool started = co_await starting;
    // Without a battle the heroes keep their marks as new, and the popup about an uncounted battle
    // does not appear.
    if (!started) co_return;
    // No sooner: it draws the list of heroes anew.
    MarkHeroesSeen();

    // Against a player the save was already awaited above; for the other modes this is the first
    // look at its outcome. Both results are awaited before either is acted on, so each failure
    // gets its own log entry.
    const metagame::Result<> saved = co_await decksSaved;
    if (!saved) LogError("SetDeck error: {}", saved.Error.Code);
    const metagame::Result<> accepted = co_await announced;
    if (!accepted) LogError("StartMatch error: {}", accepted.Error.Code);
    if (saved && accepted) co_return;
    // The screens above this one are removed first, so the popup appears over the set-up and not
    // over a battle that goes on.
    Wireframe().Presenter().BackUntil(*this);
    co_await Popups().ShowErrorPopup("battle_not_counted", DismissCancellationToken());
}

// Names the chosen opponent to the server and takes over the stages it answers with. False makes
// StartMatch stop before anything of the battle is built.
Task<bool> MatchSetupViewController::SetPvPMatchEnemy() {
    // Never null here, since StartMatch calls this only for a mode that FindPvPMode knows.
    const PvPMode& mode = *FindPvPMode(matchType_);
    const metagame::PvPArenaLeaderboard* season = mode.Cache(Provider()).Leaderboard();
    // A season is over from the very second of UnixFinishAt: with an end at 1000, 999 still plays
    // and 1000 does not. A missing season takes the same way back, but with the generic error.
    if (!season || Provider().SafeClock().Now() >= season->UnixFinishAt) {
        const Task<> told = season ? Popups().ShowInfoPopup("season_has_finished", "btn_ok", DismissCancellationToken())
                                   : Popups().ShowErrorPopup("error_generic_desc", DismissCancellationToken());
        co_await told;
        co_await ReturnToPvPScreen();
        co_return false;
    }
    if (RefuseFrozenSeason(*this, mode)) co_return false;
    const std::string enemy = CurrentMatchInfo().StageConfig.EnemyPlayerId;
    const auto request = mode.Client(Provider()).SetMatchEnemy(enemy);
    const auto tried = TryCall(request);
    metagame::Result<std::vector<StageConfig>> result = co_await tried;
    // Whoever is gone stays gone: somebody else has to be chosen.
    if (result.Error.Message == "pvp_opponent_gone") Close();
    // Other failures leave the screen open, so the player can press Play again.
    if (!result) co_return false;
    std::vector<StageConfig> stages = std::move(result.Data);
    if (stages.empty()) {
        co_await Popups().ShowErrorPopup("error_generic_desc", DismissCancellationToken());
        co_return false;
    }
    // The list is not empty at this point, which StartMatch relies on when it takes the first
    // match info.
    UpdateMatchInfos(std::move(stages));
    co_return true;
}

// The mode's own screen asks for the new season, or the one that is missing.
Task<> MatchSetupViewController::ReturnToPvPScreen() {
    // Both screens are asked for before either is awaited, so that they can load side by side.
    const ScreenTask<> makingHub = CreatePvPHubViewController(Factory());
    const ScreenTask<> makingMode = matchType_ == MatchType::PvpArena
                                        ? ScreenTask<>(CreatePvPArenaViewController(Factory()))
                                        : ScreenTask<>(CreatePvPLegendsViewController(Factory()));
    const ScreenPtr<> hub = co_await makingHub;
    const ScreenPtr<> mode = co_await makingMode;
    co_await Wireframe().PresentMainHub(MainHubTab::Compete, hub, mode);
}

void MatchSetupViewController::MarkHeroesSeen() {
    // Marking redraws the decks that are being walked.
    metagame::HeroList heroes;
    // The walk goes over a copied list, so OnHeroCacheUpdated may replace the pointers inside the
    // teams meanwhile without disturbing it.
    for (const MatchInfo& info : matchInfos_)
        heroes.insert(heroes.end(), info.PlayerHeroes.begin(), info.PlayerHeroes.end());
    for (const metagame::HeroPtr& hero : heroes) {
        if (!hero) continue;
        // Heroes on trial are marked in the hero cache, and only while they are new; the others go
        // through the portrait client.
        if (!hero->IsTrial())
            Provider().PortraitClient().MarkHeroSeen(*hero);
        else if (hero->IsNew())
            Provider().HeroCache().MarkAsSeen(*hero);
    }
}

// Only the first deck and its stage are described, so of a legends match with three decks the
// second and third do not appear in the report.
void MatchSetupViewController::ReportMatchEntering(const battle::Match& match) {
    // Copies the stats into a std::map, which sorts them by name. The report gets pointers to the
    // two copies, so they are kept in locals that live until the call returns.
    const auto toMap = [](const base::OrderedMap<std::string, std::int32_t>& stats) {
        std::map<std::string, std::int32_t> map;
        for (const auto& [stat, value] : stats) map[stat] = value;
        return map;
    };
    const MatchInfo& first = matchInfos_.front();
    const auto homeStats = toMap(Provider().PortraitCache().GetProgressionStatMap());
    const auto visitorStats = toMap(first.StageConfig.VisitorPortraitStatMap);
    analytics::AnalyticsWrapper::MatchEntering(
        std::string(base::EnumName(matchType_)), match.MatchId.value_or(""), match.HomePower,
        HeroSlotsHelper::ToEngineOrder(first.PlayerHeroes), first.StageConfig.StageCode(),
        Provider().PlayerCache().GetNumberOfTriesPerMatchType(matchType_),
        Provider().LocalPersistence().StartGauntletCounter(), &homeStats, &visitorStats);
}

// Leaving the battle screen brings back the menu's clock and sound, and ends the tracking of quests.
Task<> MatchSetupViewController::OnMatchEnded(MatchEnd end) {
    // Giving up is looked at first and closes the set-up whatever else the result holds. The
    // choices after it exclude each other, and with none of them set nothing happens here.
    if (end.GaveUp) co_return Close();
    if (end.ChoseNextStage) {
        const StageConfig* next = FindNextStage(Provider(), matchType_, CurrentMatchInfo().StageConfig);
        if (!next) co_return Close();
        // The campaign goes by way of the hub, where a new level is celebrated and a boss introduced.
        if (matchType_ == MatchType::Campaign && (next->Boss || Provider().PlayerCache().LevelUpInfo().HasLeveledUp)) {
            // Written in both cases: true for a boss, false after a mere level-up, so an earlier
            // value does not linger.
            Provider().ThisRun().GotoNextMatch = next->Boss;
            co_return co_await Wireframe().PresentMainHub();
        }
        // The next stage is filled in before the battle is removed, so the screen comes back into
        // sight already showing it.
        Setup(matchType_, *next);
        Wireframe().Presenter().BackUntil(*this);
    } else if (end.ChoseTryAgain) {
        // The same stages are loaded once more, all of them, so a match over several decks starts
        // again from its first.
        Setup(matchType_, GetStageConfigs());
        Wireframe().Presenter().BackUntil(*this);
    } else if (end.ChoseGoToMainHub) {
        // Without a tab the player lands on whatever lies below this screen; with one, the hub
        // opens there.
        if (end.MainHubTab == MainHubTab::None) co_return Close();
        co_await Wireframe().PresentMainHub(end.MainHubTab);
    }
}

}  // namespace ui
