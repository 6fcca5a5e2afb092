#pragma once

#include <cstdint>
#include <string_view>

#include "engine/ui/canvas.h"
#include "engine/ui/label.h"

namespace battle {

/// How a number leaves an enemy.
enum class TagTextFeedbackAnim : int32_t { Hit, ElementHit, Critical, NotEffectiveHit };

struct TagTextFeedbackStyle {
    TagTextFeedbackAnim Anim = TagTextFeedbackAnim::Hit;
    engine::Color Color;
    /// Seconds; nothing is shown for no time.
    float Duration = 0;
};

/// A place for a text that rises and fades. It stays where it came up, whoever walks on: texts that have room for each
/// other keep it.
class HeroTagSkillText final : public engine::Widget {
public:
    engine::Ref<engine::Label> text;
    /// Between one place and the next.
    float distPerIndexY = 14;

    /// A text that is still there gives way.
    void Play(int index, std::string_view textStr, const TagTextFeedbackStyle& style);
    void Stop();
    bool IsPlaying() const { return isPlaying_; }

    void OnCreated() override;
    void OnLateUpdate() override;

private:
    void Show(float share);

    engine::Ref<engine::CanvasGroup> fade_;
    TagTextFeedbackAnim anim_ = TagTextFeedbackAnim::Hit;
    bool isPlaying_ = false;
    bool hasEnded_ = false;
    float offset_ = 0;
    float duration_ = 0;
    double startTime_ = 0;
    engine::Vec3 start_;
};

}  // namespace battle
