#pragma once

#include <optional>
#include <string>
#include <vector>

#include "metagame/economy/seasons/player_seasons.h"
#include "ui/components/display/state_view.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/components/wallet/simple_wallet_view.h"
#include "ui/framework/parts/timer_event_end.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/events/event_kings_road_view_cell.h"
#include "ui/screens/hub/hub_roles.h"

namespace ui {

class EventKingsRoadView final : public CanvasView {
public:
    Ref<Button> infoButton, moreButton, pinTopButton, pinBottomButton;
    Ref<foundation::SmartText> endsInText;
    Ref<SimpleWalletView> simpleWalletView;
    std::vector<Ref<ClubBadge>> pinBadges;
    Ref<ScrollerGrid> scroller;
    Ref<StateView> state;

    // While this cell is out of sight, a pin floats at the edge beyond which it lies.
    std::optional<int> PinCell;

    void OnLateUpdate() override;
};

// The chests along the king's road, which open as the player earns the event's coins.
class EventKingsRoadViewController final : public ViewControllerOf<EventKingsRoadView>, public IPlayerEventScreen {
public:
    EventKingsRoadViewController(EventKingsRoadView& view, UIContext& context);
    void Setup(const std::string& playerEventId) override;

private:
    void PresentImplementation() override;
    void DismissImplementation() override;

    Task<> UpdateView();
    Task<> Fail(std::string message);
    void ShowRoad(const metagame::PlayerSeason& season);
    void OnCollectRewardsClicked(std::size_t rewardIndex);

    TimerEventEndVcComponent* timer_;
    std::string playerEventId_, seasonKind_;
    std::vector<EventKingsRoadViewCell::Info> cellInfos_;
    int currentCell_ = 0;
    Locker updating_;
};

}  // namespace ui
