/*
 * Shows hit points on the tags of fighters, projectiles and barriers, and skill texts on those of
 * enemies. The base class calls UpdateInfo every frame; UnitTag sizes the bar by the entity's
 * radius and leaves the rest to UpdateHPBar, where fighters and projectiles differ in when the bar
 * is seen. The sliders ease a step per call, so they are fed each frame even when nothing has
 * changed.
 */
#include "battle/presentation/tags/unit_tags.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/core/frame_loop.h"
#include "engine/core/numbers.h"
#include "engine/views/element.h"

namespace battle {
namespace {

constexpr engine::Vec2 ShortestBar{70, 10};
constexpr engine::Vec2 LongestBar{200, 20};
/// Seconds for which a bar stays after a change.
constexpr float HPBarVisibleSec = 3;
constexpr float LowHPPercent = 0.2f;

// The second argument stands in when the maximum is zero: fighters pass 0, which hides the bar,
// and projectiles pass 1, which shows it full.
float Share(const ITagInfoProvider& target, float withoutMaximum) {
    const int64_t max = target.VisualMaxHP();
    return max == 0 ? withoutMaximum : static_cast<float>(target.VisualHP()) / static_cast<float>(max);
}

}  // namespace

ELEMENT(TagSlider, Widget, mainImage, bgImage)
ELEMENT(HeroTagSkillText, Widget, text, distPerIndexY)
ELEMENT(AEntityTag, Widget, content)
ELEMENT(UnitTag, AEntityTag, sliderHP)
ELEMENT(HeroTag, UnitTag)
ELEMENT(EnemyTag, UnitTag, skillTextList)
ELEMENT(ProjectileTag, UnitTag)
ELEMENT(BarrierTag, AEntityTag, textHP, sliderHP, sliderOverheal)

void UnitTag::Reset() {
    sliderHP->SetValue(1, false);
    // Makes the next UpdateInfo size the bar again, since a reused tag may get an entity of
    // another radius.
    sizedFor_.reset();
}

void UnitTag::UpdateInfo(const ITagInfoProvider& target) {
    // An enemy learns its radius with its first record, when its tag may be there already.
    if (const float radius = target.CollisionRadius(); sizedFor_ != radius) {
        const float t = radius < radii_.low
                            ? 0
                            : std::clamp((std::min(radius, radii_.high) - radii_.low) / radii_.span, 0.0f, 1.0f);
        // The height follows the square of t and so grows later than the width: halfway, at 0.5,
        // the bar is 135 wide and 12.5 high.
        SetSliderHpWidth({engine::Lerp(ShortestBar.x, LongestBar.x, t),
                          engine::Lerp(ShortestBar.y, LongestBar.y, std::min(t * t, 1.0f))});
        sizedFor_ = radius;
    }
    UpdateHPBar(target);
}

void UnitTag::SetSliderHpWidth(engine::Vec2 size) {
    sliderHPSize_ = size;
    sliderHP->Box().SetSize(size);
}

void FighterTag::Reset() {
    UnitTag::Reset();
    if (hides_) sliderHP->SetActive(false);
    showsBar_ = true;
    hpBarTimer_ = 0;
    // Marks that no share has been seen yet, so the first one doesn't count as a change.
    lastHp_ = -1;
}

void FighterTag::UpdateHPBar(const ITagInfoProvider& target) {
    const float share = Share(target, 0);
    if (share <= 0 || !showsBar_) return sliderHP->SetActive(false);
    sliderHP->SetValue(share, true);
    if (!engine::NearlyEqual(share, lastHp_)) {
        // A drop from 1 to 0.8 shows the bar for three seconds, and each further change starts the
        // time anew. The first share after a Reset doesn't, as the last one is then -1.
        if (lastHp_ > 0) hpBarTimer_ = HPBarVisibleSec;
        lastHp_ = share;
    }
    const bool shows = share < LowHPPercent || IsBoss() || hpBarTimer_ > 0;
    // Without hides_ the bar is only switched on here; it then stays until the share falls to zero
    // or the tag is reset.
    if (shows || hides_) sliderHP->SetActive(shows);
    // Lowered after the test above. It may run below zero, since only its sign matters.
    hpBarTimer_ -= engine::FrameLoop::Current().DeltaTime();
}

void EnemyTag::AddSkillText(std::string_view textStr, const TagTextFeedbackStyle& style) {
    if (textStr.empty() || skillTextList.empty()) return;
    // Takes the places in turn: with three of them 0, 1, 2 and then 0 again, where an older text
    // is replaced. The slot also sets the text's height in Play.
    const int slot = skillTextIndex_++ % static_cast<int>(skillTextList.size());
    if (const auto& place = skillTextList[static_cast<std::size_t>(slot)]) place->Play(slot, textStr, style);
}

void EnemyTag::Reset() {
    FighterTag::Reset();
    for (const auto& place : skillTextList) {
        if (place) place->Stop();
    }
}

void ProjectileTag::Reset() {
    UnitTag::Reset();
    // The previous projectile may have left the bar hidden when its hit points ran out.
    sliderHP->SetActive(true);
}

void ProjectileTag::UpdateHPBar(const ITagInfoProvider& target) {
    const float share = Share(target, 1);
    sliderHP->SetActive(share > 0);
    if (share > 0) sliderHP->SetValue(share, true);
}

void BarrierTag::Setup(std::shared_ptr<ITagInfoProvider> tagInfoProvider, engine::WorldCamera& gameplayCamera,
                       engine::RectTransform& canvas, bool isBoss) {
    AEntityTag::Setup(std::move(tagInfoProvider), gameplayCamera, canvas, isBoss);
    // Set without easing, so that a new barrier starts with a full bar and no surplus.
    sliderHP->SetValue(1, false);
    sliderOverheal->SetValue(0, false);
}

void BarrierTag::UpdateInfo(const ITagInfoProvider& target) {
    // Before the battle's first frame the barrier doesn't know its hit points.
    if (target.VisualMaxHP() < 1) return;
    const float share = Share(target, 0);
    // The text is rebuilt only when a number changes, while the sliders below must be called each
    // time to finish their easing.
    if (shownHp_ != target.VisualHP() || shownMaxHp_ != target.VisualMaxHP()) {
        shownHp_ = target.VisualHP();
        shownMaxHp_ = target.VisualMaxHP();
        // Healing goes beyond the maximum for a while: the number then has the colour of that part of the bar.
        const std::string hp = std::to_string(shownHp_);
        textHP->SetText(
            fmt::format("{} / {}", shownHp_ > shownMaxHp_ ? "<color=#FFE988>" + hp + "</color>" : hp, shownMaxHp_));
    }
    // At 120 of 100 hit points the share is 1.2: this bar is full and the one for the surplus goes
    // to 0.2. From twice the maximum on, both are full.
    sliderHP->SetValue(std::clamp(share, 0.0f, 1.0f), true);
    sliderOverheal->SetValue(std::clamp(share - 1, 0.0f, 1.0f), true);
}

}  // namespace battle
