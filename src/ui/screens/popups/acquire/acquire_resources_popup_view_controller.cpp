/*
 * Shows how long the King's Road's sources of coins stay open and leads to them. Each of three
 * cells pairs a timer with a button; ShowTimers fills the timers on setup and on each Tick, and
 * the buttons open the quests or the offers in the main hub. The daily deals are checked against
 * their feature flag first.
 */
#include <array>
#include <string>

#include "foundation/time/safe_clock.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/progression/events/metagame_player_events_cache.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/framework/factory/screen_roles.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/framework/screen.h"
#include "ui/screens/popups/screens.h"
#include "ui/screens/quests/screens.h"
#include "ui/screens/quests/standing/quest_view_controller.h"
#include "ui/screens/store/offers/offers_view_controller.h"
#include "ui/screens/store/screens.h"

namespace ui {

// One row of the popup, used alike for all three sources.
class AcquireResourcesPopupCell final : public Widget {
public:
    Ref<foundation::SmartText> timerText;
    Ref<SmartButton> goButton;
};

class AcquireResourcesPopupView final : public CanvasView {
public:
    Ref<AcquireResourcesPopupCell> dailyQuests, eventDeals, dailyDeals;
};

// Where more of the King's Road's coins are to be had, and for how long.
class AcquireResourcesPopupViewController final : public ViewControllerOf<AcquireResourcesPopupView>,
                                                  public IAcquireResourcesPopup {
public:
    AcquireResourcesPopupViewController(AcquireResourcesPopupView& view, UIContext& context)
        : ViewControllerOf(view, context) {
        OnClick(view.dailyQuests->goButton, [this] { return GoToDailyQuests(); });
        OnClick(view.eventDeals->goButton, [this] { return GoToOffers(OffersTab::KingsRoadEventDeals, SubTab::None); });
        OnClick(view.dailyDeals->goButton, [this] { return GoToDailyDeals(); });
        Listen(view.Tick, [this] { ShowTimers(); });
    }

    // Fills the timers at once, so they need not wait for the first Tick.
    void SetupToKingsRoadButtons() override { ShowTimers(); }

private:
    using SubTab = OffersViewController::SubTab;

    void ShowTimers() {
        const metagame::PlayerEvent* event = Provider().PlayerEventsCache().TryGetPlayerEventByKind("kings_road");
        const std::int64_t now = Provider().SafeClock().Now();
        // The quests follow the end of the drops, the two deals below the end of the event, so
        // their timers may differ. Without an event this one shows 0.
        view_->dailyQuests->timerText->SetText(foundation::ToTimer(event ? event->GetDropEndTimer(now) : 0));

        const std::int64_t left = event ? event->GetEventEndTimer(now) : 0;
        // No event and an event that has run out look the same here: left is 0 or less, and the
        // finished text replaces the timer.
        const std::string deals = left > 0 ? foundation::ToTimer(left) : foundation::Localize("event_finished");
        view_->eventDeals->timerText->SetText(deals);
        view_->dailyDeals->timerText->SetText(deals);
    }

    Task<> GoToDailyQuests() {
        const auto quests = co_await CreateQuestViewController(Factory());
        // After this wait only the local quests is used, so nothing depends on the popup still
        // being there.
        co_await Wireframe().PresentMainHub(MainHubTab::None, quests);
        quests->SelectTabByQuestId("quest_daily");
    }

    // The road opens before them.
    Task<> GoToDailyDeals() {
        std::string lockText;
        // When the stage is not reached, the tip shows lockText and no screen is created.
        if (Provider().FeatureFlagCache().CheckStage(metagame::FeatureFlag::StoreSectionDailyDeals, lockText,
                                                     "complete_stage_to_unlock"))
            return GoToOffers(OffersTab::MerchantShip, SubTab::MerchantShip_DailyDealsView);
        Tips().ShowAlertMessageTip(lockText);
        // This method is no coroutine: it passes on the task of GoToOffers or returns one that is
        // already done.
        return DoneTask();
    }

    Task<> GoToOffers(OffersTab tab, SubTab subTab) {
        const auto offers = co_await CreateOffersViewController(Factory());
        co_await Wireframe().PresentMainHub(MainHubTab::None, offers);
        // SubTab::None stands for a tab without a choice of sub-tab, as the event deals button
        // passes it.
        if (subTab == SubTab::None)
            offers->ShowTab(tab);
        else
            offers->ShowSubTab(tab, subTab);
    }
};

ELEMENT(AcquireResourcesPopupCell, Widget, timerText, goButton)
ELEMENT(AcquireResourcesPopupView, CanvasView, dailyQuests, eventDeals, dailyDeals)
SCREEN(AcquireResourcesPopupViewController, "AcquireResourcesPopupView")

}  // namespace ui
