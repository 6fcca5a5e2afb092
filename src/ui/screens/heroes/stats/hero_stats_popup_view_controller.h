/*
 * The parts of the hero stats popup: the controller passes the hero to HeroStatsView for the
 * summary and the chart, and makes a StatsCell for each visible stat itself. The Ref fields are
 * named in the ELEMENT lists of the source file, so the two have to change together.
 */
#pragma once

#include "engine/ui/picture.h"
#include "foundation/ui/smart_text.h"
#include "metagame/heroes/hero/hero.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/heroes/stats/radar_chart.h"

namespace ui {

class StatsCell final : public Widget {
public:
    Ref<foundation::SmartText> nameLabel, valueLabel;
    Ref<Node> darkBackground;

    void Setup(std::string_view statName, std::string_view statValue, bool showDarkBackground);
};

// A hero in short: what it is good for, its power, and its talents against those of all heroes.
class HeroStatsView final : public Widget {
public:
    Ref<foundation::SmartText> heroDescLabel, powerLabel, attackLabel, defenseLabel;
    Ref<HeroStatsChart> chart;

    // Goes through all heroes of the config to find the best talent for each axis.
    void SetupHero(const metagame::Hero& hero, const metagame::MetagameHeroConfig& config);
};

class HeroStatsPopupView final : public CanvasView {
public:
    Ref<foundation::SmartText> nameLabel;
    Ref<HeroStatsView> heroStatsView;
    Ref<Node> statsCellParent;
};

class HeroStatsPopupViewController final : public ViewControllerOf<HeroStatsPopupView> {
public:
    using ViewControllerOf::ViewControllerOf;
    // The hero isn't kept, so a change in it shows only after another call.
    void Setup(const metagame::Hero& hero);
};

}  // namespace ui
