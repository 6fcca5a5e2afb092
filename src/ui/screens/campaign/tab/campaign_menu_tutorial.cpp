/*
 * Turns an onboarding step into guide rows that show the player where to go on or from the
 * campaign tab. HandleOnboardingStep looks the step up in a constant table, SpotOfLesson turns the
 * row's target into a place on screen, and the guide gets a waiting row followed by the lesson
 * itself. The end of the initial onboarding has no table entry and is built by hand. Steps found
 * in neither place are ignored here.
 */
#include <algorithm>

#include "ui/components/buttons/smart_button.h"
#include "ui/components/tabs/tab_bar_view.h"
#include "ui/screens/campaign/tab/campaign_menu_view_controller.h"
#include "ui/screens/hub/main_hub_view.h"

// The tutorial on the campaign tab: where the player should go next.

namespace ui {
namespace {

// The first two targets lie on this tab, the other three are buttons of the hub's tab bar. That
// split decides how SpotOfLesson finds the place and whether the lesson gets a lock time.
enum class LessonTarget { Begin, RewardPile, HeroesTab, ClubTab, CompeteTab };

// One table row per step. The texts are views of string literals, so the table can be constexpr;
// they are copied into std::string when handed to the guide.
struct CampaignLesson {
    OnboardingStep Step;
    LessonTarget Target;
    // The type is qualified because the member of the same name hides it inside the struct.
    ui::Dark Dark;
    std::string_view Say;
    int Speaker;
    std::string_view Report;
};

using Lesson = OnboardingStep;
using enum LessonTarget;

// clang-format off
constexpr CampaignLesson CampaignLessons[] = {
    {Lesson::FirstMatch,                Begin,      Dark::Block, "onboarding_shooter_first_match_begin_replace",   0, "Begin"},
    {Lesson::SecondMatch,               Begin,      Dark::Block, "onboarding_second_match_begin",                  1, "Begin"},
    {Lesson::ThirdMatch,                Begin,      Dark::Block, "",                                              -1, "Begin"},
    {Lesson::FirstLevelUp,              HeroesTab,  Dark::Block, "onboarding_first_level_up_heroes_screen",        1, "HeroesScreen"},
    {Lesson::FourthMatch,               Begin,      Dark::Block, "onboarding_fourth_match_begin",                  1, "Begin"},
    {Lesson::FifthMatch,                Begin,      Dark::None,  "onboarding_fifth_match_begin",                   1, "Begin"},
    {Lesson::FirstSummon,               ClubTab,    Dark::Block, "onboarding_first_summon_message_1",             -1, "Club"},
    {Lesson::MatchDefeatCollectRewards, RewardPile, Dark::None,  "onboarding_match_defeat_collect_rewards_popup",  1, "Popup"},
    {Lesson::MatchDefeatLevelUp,        HeroesTab,  Dark::None,  "onboarding_match_defeat_level_up_hero_screen",  -1, "HeroesScreen"},
    {Lesson::WorldTowerUnlocked,        CompeteTab, Dark::None,  "onboarding_world_tower_unlocked_compete",       -1, "Compete"},
    {Lesson::SecondLeagueUnlocked,      Begin,      Dark::Block, "",                                              -1, "NextLeague"},
    {Lesson::GauntletUnlocked,          CompeteTab, Dark::None,  "onboarding_gauntlet_unlocked_compete",          -1, "Compete"},
    {Lesson::TrainingPitchUnlocked,     ClubTab,    Dark::Block, "onboarding_training_pitch_1",                   -1, "Club"},
    {Lesson::GuildUnlocked,             ClubTab,    Dark::Block, "onboarding_guild_1",                            -1, "Club"},
    {Lesson::BountiesUnlocked,          CompeteTab, Dark::None,  "onboarding_bounties_unlocked_compete",          -1, "Compete"},
    {Lesson::GearEnhanceAfterLoss,      HeroesTab,  Dark::Block, "onboarding_gear_enhance_1",                     -1, "HeroesScreen"},
    {Lesson::PvPArenaUnlocked,          CompeteTab, Dark::None,  "your_team_is_qualified_for_new_pvp",            -1, "Compete"},
    {Lesson::PvPLegendsUnlocked,        CompeteTab, Dark::None,  "your_team_is_qualified_for_new_pvp",            -1, "Compete"},
    {Lesson::ForestRunUnlocked,         CompeteTab, Dark::None,  "onboarding_forest_run_unlocked_compete",        -1, "Compete"},
    {Lesson::FactionTowerUnlocked,      CompeteTab, Dark::None,  "onboading_faction_tower_1",                      0, "Compete"},
};
// clang-format on

Spot SpotOfLesson(LessonTarget target, const CampaignMenuView& view) {
    if (target == Begin) return view.beginButton;
    if (target == RewardPile) return view.rewardPileButton;
    // Whatever is not heroes or club falls through to the compete tab, so a new target needs its
    // own branch here.
    const std::string_view tab = target == HeroesTab ? "tab_heroes" : target == ClubTab ? "tab_club" : "tab_compete";
    // The tab bar belongs to the hub, not to this view, so the view must already sit beneath a
    // MainHubView: the parent is dereferenced unchecked.
    TabBarView& bar = *view.Owner().GetInParents<MainHubView>()->tabBarView;
    // Buttons are looked up by their translated text, not by the key.
    return bar.GetButtonByName(foundation::Localize(tab))->LayoutRect();
}

}  // namespace

void CampaignMenuViewController::HandleOnboardingStep(OnboardingStep step, const Guide& guide) {
    // If and Until are opposites: the row applies just while the tab is not fully presented, and
    // ends once it is. It comes first in both runs, so a lesson doesn't start over a news popup.
    const GuideRow afterTheNews{
        .If = [this] { return !IsFullyPresented(); }, .NoBack = true, .Until = [this] { return IsFullyPresented(); }};
    // This step has no target and no hand, just words on a dimmed screen, so it is handled before
    // the table lookup.
    if (step == OnboardingStep::InitialOnboardingEnd) {
        return guide.Run({afterTheNews,
                          {.Complete = true,
                           .Dark = Dark::Dim,
                           .Say = "onboarding_initial_onboarding_end_balloon",
                           .Report = "End",
                           .TapAfter = 0.5f}});
    }
    // Takes the first row with this step, so a second row for the same step would have no effect.
    const auto* lesson = std::ranges::find(CampaignLessons, step, &CampaignLesson::Step);
    if (lesson == std::end(CampaignLessons)) return;
    // Of several lessons that lead to other tabs the latest is seen, since all wait equally long.
    const bool leadsAway = lesson->Target != Begin && lesson->Target != RewardPile;
    // Advice that the player is free to pass over must not hide the way on.
    const bool speaksAboveBegin = lesson->Target == ClubTab || (leadsAway && lesson->Dark == Dark::None);
    // The spot is worked out here, before the guide starts waiting for the news, so the tab bar
    // must exist by now. FirstSummon leads to the club: lock 0.4, words at the begin button.
    // FirstLevelUp leads to the heroes with Dark::Block: lock 0.4, default place for the words.
    // MatchDefeatLevelUp differs from it by Dark::None, which moves the words to the begin button.
    // MatchDefeatCollectRewards stays on this tab, so it gets no lock and the default place.
    guide.Run({afterTheNews,
               {.Lock = leadsAway ? 0.4f : 0,
                .At = SpotOfLesson(lesson->Target, *view_),
                .Dark = lesson->Dark,
                .Hand = Hand::Tap,
                .HandAfter = step == OnboardingStep::SecondLeagueUnlocked ? 8.0f : 0,
                .Say = std::string(lesson->Say),
                .Speaker = lesson->Speaker,
                .SayAt = speaksAboveBegin ? Spot(view_->beginButton) : Spot(),
                .Report = std::string(lesson->Report)}});
}

}  // namespace ui
