#pragma once

#include "engine/motion/tween.h"
#include "engine/ui/label.h"

namespace ui {

// What a hero has gained or lost: shows for a moment, then floats away.
class LevelUpInfoFeedback final : public engine::Widget {
public:
    engine::Ref<engine::Label> label;
    engine::Color incrementColor, decrementColor;

    void Show(std::int32_t atkDelta, std::int32_t defDelta, float delay, float readTime);
    void Stop();

private:
    std::string Line(std::string_view stat, std::int32_t delta) const;

    engine::OwnedTween motion_;
};

}  // namespace ui
