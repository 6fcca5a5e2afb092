/*
 * Answers requests for tips by handing plain ones to the tip view and by opening a screen for
 * items that need more. An item passes through one choice: its type decides between a titled text
 * and a popup, and a hero gets an intro instead of the popup. The icons of an icon tip lead back
 * into the same choice through a callback.
 */
#include <algorithm>

#include "metagame/economy/items/items.h"
#include "metagame/heroes/hero/hero.h"
#include "ui/framework/factory/screen_roles.h"
#include "ui/framework/root/overlays.h"
#include "ui/framework/screen.h"
#include "ui/framework/tips/tip_view.h"
#include "ui/screens/heroes/screens.h"
#include "ui/screens/popups/screens.h"

namespace ui {

namespace {

class TipViewController final : public ViewControllerOf<TipView>, public ITipShower {
public:
    using Item = std::shared_ptr<metagame::IItem>;

    TipViewController(TipView& view, UIContext& context) : ViewControllerOf(view, context) {
        // 20000 - 100 = 19900: one screen's step below onboarding, and far above stacked screens,
        // which start at 0 and rise by 100.
        view.OverrideSortingOrder(ViewSortingOrder::Onboarding - ViewSortingOrder::ViewSortingOffset);
    }

    void ShowItemTip(Item item, TipPosition position, const RectTransform* origin, float heightSpace) override {
        if (!item) return;
        // Only the listed types make do with a name and a description. The return matters: item
        // has been moved from and must not be read below.
        if (std::ranges::count(TitledMessageTipItems, item->Type()) == 0) return ShowItemPopupTip(std::move(item));
        ShowTitledMessageTip(metagame::GetNameLocalizationKey(*item), metagame::GetDescriptionLocalizationKey(*item),
                             position, origin, heightSpace);
    }
    void ShowMessageTip(std::string message, TipPosition position, const RectTransform* origin,
                        float heightSpace) override {
        view_->ShowTitledMessageTip({}, message, {position, origin, heightSpace});
    }
    void ShowAlertMessageTip(std::string message) override { view_->ShowAlertMessageTip(message); }
    void HideAlertMessageTip() override { view_->alertMessageTip->Owner().SetActive(false); }
    void ShowIconMessageTip(std::string message, std::string iconSpriteName, bool showOverlay) override {
        view_->ShowIconMessageTip(message, iconSpriteName, showOverlay);
    }
    void ShowTitledMessageTip(std::string title, std::string message, TipPosition position, const RectTransform* origin,
                              float heightSpace) override {
        view_->ShowTitledMessageTip(title, message, {position, origin, heightSpace});
    }
    void ShowItemPopupTip(Item item) override {
        // The cast leaves item itself untouched, so the second branch can still use it. A null
        // item fails both tests and nothing opens.
        if (auto hero = std::dynamic_pointer_cast<metagame::Hero>(item))
            ShowHeroIntro(std::move(hero)).Forget();
        else if (item)
            ShowItemPopup(std::move(item)).Forget();
    }
    void ShowItemIconsTip(metagame::ListedItems items, bool isChecked, TipPosition position,
                          const RectTransform* origin, float heightSpace) override {
        view_->ShowItemIconsTip(items, isChecked, {position, origin, heightSpace}, Guard([this](Item item) {
                                    // The null origin places this tip at the touch, as the
                                    // callback brings only the item.
                                    ShowItemTip(std::move(item), TipPosition::Top, nullptr, 0);
                                }));
    }
    bool IsTipOpen() const override { return view_->IsTipOpen(); }

private:
    Task<> ShowHeroIntro(std::shared_ptr<metagame::Hero> hero) {
        const ScreenPtr<> screen = co_await CreateHeroIntroViewController(Factory());
        co_await PresentStackFullScreen(screen);
        // Started after the wait for the presentation, while the item popup below is given its
        // item first, so that it doesn't appear without one.
        screen.As<IHeroIntro>()->StartHeroIntro(hero, false);
    }
    Task<> ShowItemPopup(Item item) {
        const ScreenPtr<> screen = co_await CreateItemPopupViewController(Factory());
        screen.As<IItemPopup>()->Setup(item);
        co_await PresentStackPopup(screen);
    }
};

}  // namespace

ScreenPtr<> CreateTipOverlay(UIContext& context) {
    return context.ViewLoader().Load<TipViewController>("TipView", context);
}

}  // namespace ui
