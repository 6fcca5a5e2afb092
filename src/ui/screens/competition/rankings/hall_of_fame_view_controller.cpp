/*
 * Shows one button per ranking with its current leader, and opens the full ranking on a tap. A
 * single table links each ranking's key to the function that creates its screen; the constructor
 * uses it to bind the buttons and Refresh uses it to build the request. When the answer arrives,
 * every button is first marked vacant, and then each board that has a leader replaces that mark.
 * Taps have no effect until that answer is in.
 */
#include <map>

#include "analytics/catalogue/analytics_wrapper.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/social/leaderboard/leaderboards.h"
#include "metagame/social/leaderboard/metagame_leaderboard_client.h"
#include "ui/components/buttons/basic_button.h"
#include "ui/components/club/club_badge.h"
#include "ui/framework/parts/popup_buttons.h"
#include "ui/framework/screen.h"
#include "ui/screens/competition/rankings/score_text.h"
#include "ui/screens/competition/screens.h"
#include "ui/screens/competition/shared/fetched_list.h"

namespace ui {

// The way to a ranking, with its leader.
class HallOfFameButtonView final : public BasicButton {
public:
    Ref<CanvasGroup> leader;
    Ref<ClubBadge> clubBadge;
    Ref<Label> scoreText, clubNameText;
    Ref<Node> vacant, loading;
};
ELEMENT(HallOfFameButtonView, BasicButton, leader, clubBadge, scoreText, clubNameText, vacant, loading)

class HallOfFameView final : public CanvasView {
public:
    Ref<Button> infoButton;
    // Keyed by leaderboard key, the same strings as in the Rankings table and in the boards
    // received.
    std::map<std::string, Ref<HallOfFameButtonView>> rankingButtons;

    void ShowLoading(bool isLoading) {
        for (const auto& [key, button] : rankingButtons) button->loading->SetActive(isLoading);
    }
};
ELEMENT(HallOfFameView, CanvasView, infoButton, rankingButtons)

class HallOfFameViewController final : public ViewControllerOf<HallOfFameView> {
public:
    HallOfFameViewController(HallOfFameView& view, UIContext& context) : ViewControllerOf(view, context) {
        AddComponent<InfoButtonVcComponent>(
            *view.infoButton, "hall_of_fame_label",
            InfoButtonVcComponent::Keys{"ranking_info_guide_1", "ranking_info_guide_2", "ranking_info_guide_3",
                                        "ranking_info_guide_4", "ranking_info_guide_5"});
        // at() throws if the view has no button for a key, so a ranking added to the table also
        // needs a button in the view.
        for (const Ranking& ranking : Rankings)
            OnClick(view.rankingButtons.at(ranking.Key), [this, ranking] { return Open(ranking); });
    }

private:
    struct Ranking {
        const char* Key;
        ScreenTask<LeaderboardViewController> (*Create)(ViewControllerFactory&, CancellationToken);
    };
    // Adding a ranking here is enough to have it both requested and bound to its button.
    static constexpr Ranking Rankings[] = {
        {"campaignstage", &CreateCampaignLeaderboardViewController},
        {"worldtower", &CreateWorldTowerLeaderboardViewController},
        {"faction_nature", &CreateFactionNatureLeaderboardViewController},
        {"faction_fire", &CreateFactionFireLeaderboardViewController},
        {"faction_ice", &CreateFactionIceLeaderboardViewController},
        {"faction_electro", &CreateFactionElectroLeaderboardViewController},
    };

    void PresentImplementation() override {
        Refresh().Forget();
        analytics::AnalyticsWrapper::OpenView("RankingsView");
    }

    void DismissImplementation() override { analytics::AnalyticsWrapper::CloseView("RankingsView"); }

    Task<> Refresh() {
        std::vector<std::string> keys;
        for (const Ranking& ranking : Rankings) keys.push_back(ranking.Key);
        const Reply<std::vector<metagame::Leaderboard>> reply;
        Provider().LeaderboardClient().GetLeaderboardsTop1Players(keys, reply.Success(), reply.Failure());
        // The callback holds its own reference to the view and tests it, since it may be called
        // when the view is already gone.
        const FeedbackFunc loading = LoadingFeedback([view = view_](bool isLoading) {
            if (view) view->ShowLoading(isLoading);
        });
        const auto fetching = FetchOrClose(*this, loading, reply.Task(), "error_loading_leaderboard");
        const std::vector<metagame::Leaderboard> boards = co_await fetching;
        // Set only after the await, so it stays false while the first request is running.
        hasAnswer_ = true;
        // Must come before the leaders are shown, because ShowLeader clears the mark again. A
        // ranking with no board in the reply, or with an empty one, stays vacant.
        for (const auto& [key, button] : view_->rankingButtons) button->vacant->SetActive(true);
        for (const metagame::Leaderboard& board : boards) ShowLeader(board);
    }

    void ShowLeader(const metagame::Leaderboard& board) {
        const auto found = view_->rankingButtons.find(board.LeaderboardKey);
        // Unlike the constructor, this tolerates a key without a button, as the keys here come
        // from the reply.
        if (found == view_->rankingButtons.end() || board.Players.empty()) return;
        const HallOfFameButtonView& button = *found->second;
        const metagame::LeaderboardPlayer& leader = board.Players.front();
        const std::string score = GetScoreText(board.LeaderboardKey, leader, Provider().ConfigCache().StagesConfig());
        // Faction rankings show the plain score; the others have the last word of it stressed.
        button.scoreText->SetText(
            metagame::Leaderboards::GetFaction(board.LeaderboardKey).empty() ? StressLastWord(score) : score);
        button.clubNameText->SetPlayerText(leader.Username);
        button.clubBadge->Setup(leader.ClubBadgeMask);
        button.vacant->SetActive(false);
        // The owner is switched on before the fade starts, so that the group is active while it
        // fades in.
        button.leader->Owner().SetActive(true);
        FetchedList::FadeIn(*button.leader);
    }

    // The ranking is taken by value, so the task doesn't depend on the click handler's copy.
    // Before the answer an empty task is returned and nothing opens.
    Task<> Open(Ranking ranking) {
        return hasAnswer_ ? PresentStackFullScreen(ranking.Create(Factory(), DismissCancellationToken())) : Task<>();
    }

    bool hasAnswer_ = false;
};

SCREEN(HallOfFameViewController, "HallOfFameView")

}  // namespace ui
