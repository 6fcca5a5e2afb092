#pragma once

#include <string>
#include <vector>

#include "ui/framework/view_controller.h"
#include "ui/screens/guild/boss/guild_boss.h"
#include "ui/screens/guild/boss/guild_boss_view.h"

namespace ui {

// A page for each boss of the guild: from here it is unlocked, fought or swept.
class GuildBossViewController final : public ViewControllerOf<GuildBossView> {
public:
    GuildBossViewController(GuildBossView& view, UIContext& context);

    // A key that no page has is ignored.
    void SetBossKey(const std::string& bossKey);

private:
    void PresentImplementation() override { Begin().Forget(); }

    Task<> Begin();
    void SetBossIndex(std::size_t index);
    const GuildBoss& Boss() const { return bosses_[bossIndex_]; }
    GuildBossView::Arrow ArrowTo(std::size_t index) const;
    void UpdateView(bool runAnimation);
    void RunCountdown(bool isOpen);
    // Asks anew for the guild and for the player's tries, whatever comes of it; the page is drawn once.
    Task<> Refresh();

    Task<> OnPlayClicked();
    Task<> Unlock();
    Task<> Fight();
    Task<> OnQuickBattleClicked();

    std::vector<GuildBoss> bosses_;
    std::size_t bossIndex_ = 0;
};

}  // namespace ui
