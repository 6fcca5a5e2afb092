#pragma once

#include "engine/motion/particles.h"
#include "engine/ui/picture.h"
#include "foundation/ui/smart_text.h"
#include "ui/components/amounts/progress_bar_view.h"
#include "ui/components/buttons/basic_button.h"
#include "ui/components/club/club_badge.h"
#include "ui/components/lists/list_row.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/framework/view.h"
#include "ui/screens/competition/forest/forest_run_map.h"
#include "ui/screens/popups/flights/sinking_particles_animator.h"

namespace ui {

class ForestRunStageButton final : public BasicButton {
public:
    Ref<Label> numberText;
    Ref<Picture> hexagonImage;
    Ref<Node> starsContainer, badgePin;
    std::vector<Ref<Node>> starImages;
    Ref<ClubBadge> clubBadge;

    void Setup(const ForestStage& stage, const metagame::ClubBadgeInfo& badge);
    void ShowStars(int stars);
};

// A row of the map: a stretch of the trail with five places on it, or the woods beyond its end.
class ForestRunViewCell final : public Widget, public ListRow {
public:
    Ref<Picture> ground;
    std::vector<Ref<ForestRunStageButton>> stageButtons;
    Ref<Node> cloudContainer;
    Ref<foundation::SmartText> unlockAtText;
};

// The chest that fills with stars.
class ForestRunRewardButton final : public BasicButton {
public:
    Ref<ProgressBarView> starAmount;
    Ref<Picture> chestImage;
    Ref<Node> fullChestLight;
    Ref<Particles> fullChestAnimationParticle;

    // `nextUnlockStars` is 0 when all is collected.
    void Setup(int currentStars, int nextUnlockStars);
    void PlayFullChestAnimation();
};

// The trail winds upwards through the forest, five places to a row. Its first place is left free.
class ForestRunView final : public CanvasView {
public:
    Ref<Button> infoButton;
    Ref<ForestRunRewardButton> rewardButton;
    Ref<ScrollerGrid> scroller;
    Ref<Node> flyingPin;
    Ref<ClubBadge> flyingBadge;
    Ref<SinkingParticlesAnimator> flyingStars;

    Event<ForestStage> StageClicked;

    // With a message, a cloud hides the way on.
    void Setup(std::vector<ForestStage> stages, std::string unlockStageMessage, const metagame::ClubBadgeInfo& badge);
    // To the current stage.
    void ResetScrollPosition();

    bool HasStage(int stageNumber) const { return FindPlace(stageNumber).has_value(); }
    // Null while its row is out of sight.
    ForestRunStageButton* FindStageButton(int stageNumber) const;
    bool IsStageButtonVisible(int stageNumber) const;

    // The last `deltaStars` of the stage's stars fly to the chest.
    Task<> PlayStarRewardAnimation(int stageNumber, int totalStars, int deltaStars);
    // From that stage to the next.
    Task<> PlayBadgePinAnimation(int stageNumber, CancellationToken token);

private:
    std::optional<int> FindPlace(int stageNumber) const;
    int CellOf(int place) const;
    void Fill(ForestRunViewCell& cell, int row);

    std::vector<ForestStage> stages_;
    std::string unlockStageMessage_;
    metagame::ClubBadgeInfo badge_;
    int trailRows_ = 0, rows_ = 0;
};

}  // namespace ui
