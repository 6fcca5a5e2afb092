/*
 * Declares the boss page and the plain values it is drawn from. The controller builds a whole Page
 * for each redraw and passes it to Setup, so rules about guild, tries and rank stay out of the
 * view.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/motion/figure.h"
#include "engine/motion/tween.h"
#include "engine/ui/canvas.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/components/items/item_list.h"
#include "ui/components/time/countdown.h"
#include "ui/framework/view.h"

namespace ui {

class GuildBossView final : public CanvasView {
public:
    // The default is an arrow that is neither shown nor dotted, which is what a page at either end
    // of the row needs.
    struct Arrow {
        bool IsShown = false, HasDot = false;
    };
    struct Page {
        std::string BossKey, FigureKey;
        std::int32_t RemainingTrials = 0, TotalTrials = 0;
        std::int64_t ActivityPoints = 0, UnlockCost = 0;
        bool IsUnlocked = false, CanManageGuild = false, CanUnlock = false, HasQuickBattle = false;
        Arrow Previous, Next;
    };

    Ref<foundation::SmartText> titleLabel;
    Ref<Label> trialsLabel, unlockCostLabel;
    Ref<Countdown> timerTextTop;
    Ref<ItemList> itemList;
    Ref<Picture> backgroundImage;
    Ref<Figure> bossFigure;
    Ref<Button> infoButton;
    Ref<SmartButton> playButton, quickBattleButton, previousBossButton, nextBossButton;
    std::vector<Ref<Node>> lockedObjects, unlockedObjects;
    std::vector<Ref<CanvasGroup>> fadeInGroups;
    // With these defaults the groups stay clear for 0.3 s and are fully visible 0.8 s after Setup.
    float delaySeconds = 0.3f, animationSeconds = 0.5f;

    void Setup(const Page& page, bool runAnimation);

private:
    void ShowPlayButton(const Page& page);
    void RunSetupAnimation(bool runAnimation);

    OwnedTween fadeIn_;
};

}  // namespace ui
