#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "battle/presentation/tags/entity_tag.h"
#include "battle/presentation/tags/floating_text.h"

namespace battle {

/// The tag of something that moves: a bar with its hit points, as long as its body is wide.
class UnitTag : public AEntityTag {
public:
    engine::Ref<TagSlider> sliderHP;

    void UpdateInfo(const ITagInfoProvider& target) override;
    void Reset() override;
    void Dead() { sliderHP->SetActive(false); }
    void SetSliderHpWidth(engine::Vec2 size);
    engine::Vec2 SliderSize() const { return sliderHPSize_; }

protected:
    /// Radii at which the bar is shortest and longest.
    struct Radii {
        float low, high, span;
    };
    explicit UnitTag(const Radii& radii) : radii_(radii) {}
    virtual void UpdateHPBar(const ITagInfoProvider& target) = 0;

private:
    Radii radii_;
    engine::Vec2 sliderHPSize_;
    /// The radius that the bar's size is for; none before the first update.
    std::optional<float> sizedFor_;
};

/// Its bar comes up with a change, and at low hit points.
class FighterTag : public UnitTag {
public:
    void Reset() override;
    /// For one whose hit points are shown elsewhere, until the tag's next use.
    void SetBarShown(bool shown) { showsBar_ = shown; }

protected:
    /// Whether the bar goes away again.
    explicit FighterTag(bool hides) : UnitTag({0.2f, 0.65f, 0.45f}), hides_(hides) {}
    void UpdateHPBar(const ITagInfoProvider& target) override;

private:
    bool hides_;
    bool showsBar_ = true;
    float hpBarTimer_ = 0;
    float lastHp_ = -1;
};

class HeroTag final : public FighterTag {
public:
    HeroTag() : FighterTag(false) {}
};

class EnemyTag final : public FighterTag {
public:
    EnemyTag() : FighterTag(true) {}

    /// Taken in turn by the texts.
    std::vector<engine::Ref<HeroTagSkillText>> skillTextList;

    void AddSkillText(std::string_view textStr, const TagTextFeedbackStyle& style);
    void Reset() override;

private:
    int skillTextIndex_ = 0;
};

class ProjectileTag final : public UnitTag {
public:
    ProjectileTag() : UnitTag({0.4f, 0.9f, 0.49999997f}) {}

    void Reset() override;

protected:
    void UpdateHPBar(const ITagInfoProvider& target) override;
};

/// The barrier's hit points as a number, and what it has above its maximum.
class BarrierTag final : public AEntityTag {
public:
    engine::Ref<engine::Label> textHP;
    engine::Ref<TagSlider> sliderHP, sliderOverheal;

    void Setup(std::shared_ptr<ITagInfoProvider> tagInfoProvider, engine::WorldCamera& gameplayCamera,
               engine::RectTransform& canvas, bool isBoss) override;
    void UpdateInfo(const ITagInfoProvider& target) override;
    void Reset() override {}

private:
    int64_t shownHp_ = -1, shownMaxHp_ = -1;
};

}  // namespace battle
