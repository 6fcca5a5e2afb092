#pragma once

#include <vector>

#include "engine/motion/tween.h"
#include "foundation/ui/smart_text.h"

namespace ui {

// A row of copies of one text that rolls sideways without end, behind a hero or a great moment.
class HeaderRoller final : public engine::Widget {
public:
    std::vector<engine::Ref<foundation::SmartText>> headers;  // at least two
    engine::Ref<engine::RectTransform> row;
    float animDuration = 5;
    std::optional<float> fixedAlpha;  // instead of the colour's own

    void SetHeader(const engine::TextKey& header);
    void SetColor(engine::Color color);
    void SetAlpha(float alpha);
    float CurrentAlpha() const { return fixedAlpha.value_or(color_.a); }
    void Play() { isPlaying_ = true; }
    void Pause() { isPlaying_ = false; }

    void OnUpdate() override;

private:
    engine::Color color_{0, 0, 0, 1};
    float round_ = 0;  // 0 to 1
    bool isPlaying_ = true;
    engine::OwnedTween fadeIn_;
};

}  // namespace ui
