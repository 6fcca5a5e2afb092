/*
 * Declares the view that holds the two bars and the controller that feeds them. The controller
 * builds a list of shortcuts per side, and the button tasks are declared beside the builders. The
 * left list is returned afresh on each refill, while the right one is a member that lives as long
 * as the controller.
 */
#pragma once

#include <vector>

#include "ui/framework/view_controller.h"
#include "ui/screens/hub/hub_roles.h"
#include "ui/screens/hub/side_bars/side_bar.h"

namespace metagame {
// An incomplete type is enough to declare a by-value parameter; code that defines or calls
// GameEventButtonClicked needs the full definition.
struct PlayerEvent;
}

namespace ui {

class SideBarsView final : public CanvasView {
public:
    Ref<Node> slider;
    Ref<SideBar> leftSideBar, rightSideBar;
};

// The shortcuts at the hub's edges: on the left what is on for a while, on the right what is always there.
class SideBarsViewController final : public ViewControllerOf<SideBarsView>, public ISideBars {
public:
    SideBarsViewController(SideBarsView& view, UIContext& context);

    void ShowWidget() override;
    void HideWidget() override;
    void OpenRightSideBar(float delay) override { view_->rightSideBar->Open(delay); }

private:
    void PresentImplementation() override;
    void UpdateBarView();

    // side_bars_shortcuts.cpp
    std::vector<Shortcut> LeftShortcuts();
    void AddEventShortcuts(std::vector<Shortcut>& plain, std::vector<Shortcut>& withQuest);
    std::optional<Shortcut> DealShortcut();
    void AddRightShortcuts();
    bool HasOffers() const;
    bool HasBootcampQuestExpired() const;
    bool HasFirstDailyLoginQuest() const;

    // side_bars_navigation.cpp
    Task<> PurchaseGiftButtonClicked();
    Task<> OffersButtonClicked();
    Task<> EventsButtonClicked();
    Task<> GameEventButtonClicked(metagame::PlayerEvent playerEvent);
    Task<> BootcampButtonClicked();
    Task<> DailyLoginButtonClicked();
    Task<> ContextualDealsButtonClicked();
    Task<> AssemblyOfHeroesButtonClicked();
    Task<> QuestButtonClicked();
    Task<> BagButtonClicked();
    Task<> MailboxButtonClicked();
    Task<> FriendsButtonClicked();
    Task<> LeaderboardButtonClicked();
    Task<> InviteFriends();

    static constexpr const char* DefaultGift = "default";

    std::vector<Shortcut> rightShortcuts_;  // what has come once stays
    // Belongs to the controller, so hiding and showing the widget again doesn't repeat the first
    // closing.
    bool presentedOnce_ = false;
    // Holds the slide of the latest presentation; the next one assigns over it.
    OwnedTween slideIn_;
};

}  // namespace ui
