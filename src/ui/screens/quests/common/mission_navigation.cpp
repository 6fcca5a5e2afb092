/*
 * Takes the player from a mission's step id to the place where that step is done. GoToStep looks
 * the id up in FindRoad's table, asks the road's gate whether the player may go, and then runs the
 * road's opener or, if it has none, presents just the hub tab. Openers that create screens do so
 * before they call PresentMainHub, so a creation that throws leaves the hub as it was. A closed
 * gate ends in a tip with the reason, and an id without a road does nothing. The lock in going_ is
 * held for the whole trip, so a second one can't start meanwhile.
 */
#include <algorithm>

#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/progression/quests/metagame_quest_client.h"
#include "metagame/progression/quests/quests.h"
#include "metagame/social/guild/metagame_guild_cache.h"
#include "services/accounts/i_login_controller.h"
#include "ui/framework/flows/ui_flow.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/framework/screen.h"
#include "ui/screens/bounties/screens.h"
#include "ui/screens/campaign/flow/vc_present_flow.h"
#include "ui/screens/competition/screens.h"
#include "ui/screens/facilities/screens.h"
#include "ui/screens/guild/screens.h"
#include "ui/screens/hub/hub_roles.h"
#include "ui/screens/hub/main_hub_view_controller.h"
#include "ui/screens/quests/common/quest_view_controller_helper.h"
#include "ui/screens/quests/screens.h"
#include "ui/screens/quests/standing/quest_view_controller.h"
#include "ui/screens/settings/screens.h"
#include "ui/screens/social/screens.h"
#include "ui/screens/store/currency/store_view_controller.h"
#include "ui/screens/store/screens.h"
#include "ui/screens/summon/screens.h"

