#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/ui/rect_transform.h"
#include "ui/framework/forward.h"

namespace ui {

// A sentence says all there is to say about these items; others have a popup.
inline constexpr std::string_view TitledMessageTipItems[] = {
    "soft", "hard", "hero-exp", "currency_guild_coin", "exp", "vip_exp", "season_heroexp_pass"};

// Above or below what was pressed, or in the middle of the screen.
enum class TipPosition { Top, Bottom, ScreenCenter };

// Small panels above all screens. Texts are keys or finished texts. A tip points at its origin, or without one at the
// touch, from a distance of `heightSpace`; it goes when the next touch ends.
class ITipShower {
public:
    virtual ~ITipShower() = default;

    // What an item is: a tip for the main currencies, otherwise as ShowItemPopupTip.
    virtual void ShowItemTip(std::shared_ptr<metagame::IItem> item, TipPosition position = TipPosition::Top,
                             const RectTransform* origin = nullptr, float heightSpace = 0) = 0;
    virtual void ShowMessageTip(std::string message, TipPosition position = TipPosition::Top,
                                const RectTransform* origin = nullptr, float heightSpace = 0) = 0;
    // Comes in, stays a moment and fades by itself.
    virtual void ShowAlertMessageTip(std::string message) = 0;
    // Something else tells it now.
    virtual void HideAlertMessageTip() = 0;
    virtual void ShowIconMessageTip(std::string message, std::string iconSpriteName, bool showOverlay = false) = 0;
    virtual void ShowTitledMessageTip(std::string title, std::string message, TipPosition position = TipPosition::Top,
                                      const RectTransform* origin = nullptr, float heightSpace = 0) = 0;
    // The intro of a hero, the popup of any other item.
    virtual void ShowItemPopupTip(std::shared_ptr<metagame::IItem> item) = 0;
    virtual void ShowItemIconsTip(metagame::ListedItems items, bool isChecked = false,
                                  TipPosition position = TipPosition::Top, const RectTransform* origin = nullptr,
                                  float heightSpace = 0) = 0;
    // Whether one tells about something on the screen: the tap that closes it may mean no more than that.
    virtual bool IsTipOpen() const { return false; }
};

class NullObjectTipShower final : public ITipShower {
public:
    void ShowItemTip(std::shared_ptr<metagame::IItem>, TipPosition, const RectTransform*, float) override {}
    void ShowMessageTip(std::string, TipPosition, const RectTransform*, float) override {}
    void ShowAlertMessageTip(std::string) override {}
    void HideAlertMessageTip() override {}
    void ShowIconMessageTip(std::string, std::string, bool) override {}
    void ShowTitledMessageTip(std::string, std::string, TipPosition, const RectTransform*, float) override {}
    void ShowItemPopupTip(std::shared_ptr<metagame::IItem>) override {}
    void ShowItemIconsTip(metagame::ListedItems, bool, TipPosition, const RectTransform*, float) override {}
};

}  // namespace ui
