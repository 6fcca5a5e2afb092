#pragma once

#include <cstdint>
#include <vector>

#include "metagame/heroes/hero/metagame_hero_config.h"
#include "metagame/heroes/summon/summon_result.h"

namespace ui {

// What a chain of summons has brought. Each hero counts as a token.
struct SummonHaul {
    std::int32_t Heroes = 0;
    std::vector<metagame::Reward> RetiredRewards, TavernTokenRewards;  // summed
};

SummonHaul MergeSummonResults(const std::vector<metagame::SummonResult>& results);

// A part of the bar's way that lies before one prize.
struct TokenStretch {
    std::int32_t From = 0, To = 0;
    metagame::MetagameHeroConfig::TavernTokenPrize Prize;

    bool ReachesPrize() const { return To == Prize.TokenAmount; }
};

// The way from one count of tokens to a higher one. After the last prize the count begins again.
std::vector<TokenStretch> GetTokenStretches(const metagame::MetagameHeroConfig::TavernTokenConfig& config,
                                            std::int32_t from, std::int32_t target);

}  // namespace ui
