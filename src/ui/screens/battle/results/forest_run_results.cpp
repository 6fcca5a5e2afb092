// The results of a forest run: those of any battle, with the stars that the squad has earned.

#include "engine/motion/node_tweens.h"
#include "engine/motion/ui_tweens.h"
#include "ui/framework/screen.h"
#include "ui/screens/battle/results/gameplay_results_view_controller.h"
#include "ui/screens/battle/view/gameplay_shooter_progress_bar_view.h"

namespace ui {

// Image and particles with the same index belong together, so each star that can be earned needs
// an entry in both lists.
class ForestRunStars final : public Widget {
public:
    std::vector<Ref<Picture>> starImages;
    std::vector<Ref<Particles>> starParticleList;

    // One after the other.
    void SetupForestRun(int stars) {
        Sequence sequence(*this);
        sequence.Interval(0.6f);
        for (std::size_t i = 0; i < starImages.size(); ++i) {
            Picture& star = *starImages[i];
            // Hidden first, so that a star from an earlier setup doesn't linger; those not earned
            // stay that way.
            star.SetVisible(false);
            // Compares signed with unsigned by value: a negative count earns nothing instead of
            // turning into a huge one.
            if (std::cmp_greater_equal(i, stars)) continue;
            star.SetAlpha(0.25f);
            star.Owner().SetScale({1.5f, 1.5f, 1});
            // Three stars have their moments at 0.6, 0.85 and 1.1. The particles start then, the
            // star appears 0.1 later, and it needs 0.2 more to fade in and shrink to size.
            const float moment = 0.6f + 0.25f * static_cast<float>(i);
            sequence.CallAt(moment, [this, i] { starParticleList[i]->Play(); })
                .CallAt(moment + 0.1f, [this, i] { starImages[i]->SetVisible(true); })
                .Insert(moment + 0.1f, FadeTo(star, 1, 0.2f))
                .Insert(moment + 0.1f, ScaleTo(star.Owner(), 1, 0.2f));
        }
        sequence_ = sequence;
    }

private:
    OwnedTween sequence_;
};
ELEMENT(ForestRunStars, Widget, starImages, starParticleList)

// How near the squad has come to the size that each star asks for.
class ForestRunGoals final : public Widget {
public:
    std::vector<Ref<Picture>> goalCards;
    std::vector<Ref<ProgressBarView>> goalBars;

    // Goes only as far as both the bars and the goals reach; goalCards must have an entry for each
    // bar used.
    void Show(int heroesCount, std::span<const int> heroesCountToStars) {
        for (std::size_t i = 0; i < goalBars.size() && i < heroesCountToStars.size(); ++i) {
            const int goal = heroesCountToStars[i];
            goalCards[i]->SetSpriteKey(heroesCount >= goal ? "cardGold" : "card");
            // Capped at the goal: 7 heroes fill a goal of 5 as 5 of 5, and one of 10 as 7 of 10.
            goalBars[i]->Show(std::min(heroesCount, goal), goal);
        }
    }
};
ELEMENT(ForestRunGoals, Widget, goalCards, goalBars)

class ForestRunGameplayResultsViewController final : public GameplayResultsViewController {
public:
    using GameplayResultsViewController::GameplayResultsViewController;

    // The base goes first: the results are moved into it, and the rest reads Results() and the
    // state of the quest container.
    void Setup(BattleResults results) override {
        GameplayResultsViewController::Setup(std::move(results));
        const auto& scores = Results().MatchResult.AllMatchesScores;
        const auto& stages = Results().StageConfigs;
        // Stars need a victory, a first score and a first stage. Without them the run earns none,
        // and the goals, if there is a stage, are shown from zero heroes.
        const bool counts = Results().MatchResult.Won && !scores.empty() && scores.front() && !stages.empty();
        view_->Part<ForestRunStars>().SetupForestRun(
            counts ? CountShooterStars(scores.front()->HeroesCount, stages.front().GetHeroesCountToStars()) : 0);
        ForestRunGoals& goals = view_->Part<ForestRunGoals>();
        // The sheet has no room for both the goals and the quests.
        goals.SetVisible(!stages.empty() && !view_->questProgressContainer->ActiveSelf());
        if (!stages.empty())
            goals.Show(counts ? scores.front()->HeroesCount : 0, stages.front().GetHeroesCountToStars());
    }
};
SCREEN(ForestRunGameplayResultsViewController, "ForestRunGameplayResultsView")

}  // namespace ui
