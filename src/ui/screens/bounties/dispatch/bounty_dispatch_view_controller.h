#pragma once

#include "ui/components/input/faction_filter_view.h"
#include "ui/components/items/item_box_view_controller.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/bounties/bounty_widgets.h"
#include "ui/screens/onboarding/guide.h"

namespace ui {

class BountyDispatchView final : public CanvasView {
public:
    Ref<foundation::SmartText> bountyMissionName, bountyMissionDescription, bountyDuration, requirementsText;
    Ref<ItemList> bountyRewardsList;
    Ref<BountyTeam> team;
    Ref<Node> heroesContainer, chooseSeatHint;
    Ref<ItemBoxView> heroesItemBox;
    Ref<FactionFilterView> factionFilterView;
    Ref<Button> dispatchButton;
};

// The player chooses who goes on one bounty.
class BountyDispatchViewController final : public ViewControllerOf<BountyDispatchView>,
                                           public IOnboardingViewController {
public:
    BountyDispatchViewController(BountyDispatchView& view, UIContext& context);
    void Setup(BountySlot slot);
    void HandleOnboardingStep(OnboardingStep step, const Guide& guide) override;

private:
    void PresentImplementation() override;

    // The heroes are listed only while a seat is selected.
    void UpdateSelectedSlot(std::optional<std::size_t> seat);
    void OnHeroPressed(const ItemPressedInfo& pressed);
    void TrySelectHero(const metagame::HeroPtr& hero);
    void UnselectItem(const metagame::IItem& hero);
    // The key of what keeps the chosen heroes from going; null when they can.
    const char* FindObstacle() const;
    void OnDispatchClicked();

    ItemBoxViewController* heroesBox_ = nullptr;
    BountySlot slot_;
    metagame::HeroList selectedHeroes_;  // one for each seat, null for an empty one
    std::optional<std::size_t> selectedSlot_;
};

// Whether these bounties have left the board, or are about to; the player is told then.
bool TellIfExpired(Controller& screen, const std::vector<BountySlot>& slots);

}  // namespace ui
