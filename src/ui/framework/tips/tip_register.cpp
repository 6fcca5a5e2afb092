/*
 * Ties tips to clicks: each of the public methods for adding wraps one call of the tip shower in a
 * closure, and Add subscribes it to a button on the control. The closures copy their texts and
 * items but hold the register by `this`; their subscriptions are kept in tips_. A click shows its
 * tip only while the register is presented.
 */
#include "ui/framework/tips/tip_register.h"

#include "engine/ui/button.h"
#include "engine/ui/graphic.h"

namespace ui {

void TipRegister::AddMessageTip(std::string message, Widget& control, TipPosition position, float heightSpace,
                                bool overlapButton) {
    Add(control, overlapButton,
        [=, this](const RectTransform* origin) { tipShower_.ShowMessageTip(message, position, origin, heightSpace); });
}

void TipRegister::AddIconMessageTip(std::string message, std::string iconSpriteName, Widget& control,
                                    bool showOverlay) {
    Add(control, false,
        [=, this](const RectTransform*) { tipShower_.ShowIconMessageTip(message, iconSpriteName, showOverlay); });
}

void TipRegister::AddTitledMessageTip(std::string title, std::string message, Widget& control, TipPosition position,
                                      float heightSpace, bool overlapButton) {
    Add(control, overlapButton, [=, this](const RectTransform* origin) {
        tipShower_.ShowTitledMessageTip(title, message, position, origin, heightSpace);
    });
}

// The origin is ignored and the shower's defaults apply, so the tip stands above the touch.
void TipRegister::AddItemTip(std::shared_ptr<metagame::IItem> item, Widget& control) {
    Add(control, true, [=, this](const RectTransform*) { tipShower_.ShowItemTip(item); });
}

void TipRegister::AddItemIconsTip(metagame::ListedItems items, bool isChecked, Widget& control, TipPosition position,
                                  float heightSpace, bool overlapButton) {
    Add(control, overlapButton, [=, this](const RectTransform* origin) {
        tipShower_.ShowItemIconsTip(items, isChecked, position, origin, heightSpace);
    });
}

void TipRegister::RemoveTip(const Widget& control) {
    // Entries whose control no longer exists are swept out as well, so they don't pile up.
    std::erase_if(tips_, [&](const TipInfo& tip) { return !tip.control || tip.control == &control.Owner(); });
}

void TipRegister::Add(Widget& control, bool overlapButton, std::function<void(const RectTransform*)> show) {
    // Dropping the old entry ends its subscription; otherwise one click would show both tips.
    RemoveTip(control);
    Node& node = control.Owner();
    // The button gets its presses through the graphic, which may not have been taking touches.
    if (auto* graphic = node.Get<Graphic>()) graphic->SetTouchable(true);
    Button* button = node.Get<Button>();
    if (!button) button = &node.Add<Button>();
    const RectTransform* origin = overlapButton ? nullptr : &control.Box();
    tips_.push_back({&node, button->OnClick().Subscribe([this, origin, show = std::move(show)] {
                         if (isPresented_) show(origin);
                     })});
}

}  // namespace ui
