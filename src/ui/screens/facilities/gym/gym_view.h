#pragma once

#include <vector>

#include "engine/motion/tween.h"
#include "engine/ui/picture.h"
#include "metagame/heroes/hero/hero.h"
#include "ui/components/heroes/asset_hero_ui_handler.h"
#include "ui/components/heroes/tier_emblem.h"
#include "ui/components/input/faction_filter_view.h"
#include "ui/components/items/item_box_view.h"
#include "ui/components/items/item_view.h"
#include "ui/screens/heroes/common/hero_facts.h"

namespace ui {

// A hero who takes part in an ascension, or a shadow of the one who is wanted.
class GymSlot final : public Widget {
public:
    Ref<ItemView> heroButton, slotButton;
    Ref<Node> waiting, anyHero;
    Ref<AssetSpriteHandler> factionImage;

    void SetStateToHero(const metagame::HeroPtr& hero);
    void SetStateToWaiting(const metagame::Hero& mainHero);
};

class GymView final : public CanvasView {
public:
    Ref<ItemBoxView> heroesBoxView;
    Ref<FactionFilterView> factionFilterView;
    Ref<Button> ascendButton, autoAscendButton, smartAscendButton, infoButton;
    std::vector<Ref<GymSlot>> gymSlots;
    Ref<Node> gymSlotsContainer, heroDetails, greeting;
    Ref<foundation::SmartText> selectionLabel, nameLabel;
    Ref<HeroRank> rank;
    Ref<AssetHeroDetailsUIHandler> hero3d;
    Ref<Particles> confetti;
    Ref<Node> tierUp, tierUpPrize, tierUpSkip;
    Ref<Picture> tierUpRays;
    Ref<TierEmblem> tierUpEmblem;
    Ref<foundation::SmartText> tierUpLabel;

    // The main hero, then a place for each that it needs, null while empty. Nothing while nobody is chosen.
    void SetSelectedHeroes(const metagame::HeroList& heroes);
    // The hero cheers, and its new tier covers the list until EndAscend. Done when it has been admired, or at a tap.
    Task<> PlayAscend(const metagame::Hero& hero, CancellationToken token);
    void EndAscend();
    void OnSkip();

private:
    Tween admiring_;
};

}  // namespace ui
