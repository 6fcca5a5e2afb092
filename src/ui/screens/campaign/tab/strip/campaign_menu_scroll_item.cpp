/*
 * Draws one cell of the stage strip for a given stage and state, and plays the change from its
 * normal mark to a medal. Show sets up the whole cell and also undoes what the medal animation
 * leaves behind, so a cell can be used again for another stage. ShowFriends can run alone when
 * just the friends have changed.
 */
#include "ui/screens/campaign/tab/strip/campaign_menu_scroll_item.h"

#include "engine/motion/node_tweens.h"
#include "engine/motion/ui_tweens.h"
#include "engine/views/element.h"
#include "ui/components/assets/asset_keys.h"

namespace ui {

ELEMENT(CampaignMenuScrollItem, Widget, root, tweenRoot, mark, wonMark, wonGlow, trophyImage, codeLabel, friendLabel,
        friendsButton, friendsImages)

void CampaignMenuScrollItem::Show(const StageData& stage, StageState state) {
    // By kind, then by state.
    constexpr std::string_view Marks[][3] = {
        {"stagePassed", "stageCurrent", "stageAhead"},
        {"stageBossPassed", "stageBossCurrent", "stageBossAhead"},
        {"stageLast", "stageLastCurrent", "stageLast"},
    };
    const bool isCurrent = state == StageState::Current, isLast = stage.Kind == StageKind::Last;
    // The rows follow the order of StageKind and the columns that of StageState, so a change to
    // either enum must be made in the table too. Boss and Current, both 1, give
    // "stageBossCurrent".
    mark->SetSpriteKey(Marks[static_cast<int>(stage.Kind)][static_cast<int>(state)]);
    mark->UseSpriteSize();
    // PlayWonStageAnim fades the mark and the code to 0, so both need their alpha back.
    mark->SetAlpha(1);
    codeLabel->SetVisible(isCurrent && !isLast);
    codeLabel->SetText(stage.Code);
    codeLabel->SetAlpha(1);
    trophyImage->SetVisible(isLast);
    trophyImage->SetSprite(GetChapterAssetKey(stage.Chapter));
    trophyImage->Box().SetSize(isCurrent ? Vec2{64, 64} : Vec2{40, 40});
    // Boss is asked here and not Kind, since a last stage may have a boss and its kind is still
    // Last.
    wonMark->SetSpriteKey(stage.Boss ? "stageBossWon" : "stageWon");
    wonMark->SetVisible(false);
    wonGlow->SetVisible(false);
    tweenRoot->SetPosition({});
    tweenRoot->SetRotation({});
    SetRootScale(1);
    ShowFriends(stage, state);
}

void CampaignMenuScrollItem::ShowFriends(const StageData& stage, StageState state) {
    friendsButton->SetVisible(state != StageState::Current && stage.FriendsCount > 0);
    friendLabel->SetPlayerText(stage.TopFriendLetter);
    int behind = static_cast<int>(friendsImages.size());
    // Counts down to 0 at the front image, so the front ones are filled first. With three images
    // and two friends the values are 2, 1 and 0, and the rearmost image is hidden.
    for (const auto& image : friendsImages) image->SetActive(--behind < stage.FriendsCount);
}

void CampaignMenuScrollItem::Place(float x, float displacementFromCenter) {
    constexpr float Slope = 0.12526f;
    // x is the middle of the cell, hence the half width. A cell 400 to the right of the centre is
    // raised by about 50.
    Box().SetAnchoredPosition({x - Box().Width() / 2, displacementFromCenter * Slope});
}

Tween CampaignMenuScrollItem::PlayWonStageAnim() {
    for (Picture* picture : {wonMark.Get(), wonGlow.Get()}) {
        picture->SetVisible(true);
        picture->SetAlpha(0);
    }
    Node& medal = wonMark->Owner();
    medal.SetScale({0.5f, 0.5f, 0.5f});
    // Insert times count from the start of the sequence. The shake fills the first 0.5 s, the
    // medal then grows until 0.95 and rests until 1.19, and medal and glow both end at 1.55 s. The
    // strip times its own steps by this.
    return Sequence(*this)
        .Append(ShakePosition(*tweenRoot, 0.5f, {.strength = {10, 10, 0}, .fadeOut = false}))
        .Insert(0.5f, RotateTo(*tweenRoot, {0, 0, 360}, 0.25f, Turn::Full).Ease(Ease::InBack))
        .Insert(0.5f, FadeTo(*wonMark, 1, 0.25f).Ease(Ease::InSine))
        .Insert(0.5f, FadeTo(*mark, 0, 0.25f).Ease(Ease::InSine))
        .Insert(0.5f, FadeTo(*codeLabel, 0, 0.25f).Ease(Ease::InSine))
        .Insert(0.5f, ScaleTo(medal, 1.44f, 0.45f).Ease(Ease::OutSine))
        .Insert(0.725f, FadeTo(*wonGlow, 1, 0.225f).Ease(Ease::InSine))
        .Insert(0.725f, RotateTo(wonGlow->Owner(), {0, 0, 58}, 0.825f).Relative().Ease(Ease::Linear))
        .Insert(0.95f, FadeTo(*wonGlow, 0, 0.6f).Ease(Ease::OutSine))
        .Insert(1.19f, ScaleTo(medal, 1, 0.36f).Ease(Ease::InOutSine));
}

}  // namespace ui
