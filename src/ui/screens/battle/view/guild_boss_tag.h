#pragma once

#include <cstdint>

#include "battle/presentation/tags/unit_tags.h"
#include "engine/ui/canvas.h"
#include "ui/components/amounts/progress_bar_view.h"

namespace ui {

// A boss's large bar hangs before the portals, so it lets the boss come out first. Until then the boss has a common one.
void LetBossOut(engine::CanvasGroup& bar, battle::EnemyTag* common, bool isBehind);

// Follows the boss of a guild battle, and counts the damage dealt to all its forms.
class GuildBossTag final : public battle::AEntityTag {
public:
    engine::Ref<ProgressBarView> progressBar;
    engine::Ref<engine::CanvasGroup> bar;

    void UpdateInfo(const battle::ITagInfoProvider& boss) override;
    void Reset() override;
    void UpdatePosition(engine::Vec3 pos3d) override;
    bool IsBossBehind() const { return isBehind_; }

private:
    bool isCounted_ = false, isBehind_ = false;
    std::int64_t previousBossHpSum_ = 0, shownDamage_ = -1;
};

}  // namespace ui
