/*
 * Runs the king's road screen for one player event. Setup must store the event's id before the
 * screen is presented, since presenting looks the event up and takes the season's kind from it.
 * From then on UpdateView does the work, first on presenting and again whenever the seasons or the
 * player events change: it waits for a season, then ShowRoad turns score and thresholds into
 * cellInfos_, from which the scroller fills its rows. Taps on a row collect through the seasons
 * client.
 */
#include "ui/screens/events/event_kings_road_view_controller.h"

#include <charconv>

#include "analytics/catalogue/analytics_wrapper.h"
#include "engine/core/frame_loop.h"
#include "foundation/storage/local_persistence_player.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/rewards/reward_enricher.h"
#include "metagame/economy/seasons/metagame_seasons_cache.h"
#include "metagame/economy/seasons/metagame_seasons_client.h"
#include "metagame/economy/seasons/season_kinds.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/progression/events/metagame_kings_road_config.h"
#include "metagame/progression/events/metagame_player_events_cache.h"
#include "ui/components/colors.h"
#include "ui/components/wallet/simple_wallet_view_controller.h"
#include "ui/framework/parts/popup_buttons.h"
#include "ui/framework/screen.h"
#include "ui/screens/events/event_visit.h"
#include "ui/screens/events/road_track.h"

namespace ui {
namespace {

// In seconds of real time; UpdateView adds it to RealTime().
constexpr double LongestWaitForSeasons = 5;

// The road ends before an entry that names no score.
std::vector<std::int64_t> RoadThresholds(const std::vector<metagame::RewardLane>& lanes) {
    std::vector<std::int64_t> thresholds;
    for (const metagame::RewardLane& lane : lanes) {
        std::int64_t score = 0;
        // Parsing stops at the first character that isn't a digit, so "300x" counts as 300; text
        // without a leading number or with one too large for 64 bits ends the road.
        if (std::from_chars(lane.Progress.data(), lane.Progress.data() + lane.Progress.size(), score).ec != std::errc())
            break;
        thresholds.push_back(score);
    }
    return thresholds;
}

}  // namespace

ELEMENT(EventKingsRoadView, CanvasView, infoButton, moreButton, pinTopButton, pinBottomButton, endsInText,
        simpleWalletView, pinBadges, scroller, state)
SCREEN(EventKingsRoadViewController, "EventKingsRoadView")

void EventKingsRoadView::OnLateUpdate() {
    // PinCell is empty until the first ShowRoad, and a negative FirstVisible means that the list
    // has no row in sight; in both cases neither pin may show.
    const bool hasPin = PinCell && scroller->FirstVisible() >= 0;
    // With rows 3 to 7 in sight, a pin in cell 2 shows the top button and one in cell 9 the bottom
    // button; from 3 to 7 both are hidden.
    pinTopButton->SetVisible(hasPin && *PinCell < scroller->FirstVisible());
    pinBottomButton->SetVisible(hasPin && *PinCell > scroller->LastVisible());
}

EventKingsRoadViewController::EventKingsRoadViewController(EventKingsRoadView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    AddComponent<SimpleWalletViewController>(*view.simpleWalletView, *this)
        .SetCurrencyItems({"currency_kings_road_coin"});
    timer_ = &AddComponent<TimerEventEndVcComponent>(view, *view.endsInText, Provider());
    timer_->SetTimerColor(Colors::Text::LightGreen);
    AddComponent<KingsRoadMoreButtonVcComponent>(*view.moreButton);
    AddComponent<InfoButtonVcComponent>(
        *view.infoButton, "kings_road",
        InfoButtonVcComponent::Keys{"kings_road_info_1", "kings_road_info_2", "kings_road_info_3"});
    // Both pins lead to currentCell_, which can lie one or two cells before the pin itself, so
    // that the last reached chests come into view as well. It is read at the time of the click and
    // so follows later updates.
    for (const Ref<Button>& pin : {view.pinTopButton, view.pinBottomButton})
        OnClick(pin, [this] { view_->scroller->GlideTo(currentCell_, 0.3f); });
    AddCacheObserverCallback(Provider().SeasonsCache(), &EventKingsRoadViewController::UpdateView);
    AddCacheObserverCallback(Provider().PlayerEventsCache(), &EventKingsRoadViewController::UpdateView);
}

void EventKingsRoadViewController::Setup(const std::string& playerEventId) {
    playerEventId_ = playerEventId;
    timer_->Setup(playerEventId);
}

void EventKingsRoadViewController::PresentImplementation() {
    const metagame::PlayerEvent* event = Provider().PlayerEventsCache().TryGetPlayerEventById(playerEventId_);
    if (!event) {
        Tips().ShowAlertMessageTip("event_is_over");
        return Close();
    }
    // Must be set before UpdateView runs, which finds the season by it.
    seasonKind_ = event->Key;
    analytics::AnalyticsWrapper::OpenView("EventKingsRoadView");
    MarkEventVisited(Provider(), *event);
    Provider().LocalPersistence().SetUnixSeen(metagame::SeasonKinds::GetUnixSeenKey(metagame::SeasonKinds::KingsRoad),
                                              Provider().SafeClock().Now());
    view_->state->ShowLoading();
    UpdateView().Forget();
}

void EventKingsRoadViewController::DismissImplementation() {
    analytics::AnalyticsWrapper::CloseView("EventKingsRoadView");
}

Task<> EventKingsRoadViewController::UpdateView() {
    // The update that is waiting will show this change too.
    const auto updating = updating_.LockIfAvailable();
    if (!updating) co_return;
    const CancellationToken dismissed = DismissCancellationToken();
    const metagame::MetagameSeasonsCache& seasons = Provider().SeasonsCache();
    // A refresh that is already under way is waited for instead of starting another. The wait ends
    // when the refresh does, when the time is up or when the screen is dismissed.
    if (seasons.IsRefreshing()) {
        const double giveUpAt = FrameLoop::Current().RealTime() + LongestWaitForSeasons;
        const auto isOver = [&seasons, giveUpAt] {
            return !seasons.IsRefreshing() || FrameLoop::Current().RealTime() >= giveUpAt;
        };
        const Task<> waited = WithLoadingFeedback(Until(isOver, dismissed), Popups());
        co_await waited;
        // Still refreshing means that the time ran out, so what the cache holds isn't shown.
        if (seasons.IsRefreshing()) co_return co_await Fail("error_generic_desc");
    }
    // A season of this kind may be there again, but it belongs to the next event.
    if (!Provider().PlayerEventsCache().TryGetPlayerEventById(playerEventId_)) co_return co_await Fail("event_is_over");
    // Without a season in the cache one refresh is tried. The season is then read again below,
    // because the answer arrives by way of the cache, and if it is still missing the screen gives
    // up.
    if (!seasons.GetSeason(seasonKind_)) {
        const auto refreshed = WithLoadingFeedback(Provider().SeasonsClient().Refresh(dismissed), Popups());
        co_await refreshed;
    }
    const metagame::SeasonRef season = seasons.GetSeason(seasonKind_);
    if (!season) co_return co_await Fail("error_generic");
    ShowRoad(*season);
}

Task<> EventKingsRoadViewController::Fail(std::string message) {
    // The screen may be in the middle of being presented; the popup belongs above it.
    co_await NextFrame(DismissCancellationToken());
    // Takes away the loading state that PresentImplementation has set, so that it doesn't keep
    // running behind the popup.
    view_->state->Hide();
    co_await Popups().ShowErrorPopup(message, DismissCancellationToken());
    Close();
}

void EventKingsRoadViewController::ShowRoad(const metagame::PlayerSeason& season) {
    const auto& lanes = season.Config.Rewards.BasicRewards.FreeLane.Entries();
    const auto& chests = Provider().ConfigCache().KingsRoadConfig().Items;
    const std::vector<std::int64_t> thresholds = RoadThresholds(lanes);
    const std::uint64_t badgeMask = Provider().PlayerCache().ClubBadgeMask();
    // The pin's cell and the cell the list starts with differ. With chests at 100, 200, 400 and
    // 800 and a score of 420, the pin stands in cell 2 and the list starts with cell 1.
    const std::size_t pinCell = RoadTrack::PinCell(thresholds, season.Score);
    // Empties the list for the rebuild and tells in the same step whether there was one before.
    // Later updates then leave the player's scroll position alone.
    const bool isFirstTime = std::exchange(cellInfos_, {}).empty();
    for (std::size_t i = 0; i < thresholds.size(); ++i) {
        // The thresholds decide how many cells there are. They never outnumber the lanes, so
        // lanes[i] exists, but the configured chests may be fewer, and such a cell gets an empty
        // key.
        cellInfos_.push_back({.Index = i,
                              .PinCell = pinCell,
                              .ChestKey = i < chests.size() ? chests[i].ChestKey : "",
                              .BadgeMask = badgeMask,
                              .IsLastCell = i + 1 == thresholds.size(),
                              .HasCollected = i < season.CollectedRewardsIndex,
                              .SeasonScore = season.Score,
                              .CellScore = thresholds[i],
                              .BarFillAmount = RoadTrack::BarFill(thresholds, season.Score, i),
                              .Rewards = metagame::RewardEnricher(Provider()).ToItems(lanes[i].Rewards)});
    }
    currentCell_ = static_cast<int>(RoadTrack::CurrentCell(thresholds, season.Score));
    view_->PinCell = static_cast<int>(pinCell);
    for (const Ref<ClubBadge>& badge : view_->pinBadges) badge->Setup(badgeMask);
    view_->state->ShowIfEmpty(cellInfos_.empty());

    // Rows look their data up by index at the time they are filled, so cellInfos_ has to be
    // complete before the scroller's Setup, and mustn't shrink while the scroller still counts the
    // old rows.
    const auto fill = [this](EventKingsRoadViewCell& cell, int index) {
        const auto i = static_cast<std::size_t>(index);
        cell.Setup(cellInfos_[i], TipRegister());
        cell.WhenClicked(*cell.selfButton, Guard([this, i] { OnCollectRewardsClicked(i); }));
    };
    view_->scroller->Setup<EventKingsRoadViewCell>(cellInfos_.size(), Guard(fill));
    if (isFirstTime && currentCell_ > 0) view_->scroller->JumpTo(currentCell_);
}

// Any chest that is reached opens all that are.
void EventKingsRoadViewController::OnCollectRewardsClicked(std::size_t rewardIndex) {
    const metagame::PlayerEvent* event = Provider().PlayerEventsCache().TryGetPlayerEventById(playerEventId_);
    if (!event || Provider().SafeClock().Now() >= event->EventEnd) return Tips().ShowAlertMessageTip("event_is_over");
    const metagame::SeasonRef season = Provider().SeasonsCache().GetSeason(seasonKind_);
    const std::int32_t vipLevel = Provider().PlayerCache().VipLevel();
    // The season is read anew because the row may show an older score. A chest that isn't reached
    // does nothing on a tap.
    if (!season || !season->HasPrizeToCollect(vipLevel) || season->Score < cellInfos_[rewardIndex].CellScore) return;

    std::vector<std::int32_t> opened;
    // Listed before collecting, as the range starts at the index that collecting moves. The end is
    // included: with 2 collected and a score index of 4, chests 2, 3 and 4 are reported.
    for (std::int64_t i = season->CollectedRewardsIndex; i <= season->GetCurrentScoreIndex(vipLevel); ++i)
        opened.push_back(static_cast<std::int32_t>(i));
    const metagame::RewardsOutput rewards = Provider().SeasonsClient().CollectRewards(seasonKind_, {}, {});
    if (rewards.HasAny()) Rewards().Play(rewards);
    analytics::AnalyticsWrapper::KingsRoadChestCollected(season->Score, opened);
}

}  // namespace ui
