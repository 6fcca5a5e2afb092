#pragma once

#include "engine/ui/picture.h"

namespace battle {

/// A bar that shows a change: what was lost fades after the rest, what was gained comes after its shadow.
class TagSlider final : public engine::Widget {
public:
    engine::Ref<engine::Picture> mainImage, bgImage;

    /// Eased, it goes a part of the way with every call: once a frame.
    void SetValue(float value, bool animated);
    float Value() const { return value_; }
    float CurrentValue() const { return currentValue_; }
    void SetColor(engine::Color color);
    void SetActive(bool active);

    void OnCreated() override;

private:
    void ResetVisualValue();

    float value_ = 1;
    float currentValue_ = 1;
};

}  // namespace battle
