/*
 * Shows a chapter's stages as a row that can be dragged or moved with a slider, and celebrates the
 * step to a later stage. Nearly all of it follows from stages_, current_ and layout_: ShowStages
 * draws the cells and panels, then ShowLayout sets the row's width and scrolls, and OnScrolled
 * places what depends on the position. Cells and boss marks are made as needed and kept, so there
 * may be more of them than stages, and loops must go by the number of stages.
 */
#include "ui/screens/campaign/tab/strip/campaign_menu_scroll_view.h"

#include <algorithm>
#include <cmath>

#include "engine/views/element.h"
#include "engine/views/views.h"
#include "foundation/util/text_utils.h"
#include "ui/components/assets/asset_keys.h"

namespace ui {

ELEMENT(CampaignMenuScrollView, Widget, chapterNameText, stageNumberText, leftFriendLabel, rightFriendLabel,
        trophyImage, matchStagePanel, chapterPanel, victoryPanel, sliderBosses, sliderPin, leftFriends, rightFriends,
        roadBehind, scroller, slider, OnScrolled, OnSlider)

namespace {

constexpr double CentralizeScrollTime = 3;
// How far the background reaches beyond the screen on each side.
constexpr float BackgroundPadding = 24;

// A panel that has shrunk to nothing is not there.
void ScaleStripPanel(Node& panel, float scale) {
    panel.SetActive(scale > 0);
    panel.SetScale({scale, scale, scale});
}

}  // namespace

void CampaignMenuScrollView::Setup(int stageId,
                                   const std::vector<const metagame::MetagameStagesConfig::StageConfig*>& stages) {
    // An unknown id leaves the strip as it is. Past this line the list is not empty and IndexOf
    // will find the stage.
    if (std::ranges::none_of(stages, [&](const auto* stage) { return stage->Id == stageId; })) return;
    // Nothing is rebuilt for the stage already current, which also keeps the friend counts. A
    // rebuild resets them to 0 until SetupFriends runs again.
    if (!stages_.empty() && stages_[current_].Id == stageId) return;
    // The animation's callbacks index stages_ and items_, so it has to end before the list is
    // cleared.
    nextStageAnim_.Kill();
    stages_.clear();
    for (const auto* config : stages) {
        StageData& stage = stages_.emplace_back();
        stage.Id = config->Id;
        stage.Chapter = config->Chapter;
        stage.Stage = config->Stage;
        stage.Boss = config->Boss;
        stage.Kind = config == stages.back() ? StageKind::Last : config->Boss ? StageKind::Boss : StageKind::Simple;
        stage.Code = config->StageCode();
        stage.ChapterName = config->ChapterName();
    }
    while (items_.size() < stages_.size()) {
        auto& item = Views::Current().Create<CampaignMenuScrollItem>(*scroller->content);
        // The index is taken before the cell is added and so is the cell's own. Keeping the index
        // and not the friend's id lets a reused cell report whoever stands there at the time of
        // the click.
        item.friendsButton->OnClick()
            .Subscribe([this, index = items_.size()] { FriendClicked.Raise(stages_[index].TopFriendId); })
            .Detach();
        items_.emplace_back(&item);
    }
    current_ = IndexOf(stageId);
    ShowStages();
}

void CampaignMenuScrollView::SetupFriends(const metagame::FriendList& friends) {
    // Counting starts afresh, so a second call does not add to the first.
    for (StageData& stage : stages_) stage.FriendsCount = 0;
    for (const metagame::FriendPtr& other : friends) {
        const std::size_t index = IndexOf(other->Progress);
        // A friend in another chapter gets the index stages_.size(), which must not be used below.
        if (other->Status != metagame::FriendshipStatus::Approved || index == stages_.size()) continue;
        StageData& stage = stages_[index];
        ++stage.FriendsCount;
        // Overwritten by each further friend at the stage, so the last one in the list gives the
        // letter and receives the click.
        stage.TopFriendId = other->PlayerId;
        stage.TopFriendLetter = foundation::TextUtils::FirstChar(other->Username);
    }
    for (std::size_t i = 0; i < stages_.size(); ++i) items_[i]->ShowFriends(stages_[i], StateOf(i));
    ShowFriendsOutOfSight();
}

Task<> CampaignMenuScrollView::PlayNextStageAnim(int nextStageId) {
    const std::size_t next = IndexOf(nextStageId);
    // Also covers an empty strip, where both numbers are 0. Afterwards next is at least 1, so
    // taking 1 from it can't wrap around.
    if (next == stages_.size() || next <= current_) return DoneTask();
    nextStageAnim_.Kill();
    // Of several stages won in a row the last is celebrated.
    current_ = next - 1;
    ShowStages();

    // OutBack carries p a little beyond 1. The victory panel swells for a moment, and the chapter
    // panel, with a scale below 0, is switched off.
    const auto showVictory = [this](float p) {
        ScaleStripPanel(*chapterPanel, 1 - p);
        ScaleStripPanel(*victoryPanel, p);
    };
    // The two cells trade sizes while the row slides from one layout to the other. At p = 0.25 the
    // victory panel is at half size and the chapter panel at -0.5, which counts as absent; the
    // second appears once the first is gone.
    const auto moveOn = [this, next](float p) {
        items_[current_]->SetRootScale(1 - 0.8f * p);
        items_[next]->SetRootScale(0.2f + 0.8f * p);
        ShowLayout(Blend(LayOut(current_), LayOut(next), p));
        // The stage panel has shrunk to nothing at p = 0.5, so its text changes out of sight.
        if (p >= 0.5f) ShowInfo(stages_[next]);
        ScaleStripPanel(*victoryPanel, 1 - 2 * p);
        ScaleStripPanel(*chapterPanel, 2 * p - 1);
        ScaleStripPanel(*matchStagePanel, std::abs(2 * p - 1));
    };
    // The medal is done at 1.55 s and stands for half a second before the row moves at 2.05. Show
    // puts the next cell at full scale, so it must come before moveOn shrinks it to 0.2. The whole
    // takes 2.55 s.
    nextStageAnim_ = Sequence(*this)
                         .Append(items_[current_]->PlayWonStageAnim())
                         .Insert(0.6f, Animate(*this, 0.0f, 1, 0.9f, showVictory).Ease(Ease::OutBack))
                         .CallAt(2.05f, [this, next] { items_[next]->Show(stages_[next], StageState::Current); })
                         .Insert(2.05f, Animate(*this, 0.0f, 1, 0.5f, moveOn).Ease(Ease::InSine))
                         .OnComplete([this, next] {
                             // Not changed earlier, because the callbacks above use current_ for
                             // the stage that was won.
                             current_ = next;
                             ShowStages();
                         });
    return nextStageAnim_.Wait();
}

void CampaignMenuScrollView::OnScrolled() {
    if (stages_.empty()) return;
    lastScrollingTime_ = FrameLoop::Current().Time();
    const float position = scroller->ScrollPosition().x, viewport = Box().Width();
    const float range = layout_.Width - viewport;
    // A row that fits its viewport has no range to divide by, and the slider then stands in the
    // middle.
    const float percentage = range >= 1 ? std::clamp(position / range, 0.0f, 1.0f) : 0.5f;
    // Set without an event, since OnSlider would stop the centring that may be moving the row.
    slider->SetValueSilently(percentage);
    if (Background) {
        // The two insets add up to -48, so the background keeps its width and merely shifts. At
        // 0.25 it reaches 12 beyond the left edge and 36 beyond the right.
        Background->Box().FillAlong(Axis::Horizontal, -2 * percentage * BackgroundPadding,
                                    -2 * (1 - percentage) * BackgroundPadding);
    }
    for (std::size_t i = 0; i < stages_.size(); ++i) {
        items_[i]->Place(layout_.Centers[i], layout_.Centers[i] - position - viewport / 2);
    }
    const float road = roadBehind->Box().Width();
    // The road is filled up to the current stage: half when that is in the middle, and 0.3 when a
    // road 1000 wide has been scrolled 200 past it.
    roadBehind->SetFillAmount(std::clamp(0.5f + (layout_.CenterPosition - position) / road, 0.0f, 1.0f));
    ShowFriendsOutOfSight();
}

void CampaignMenuScrollView::OnSlider(float percentage) {
    centralizeAnim_.Kill();
    ScrollTo(percentage * (layout_.Width - Box().Width()));
}

void CampaignMenuScrollView::OnUpdate() {
    if (centralizeAnim_ || nextStageAnim_) return;
    if (FrameLoop::Current().Time() < lastScrollingTime_ + CentralizeScrollTime) return;
    const float position = scroller->ScrollPosition().x;
    // Close enough counts as centred; otherwise a small rest would start the animation again and
    // again.
    if (std::abs(position - layout_.CenterPosition) < 1) return;
    centralizeAnim_ =
        Animate(*this, position, layout_.CenterPosition, 0.15f, [this](float x) { ScrollTo(x); }).Ease(Ease::OutSine);
}

std::size_t CampaignMenuScrollView::IndexOf(int stageId) const {
    return static_cast<std::size_t>(std::ranges::find(stages_, stageId, &StageData::Id) - stages_.begin());
}

StageState CampaignMenuScrollView::StateOf(std::size_t index) const {
    return index < current_ ? StageState::Passed : index == current_ ? StageState::Current : StageState::Ahead;
}

// Takes the stage as a parameter, so the animation can ask for the layout of a stage that is not
// current yet.
StageStripLayout CampaignMenuScrollView::LayOut(std::size_t current) const {
    std::vector<StageKind> kinds;
    for (const StageData& stage : stages_) kinds.push_back(stage.Kind);
    return LayOutStages(kinds, current, Box().Width());
}

void CampaignMenuScrollView::ShowStages() {
    if (stages_.empty()) return;
    // Its target belongs to the old layout and would pull the row to the wrong place.
    centralizeAnim_.Kill();
    for (std::size_t i = 0; i < items_.size(); ++i) {
        items_[i]->SetVisible(i < stages_.size());
        if (i < stages_.size()) items_[i]->Show(stages_[i], StateOf(i));
    }
    ScaleStripPanel(*chapterPanel, 1);
    ScaleStripPanel(*matchStagePanel, 1);
    ScaleStripPanel(*victoryPanel, 0);
    ShowInfo(stages_[current_]);
    ShowBossMarks();
    ShowLayout(LayOut(current_));
}

void CampaignMenuScrollView::ShowInfo(const StageData& stage) {
    stageNumberText->SetKey("stage_number_label", stage.Stage, static_cast<int>(stages_.size()));
    chapterNameText->SetText(stage.ChapterName);
    trophyImage->SetSprite(GetChapterAssetKey(stage.Chapter));
}

// The pin stands on the next boss beyond the current stage, or on the last one; the marks up to it are lit.
void CampaignMenuScrollView::ShowBossMarks() {
    const auto bosses = static_cast<std::size_t>(std::ranges::count_if(stages_, &StageData::Boss));
    // The current stage is included. With bosses at 5, 10 and 15 and stage 7 current, reached is
    // 1, which is also the index of the next boss: the pin stands at 10, and the marks of 5 and 10
    // are lit.
    const auto reached = static_cast<std::size_t>(std::ranges::count_if(
        stages_.begin(), stages_.begin() + static_cast<std::ptrdiff_t>(current_) + 1, &StageData::Boss));
    while (bossMarks_.size() < bosses) {
        bossMarks_.emplace_back(&sliderBosses->AddChild("boss").Add<Picture>())->SetTouchable(false);
    }
    const auto place = [bosses](RectTransform& box, std::size_t index) {
        // Spread evenly whatever the stage numbers are: four bosses stand at 0.25, 0.5, 0.75 and
        // 1.
        const Vec2 at{static_cast<float>(index + 1) / static_cast<float>(bosses), 0.5f};
        box.SetAnchors(at, at);
        box.SetPivot({0.5f, 0.5f});
        box.SetAnchoredPosition({});
    };
    for (std::size_t i = 0; i < bossMarks_.size(); ++i) {
        Picture& mark = *bossMarks_[i];
        mark.SetVisible(i < bosses);
        if (i >= bosses) continue;
        mark.SetSpriteKey(i > reached ? "stageBossAhead" : "stageBossPassed");
        place(mark.Box(), i);
        mark.Box().SetSize({40, 40});
    }
    sliderPin->SetActive(bosses > 0);
    // From the last boss on, reached equals the number of bosses and would point past the end.
    if (bosses > 0) place(RectTransform::Of(*sliderPin), std::min(reached, bosses - 1));
}

void CampaignMenuScrollView::ShowLayout(StageStripLayout layout) {
    // Stored first, as all that follows reads layout_, OnScrolled included.
    layout_ = std::move(layout);
    RectTransform::Of(*scroller->content).SetSize(Axis::Horizontal, layout_.Width);
    // The handle is as large a part of the slider as the row has of itself in sight.
    RectTransform& handle = RectTransform::Of(*slider->handle);
    // With 800 of a 2000 wide row in sight, a slider of 500 gets a handle of 200. Its parent is
    // then inset by 100 on both sides, so the handle stays within the slider at either end.
    const float width = slider->Box().Width() * Box().Width() / layout_.Width;
    handle.SetSize(Axis::Horizontal, width);
    RectTransform::Of(*slider->handle->Parent()).FillAlong(Axis::Horizontal, width / 2, width / 2);
    ScrollTo(layout_.CenterPosition);
    // Called directly, so the cells are placed even where the scroll position has not changed. It
    // also starts the wait before centring anew.
    OnScrolled();
}

void CampaignMenuScrollView::ShowFriendsOutOfSight() {
    int left = 0, right = 0;
    for (std::size_t i = 0; i < stages_.size(); ++i) {
        // The middle of the cell decides: one that is half cut off by an edge is about to count as
        // out of sight.
        const float x = layout_.Centers[i] - scroller->ScrollPosition().x;
        if (x < 0) left += stages_[i].FriendsCount;
        if (x > Box().Width()) right += stages_[i].FriendsCount;
    }
    leftFriends->SetActive(left > 0);
    rightFriends->SetActive(right > 0);
    leftFriendLabel->SetText(std::to_string(left));
    rightFriendLabel->SetText(std::to_string(right));
}

void CampaignMenuScrollView::ScrollTo(float position) {
    if (!scroller) return;
    // Otherwise a swipe still running could carry the row away from the new position.
    scroller->StopMoving();
    scroller->SetScrollPosition({position, 0});
}

}  // namespace ui
