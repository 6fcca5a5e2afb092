/*
 * Shows the chapters as a scrolling column of cards and plays the step from one chapter to the
 * next. The constructor collects each chapter's rates and works out currentChapter_;
 * PresentImplementation then fills the list, centres it and asks for the friends' progress. Two
 * fields drive the looks: currentChapter_ and advance_, the share of the way to the next chapter.
 * LookOf turns them into a card's look, and the list takes its cell heights from there as well, so
 * a change of advance_ needs a Remeasure before positions are read.
 */
#include "ui/screens/campaign/map/world_map_view_controller.h"

#include <algorithm>
#include <cmath>

#include "analytics/catalogue/analytics_wrapper.h"
#include "foundation/util/text_utils.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/progression/match/metagame_match_client.h"
#include "metagame/progression/stages/metagame_chapters_config.h"
#include "metagame/social/friends/metagame_friends_cache.h"
#include "metagame/social/friends/metagame_friends_client.h"
#include "ui/framework/screen.h"
#include "ui/screens/campaign/map/chapter_info_popup.h"
#include "ui/screens/campaign/screens.h"
#include "ui/screens/campaign/tab/new_chapter_view_controller.h"
#include "ui/screens/social/screens.h"

namespace ui {

using battle::MatchType;

ELEMENT(WorldMapView, CanvasView, scroller, land, finalChapterRect, finalChapterText, nextChapterButton, backButton,
        topPadding, bottomPadding, landRepeat, HandleScrollerScrolled)
SCREEN(WorldMapViewController, "WorldMapView")

void WorldMapView::HandleScrollerScrolled() {
    const float position = scroller->Position();
    // Keeps the land within one repeat of its pattern, so that it seems endless. With a repeat of
    // 400, a position of 950 gives 150 and one of -50 gives 350, as floor rounds down below zero
    // too. The final chapter's panel moves the whole way instead.
    land->SetAnchoredPosition({0, position - std::floor(position / landRepeat) * landRepeat});
    finalChapterRect->SetAnchoredPosition({0, position});
}

WorldMapViewController::WorldMapViewController(WorldMapView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    const metagame::MetagameStagesConfig& stages = Provider().ConfigCache().StagesConfig();
    for (int chapter = 1; chapter <= Provider().ConfigCache().ChaptersConfig().ChaptersCount(); ++chapter) {
        // A chapter without a campaign stage still gets its entry, because the entries are found
        // by chapter number minus one.
        ChapterData& data = chapters_.emplace_back();
        if (const auto* first = stages.GetFirstStageConfigsForChapter(MatchType::Campaign, chapter))
            data.RewardRates = stages.GetRewardRates(first->Id, Provider());
    }
    // Until the player has entered it, the stage to play next lies a chapter ahead; at the end there is none.
    const metagame::MetagamePlayerCache& player = Provider().PlayerCache();
    const bool isPending = player.PendingChapter();
    const bool isAtEnd = player.IsStageWon(MatchType::Campaign, player.CampaignStageId());
    // If the player's stage is in chapter 4 and that chapter is still pending, the map stands at
    // 3. If the last stage of 10 chapters is won, it stands at 11, so all cards show as done.
    currentChapter_ = PlayerChapter() + (isAtEnd ? 1 : 0) - (isPending ? 1 : 0);
    view.finalChapterText->SetText(foundation::Localize("world_map_lock_msg", ChaptersCount()));
    // Just one of the two buttons shows: a pending chapter has to be entered before the player can
    // go back.
    view.nextChapterButton->SetVisible(isPending);
    view.backButton->SetVisible(!isPending);
    OnClick(view.nextChapterButton, &WorldMapViewController::HandleNextChapterPressed);
    // Redraws the friends whenever their cache changes, which is why the request in
    // PresentImplementation passes no callbacks.
    AddCacheObserverCallback(Provider().FriendsCache(), &WorldMapViewController::SetupFriends);
}

int WorldMapViewController::PlayerChapter() const {
    return Provider().ConfigCache().StagesConfig().GetCampaignStage(Provider().PlayerCache().CampaignStageId()).Chapter;
}

WorldMapItemProperties WorldMapViewController::LookOf(int chapter) const {
    // Blends from the state now to the state one chapter later. At current chapter 3, chapter 3
    // goes from Current to Previous and 4 from Upcoming to Current; the rest have the same state
    // at both ends and don't change.
    return WorldMapItemProperties::Lerp(WorldMapItemProperties::Of(GetChapterState(chapter, currentChapter_)),
                                        WorldMapItemProperties::Of(GetChapterState(chapter, currentChapter_ + 1)),
                                        advance_);
}

void WorldMapViewController::PresentImplementation() {
    ScrollerGrid& list = *view_->scroller;
    // The list runs from the last chapter down to the first: with 10 chapters, index 0 is chapter
    // 10 and index 9 is chapter 1. The height is asked for through LookOf, so it follows advance_.
    list.SetCellLengths([this](int index) { return LookOf(ChaptersCount() - index).RootSize.y; });
    list.Setup<WorldMapItem>(chapters_.size(),
                             Guard([this](WorldMapItem& card, int index) { FillCard(card, ChaptersCount() - index); }));
    CenterCurrentChapter();
    // Shows the friends known so far; the request below brings newer ones.
    SetupFriends();
    Provider().FriendsClient().GetFriendsProgress("campaign", {}, {});
}

void WorldMapViewController::FillCard(WorldMapItem& card, int chapter) {
    card.Setup(LookOf(chapter), chapter, DataOf(chapter).RewardRates);
    ShowFriends(card, chapter);
    // The handlers keep the chapter's number and look up its data when clicked, so they see the
    // friends and the current chapter of that moment.
    card.WhenClicked(*card.friendsButton, Guard([this, chapter] { ShowFriendsList(chapter).Forget(); }));
    card.WhenClicked(*card.idleRewardsButton, Guard([this, chapter] { ShowChapterInfo(chapter).Forget(); }));
}

void WorldMapViewController::ShowFriends(WorldMapItem& card, int chapter) const {
    constexpr int ChaptersInSight = 2;
    const ChapterData& data = DataOf(chapter);
    // Friends further ahead than two chapters are hidden: at chapter 3, those in chapter 5 show
    // and those in chapter 6 don't.
    card.SetupFriends(chapter <= currentChapter_ + ChaptersInSight ? data.FriendsCount : 0, data.TopFriendLetter);
}

void WorldMapViewController::SetupFriends() {
    friendsProgress_ = Provider().FriendsCache().GetFriendsProgress("campaign");
    // This runs again on each change of the cache, so the counts start from zero or friends would
    // be counted twice.
    for (ChapterData& data : chapters_) data.FriendsCount = 0;
    for (const metagame::FriendPtr& mate : friendsProgress_) {
        const auto* stage = Provider().ConfigCache().StagesConfig().GetStageConfig(MatchType::Campaign, mate->Progress);
        // Leaves out friendships that aren't approved and progress that matches no campaign stage.
        // The check below keeps the index within chapters_.
        if (mate->Status != metagame::FriendshipStatus::Approved || !stage) continue;
        if (stage->Chapter < 1 || stage->Chapter > ChaptersCount()) continue;
        ChapterData& data = chapters_[static_cast<std::size_t>(stage->Chapter - 1)];
        // The letter comes from the first friend found in the chapter; later ones only raise the
        // count.
        if (data.FriendsCount++ == 0) data.TopFriendLetter = foundation::TextUtils::FirstChar(mate->Username);
    }
    // The cards on the way to the next chapter show none.
    if (advance_ > 0) return;
    for (int chapter = 1; chapter <= ChaptersCount(); ++chapter) {
        // A chapter may have no card at the moment; FillCard then reads the stored count when it
        // gets one.
        if (WorldMapItem* card = FindCard(chapter)) ShowFriends(*card, chapter);
    }
}

Task<> WorldMapViewController::ShowFriendsList(int chapter) {
    const auto popup = co_await CreateFriendsListPopupViewController(Factory(), DismissCancellationToken());
    popup.As<IChapterFriendsPopup>()->Setup(chapter, friendsProgress_);
    co_await PresentStackPopup(popup);
}

Task<> WorldMapViewController::ShowChapterInfo(int chapter) {
    const auto popup = co_await CreateChapterInfoPopupViewController(Factory(), DismissCancellationToken());
    popup->Setup(chapter, currentChapter_, DataOf(chapter).RewardRates);
    co_await PresentStackPopup(popup);
}

float WorldMapViewController::ScrollCenterPosition(int chapter) const {
    const ScrollerGrid& list = *view_->scroller;
    // The position at which the card's middle meets the middle of the box. A card that starts at
    // 1000 and is 500 high, in a box of 1600, gives 1000 + (500 - 1600) / 2 = 450.
    return list.StartOf(IndexOf(chapter)) + (list.LengthOf(IndexOf(chapter)) - list.Box().Height()) / 2;
}

// Leaves room for the chapters at either end to stand in the middle.
void WorldMapViewController::ResetPaddings() {
    ScrollerGrid& list = *view_->scroller;
    // Half of what the large current card leaves free: in a box of 1600 that is (1600 - 500) / 2 =
    // 550. It is used only when the current chapter is within two of an end, and never makes a
    // padding smaller than the view's own.
    const float half = (list.Box().Height() - WorldMapItemProperties::Of(ChapterState::Current).RootSize.y) / 2;
    const bool nearTop = currentChapter_ + 2 >= ChaptersCount(), nearBottom = currentChapter_ <= 2;
    list.SetPadding({.top = std::max(view_->topPadding, nearTop ? half : 0),
                     .bottom = std::max(view_->bottomPadding, nearBottom ? half : 0)});
    list.Remeasure();
}

void WorldMapViewController::CenterCurrentChapter() {
    if (chapters_.empty()) return;
    // The paddings move the cards, so they are settled before the position is worked out.
    ResetPaddings();
    // After the last chapter currentChapter_ is one too high and has no card, so the last one is
    // centred.
    view_->scroller->SetPosition(ScrollCenterPosition(std::min(currentChapter_, ChaptersCount())));
}

Task<> WorldMapViewController::HandleNextChapterPressed() {
    const auto busy = BeBusy();
    // However this ends, there is a way out.
    view_->nextChapterButton->SetVisible(false);
    view_->backButton->SetVisible(true);
    if (!Provider().PlayerCache().PendingChapter()) co_return;
    if (currentChapter_ == 2) analytics::AnalyticsWrapper::AttributionEndChapter1();
    // Only the player's data moves on here. currentChapter_ stays behind until the animation has
    // ended, so the map still shows the old chapter.
    Provider().MatchClient().AdvanceChapter({});
    CenterCurrentChapter();

    // The trophy is shown large meanwhile.
    if (WorldMapItem* card = FindCard(currentChapter_)) card->SetTrophyVisible(false);
    co_await PresentNewChapter();
    if (WorldMapItem* card = FindCard(currentChapter_)) card->SetTrophyVisible(true);

    // Keeps the player from scrolling or pressing anything while the list is being moved, until
    // the method ends.
    const InputBlock block;
    const Task<> advanced = Animate<float>(*view_, 0, 1, 0.5f, [this](float advance) { ShowAdvance(advance); })
                                .Ease(Ease::OutSine)
                                .Wait(DismissCancellationToken());
    co_await advanced;
    // These two change together. A full advance from chapter 3 looks the same as no advance at
    // chapter 4, so the cards don't jump.
    ++currentChapter_;
    advance_ = 0;
    view_->scroller->RecalculateData();
    CenterCurrentChapter();
}

Task<> WorldMapViewController::PresentNewChapter() {
    const auto screen = co_await CreateNewChapterViewController(Factory(), DismissCancellationToken());
    // The player's chapter is already the new one here, so the one before it is the chapter just
    // finished.
    screen->Setup(PlayerChapter() - 1, PlayerChapter());
    co_await PresentStackPopup(screen);
    co_await screen->WaitDismiss(DismissCancellationToken());
}

void WorldMapViewController::ShowAdvance(float advance) {
    // The order matters: the new share changes the cards' heights, Remeasure takes them in, and
    // only then are the two centres between which the list moves correct.
    advance_ = advance;
    view_->scroller->Remeasure();
    view_->scroller->SetPosition(
        Blend(ScrollCenterPosition(currentChapter_), ScrollCenterPosition(currentChapter_ + 1), advance));
    // Only these two cards change their look on the way. Either may be out of sight and have no
    // card, and past the last chapter there is no next one. Their friends are hidden until the
    // step is done.
    for (const int chapter : {currentChapter_, currentChapter_ + 1}) {
        WorldMapItem* card = FindCard(chapter);
        if (!card) continue;
        card->SetupFriends(0, "");
        card->SetProperty(LookOf(chapter));
    }
}

void WorldMapViewController::HandleOnboardingStep(OnboardingStep step, const Guide& guide) {
    constexpr float SecondsToFindButton = 8;
    if (step != OnboardingStep::SecondLeagueUnlocked) return;
    // The button is there only while a chapter waits.
    guide.Run(
        {{.Report = "NextLeague"}, {.Pause = SecondsToFindButton, .At = view_->nextChapterButton, .Hand = Hand::Tap}});
}

}  // namespace ui
