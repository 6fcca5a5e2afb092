#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "battle/presentation/visuals/visual_contracts.h"
#include "battle/simulation/match/match.h"
#include "engine/ui/pointer.h"
#include "engine/ui/slider.h"
#include "foundation/ui/smart_text.h"
#include "ui/components/assets/sprite_handlers.h"
#include "ui/components/input/action_onboarding.h"

namespace ui {

// A hero of a battle: its energy, and its ultimate by a tap. While it is held it tells who the hero is.
class GameplayHeroCardView final : public Widget, public PressHandler {
public:
    Ref<Node> root, energyFullAnim, waitingLook, highlightContainer, tierCorner, tierStarContainer, facts;
    Ref<AssetSpriteHandler> heroImage, backgroundFactionImage, factionImage;
    Ref<Picture> borderImage, glow, cooldown;
    Ref<ProgressBar> sliderEnergy;
    Ref<foundation::SmartText> nameText, atkText, defText, targetText;
    std::vector<Ref<Node>> tierStarImages;

    // With whether the energy is full.
    ActionOnboarding<GameplayHeroCardView&, bool> Clicked;
    Event<GameplayHeroCardView&> OnHold, OnRelease;
    // Once each time that the energy fills; the first is for those who must hear of it before the card is played.
    Event<GameplayHeroCardView&> OnBeforeEnergyFilled, OnEnergyFilled;

    void Setup(std::int16_t heroId, const battle::MatchHero& hero, battle::IHeroVisualRef heroProvider);
    void Hide();
    void Highlight(bool active);
    // Also for whoever plays the card on the player's behalf.
    void OnClick();

    std::int16_t HeroId() const { return heroId_; }
    // Nothing while the card is hidden.
    const std::optional<battle::MatchHero>& Hero() const { return hero_; }
    bool IsEnergyFull() const { return isEnergyFull_; }
    int ClickCount() const { return clickCount_; }

    void OnLateUpdate() override { UpdateEnergy(); }
    void OnPointerDown(const PointerEvent&) override;
    void OnPointerUp(const PointerEvent&) override;
    void OnPointerClick(const PointerEvent&) override;

private:
    void UpdateEnergy();
    void ShowState();

    std::int16_t heroId_ = -1;
    std::optional<battle::MatchHero> hero_;
    std::weak_ptr<battle::IHeroVisual> heroProvider_;
    Color tierColor_;
    bool isEnergyFull_ = false, highlight_ = false;
    int clickCount_ = 0, lastEnergyFullCount_ = 0;
};

}  // namespace ui
