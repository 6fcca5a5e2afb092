/*
 * Runs a card with a hero's picture on the front and its story on the back. SetupHero fills both
 * sides at once, so Flip only has to switch them around a tween. The first turn to the back for a
 * hero with a portrait also marks the story as seen and shows what that brings. The view scrolls
 * the story by itself: ScrollDown moves it one step, and OnUpdate moves it for as long as
 * scrollingDown_ is set.
 */
#include "ui/screens/heroes/story/hero_story_view_controller.h"

#include <algorithm>

#include "engine/core/frame_loop.h"
#include "engine/ui/pointer.h"
#include "engine/views/views.h"
#include "foundation/localization/game_localization_extensions.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/heroes/portrait/metagame_portrait_cache.h"
#include "metagame/heroes/portrait/metagame_portrait_client.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/colors.h"
#include "ui/framework/screen.h"

namespace ui {

ELEMENT(HeroStoryMetaItem, Widget, metaKey, metaValue)
ELEMENT(HeroStoryPopupView, CanvasView, cardFront, cardBack, heroMetaDataHolder, heroName, heroNameLabel, heroClass,
        heroStoryLabel, heroImage, heroImageBack, factionImage, factionBackImage, classBackImage, cardBackgroundImage,
        cardBorderImage, classBackBgImage, rank, flipButton, readMoreButton, closeButton, storyScrollView, cardIn,
        cardFrontFlip, cardBackFlip, cardOut, scrollRatePx, ScrollDown, OnReadMoreHold)
SCREEN(HeroStoryViewController, "HeroStoryPopupView")

void HeroStoryPopupView::SetupHero(const metagame::Hero& hero, const metagame::MetagamePortraitConfig& config) {
    const std::string name = foundation::ToLocalizedHeroName(hero.HeroKey());
    flipButton->SetNotificationBadgeType(metagame::BadgeType::HasPortraitOrStoryNotSeen, hero.HeroKey());

    heroName->SetText(name);
    heroName->SetColor(Colors::Portrait::GetColorByFaction(hero.Faction()));
    heroName->SetOutlineColor(Colors::Portrait::GetOutlineColorByFaction(hero.Faction()));
    heroImage->Set3dAsset(ToHeroUIAssetName(hero));
    factionImage->SetSprite(GetFactionAssetKey(hero));
    cardBackgroundImage->SetSprite(GetFactionPortraitBackgroundAssetKey(hero));
    cardBorderImage->SetColor(Colors::Portrait::GetColorByFaction(hero.Faction()));

    heroNameLabel->SetText(name);
    rank->Show(hero);
    heroImageBack->SetSprite(GetUIBattleAssetKey(hero));
    factionBackImage->SetSprite(GetFactionAssetKey(hero));
    classBackImage->SetSprite(GetClassAssetKey(hero));
    classBackBgImage->SetColor(Colors::Portrait::GetTagColorByClass(hero.Class()));
    heroClass->SetKey(GetClassLocalizationKey(hero));

    std::string story;
    // An empty line goes between pages but not before the first: "A" and "B" become "A", an empty
    // line, "B". No pages leave the label empty.
    for (const std::string& page : metagame::GetStory(hero.HeroKey())) story += (story.empty() ? "" : "\n\n") + page;
    heroStoryLabel->SetText(story);

    // Clears the rows of a hero set up earlier.
    heroMetaDataHolder->DestroyChildren();
    for (const auto& entry : config.GetStoryMetadata(hero.HeroKey())) {
        auto& row = Views::Current().Create<HeroStoryMetaItem>(*heroMetaDataHolder);
        row.metaKey->SetKey(entry.Name);
        // The name serves twice: as the key of the label and to choose the unit for the value.
        row.metaValue->SetText(foundation::ToLocalizedUnit(foundation::Localize(entry.Value), entry.Name));
    }
}

void HeroStoryPopupView::ScrollDown() {
    constexpr float SecondsOfATap = 0.3f;
    // As far as 0.3 seconds of holding: at a rate of 500 that is 150 pixels.
    ScrollBy(scrollRatePx * SecondsOfATap);
}

void HeroStoryPopupView::OnUpdate() {
    // Checked in each frame, since the range depends on the text and its layout. A story that fits
    // needs no button.
    readMoreButton->SetVisible(storyScrollView->ScrollRange().y > 0);
    // Scaled by the frame's time, so the speed doesn't depend on the frame rate.
    if (scrollingDown_) ScrollBy(scrollRatePx * FrameLoop::Current().DeltaTime());
}

void HeroStoryPopupView::ScrollBy(float distance) {
    // Stops at the end: 180 plus 50 in a range of 200 gives 200. Only that end is limited, so the
    // distance mustn't be negative.
    storyScrollView->SetScrollPosition(
        {0, std::min(storyScrollView->ScrollPosition().y + distance, storyScrollView->ScrollRange().y)});
}

HeroStoryViewController::HeroStoryViewController(HeroStoryPopupView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    OnClick(view.flipButton, &HeroStoryViewController::Flip);
    OnClick(view.closeButton, &HeroStoryViewController::PlayOut);
}

void HeroStoryViewController::SetupHero(metagame::HeroPtr hero) {
    hero_ = std::move(hero);
    view_->SetupHero(*hero_, Provider().ConfigCache().PortraitConfig());
}

Task<> HeroStoryViewController::Play(Ref<DynamicTween> movement, float pause) {
    // Both objects live until the coroutine ends, so they cover the movement and the pause after
    // it.
    const auto busy = BeBusy();
    const TouchBlock block;
    // The tween's Play returns its length: 0.4 seconds with a pause of 0.1 make a wait of 0.5.
    co_await Delay(movement->Play() + pause, DismissCancellationToken());
}

Task<> HeroStoryViewController::Flip() {
    // The front node itself tells which side is up, so this has to be read before either node is
    // switched.
    const bool toBack = view_->cardFront->ActiveSelf();
    (toBack ? view_->cardBack : view_->cardFront)->SetActive(true);
    // Both sides are active during the turn; the one left behind is switched off only afterwards.
    co_await Play(toBack ? view_->cardFrontFlip : view_->cardBackFlip, 0.1f);
    (toBack ? view_->cardFront : view_->cardBack)->SetActive(false);

    const std::string& key = hero_->HeroKey();
    const auto& portraits = Provider().PortraitCache();
    // Nothing more to do on the way back to the front, for a hero without a portrait, or for a
    // story already seen.
    if (!toBack || !portraits.HasHeroPortrait(key) || portraits.HasSeenStory(key)) co_return;
    const Task<> shown = Rewards().ShowPopup(Provider().PortraitClient().MarkStorySeen(key));
    co_await shown;
}

Task<> HeroStoryViewController::PlayOut() {
    // Awaited first, so that the card has left before the popup closes.
    co_await Play(view_->cardOut);
    Close();
}

}  // namespace ui
