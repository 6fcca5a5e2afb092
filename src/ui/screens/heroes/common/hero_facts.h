#pragma once

#include "foundation/ui/smart_text.h"
#include "metagame/heroes/hero/hero.h"
#include "ui/components/assets/sprite_handlers.h"
#include "ui/components/heroes/tier_emblem.h"

namespace ui {

class TipRegister;

// A hero's title and tier.
class HeroRank final : public Widget {
public:
    Ref<foundation::SmartText> shortDescLabel, tierLabel;
    Ref<TierEmblem> tierEmblem;

    void Show(const metagame::Hero& hero);
};

// The emblems of a hero's faction, type and roles.
class HeroEmblems final : public Widget {
public:
    Ref<AssetSpriteHandler> factionImage, typeImage;
    std::vector<Ref<AssetSpriteHandler>> roleImages;
    bool withClass = false;  // it takes the first place among the roles

    void Show(const metagame::Hero& hero, TipRegister& tips);
};

// A hero's attack and defence, and whom it aims at.
class HeroFigures final : public Widget {
public:
    Ref<foundation::SmartText> atkLabel, defLabel, targetLabel;
    Ref<Picture> atkImage, defImage, targetImage;

    void Show(const metagame::Hero& hero, TipRegister& tips);
};

// The tier's colour, light enough to be read on dark grounds.
Color GetTierTextColor(metagame::TierType tier);
// Tells a level that the training pitch lends from the hero's own.
Color GetLevelColor(const metagame::Hero& hero);

}  // namespace ui
