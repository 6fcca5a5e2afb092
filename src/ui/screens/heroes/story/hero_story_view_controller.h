/*
 * Declares the story popup and divides its work: the view fills the card and scrolls the text,
 * while the controller holds the hero and runs the movements. SetupHero has to come before a flip,
 * because hero_ is empty until then and Flip dereferences it.
 */
#pragma once

#include "engine/ui/scroll_view.h"
#include "metagame/heroes/portrait/metagame_portrait_config.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/components/heroes/asset_hero_ui_handler.h"
#include "ui/components/motion/tween_steps.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/heroes/common/hero_facts.h"

namespace ui {

// A fact about the hero, as a name and a value. The rows are made anew in each SetupHero of the
// view.
class HeroStoryMetaItem final : public Widget {
public:
    Ref<foundation::SmartText> metaKey, metaValue;
};

class HeroStoryPopupView final : public CanvasView {
public:
    Ref<Node> cardFront, cardBack, heroMetaDataHolder;
    Ref<foundation::SmartText> heroName, heroNameLabel, heroClass, heroStoryLabel;
    Ref<AssetHeroDetailsUIHandler> heroImage;
    Ref<AssetSpriteHandler> heroImageBack, factionImage, factionBackImage, classBackImage, cardBackgroundImage;
    Ref<Picture> cardBorderImage, classBackBgImage;
    Ref<HeroRank> rank;
    Ref<SmartButton> flipButton, readMoreButton, closeButton;
    Ref<ScrollView> storyScrollView;
    Ref<DynamicTween> cardIn, cardFrontFlip, cardBackFlip, cardOut;
    // Pixels per second, since OnUpdate multiplies it by the time of a frame.
    float scrollRatePx = 0;

    void SetupHero(const metagame::Hero& hero, const metagame::MetagamePortraitConfig& config);
    void ScrollDown();
    // Just sets the flag, and OnUpdate does the moving. Any state other than Started stops it.
    void OnReadMoreHold(HoldState state) { scrollingDown_ = state == HoldState::Started; }
    void OnUpdate() override;

private:
    void ScrollBy(float distance);

    bool scrollingDown_ = false;
};

// A hero's card, with its story on the back. Reading it for the first time may bring a reward.
class HeroStoryViewController final : public ViewControllerOf<HeroStoryPopupView> {
public:
    HeroStoryViewController(HeroStoryPopupView& view, UIContext& context);

    void SetupHero(metagame::HeroPtr hero);

private:
    // Not awaited, so presenting goes on while the card moves in.
    void PresentImplementation() override { Play(view_->cardIn).Forget(); }
    // Nothing can be pressed meanwhile.
    Task<> Play(Ref<DynamicTween> movement, float pause = 0);
    Task<> Flip();
    Task<> PlayOut();

    // Kept beyond SetupHero, because Flip needs its key to look up and mark the story.
    metagame::HeroPtr hero_;
};

}  // namespace ui
