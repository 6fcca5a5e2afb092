#pragma once

#include "engine/motion/timeline.h"
#include "engine/motion/tween.h"
#include "engine/ui/canvas.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/components/heroes/asset_hero_ui_handler.h"
#include "ui/components/items/skill_button.h"
#include "ui/framework/view.h"
#include "ui/screens/heroes/common/hero_facts.h"

namespace ui {

// A hero's entrance. The timeline "hero_intro" moves what is seen; the rarer the hero, the more of its tracks play.
class HeroIntroView final : public CanvasView {
public:
    Ref<AssetSpriteHandler> background;
    Ref<AssetHeroDetailsUIHandler> hero3d;
    Ref<foundation::SmartText> nameLabel, shortDescLabel;
    Ref<HeroEmblems> emblems;
    Ref<HeroFigures> figures;
    std::vector<Ref<SkillButton>> skillButtons;
    std::vector<Ref<Picture>> tierTint;
    std::vector<Ref<TierEmblem>> tierEmblems;  // common, rare, elite
    Ref<RectTransform> tiersScroll;
    Ref<Timeline> rarityPlayer, newHeroPlayer;
    Ref<Button> actionButton, backButtonFull;
    Ref<SmartButton> storyButton, shareButton;
    Ref<Node> bottomContainer;
    Ref<Picture> flash;

    void SetupInfo(const metagame::Hero& hero, TipRegister& tips);
    void PlayEntrance(const metagame::Hero& hero, bool isNew);
    void PlayNewHero();
    void ShowFinished(bool hasStory);
    // Jumps to the last pose first.
    Tween FlashIn();
    void HideFlash();
    void Cheer();

private:
    void AnimateTierScroll(std::size_t toIndex);
};

}  // namespace ui
