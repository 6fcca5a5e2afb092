/*
 * Lays the forest's stages out on a scrolling trail and plays the flights of stars and of the
 * club's pin over it. A stage's place is its index in the list plus one; place / 5 is its row from
 * the bottom and place % 5 its slot in that row. The scroller counts its cells from the other end,
 * so a row becomes the cell rows_ - 1 - row. Setup must come before scrolling and lookups, which
 * read the list and the row count it stores.
 */
#include "ui/screens/competition/forest/forest_run_view.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/motion/node_tweens.h"
#include "engine/motion/ui_tweens.h"
#include "engine/views/element.h"
#include "ui/components/theme_color.h"

namespace ui {

namespace {

constexpr int ButtonsPerCell = 5;
constexpr float ButtonDistance = 190;
constexpr int RowsOfTallestScreen = 7;

}  // namespace

ELEMENT(ForestRunStageButton, BasicButton, numberText, hexagonImage, starsContainer, badgePin, starImages, clubBadge)
ELEMENT(ForestRunViewCell, Widget, ground, stageButtons, cloudContainer, unlockAtText)
ELEMENT(ForestRunRewardButton, BasicButton, starAmount, chestImage, fullChestLight, fullChestAnimationParticle)
ELEMENT(ForestRunView, CanvasView, infoButton, rewardButton, scroller, flyingPin, flyingBadge, flyingStars)

void ForestRunStageButton::Setup(const ForestStage& stage, const metagame::ClubBadgeInfo& badge) {
    const bool isLocked = stage.Progress == ForestStage::State::Locked,
               isCurrent = stage.Progress == ForestStage::State::Current;
    numberText->SetText(std::to_string(stage.StageNumber));
    numberText->SetColor(isLocked ? ThemeColor("ascended") : Color{1, 1, 1, 1});
    hexagonImage->SetSpriteKey(isLocked ? "hexagonLocked" : isCurrent ? "hexagonCurrent" : "hexagonWon");
    starsContainer->SetActive(!isLocked);
    ShowStars(stage.Stars);
    badgePin->SetActive(isCurrent);
    if (isCurrent) clubBadge->Setup(badge);
}

void ForestRunStageButton::ShowStars(int stars) {
    // Counts down its own copy: 2 stars over three images test 2, 1 and 0, which gives on, on,
    // off.
    for (const auto& star : starImages) star->SetActive(stars-- > 0);
}

void ForestRunRewardButton::Setup(int currentStars, int nextUnlockStars) {
    const bool isDone = nextUnlockStars == 0;
    // When all is collected the bar is full, say 40 of 40, and max() keeps its upper end at 1 even
    // without a star. The text is then set to the plain total.
    starAmount->Show(currentStars, isDone ? std::max(currentStars, 1) : nextUnlockStars);
    if (isDone) starAmount->SetText(std::to_string(currentStars));
    chestImage->SetSpriteKey(isDone ? "roadChest2Open" : "roadChest2");
    fullChestLight->SetActive(!isDone && currentStars >= nextUnlockStars);
}

void ForestRunRewardButton::PlayFullChestAnimation() {
    fullChestAnimationParticle->Play();
    ScaleTo(chestImage->Owner(), 1.25f, 0.2f).Loops(4, LoopKind::Yoyo);
}

void ForestRunView::Setup(std::vector<ForestStage> stages, std::string unlockStageMessage,
                          const metagame::ClubBadgeInfo& badge) {
    stages_ = std::move(stages);
    unlockStageMessage_ = std::move(unlockStageMessage);
    badge_ = badge;
    flyingBadge->Setup(badge);
    // Place 0 is free, so 12 stages take up places 0 to 12, which is 12 / 5 + 1 = 3 rows. At least
    // one row is added for the forest's edge, and here max() makes it 7 in all.
    trailRows_ = static_cast<int>(stages_.size()) / ButtonsPerCell + 1;
    rows_ = std::max(trailRows_ + 1, RowsOfTallestScreen);
    // Comes last, because Fill reads the members set above.
    scroller->Setup<ForestRunViewCell>(static_cast<std::size_t>(rows_),
                                       [this](ForestRunViewCell& cell, int index) { Fill(cell, rows_ - 1 - index); });
}

// Rows are counted from the bottom; every second one runs from right to left.
void ForestRunView::Fill(ForestRunViewCell& cell, int row) {
    const float direction = row % 2 == 0 ? 1 : -1;
    cell.ground->SetSpriteKey(row < trailRows_ ? "forestTrail" : row == trailRows_ ? "forestEdge" : "forestWoods");
    cell.ground->Owner().SetScale({direction, 1, 1});
    cell.cloudContainer->SetActive(row == trailRows_ && !unlockStageMessage_.empty());
    cell.unlockAtText->SetText(unlockStageMessage_);
    for (int slot = 0; slot < ButtonsPerCell; ++slot) {
        ForestRunStageButton& button = *cell.stageButtons.at(static_cast<std::size_t>(slot));
        const int index = row * ButtonsPerCell + slot - 1;
        // The index is -1 at the free place; std::ssize is signed, so the comparison holds for it
        // too.
        button.SetVisible(index >= 0 && index < std::ssize(stages_));
        if (!button.IsVisible()) continue;
        const ForestStage stage = stages_[static_cast<std::size_t>(index)];
        // Slot 0 stands at -380 in row 0 and at +380 in row 1, while slot 2 is in the middle of
        // both. The height stays as laid out.
        button.Box().SetAnchoredPosition({direction * static_cast<float>(slot - ButtonsPerCell / 2) * ButtonDistance,
                                          button.Box().AnchoredPosition().y});
        button.Setup(stage, badge_);
        // The handler keeps its own copy of the stage, since a later Setup replaces stages_.
        cell.WhenClicked(button, [this, stage] { StageClicked.Raise(stage); });
    }
}

std::optional<int> ForestRunView::FindPlace(int stageNumber) const {
    const auto found = std::ranges::find(stages_, stageNumber, &ForestStage::StageNumber);
    if (found == stages_.end()) return std::nullopt;
    return static_cast<int>(found - stages_.begin()) + 1;
}

int ForestRunView::CellOf(int place) const {
    return rows_ - 1 - place / ButtonsPerCell;
}

void ForestRunView::ResetScrollPosition() {
    const auto current = std::ranges::find(stages_, ForestStage::State::Current, &ForestStage::Progress);
    // Without a current stage the search stops at the list's end, and the place after the last
    // stage is used. Its row is at most the edge row, which rows_ includes.
    scroller->JumpToIndex(CellOf(static_cast<int>(current - stages_.begin()) + 1), {.view = 0.6f, .cell = 0.5f});
}

ForestRunStageButton* ForestRunView::FindStageButton(int stageNumber) const {
    const std::optional<int> place = FindPlace(stageNumber);
    const auto* cell = place ? scroller->GetView<ForestRunViewCell>(CellOf(*place)) : nullptr;
    return cell ? cell->stageButtons.at(static_cast<std::size_t>(*place % ButtonsPerCell)).Get() : nullptr;
}

bool ForestRunView::IsStageButtonVisible(int stageNumber) const {
    const ForestRunStageButton* button = FindStageButton(stageNumber);
    // A button whose row is shown can still lie level with the reward button or above it, so its
    // pin must also be lower.
    return button && button->badgePin->WorldPosition().y < rewardButton->Owner().WorldPosition().y;
}

Task<> ForestRunView::PlayStarRewardAnimation(int stageNumber, int totalStars, int deltaStars) {
    ForestRunStageButton* button = FindStageButton(stageNumber);
    if (!button) {
        LogWarning("[PlayStarRewardAnimation] there is no visible button with stageNumber {}", stageNumber);
        return {};
    }
    button->ShowStars(totalStars);
    // The new total is shown even when nothing flies; of 3 stars in all, 1 to 3 can fly.
    if (deltaStars < 1 || deltaStars > totalStars) return {};
    flyingStars->count = deltaStars;
    flyingStars->SetOriginTransform(button->starsContainer.Get());
    flyingStars->SetDestinyTransform(&rewardButton->chestImage->Owner());
    return flyingStars->Play();
}

Task<> ForestRunView::PlayBadgePinAnimation(int stageNumber, CancellationToken token) {
    const ForestRunStageButton *from = FindStageButton(stageNumber), *to = FindStageButton(stageNumber + 1);
    if (!from || !to) co_return;
    const Ref<Node> goal = to->badgePin, pin = flyingPin;
    const Vec3 start = from->badgePin->WorldPosition(), end = goal->WorldPosition();
    // The goal's own pin hides during the flight, so that the next stage isn't marked before the
    // flying one arrives.
    goal->SetActive(false);
    pin->SetActive(true);
    pin->SetWorldPosition(start);
    // The easing stays linear because the curve is in the height: halfway through, x has covered
    // 0.5 of its way and y 0.5 * 1.5 = 0.75.
    const Tween flight = Animate(*pin, 0.0f, 1.0f, 1, [pin, start, end](float way) {
                             pin->SetWorldPosition({start.x + (end.x - start.x) * way,
                                                    start.y + (end.y - start.y) * way * (2 - way), end.z});
                         }).Ease(Ease::Linear);
    co_await flight.Wait(token);
    // Either node can be gone after the wait, so both are tested before use.
    if (goal) goal->SetActive(true);
    if (pin) pin->SetActive(false);
}

}  // namespace ui
