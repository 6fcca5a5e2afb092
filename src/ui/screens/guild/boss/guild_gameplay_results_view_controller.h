#pragma once

#include <memory>
#include <vector>

#include "metagame/heroes/lists/item_getters.h"
#include "ui/screens/battle/results/gameplay_results_view_controller.h"
#include "ui/screens/guild/boss/guild_boss.h"

namespace ui {

class GuildChestArea;
class ItemBoxViewController;

// The results of a fight against a guild's boss: those of any battle, with the chests that its damage has earned.
class GuildGameplayResultsViewController final : public GameplayResultsViewController {
public:
    GuildGameplayResultsViewController(GameplayResultsView& view, UIContext& context);

    // For a quick battle, before Setup: what each of its tries has brought.
    void SetTrialRewards(const std::vector<std::vector<metagame::Reward>>& rewardsPerMatch);
    void Setup(BattleResults results) override;

private:
    void PresentImplementation() override;
    void DismissImplementation() override { guildChestAnimation_.Cancel(); }
    // The first tap only ends the animation.
    void OnTapToContinueClicked() override;

    void Celebrate();
    Task<> PlayGuildChestAnimation(CancellationToken token);
    void ShowChests(std::int64_t damage);
    void ShowEnd();
    Task<> SkipToEnd();

    GuildChestArea& area_;
    const std::shared_ptr<metagame::ListItemGetter> listed_ = std::make_shared<metagame::ListItemGetter>();
    ItemBoxViewController& itemBox_;
    const GuildBoss* boss_ = nullptr;  // null: the results are shown as any others
    std::int64_t damage_ = 0;
    std::size_t quickTrials_ = 0;
    metagame::ListedItems gear_, otherItems_;
    Locker animating_;
    CancellationSource guildChestAnimation_;
};

}  // namespace ui
