#pragma once

#include <optional>
#include <string>

#include "metagame/heroes/hero/metagame_hero_config.h"
#include "metagame/heroes/summon/summon_result.h"
#include "ui/framework/view_controller_component.h"

namespace ui {

class GemsOffer;
class HeroNotices;
class PriceButton;

// The part of a screen that prices summons, tells what keeps the player from one, and sends it.
class SummonHelper final : public ViewControllerComponent {
public:
    SummonHelper();

    // Null for a summon that isn't offered.
    const metagame::MetagameHeroConfig::SummonConfig* FindSummon(const std::string& summonType) const;
    metagame::Currency GetSummonCost(int summonAmount, const std::string& summonType) const;
    bool HasEnoughCurrencyToSummon(const metagame::Currency& cost) const;
    // "Summon 10" over its price.
    void ShowOffer(PriceButton& button, int summonAmount, const std::string& summonType) const;

    bool HasFreeHeroSlot() const;
    // Without one, the player is offered the way to more room.
    Task<bool> CheckHasEnoughHeroSlots();
    // Tells that the price can't be paid; missing gems lead to their shop.
    Task<> ShowEnoughCurrency(metagame::Currency cost);
    // Nothing after a failure, which the player has been told.
    Task<std::optional<metagame::SummonResult>> Summon(std::string summonType, int summonAmount);

private:
    std::int64_t Balance(const std::string& currencyType) const;

    HeroNotices& notices_;
    GemsOffer& gemsOffer_;
};

// In their order, those that retired at once included.
metagame::HeroList GetSummonedHeroes(const metagame::SummonResult& result);

}  // namespace ui
