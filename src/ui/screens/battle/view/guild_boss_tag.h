#pragma once

#include <cstdint>

#include "battle/presentation/tags/entity_tag.h"
#include "engine/ui/canvas.h"
#include "ui/components/amounts/progress_bar_view.h"

namespace ui {

// A boss's large bar hangs before the portals: it lets the boss come out first, and only hints at wounds taken there.
void LetBossOut(engine::CanvasGroup& bar, const battle::ITagInfoProvider& boss, bool isBehind);

// Follows the boss of a guild battle, and counts the damage dealt to all its forms.
class GuildBossTag final : public battle::AEntityTag {
public:
    engine::Ref<ProgressBarView> progressBar;
    engine::Ref<engine::CanvasGroup> bar;

    void UpdateInfo(const battle::ITagInfoProvider& boss) override;
    void Reset() override { isCounted_ = false; }
    void UpdatePosition(engine::Vec3 pos3d) override;

private:
    bool isCounted_ = false, isBehind_ = false;
    std::int64_t previousBossHpSum_ = 0, shownDamage_ = -1;
};

}  // namespace ui
