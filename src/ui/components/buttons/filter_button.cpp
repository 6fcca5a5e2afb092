/*
 * Sets up one button of a filter row and moves the row's shared glow into it when its choice is
 * accepted.
 */
#include "ui/components/buttons/filter_button.h"

#include "engine/ui/canvas.h"
#include "engine/views/element.h"

namespace ui {

using namespace engine;

void FilterButton::Setup(std::string key, std::string_view spriteName, Node& selectableGlow,
                         std::function<bool(bool)> callback) {
    key_ = std::move(key);
    callback_ = std::move(callback);
    selectableGlow_ = &selectableGlow;
    if (!spriteName.empty()) image->SetSpriteKey(spriteName);
    SetKey(spriteName.empty() ? "filter_all" : "");
    // Without this a second Setup would add a second handler, and one click would choose twice.
    OnClick().Clear();
    OnClick().Add([this] { ForceClick(true); });
}

void FilterButton::SetAlpha(float alpha) {
    visualRoot->Get<CanvasGroup>()->SetAlpha(alpha);
}

void FilterButton::SetGrayScale(bool isGrayScale) {
    image->SetMaterial(isGrayScale ? Material::Named("greyscale") : nullptr);
}

// The glow moves into the button, and so stays with it wherever the layout puts that.
void FilterButton::ForceClick(bool notify) {
    // A callback that returns false leaves the glow where it was; with no callback the choice goes
    // through.
    if ((callback_ && !callback_(notify)) || !selectableGlow_) return;
    selectableGlow_->SetParent(&Owner());
    selectableGlow_->SetSiblingIndex(0);
    // Comes after SetParent, since it is the new parent that has to be filled.
    RectTransform::Of(*selectableGlow_).FillParent();
}

ELEMENT(FilterButton, BasicButton, image)

}  // namespace ui
