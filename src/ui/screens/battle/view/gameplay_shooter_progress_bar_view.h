#pragma once

#include <span>
#include <vector>

#include "ui/components/amounts/progress_bar_view.h"
#include "ui/framework/forward.h"

namespace ui {

// The stars that a squad of this size has earned: the last threshold that it reaches decides.
int CountShooterStars(int heroesCount, std::span<const int> heroesCountToStars);

// How large the squad of a run has grown, with a star at each size that earns one.
class GameplayShooterProgressBarView final : public Widget {
public:
    Ref<ProgressBarView> progressBar;
    std::vector<Ref<RectTransform>> starsRoots;
    std::vector<Ref<Node>> starsImages;

    void Setup(std::span<const int> heroesCountToStars, int maxHeroesCount);
    void RefreshProgress(int heroesCount, int maxHeroesCount);

private:
    std::vector<int> heroesCountToStars_;
    int lastHeroesCount_ = 0;
};

}  // namespace ui
