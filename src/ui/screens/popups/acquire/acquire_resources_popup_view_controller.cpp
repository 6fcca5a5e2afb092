#include <array>
#include <string>

#include "foundation/time/safe_clock.h"
#include "metagame/progression/events/metagame_player_events_cache.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/framework/factory/screen_roles.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/framework/screen.h"
#include "ui/screens/hub/hub_roles.h"
#include "ui/screens/popups/acquire/i_quest_screen.h"

namespace ui {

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
        OnClick(view.eventDeals->goButton, [this] { return GoToOffers(&IOffersScreen::ShowKingsRoadDealsTab); });
        OnClick(view.dailyDeals->goButton, [this] { return GoToOffers(&IOffersScreen::ShowDailyDealsTab); });
        Listen(view.Tick, [this] { ShowTimers(); });
    }

    void SetupToKingsRoadButtons() override { ShowTimers(); }

private:
    void ShowTimers() {
        const metagame::PlayerEvent* event = Provider().PlayerEventsCache().TryGetPlayerEventByKind("kings_road");
        const std::int64_t now = Provider().SafeClock().Now();
        view_->dailyQuests->timerText->SetText(foundation::ToTimer(event ? event->GetDropEndTimer(now) : 0));

        const std::int64_t left = event ? event->GetEventEndTimer(now) : 0;
        const std::string deals = left > 0 ? foundation::ToTimer(left) : "event_finished";
        view_->eventDeals->timerText->SetText(deals);
        view_->dailyDeals->timerText->SetText(deals);
    }

    Task<> GoToDailyQuests() {
        co_await Wireframe().PresentMainHub();
        const ScreenPtr<> quests = co_await Factory().CreateQuestViewController();
        co_await PresentStackFullScreen(quests);
        if (const auto screen = quests.As<IQuestScreen>()) screen->SelectTabByQuestId("quest_daily");
    }

    Task<> GoToOffers(void (IOffersScreen::*showTab)()) {
        co_await Wireframe().PresentMainHub();
        const ScreenPtr<> offers = co_await Factory().CreateOffersViewController();
        co_await PresentStackFullScreen(offers);
        if (const auto screen = offers.As<IOffersScreen>()) (*screen.*showTab)();
    }
};

ELEMENT(AcquireResourcesPopupCell, Widget, timerText, goButton)
ELEMENT(AcquireResourcesPopupView, CanvasView, dailyQuests, eventDeals, dailyDeals)
SCREEN(AcquireResourcesPopupViewController)

}  // namespace ui
