#pragma once

#include <functional>
#include <string>

#include "metagame/economy/items/iitem.h"
#include "ui/framework/view_controller.h"

namespace foundation {
class SmartText;
}

namespace ui {

class ItemShelf;
class SmartButton;

class ItemConfirmationPopupView : public CanvasView {
public:
    Ref<foundation::SmartText> titleText;
    Ref<ItemShelf> items;
    Ref<SmartButton> confirmButton;
};

class ItemConfirmationWithDescriptionPopupView final : public ItemConfirmationPopupView {
public:
    Ref<foundation::SmartText> topText, bottomText;
};

// A question about some items. Confirming closes nothing: the caller's action does. Every other way out is `onCancel`,
// and without one it closes.
class ItemQuestion : public ViewControllerOf<ItemConfirmationPopupView> {
public:
    using Action = std::function<void()>;

protected:
    ItemQuestion(ItemConfirmationPopupView& view, UIContext& context);
    void Pose(const std::string& title, metagame::ListedItems items, Action onConfirm, Action onCancel);

private:
    void BackButtonImplementation() override;

    Action onConfirm_, onCancel_;
};

// What the player will get.
class ItemConfirmationPopupViewController final : public ItemQuestion {
public:
    ItemConfirmationPopupViewController(ItemConfirmationPopupView& view, UIContext& context);

    void Setup(const std::string& title, metagame::ListedItems items, Action onConfirm, Action onCancel = {});
};

// What the player will lose, between two texts.
class ItemConfirmationWithDescriptionPopupViewController final : public ItemQuestion {
public:
    using ViewType = ItemConfirmationWithDescriptionPopupView;

    ItemConfirmationWithDescriptionPopupViewController(ViewType& view, UIContext& context);

    void Setup(const std::string& title, const std::string& topDescription, const std::string& bottomDescription,
               metagame::ListedItems items, Action onConfirm, Action onCancel = {});

private:
    const Ref<ViewType> texts_;
};

}  // namespace ui
