#pragma once

#include <memory>
#include <vector>

#include "engine/motion/tween.h"
#include "engine/ui/canvas.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/components/heroes/enemy_info_slot.h"
#include "ui/components/lists/list_row.h"
#include "ui/screens/campaign/towers/tower_looks.h"

namespace ui {

// A floor of a tower, with those who hold it.
class ChallengeItem final : public Widget, public ListRow {
public:
    enum class Status { Future, Current, Complete };

    std::vector<Ref<foundation::SmartText>> challengeTitles;
    std::vector<Ref<EnemyInfoSlot>> visitorSlots;
    Ref<SmartButton> beginButton, infoButton;
    Ref<CanvasGroup> clearedGroup, headerCurrentGroup, heroesGroup;
    Ref<Node> bgOpened, bgClosed;
    Ref<Picture> headerGlowImage, brickImage, backgroundImage, fog;

    void Setup(Status status, const std::string& title, const std::vector<std::shared_ptr<metagame::Enemy>>& enemies,
               const TowerLook& look);
    // The enemies leave, and the stamp comes down.
    Tween AnimateClearLevel();
    // The fog lifts.
    Tween AnimateActivateCurrent();
};

// The top of a tower.
class ChallengeBrickHeader final : public Widget {
public:
    Ref<Picture> brickImage;
};

}  // namespace ui
