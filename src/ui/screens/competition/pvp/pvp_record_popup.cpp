/*
 * Shows the player's past PvP battles for either mode, each with its outcome, score change and
 * age, and lets the player challenge that opponent again. One controller does the work for both
 * screens, and the PvPMode passed at registration decides whose cache and client it uses. Opening
 * the popup, coming back from a challenge and a change of season in the cache all lead to
 * RefreshView, which hides the list, fetches the records and fills the rows. A timer redraws the
 * rows in between without fetching.
 */
#include <utility>

#include "foundation/time/safe_clock.h"
#include "ui/framework/parts/each_minute.h"
#include "ui/framework/screen.h"
#include "ui/screens/competition/pvp/pvp_challenge.h"
#include "ui/screens/competition/shared/fetched_list.h"

namespace ui {

class PvPArenaRecordPopupView final : public CanvasView {
public:
    Ref<FetchedList> records;
};
ELEMENT(PvPArenaRecordPopupView, CanvasView, records)

// What a row of the record has beside the opponent: how the battle ended.
class PvPOutcome final : public Widget {
public:
    Ref<Node> wonTag, lostTag;

    // Sets the card and both tags on every call, so a row reused for another record keeps nothing
    // of the earlier one.
    void Show(PlayerRow& row, bool hasWon) const {
        row.card->SetSpriteKey(hasWon ? "cardWon" : "cardLost");
        wonTag->SetActive(hasWon);
        lostTag->SetActive(!hasWon);
    }
};
ELEMENT(PvPOutcome, Widget, wonTag, lostTag)

// The player's past battles, and the way to a rematch.
class PvPRecordPopupViewController : public ViewControllerOf<PvPArenaRecordPopupView>, public IPvPBattles {
public:
    PvPRecordPopupViewController(PvPArenaRecordPopupView& view, UIContext& context, const PvPMode& mode)
        : ViewControllerOf(view, context),
          mode_(mode),
          season_(SeasonId()),
          challenge_(AddComponent<PvPChallenge>(
              mode, PvPChallenge::Rules{true, "not_enough_pvp_arena_ticket", "error_generic_desc"})) {
        // Once the season is over the popup closes instead of fetching again.
        Listen(challenge_.Returned, [this] { challenge_.HasSeasonFinished() ? Close() : RefreshView().Forget(); });
        // The age in each row is worked out when the row is filled, so the rows are refilled each
        // minute to keep it current.
        EachMinute(*this, view, [this] { view_->records->rows->RecalculateData(); });
        // The ladder below may have gone on to the next season, and what was lost in the last one can't be won back.
        AddCacheObserverCallback(mode.Cache(Provider()), [this] {
            // The exchange stores the present id and returns the earlier one, so a change from "a"
            // to "b" refreshes once and later notices with "b" do nothing.
            if (const std::string present = SeasonId(); std::exchange(season_, present) != present)
                RefreshView().Forget();
        });
    }

    bool HasPlayedMatch() const override { return challenge_.HasPlayedMatch(); }

private:
    void PresentImplementation() override { RefreshView().Forget(); }

    std::string SeasonId() const {
        const metagame::PvPArenaLeaderboard* season = mode_.Cache(Provider()).Leaderboard();
        return season ? season->Id : "";
    }

    Task<> RefreshView() {
        view_->records->Hide();
        const auto fetching = FetchOrClose(*this, *view_->records->state, mode_.Client(Provider()).GetMatchRecords(),
                                           "error_generic_desc");
        const std::vector<metagame::PvPArenaMatchRecord> records = co_await fetching;
        // Sent only after the records have arrived, and not awaited, so the list doesn't wait for
        // it.
        mode_.Client(Provider()).MarkSeenMatchRecords().Forget();
        // The rows are filled again long after this coroutine has ended, so the lambda keeps its
        // own copy of the records.
        view_->records->Show<PvPOpponentRow>(records.size(), [this, records](PvPOpponentRow& item, int index) {
            Fill(item, records.at(static_cast<std::size_t>(index)));
        });
    }

    void Fill(PvPOpponentRow& item, const metagame::PvPArenaMatchRecord& record) {
        // A battle stamped ahead of the clock counts as age 0, and one played ten days ago is
        // shown as seven days old. Under 60 seconds the text is the "now" one.
        const auto age = std::clamp<std::int64_t>(Provider().SafeClock().Now() - record.UnixPlayedAt, 0,
                                                  7 * foundation::SecondsPerDay);
        item.row->Show({.Id = record.OpponentId,
                        .Name = record.OpponentUsername,
                        .BadgeMask = record.OpponentBadgeMask,
                        .Detail = age < 60
                                      ? foundation::Localize("friends_last_online_now")
                                      : foundation::Localize("friends_last_online", foundation::ToTimerShort(age))});
        item.Owner().Get<PvPOutcome>()->Show(*item.row, record.HasWon);
        // Only a gain gets a plus sign and the green colour; zero takes the other branch.
        item.pvpScoreText->SetText((record.PlayerScoreDelta > 0 ? "<color=#BCFFAE>+" : "<color=#FFAEAE>") +
                                   foundation::ToLongNumber(record.PlayerScoreDelta, true) + "</color>");
        item.playButton->SetVisible(record.CanPlayAgain);
        challenge_.Bind(item, record.OpponentId);
    }

    // Must stay declared before season_, whose initializer calls SeasonId and so reads mode_. It
    // is a reference, so the mode has to outlive the controller, as the global constants do.
    const PvPMode& mode_;
    std::string season_;
    PvPChallenge& challenge_;
};

class PvPArenaRecordPopupViewController final : public PvPRecordPopupViewController {
public:
    using PvPRecordPopupViewController::PvPRecordPopupViewController;
};

class PvPLegendsRecordPopupViewController final : public PvPRecordPopupViewController {
public:
    using PvPRecordPopupViewController::PvPRecordPopupViewController;
};

SCREEN_AS(CreatePvPArenaRecordPopupViewController, PvPArenaRecordPopupViewController, "PvPArenaRecordPopupView",
          std::cref(ArenaMode))
SCREEN_AS(CreatePvPLegendsRecordPopupViewController, PvPLegendsRecordPopupViewController, "PvPArenaRecordPopupView",
          std::cref(LegendsMode))

}  // namespace ui
