/*
 * Shows the team as 3D figures, makes them cheer, and lets a tapped hero speak in a bubble. To
 * spare animation work the figures move just for a while: StayLively starts them and sets two
 * countdowns, which OnUpdate runs down one after the other. The first stops the figures, the
 * second makes a random slot cheer and starts the cycle again. New heroes, celebrations and taps
 * restart it as well.
 */
#include "ui/screens/campaign/tab/campaign_team_view.h"

#include <algorithm>

#include "engine/core/random.h"
#include "engine/motion/node_tweens.h"
#include "engine/views/element.h"
#include "ui/components/assets/asset_keys.h"

namespace ui {

ELEMENT(CampaignTeamView, Widget, heroButtons, heroes3d, tipBubble, tipTail, tipLabel)

namespace {

// In seconds.
constexpr float TeamLivelyTime = 10, TeamIdleBreakTime = 1.2f, TeamIdleBreakPause = 12, TeamSpeechTime = 3;

}  // namespace

void CampaignTeamView::SetTeamHeroes(const std::vector<std::shared_ptr<metagame::Hero>>& heroes) {
    for (std::size_t slot = 0; slot < SlotCount(); ++slot) {
        // Slots beyond the list are emptied, and heroes beyond the slots are not shown. The order
        // of the list therefore decides who appears.
        const metagame::Hero* hero = slot < heroes.size() ? heroes[slot].get() : nullptr;
        ButtonOf(slot).SetVisible(hero);
        if (hero) {
            PlaceOf(slot).Set3dAsset(ToHeroUIAssetName(*hero));
            // Nobody breathes in step with the others.
            PlaceOf(slot).HeroUI()->figure->Player().Play("idle", 0, Chance().Range(0, 1));
        } else {
            PlaceOf(slot).ReleaseAsset();
        }
    }
    StayLively(TeamLivelyTime);
}

void CampaignTeamView::PlayTeamCelebrateAnim() {
    for (std::size_t slot = 0; slot < SlotCount(); ++slot) Cheer(slot);
    StayLively(TeamLivelyTime);
}

void CampaignTeamView::HeroTapFeedback(std::size_t slot, const std::string& message) {
    // An empty slot has no figure and so gets no bubble.
    if (!PlaceOf(slot).HeroUI()) return;
    Cheer(slot);
    StayLively(TeamLivelyTime);

    // The bubble keeps clear of the screen's edges; its tail goes on to the hero.
    constexpr float FarthestBubble = 110;
    const float heroX = ButtonOf(slot).Box().AnchoredPosition().x;
    // A hero at 150 gets the bubble at 110 and the tail 40 further on; one at -60 gets the bubble
    // at -60 and the tail at 0.
    const float bubbleX = std::clamp(heroX, -FarthestBubble, FarthestBubble);
    RectTransform& bubble = RectTransform::Of(*tipBubble);
    RectTransform& tail = RectTransform::Of(*tipTail);
    bubble.SetAnchoredPosition({bubbleX, bubble.AnchoredPosition().y});
    tail.SetAnchoredPosition({heroX - bubbleX, tail.AnchoredPosition().y});
    tipLabel->SetText(message);
    tipBubble->SetActive(true);
    tipBubble->SetScale({0.2f, 0.2f, 0.2f});
    // The sequence of an earlier tap would otherwise run on and hide the bubble just opened.
    bubble_.Kill();
    bubble_ = Sequence(*this)
                  .Append(ScaleTo(*tipBubble, 1, 0.1f).Ease(Ease::InSine))
                  .Insert(TeamSpeechTime, ScaleTo(*tipBubble, 0.95f, 0.1f).Ease(Ease::OutSine))
                  .OnComplete([this] { tipBubble->SetActive(false); });
}

void CampaignTeamView::OnEnabled() {
    // A bubble that was open when the view was disabled must not reappear with it.
    if (tipBubble) tipBubble->SetActive(false);
}

void CampaignTeamView::OnUpdate() {
    const float passed = FrameLoop::Current().DeltaTime();
    if (restsIn_ > 0) {
        restsIn_ -= passed;
        if (restsIn_ <= 0) SetMoving(false);
        // The pause is counted just while the figures rest. After a tap they move for 10 seconds
        // and rest for 12, so the next idle cheer comes after about 22.
        return;
    }
    idleBreakIn_ -= passed;
    if (idleBreakIn_ > 0) return;
    // The slot drawn may be empty. Nobody cheers then, but the team still moves for the short
    // break.
    Cheer(static_cast<std::size_t>(Chance().Whole(0, static_cast<int>(SlotCount()))));
    StayLively(TeamIdleBreakTime);
}

void CampaignTeamView::Cheer(std::size_t slot) {
    if (HeroVisual3dUI* hero = PlaceOf(slot).HeroUI()) hero->PlayVictory();
}

void CampaignTeamView::StayLively(float seconds) {
    restsIn_ = seconds;
    // Reset on each call, so any activity puts off the next idle cheer by the full pause.
    idleBreakIn_ = TeamIdleBreakPause;
    SetMoving(true);
}

void CampaignTeamView::SetMoving(bool moving) {
    for (const auto& place : heroes3d) {
        if (HeroVisual3dUI* hero = place->HeroUI()) hero->figure->SetAnimated(moving);
    }
}

}  // namespace ui
