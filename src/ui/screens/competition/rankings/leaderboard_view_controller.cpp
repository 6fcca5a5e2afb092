/*
 * Builds the screen of one ranking and registers six variants of it, which differ in view name,
 * leaderboard key and the deck whose team the profiles show. The constructor sets the title and
 * the rewards button and hands the podium and the list to a component of their own. Presenting the
 * screen starts a load of that list and reports the opening; dismissing it reports the closing.
 */
#include "analytics/catalogue/analytics_wrapper.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/heroes/deck/deck.h"
#include "metagame/social/leaderboard/leaderboards.h"
#include "metagame/social/leaderboard/metagame_leaderboard_goal_config.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/framework/screen.h"
#include "ui/screens/competition/rankings/leaderboard_goal_popup.h"
#include "ui/screens/competition/rankings/leaderboard_list.h"
#include "ui/screens/competition/screens.h"

namespace ui {

class LeaderboardView final : public CanvasView {
public:
    Ref<foundation::SmartText> titleText;
    Ref<SmartButton> rewardsButton;
    Ref<Podium> podium;
    Ref<LeaderboardPartialView> leaderboardPartialView;
};
ELEMENT(LeaderboardView, CanvasView, titleText, rewardsButton, podium, leaderboardPartialView)

// One of the six rankings, with the way to its goals.
class LeaderboardViewController final : public ViewControllerOf<LeaderboardView> {
public:
    // Profiles show the team of `deck`.
    LeaderboardViewController(LeaderboardView& view, UIContext& context, std::string_view leaderboardKey,
                              battle::MatchType deck)
        : ViewControllerOf(view, context),
          key_(leaderboardKey),
          list_(AddComponent<LeaderboardPartialViewController>(
              *view.leaderboardPartialView, *view.podium,
              LeaderboardPartialViewController::Options{key_, std::string(metagame::GetDeckKey(deck))})) {
        view.titleText->SetKey(metagame::Leaderboards::GetTitleLocalizationKey(key_));
        // A ranking without a goal in the config gets no rewards button, and so no way into the
        // goal popup.
        view.rewardsButton->SetVisible(Provider().ConfigCache().LeaderboardGoalConfig().GetLeaderboardGoal(key_));
        view.rewardsButton->SetNotificationBadgeType(metagame::BadgeType::HasLeaderboardGoalToCollect, key_);
        OnClick(view.rewardsButton, &LeaderboardViewController::OnRewardsClicked);
    }

private:
    void PresentImplementation() override {
        // Not awaited: the screen opens at once, and the rows follow when they are there.
        list_.RefreshLeaderboard().Forget();
        // Whether a goal waits is asked anew here and at dismissal, so the two reports differ if
        // the player has collected in between.
        analytics::AnalyticsWrapper::OpenLeaderboardView(key_, HasGoalToCollect(Provider(), key_));
    }

    void DismissImplementation() override {
        analytics::AnalyticsWrapper::CloseLeaderboardView(key_, HasGoalToCollect(Provider(), key_));
    }

    Task<> OnRewardsClicked() {
        const auto popup = co_await CreateLeaderboardGoalPopupViewController(Factory(), DismissCancellationToken());
        // The popup learns its ranking here, so this has to come before it is presented.
        popup->Setup(key_);
        co_await PresentStackPopup(popup);
    }

    // Must stay declared before list_: members are initialised in this order, and the list's
    // options are built from key_.
    std::string key_;
    LeaderboardPartialViewController& list_;
};

// RANKING(FactionFire, "faction_fire", Campaign) defines
// CreateFactionFireLeaderboardViewController with the name "FactionFireLeaderboardView", the key
// "faction_fire" and battle::MatchType::Campaign.
#define RANKING(Name, key, deck)                                                                           \
    SCREEN_AS(Create##Name##LeaderboardViewController, LeaderboardViewController, #Name "LeaderboardView", \
              std::string_view(key), battle::MatchType::deck)
// Only the world tower shows a deck of its own; the four faction rankings show the campaign's.
RANKING(Campaign, "campaignstage", Campaign)
RANKING(WorldTower, "worldtower", WorldTower)
RANKING(FactionNature, "faction_nature", Campaign)
RANKING(FactionFire, "faction_fire", Campaign)
RANKING(FactionIce, "faction_ice", Campaign)
RANKING(FactionElectro, "faction_electro", Campaign)
#undef RANKING

}  // namespace ui
