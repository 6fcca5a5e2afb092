// Where each pass is bought, and where it sends the player for points.
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "ui/framework/screen.h"
#include "ui/screens/competition/screens.h"
#include "ui/screens/quests/screens.h"
#include "ui/screens/quests/standing/quest_view_controller.h"
#include "ui/screens/store/passes/season_pass_page.h"
#include "ui/screens/store/screens.h"

namespace ui {

// Supplies the two things SeasonPassPage leaves open. Both screens are created with the page's
// dismissal token, which ties their loading to the page.
class GauntletPassViewController final : public SeasonPassPage {
public:
    using SeasonPassPage::SeasonPassPage;

private:
    ScreenTask<> CreatePurchasePage() override {
        return CreateGauntletPassPurchaseViewController(Factory(), DismissCancellationToken());
    }

    Task<> ProceedClicked() override {
        // The screen is created in full before GoTo leaves the offers for the hub.
        const ScreenPtr<> gauntlet = co_await CreateGauntletViewController(Factory(), DismissCancellationToken());
        co_await GoTo(gauntlet);
    }
};
SCREEN_AS(CreateGauntletPassViewController, GauntletPassViewController, "GauntletPassView", SeasonPass::Gauntlet())

class SeasonHeroExpPassViewController final : public SeasonPassPage {
public:
    using SeasonPassPage::SeasonPassPage;

private:
    ScreenTask<> CreatePurchasePage() override {
        return CreateSeasonHeroExpPassPurchaseViewController(Factory(), DismissCancellationToken());
    }

    Task<> ProceedClicked() override {
        // The weekly tab is chosen only when it has a prize waiting and the daily one has none.
        // With prizes in both, or in neither, the daily tab opens.
        const bool isWeekly = !HasPrizeWaiting("quest_daily") && HasPrizeWaiting("quest_weekly");
        const auto quests = co_await CreateQuestViewController(Factory(), DismissCancellationToken());
        co_await GoTo(quests);
        // Done last, once the quest screen has been presented.
        quests->SelectTabByQuestId(isWeekly ? "quest_weekly" : "quest_daily");
    }

    // A quest that is not in the cache has no prize waiting, because the loop condition then fails
    // at once.
    bool HasPrizeWaiting(std::string_view questId) const {
        const metagame::QuestPtr quest = Provider().QuestCache().GetQuestById(questId);
        for (std::int32_t i = 0; quest && i < quest->PrizesCount(); ++i) {
            // With prizes at 20, 40 and 60, a progress of 45 and the first one collected, the
            // prize at 40 makes this true.
            if (quest->GetPrize(Provider(), i).Progress <= quest->PrizeProgress && !quest->HasCollectedPrize(i))
                return true;
        }
        return false;
    }
};
SCREEN_AS(CreateSeasonHeroExpPassViewController, SeasonHeroExpPassViewController, "SeasonHeroExpPassView",
          SeasonPass::HeroExp())

}  // namespace ui
