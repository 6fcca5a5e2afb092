/*
 * Declares the gauntlet's board of stage panels, wave marks and numbered stage marks, which keeps
 * no progress of its own, since the controller works out the states and passes them in through the
 * Setup methods.
 */
#pragma once

#include "engine/ui/canvas.h"
#include "engine/ui/picture.h"
#include "foundation/ui/smart_text.h"
#include "ui/components/amounts/progress_bar_view.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/components/club/club_badge.h"
#include "ui/components/time/countdown.h"
#include "ui/framework/view.h"

namespace ui {

class UIGauntletWave final : public Widget {
public:
    // None is a wave not decided yet: it has no icon, and its foe still stands.
    enum class State { None, Win, Lose };

    Ref<foundation::SmartText> titleText;
    Ref<Node> winIcon, loseIcon, foe;

    void Setup(int waveNumber, State state);
};

// A stage of the phase: a floor of the castle, with a foe for each of its waves.
class UIGauntletStage final : public Widget {
public:
    enum class State { Current, Previous, Upcoming };

    Ref<foundation::SmartText> titleText;
    Ref<Node> previousStateOverlay, currentStateOverlay, upcomingStateOverlay;
    // Filled in order, beginning with the stage's first wave.
    std::vector<Ref<UIGauntletWave>> waves;

    void Setup(std::string_view title, State state);
};

// A stage's mark on the way to the prize.
class UIGauntletStageNumber final : public Widget {
public:
    Ref<Picture> bgImage;
    Ref<Label> numberText;

    void Setup(int number, bool isActive);
};

class GauntletView final : public CanvasView {
public:
    Ref<Countdown> timerTextTop;
    Ref<SmartButton> infoButton, playButton, storeButton, proceedButton;
    Ref<BasicButton> prizeButton;
    Ref<Picture> prizeImage;
    Ref<foundation::SmartText> phaseText;
    std::vector<Ref<UIGauntletStage>> gauntletStages;
    // Matched with gauntletStages by index, so there must be at least as many marks as panels.
    std::vector<Ref<UIGauntletStageNumber>> gauntletStageNumber;
    // Moved to the position of the current stage's mark, and hidden once the run has finished.
    Ref<RectTransform> clubPanel;
    Ref<ClubBadge> clubBadge;
    Ref<CanvasGroup> tournamentCanvasGroup;
    Ref<ProgressBarView> progressBarView;

    void ShowGauntlet();
    void HideGauntlet();
};

}  // namespace ui
