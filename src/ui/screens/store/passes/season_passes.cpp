// Where each pass is bought, and where it sends the player for points.
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "ui/framework/screen.h"
#include "ui/screens/quests/standing/quest_view_controller.h"
#include "ui/screens/store/passes/season_pass_page.h"

namespace ui {

class GauntletPassViewController final : public SeasonPassPage {
public:
    using SeasonPassPage::SeasonPassPage;

private:
    ScreenTask<> CreatePurchasePage() override {
        return Factory().CreateGauntletPassPurchaseViewController(DismissCancellationToken());
    }

    Task<> ProceedClicked() override {
        const ScreenPtr<> gauntlet = co_await Factory().CreateGauntletViewController(DismissCancellationToken());
        co_await GoTo(gauntlet);
    }
};
SCREEN_AS(CreateGauntletPassViewController, GauntletPassViewController, SeasonPass::Gauntlet())

class SeasonHeroExpPassViewController final : public SeasonPassPage {
public:
    using SeasonPassPage::SeasonPassPage;

private:
    ScreenTask<> CreatePurchasePage() override {
        return Factory().CreateSeasonHeroExpPassPurchaseViewController(DismissCancellationToken());
    }

    Task<> ProceedClicked() override {
        const bool isWeekly = !HasPrizeWaiting("quest_daily") && HasPrizeWaiting("quest_weekly");
        const auto quests = co_await Factory().CreateQuestViewController(DismissCancellationToken());
        co_await GoTo(quests);
        quests->SelectTabByQuestId(isWeekly ? "quest_weekly" : "quest_daily");
    }

    bool HasPrizeWaiting(std::string_view questId) const {
        const metagame::QuestPtr quest = Provider().QuestCache().GetQuestById(questId);
        for (std::int32_t i = 0; quest && i < quest->PrizesCount(); ++i) {
            if (quest->GetPrize(Provider(), i).Progress <= quest->PrizeProgress && !quest->HasCollectedPrize(i))
                return true;
        }
        return false;
    }
};
SCREEN_AS(CreateSeasonHeroExpPassViewController, SeasonHeroExpPassViewController, SeasonPass::HeroExp())

}  // namespace ui