namespace ui {
namespace {

// Whether the player may go there; if not, the text says why.
using RoadGate = bool (*)(metagame::MetagameProvider&, std::string& lockText);

// The flag is a template argument, so each instance has the plain signature of RoadGate and the
// table needs no extra field for it.
template <metagame::FeatureFlag Flag>
bool Unlocked(metagame::MetagameProvider& provider, std::string& lockText) {
    return provider.FeatureFlagCache().CheckStage(Flag, lockText, "complete_stage_to_unlock");
}

// Guilds have a check of their own in the flag cache, so Unlocked<> doesn't serve here.
bool GuildsUnlocked(metagame::MetagameProvider& provider, std::string& lockText) {
    return provider.FeatureFlagCache().IsGuildEnabled(lockText);
}

// The store is checked first, so a player who lacks both reads about the store. The guild text is
// written before membership is known and so is set even when the gate is open; GoToStep reads it
// only after a refusal.
bool GuildStoreUnlocked(metagame::MetagameProvider& provider, std::string& lockText) {
    if (!provider.FeatureFlagCache().IsStoreEnabled(lockText)) return false;
    lockText = "you_do_not_belong_to_a_guild";
    return provider.GuildCache().HasGuild();
}

}  // namespace

// From a mission to where it is done: through the gate, to a tab of the hub, and perhaps on to a screen above it.
struct QuestViewControllerHelper::Road {
    // Steps that share this road. The views point at string literals, which outlive the static
    // table.
    std::vector<std::string_view> StepIds;
    // Null means that the road is open to everyone.
    RoadGate Gate = nullptr;
    // Handed to the opener, or presented directly when there is none. With None, the opener has to
    // bring the destination itself.
    MainHubTab Tab = MainHubTab::None;
    // Null means that the tab itself is the destination, as for "start_match". A member pointer
    // lets one static table serve every helper.
    Task<> (QuestViewControllerHelper::*Open)(MainHubTab tab) = nullptr;
};

// Create is a compile-time argument so that each instance fits Road::Open. Default arguments don't
// come along with a function pointer, so the second one is written out as {}.
template <auto Create>
Task<> QuestViewControllerHelper::Open(MainHubTab tab) {
    const ScreenTask<> making = Create(Factory(), {});
    const ScreenPtr<> screen = co_await making;
    co_await Wireframe().PresentMainHub(tab, screen);
}

// The tab is chosen before the hub presents the store, so the store appears with the right goods
// already open.
template <auto Tab>
Task<> QuestViewControllerHelper::OpenStore(MainHubTab tab) {
    const auto store = co_await CreateStoreViewController(Factory());
    store->ShowTab(Tab);
    co_await Wireframe().PresentMainHub(tab, store);
}

// By itself the screen begins with the tab that has something to collect.
template <const std::string_view& QuestId>
Task<> QuestViewControllerHelper::OpenQuests(MainHubTab tab) {
    const auto quests = co_await CreateQuestViewController(Factory());
    co_await Wireframe().PresentMainHub(tab, quests);
    // Selected after presenting, so that this choice comes last and stands over the screen's own.
    quests->SelectTabByQuestId(std::string(QuestId));
}

// The table is built on the first call and lives as long as the program, so the returned pointer
// stays valid across awaits. Ids are compared letter by letter and the first match wins, so an id
// belongs in one road only. For example, "ascend_hero" gives the gate for Flag::Gym, the Club tab
// and the opener for the gym; "complete_stage" gives just the Campaign tab.
const QuestViewControllerHelper::Road* QuestViewControllerHelper::FindRoad(std::string_view stepId) {
    using Self = QuestViewControllerHelper;
    using Flag = metagame::FeatureFlag;
    using Hub = MainHubTab;
    using Store = StoreViewController::Tab;
    // clang-format off
    static const Road roads[] = {
        {{"start_match", "complete_stage", "complete_chapter",
          "use_barbarian_heroes_to_win_matches", "use_controller_heroes_to_win_matches", "use_hunter_heroes_to_win_matches",
          "use_sorcerer_heroes_to_win_matches", "use_support_heroes_to_win_matches"},
         nullptr, Hub::Campaign},
        {{"collect_time_rewards"},
         Unlocked<Flag::TimerRewards>, Hub::Campaign},
        {{"collect_fast_rewards"},
         Unlocked<Flag::FastRewardButton>, Hub::Campaign},
        {{"level_up_hero", "reach_hero_level", "enhance_gear", "enhance_gear_to_grade"},
         nullptr, Hub::Heroes},
        {{"summon_hero", "summon_elite_hero", "acquire_heroes", "acquire_elite_hero",
          "aquire_elite_or_higher_fire_heroes", "aquire_elite_or_higher_ice_heroes",
          "aquire_elite_or_higher_nature_heroes", "aquire_elite_or_higher_electro_heroes"},
         Unlocked<Flag::Summon>, Hub::Club, &Self::Open<&CreateSummonViewController>},
        {{"ascend_hero"},
         Unlocked<Flag::Gym>, Hub::Club, &Self::Open<&CreateGymViewController>},
        {{"retire_hero"},
         Unlocked<Flag::ResetHero>, Hub::Club, &Self::Open<&CreateMedicalCenterViewController>},
        {{"resonate_hero", "resonating_level", "unlock_resonating_crystal_slot"},
         Unlocked<Flag::ResonatingCrystal>, Hub::Club, &Self::Open<&CreateTrainingPitchViewController>},
        {{"buy_item_on_store_n_times"},
         Unlocked<Flag::Store>, Hub::Club, &Self::OpenStore<Store::Store>},
        {{"buy_item_on_gauntlet_store_n_times"},
         Unlocked<Flag::Store>, Hub::Club, &Self::OpenStore<Store::Gauntlet>},
        {{"buy_item_on_guild_store_n_times"},
         GuildStoreUnlocked, Hub::Club, &Self::OpenStore<Store::Guild>},
        {{"join_guild"},
         GuildsUnlocked, Hub::Club, &Self::Open<&CreateSearchGuildViewController>},
        {{"start_guild_hunt"},
         GuildsUnlocked, Hub::Club, &Self::OpenGuildHunt},
        {{"start_gauntlet_match", "win_gauntlet_match", "complete_gauntlet", "reach_quarter_finals"},
         Unlocked<Flag::Gauntlet>, Hub::Compete, &Self::Open<&CreateGauntletViewController>},
        {{"begin_solo_bounty_mission", "complete_solo_bounty_mission", "complete_team_bounty_mission"},
         Unlocked<Flag::Bounties>, Hub::Compete, &Self::Open<&CreateBountiesViewController>},
        {{"start_pvp_arena_match", "win_pvp_arena_match", "reach_arena_of_heroes_points"},
         Unlocked<Flag::PvPArena>, Hub::Compete, &Self::OpenArena},
        {{"start_kings_tower_match", "complete_tower_floor"},
         nullptr, Hub::Compete, &Self::OpenWorldTower},
        {{"acquire_daily_quest_points"},
         nullptr, Hub::None, &Self::OpenQuests<metagame::Quests::Daily>},
        {{"acquire_weekly_quest_points"},
         nullptr, Hub::None, &Self::OpenQuests<metagame::Quests::Weekly>},
        {{"send_friend_gift_n_times"},
         Unlocked<Flag::Friends>, Hub::None, &Self::Open<&CreateFriendsViewController>},
        {{"share_game"},
         nullptr, Hub::None, &Self::OpenSideBar},
        {{"login_facebook"},
         nullptr, Hub::None, &Self::LinkFacebook},
    };
    // clang-format on
    const Road* found =
        std::ranges::find_if(roads, [&](const Road& road) { return std::ranges::count(road.StepIds, stepId) > 0; });
    // A miss leaves the iterator at the end of the array, which is no road, so it becomes null for
    // GoToStep to test.
    return found == std::end(roads) ? nullptr : found;
}

// The id is taken by value, so the coroutine keeps its own copy after the mission row that started
// it is gone.
Task<> QuestViewControllerHelper::GoToStep(std::string stepId) {
    const Road* road = FindRoad(stepId);
    // Lives until the coroutine ends, the opener included. A second press during the trip gets no
    // lock and is dropped, not queued.
    const auto going = going_.LockIfAvailable();
    if (!road || !going) co_return;
    std::string lockText;
    // The gate runs on every trip, not once, because a feature may have been unlocked since the
    // last press.
    if (road->Gate && !road->Gate(Provider(), lockText)) co_return Tips().ShowAlertMessageTip(lockText);
    const Task<> opened = road->Open ? (this->*road->Open)(road->Tab) : Wireframe().PresentMainHub(road->Tab);
    co_await opened;
}

// The road's gate asks only whether guilds are enabled, so membership is settled here: a player
// without a guild is sent to the guild search instead. For a member, the hall and the boss are
// both created before the hub is presented with them.
Task<> QuestViewControllerHelper::OpenGuildHunt(MainHubTab tab) {
    if (!Provider().GuildCache().HasGuild()) co_return co_await Open<&CreateSearchGuildViewController>(tab);
    const auto hall = co_await CreateGuildHallViewController(Factory(), /*refreshGuild=*/false);
    const auto boss = co_await CreateGuildBossViewController(Factory());
    co_await Wireframe().PresentMainHub(tab, hall, boss);
}

// The arena is handed over together with the PvP hub, which comes first. Both are awaited before
// anything is presented.
Task<> QuestViewControllerHelper::OpenArena(MainHubTab tab) {
    const auto hub = co_await CreatePvPHubViewController(Factory());
    const auto arena = co_await CreatePvPArenaViewController(Factory());
    co_await Wireframe().PresentMainHub(tab, hub, arena);
}

// The tab is unused, because the flow does the presenting. The road has no gate either, so a
// refusal shows up in the result, and its message becomes the tip.
Task<> QuestViewControllerHelper::OpenWorldTower(MainHubTab /*tab*/) {
    const metagame::Result<> shown = co_await Flow().VcPresent().PresentWorldTower();
    if (!shown) Tips().ShowAlertMessageTip(shown.Error.Message);
}

// The button that shares the game is in there.
Task<> QuestViewControllerHelper::OpenSideBar(MainHubTab tab) {
    // The hub has to be presented first, since the side bars are a widget asked of its view
    // controller.
    co_await Wireframe().PresentMainHub(tab);
    const ScreenPtr<> widget = Wireframe().MainHubVc()->GetWidget(WidgetType::SideBars);
    // The cast gives null when the widget isn't the side bars, and then the player simply stays on
    // the hub.
    if (const auto sideBars = widget.As<ISideBars>()) sideBars->OpenRightSideBar(0.1f);
}

// An account that is linked already has nothing left to do in the settings, so the step is
// reported from here and the hub shown. Otherwise the player lands in the account settings, above
// the general ones.
Task<> QuestViewControllerHelper::LinkFacebook(MainHubTab tab) {
    services::ILoginController& login = services::ILoginController::Current();
    const auto providers = Call(login.GetPlayerProviders(), "error_generic_desc");
    // Awaited for its effect, as the list itself isn't read: IsAssociated is asked after the
    // providers have been fetched.
    co_await providers;
    const bool isLinked = login.IsAssociated(services::ProviderType::Facebook);
    // Forgotten on purpose: the way to the hub doesn't wait for the report.
    if (isLinked) Provider().QuestClient().NotifyQuestStepFromClient("login_facebook", 1).Forget();
    if (isLinked) co_return co_await Wireframe().PresentMainHub(tab);
    const auto settings = co_await CreateSettingsViewController(Factory());
    const auto account = co_await CreateAccountSettingsViewController(Factory());
    co_await Wireframe().PresentMainHub(tab, settings, account);
}

}  // namespace ui
