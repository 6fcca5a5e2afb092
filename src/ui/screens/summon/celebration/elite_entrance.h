#pragma once

#include "engine/motion/particles.h"
#include "engine/motion/tween.h"
#include "engine/ui/picture.h"
#include "foundation/ui/smart_text.h"
#include "metagame/heroes/hero/hero.h"
#include "ui/components/assets/sprite_handlers.h"
#include "ui/framework/locker.h"

namespace ui {

class AssetHeroDetailsUIHandler;

// An elite hero's own moment, over the whole screen: its card swells and trembles, and bursts into the hero.
class EliteEntrance final : public Widget {
public:
    Ref<Node> card, arrival, figureRoot, namePlate;
    Ref<Picture> flash, halo;
    Ref<AssetHeroDetailsUIHandler> figure;
    Ref<AssetSpriteHandler> factionImage;
    Ref<foundation::SmartText> nameText;
    Ref<Particles> burst;

    // One hero at a time: those that are turned together wait for each other.
    Task<> Play(metagame::HeroPtr hero, bool isNew);
    bool IsPlaying() const { return stage_.IsLocked(); }
    // A tap cuts the hero's pose short.
    void OnSkip();

private:
    Tween Gather();
    Tween Arrive(const metagame::Hero& hero);

    Locker stage_;
    Tween pose_;
};

}  // namespace ui
