/*
 * Fills a popup with a hero's name, description, power, a chart and a list of stats. The chart
 * sets the hero's base talents against the best in the config, while the list shows texts from the
 * hero's own attributes. Both follow the order of Stats::Visible.
 */
#include "ui/screens/heroes/stats/hero_stats_popup_view_controller.h"

#include <algorithm>

#include "engine/views/views.h"
#include "foundation/localization/game_localization_extensions.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/heroes/hero/stats.h"
#include "ui/framework/screen.h"

namespace ui {

namespace {

namespace Stats = metagame::Stats;

// Before levels and gear; more is better.
float GetTalent(const metagame::HeroMetadata& hero, std::size_t stat) {
    // A stat past the end of the hero's list counts as 0.
    const float value = stat < hero.Stats.size() ? static_cast<float>(hero.Stats[stat]) : 0;
    // A short cooldown is the better one, so it is inverted: 2 becomes 0.5 and 4 becomes 0.25. A
    // cooldown of 0 stays 0 instead of being divided by.
    return stat == Stats::AttackCooldown && value > 0 ? 1 / value : value;
}

}  // namespace

ELEMENT(StatsCell, Widget, nameLabel, valueLabel, darkBackground)
ELEMENT(HeroStatsView, Widget, heroDescLabel, powerLabel, attackLabel, defenseLabel, chart)
ELEMENT(HeroStatsPopupView, CanvasView, nameLabel, heroStatsView, statsCellParent)
SCREEN(HeroStatsPopupViewController, "HeroStatsPopupView")

void StatsCell::Setup(std::string_view statName, std::string_view statValue, bool showDarkBackground) {
    nameLabel->SetText(statName);
    valueLabel->SetText(statValue);
    darkBackground->SetActive(showDarkBackground);
}

void HeroStatsView::SetupHero(const metagame::Hero& hero, const metagame::MetagameHeroConfig& config) {
    heroDescLabel->SetText(foundation::ToLocalizedHeroDesc(hero.HeroKey()));
    powerLabel->SetText(std::to_string(hero.Power()));
    attackLabel->SetText(std::to_string(hero.PowerATK()));
    defenseLabel->SetText(std::to_string(hero.PowerDEF()));

    constexpr float Least = 0.2f;  // so that a weak side doesn't vanish in the middle
    std::vector<float> values;
    for (const std::size_t stat : Stats::Visible) {
        float best = 0;
        for (const auto& other : config.Heroes) {
            // Heroes without skills don't set the mark, though one of them may still be the hero
            // on show.
            if (!other.Metadata.Skills.empty()) best = std::max(best, GetTalent(other.Metadata, stat));
        }
        // A talent of 50 against a best of 100 gives 0.5, which lands at 0.6 between Least and 1.
        // The cap holds back a hero that was left out of the search and beats its best. If no hero
        // has the stat, Least avoids a division by 0.
        values.push_back(best > 0 ? Lerp(Least, 1.0f, std::min(1.0f, GetTalent(hero.Metadata(), stat) / best)) : Least);
    }
    chart->SetValues(values);
}

void HeroStatsPopupViewController::Setup(const metagame::Hero& hero) {
    view_->nameLabel->SetText(foundation::ToLocalizedHeroName(hero.HeroKey()));
    view_->heroStatsView->SetupHero(hero, Provider().ConfigCache().HeroConfig());
    // Setup can be called again, and the cells of the earlier hero would otherwise remain.
    view_->statsCellParent->DestroyChildren();
    bool isDark = false;
    for (const std::size_t stat : Stats::Visible) {
        // Flipped before its first use, so the first cell is a dark one.
        isDark = !isDark;
        auto& cell = Views::Current().Create<StatsCell>(*view_->statsCellParent);
        cell.Setup(Stats::GetLocalizedName(stat), hero.Attributes().VisualStatsText(stat), isDark);
        TipRegister().AddMessageTip(Stats::GetLocalizedDescription(stat), cell, TipPosition::Top, 20);
    }
}

}  // namespace ui
