/*
 * Fills a bar by the size of the squad and places a star on it at each threshold. Setup copies the
 * thresholds and draws a squad of one; after that, RefreshProgress redraws when the hero count
 * differs from the last.
 */
#include "ui/screens/battle/view/gameplay_shooter_progress_bar_view.h"

#include "engine/views/element.h"

namespace ui {

ELEMENT(GameplayShooterProgressBarView, Widget, progressBar, starsRoots, starsImages)

int CountShooterStars(int heroesCount, std::span<const int> heroesCountToStars) {
    // Searches from the highest threshold down, so they have to be in ascending order: with 5, 10
    // and 20, a squad of 12 earns 2 stars.
    int stars = static_cast<int>(heroesCountToStars.size());
    while (stars > 0 && heroesCount < heroesCountToStars[static_cast<std::size_t>(stars - 1)]) --stars;
    return stars;
}

void GameplayShooterProgressBarView::Setup(std::span<const int> heroesCountToStars, int maxHeroesCount) {
    SetVisible(true);
    heroesCountToStars_.assign(heroesCountToStars.begin(), heroesCountToStars.end());
    // Differs from the 1 passed below, or a second Setup could be skipped as unchanged.
    lastHeroesCount_ = 0;
    RefreshProgress(1, maxHeroesCount);
}

void GameplayShooterProgressBarView::RefreshProgress(int heroesCount, int maxHeroesCount) {
    if (std::exchange(lastHeroesCount_, heroesCount) == heroesCount) return;
    progressBar->Fill(heroesCount, maxHeroesCount);
    const int stars = CountShooterStars(heroesCount, heroesCountToStars_);
    for (std::size_t i = 0; i < starsRoots.size(); ++i) {
        // A threshold of zero or less, or a missing one, hides its star.
        const bool exists = i < heroesCountToStars_.size() && heroesCountToStars_[i] > 0;
        starsRoots[i]->Owner().SetActive(exists);
        if (!exists) continue;
        const Vec2 place{ProgressBarView::GetBarRatio(heroesCountToStars_[i], maxHeroesCount), 0.5f};
        starsRoots[i]->SetAnchors(place, place);
        starsImages[i]->SetActive(std::cmp_less(i, stars));
    }
}

}  // namespace ui
