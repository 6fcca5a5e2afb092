#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "metagame/economy/rewards/reward_applier.h"
#include "metagame/framework/metagame_client.h"
#include "metagame/heroes/gear/gear.h"
#include "metagame/heroes/hero/hero.h"
#include "metagame/progression/stages/enemy.h"
#include "metagame/progression/stages/metagame_stages_config.h"

namespace protos {
class DataSummonResult;
}

namespace metagame {

class AnsweredBalances;
struct SummonResult;

// What the player does with heroes.
class MetagameHeroClient final : public MetagameClient {
public:
    using SummonCallback = Callback<const SummonResult&>;

    explicit MetagameHeroClient(MetagameProvider& provider);

    // Quick level-ups of one hero become one request: it goes out after a second, or before anything else is asked of
    // the server.
    void LevelUp(const std::string& heroId, std::int32_t currentLevel, std::int32_t targetLevel);
    // Sends level-ups that are held back, if there are any.
    void ForceRequestLevelUpIfNeeded(SuccessCallback success = {}, FailureCallback failure = {});

    // These return what the player gets back: gear that was worn, and what levels had cost, as far as there is room.
    //
    // Back to level 1.
    ListedItems Reset(const std::string& heroId, SuccessCallback success = {}, FailureCallback failure = {});
    ListedItems Retire(const std::vector<std::string>& heroIds, SuccessCallback success = {},
                       FailureCallback failure = {});
    // The first hero rises a tier and consumes the others.
    ListedItems Ascend(const std::vector<std::string>& heroIds, SuccessCallback success = {},
                       FailureCallback failure = {});
    ListedItems AscendMultiple(const std::vector<std::vector<std::string>>& groups, SuccessCallback success = {},
                               FailureCallback failure = {});

    // Whether common heroes retire as soon as they are summoned.
    void SetAutoRetire(bool autoRetire, SuccessCallback success = {}, FailureCallback failure = {});
    void PurchaseHeroSlots(SuccessCallback success = {}, FailureCallback failure = {});
    void SimpleSummon(const std::string& summonType, std::int32_t amount, SummonCallback success = {},
                      FailureCallback failure = {});

    // Whom the player meets on a stage: every kind of enemy, and the heroes of the other side.
    std::vector<Enemy> GetStageEnemies(const MetagameStagesConfig::StageConfig& stage, std::int32_t attempts) const;
    HeroList GetOpponentHeroes(const MetagameStagesConfig::StageConfig& stage) const;
    // The strongest that comes out of each portal, for its picture: without figures, and null where nobody comes.
    std::vector<std::shared_ptr<Enemy>> GetTopEnemiesPerSlot(const MetagameStagesConfig::StageConfig& stage,
                                                             std::size_t spawnPoints) const;

private:
    struct LevelUpRequest {
        std::string HeroId;
        std::int32_t TargetLevel = 0;
        std::int64_t CurrencyHash = 0;
    };
    // What heroes leave behind when an ascension consumes them.
    struct Leftovers {
        ListedItems ToItems() const;

        std::vector<Currency> CashBack;
        GearList Gears;
    };

    void RequestLevelUp(const LevelUpRequest& request, SuccessCallback success, FailureCallback failure);
    void UpdateResonatedLevel();
    Leftovers Consume(const std::vector<std::string>& heroIds);
    // The server's answer settles whether the heroes are gone.
    SuccessCallback Settling(const std::vector<std::string>& removed, SuccessCallback success);
    FailureCallback Settling(const std::vector<std::string>& removed, FailureCallback failure);
    void FinishAscension(const std::vector<std::vector<std::string>>& groups, Leftovers& leftovers,
                         std::string_view origin);
    // Returns what found room in the purse.
    std::vector<Currency> EarnCashBack(std::vector<Currency> cashBack, std::string_view origin);
    Currency GetSummonPrice(const std::string& summonType, std::int32_t amount) const;
    void TakeSummonResult(const std::string& summonType, std::int64_t now, const AnsweredBalances& balances,
                          const protos::DataSummonResult& answer, const SummonCallback& success);
    // Returns those that found a place among the player's heroes.
    HeroList TakeInSummonedHeroes(const std::string& summonType, std::int64_t now, SummonResult& result);
    void CountSummonedHeroes(const std::string& summonType, const SummonResult& result, const HeroList& added);

    RewardApplier rewards_;
    // Level-ups are held back, or on their way.
    bool isLevelingUp_ = false;
    std::optional<LevelUpRequest> nextLevelUp_;
    engine::Subscription beforeRequests_;
};

}  // namespace metagame
