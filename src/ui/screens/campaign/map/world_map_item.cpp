/*
 * Draws a chapter's card on the world map, with its pin and its idle rates. Setup writes what
 * belongs to the chapter and then hands over to SetProperty, which applies only the look. That
 * split lets a card be restyled over and over during an animation without filling it again.
 */
#include "ui/screens/campaign/map/world_map_item.h"

#include <fmt/format.h>

#include "engine/views/element.h"
#include "foundation/localization/game_localization_extensions.h"
#include "foundation/localization/localization_extensions.h"
#include "ui/components/assets/asset_keys.h"

namespace ui {

ELEMENT(WorldMapChapterPin, Widget, chapterNumberText, chapterNumberBg, chapterPinCheckImage, chapterPinBallImage,
        chapterPinLockImage)
ELEMENT(IdleRewardRates, Widget, softRate, heroExpRate, dustRate)
ELEMENT(WorldMapItem, Widget, root, scalableElements, chapterText, friendLabel, chapterImage, frame, chapterGlow,
        chapterImageOverlay, trophyBg, trophyImage, trophyRays, chapterPin, rates, idleRewardsButton, friendsButton,
        friendsImages)

void WorldMapChapterPin::SetupChapter(int chapter) {
    // Pads to two digits: 7 becomes "07", 12 stays "12".
    chapterNumberText->SetText(fmt::format("{:02}", chapter));
}

// The three marks are faded and not switched, so that one can blend into another while the state
// changes.
void WorldMapChapterPin::SetProperty(const WorldMapItemProperties& look) {
    chapterNumberBg->SetColor(look.ChapterNumberBgColor);
    chapterPinCheckImage->SetAlpha(look.CheckAlpha);
    chapterPinBallImage->SetAlpha(look.BallAlpha);
    chapterPinLockImage->SetAlpha(look.LockAlpha);
}

void IdleRewardRates::Show(const RewardRates& rates) {
    using foundation::Localize, foundation::ToShortNumber;
    // The third rate, experience, has no label here. Dust has a text of its own, as it is counted
    // by the day.
    softRate->SetText(Localize("timer_rewards_rate", ToShortNumber(rates[0])));
    heroExpRate->SetText(Localize("timer_rewards_rate", ToShortNumber(rates[1])));
    dustRate->SetText(Localize("timer_rewards_rate_day", ToShortNumber(rates[3])));
}

void WorldMapItem::Setup(const WorldMapItemProperties& look, int chapter, const RewardRates& rewardRates) {
    // Even chapters stand to one side, odd ones to the other. It must be set before SetProperty,
    // which multiplies the sway by it: a sway of 90 puts chapter 3 at -90 and chapter 4 at 90.
    side_ = chapter % 2 == 0 ? 1 : -1;
    chapterText->SetText(foundation::ToLocalizedChapterName(chapter, true));
    chapterPin->SetupChapter(chapter);
    chapterImage->SetSprite(GetChapterBackgroundAssetKey(chapter));
    rates->Show(rewardRates);
    // Brings back a trophy that was hidden on this card earlier.
    SetTrophyVisible(true);
    SetProperty(look);
}

void WorldMapItem::SetupFriends(int friendsCount, std::string_view letter) {
    friendsButton->SetVisible(friendsCount > 0);
    friendLabel->SetPlayerText(letter);
    // The last one lies on top.
    auto behind = std::ssize(friendsImages);
    // Counts down to 0 at the last image, so the images fill from the end. With three images and
    // one friend, behind runs 2, 1, 0 and only the last shows; three friends or more show all.
    for (const auto& image : friendsImages) image->SetActive(--behind < friendsCount);
}

void WorldMapItem::SetProperty(const WorldMapItemProperties& look) {
    root->SetSize(look.RootSize);
    root->SetAnchoredPosition({look.Sway * side_, 0});
    for (const auto& element : scalableElements) element->SetScale({look.ElementsScale, look.ElementsScale, 1});
    chapterPin->SetProperty(look);
    frame->SetColor(look.FrameColor);
    chapterGlow->SetColor(look.ChapterGlowColor);
    chapterImageOverlay->SetColor(look.ChapterImageOverlayColor);
    trophyBg->Owner().SetEulerAngles({0, 0, -look.TrophySlopeAngle});
    trophyBg->SetColor(look.TrophyPanelColor);
    trophyImage->SetColor(look.TrophyColor);
    trophyRays->SetColor(look.TrophyRayColor);
}

}  // namespace ui
