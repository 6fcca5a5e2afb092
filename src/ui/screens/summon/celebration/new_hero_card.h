#pragma once

#include <cstdint>

#include "engine/motion/particles.h"
#include "engine/motion/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/picture.h"
#include "foundation/ui/smart_text.h"
#include "metagame/heroes/hero/hero.h"
#include "ui/components/assets/sprite_handlers.h"

namespace ui {

class EliteEntrance;

constexpr bool IsEliteTier(int tier) {
    return tier >= static_cast<int>(metagame::TierType::E);
}
// The seconds that a card of that tier takes to turn.
float GetRevealInterval(int tier);
std::uint32_t GetRevealSound(int tier, bool isNew);

// A summoned hero's card. It lies face down, glowing by its rarity, until it is tapped.
class NewHeroCard final : public Widget {
public:
    Ref<Button> selfButton;
    Ref<Node> flier, turner, back, front, newTag, light, eliteLight;
    Ref<Picture> glow, frame;
    Ref<AssetSpriteHandler> rarityBack, heroImage, frontImage, factionImage;
    Ref<foundation::SmartText> nameText;
    Ref<Particles> burst;

    // Told whether the card was face up already.
    Event<NewHeroCard&, bool> OnCardTap;
    Event<NewHeroCard&> RevealCompletedCb;

    void Setup(metagame::HeroPtr hero, bool isNew, EliteEntrance& entrance);
    // From a place of the screen to its own. Its light then moves into `lights`, so that it falls on no other card.
    Tween FlyIn(Vec3 worldOrigin, float spinDegrees, Ref<Node> lights);
    void TappedOnCard();

    const metagame::HeroPtr& Hero() const { return hero_; }
    bool IsNew() const { return isNew_; }
    bool IsFaceDown() const { return state_ == State::FaceDown; }

private:
    enum class State { FaceDown, Revealing, Revealed };

    Task<> Reveal();
    Tween TurnOver();

    metagame::HeroPtr hero_;
    Ref<EliteEntrance> entrance_;
    State state_ = State::FaceDown;
    bool isNew_ = false;
};

}  // namespace ui
