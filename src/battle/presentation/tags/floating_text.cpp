/*
 * Animates a short text that rises, scales and fades at the spot where it appeared. Play stores
 * the style, the start time and the world position; each late update turns the elapsed time into a
 * share of the duration, from which Show samples the curves of the chosen animation.
 */
#include "battle/presentation/tags/floating_text.h"

#include <array>

#include "engine/core/frame_loop.h"
#include "engine/motion/curve.h"

namespace battle {
namespace {

using engine::Curve;

/// All over the time of the text, 0 to 1; the moves in canvas units.
struct TextAnimDefinition {
    // The move curves give fractions that these turn into canvas units: 0.75 on a curve with 70 is
    // 52.5.
    float XPosMultiplier, YPosMultiplier;
    Curve MoveX, MoveY, Alpha, Scale;
};

const TextAnimDefinition& DefinitionOf(TagTextFeedbackAnim anim) {
    // Indexed by the value of TagTextFeedbackAnim, so the entries must keep the enum's order: Hit,
    // ElementHit, Critical, NotEffectiveHit. A new value needs its own entry here.
    static const std::array<TextAnimDefinition, 4> Definitions{{
        {20, 70, Curve::Through({{0, 0}, {1, 0.4f}}), Curve::Through({{0, 0}, {0.3f, 0.75f}, {1, 1}}),
         Curve::Through({{0, 1}, {0.6f, 1}, {1, 0}}),
         Curve::Through({{0, 0.6f}, {0.12f, 1.15f}, {0.25f, 1}, {1, 0.9f}})},
        {24, 80, Curve::Through({{0, 0}, {1, -0.5f}}), Curve::Through({{0, 0}, {0.3f, 0.8f}, {1, 1}}),
         Curve::Through({{0, 1}, {0.65f, 1}, {1, 0}}),
         Curve::Through({{0, 0.6f}, {0.12f, 1.35f}, {0.3f, 1.1f}, {1, 1}})},
        {20, 95, Curve::Through({{0, 0}, {1, 0}}), Curve::Through({{0, 0}, {0.25f, 0.85f}, {1, 1}}),
         Curve::Through({{0, 1}, {0.75f, 1}, {1, 0}}),
         Curve::Through({{0, 0.4f}, {0.12f, 1.9f}, {0.3f, 1.4f}, {1, 1.3f}})},
        {16, 45, Curve::Through({{0, 0}, {1, 0.3f}}), Curve::Through({{0, 0}, {1, 1}}),
         Curve::Through({{0, 0.8f}, {0.5f, 0.8f}, {1, 0}}), Curve::Through({{0, 0.75f}, {1, 0.7f}})},
    }};
    return Definitions[static_cast<std::size_t>(anim)];
}

}  // namespace

void HeroTagSkillText::OnCreated() {
    fade_ = &text->Owner().Add<engine::CanvasGroup>();
}

void HeroTagSkillText::Play(int index, std::string_view textStr, const TagTextFeedbackStyle& style) {
    // Returns before Stop, so a text that is already playing goes on. It also keeps the later
    // division by the duration away from zero.
    if (style.Duration < 0.001f) return;
    Stop();
    anim_ = style.Anim;
    // Spreads texts from different places vertically: with the default distance of 14, index 2
    // starts 28 units higher.
    offset_ = distPerIndexY * static_cast<float>(index);
    duration_ = style.Duration;
    startTime_ = engine::FrameLoop::Current().Time();
    start_ = Owner().WorldPosition();
    isPlaying_ = true;
    hasEnded_ = false;
    text->SetText(textStr);
    text->SetColor(style.Color);
    text->Owner().SetActive(true);
    // Puts the text in its first pose at once instead of leaving it in the last one of the text
    // before.
    Show(0);
}

void HeroTagSkillText::Stop() {
    isPlaying_ = false;
    text->Owner().SetActive(false);
}

void HeroTagSkillText::OnLateUpdate() {
    if (!isPlaying_) return;
    // The end is seen for a frame too.
    if (hasEnded_) return Stop();
    // The subtraction is done in double, and only the small difference becomes a float, so a long
    // running time costs no precision.
    const auto share = static_cast<float>((engine::FrameLoop::Current().Time() - startTime_)) / duration_;
    Show(share);
    hasEnded_ = share >= 1;
}

void HeroTagSkillText::Show(float share) {
    const TextAnimDefinition& anim = DefinitionOf(anim_);
    engine::Node& node = text->Owner();
    const float scale = anim.Scale.At(share);
    const engine::Vec3 way{anim.MoveX.At(share) * anim.XPosMultiplier,
                           anim.MoveY.At(share) * anim.YPosMultiplier + offset_, 0};
    // The start is converted from world space again each time, which cancels the owner's movement
    // since Play.
    node.SetPosition(Owner().ToLocal(start_) + way);
    node.SetScale({scale, scale, scale});
    fade_->SetAlpha(anim.Alpha.At(share));
}

}  // namespace battle
