#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/ui/widget.h"
#include "ui/framework/i_view_controller_component.h"
#include "ui/framework/tips/i_tip_shower.h"

namespace engine {
class Button;
}

namespace ui {

// Binds tips to the controls of a screen, for as long as it is presented. A control is any widget: its element is
// given a button if it has none. It shows one tip, the last that was added, and does what it does anyway.
// With `overlapButton` the tip points at the touch instead of the control.
class TipRegister final : public IViewControllerComponent {
public:
    explicit TipRegister(ITipShower& tipShower) : tipShower_(tipShower) {}

    void AddMessageTip(std::string message, Widget& control, TipPosition position = TipPosition::Top,
                       float heightSpace = 0, bool overlapButton = false);
    void AddIconMessageTip(std::string message, std::string iconSpriteName, Widget& control, bool showOverlay = false);
    void AddTitledMessageTip(std::string title, std::string message, Widget& control,
                             TipPosition position = TipPosition::Top, float heightSpace = 0,
                             bool overlapButton = false);
    void AddItemTip(std::shared_ptr<metagame::IItem> item, Widget& control);
    void AddItemIconsTip(metagame::ListedItems items, bool isChecked, Widget& control,
                         TipPosition position = TipPosition::Top, float heightSpace = 0, bool overlapButton = false);
    void RemoveTip(const Widget& control);

    ITipShower& TipShower() const { return tipShower_; }

    void PresentImplementation() override { isPresented_ = true; }
    void DismissImplementation() override { isPresented_ = false; }

private:
    struct TipInfo {
        Ref<Node> control;
        Subscription click;
    };

    void Add(Widget& control, bool overlapButton, std::function<void(const RectTransform* origin)> show);

    ITipShower& tipShower_;
    std::vector<TipInfo> tips_;
    bool isPresented_ = false;
};

}  // namespace ui
