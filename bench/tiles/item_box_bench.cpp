/*
 * Times how long an item box takes to show its heroes again after its filter or its sorter
 * changes. HeroBox builds the heroes and presents the box on a host without graphics before the
 * clock starts. Each iteration then makes one change and runs one frame.
 */
#include <benchmark/benchmark.h>

#include "engine/device/files.h"
#include "engine/driver/host.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/heroes/hero/hero.h"
#include "metagame/heroes/hero/hero_enricher.h"
#include "ui/components/items/item_box_view_controller.h"

// An item box of 1,000 heroes that fills the screen. Each case includes the frame that shows it.
namespace {

// Members are initialized in the order of their declaration, and the box needs the host, the
// getter and the filter, so it stands last.
struct HeroBox {
    HeroBox() {
        metagame::MetagameHeroConfig config;
        metagame::Configuration<metagame::MetagameHeroConfig>::Fill(
            config, engine::ReadFile(HC_SOURCE_DIR "/content/hero.json").value());
        const metagame::MetagameGearConfig gears;
        metagame::ListedItems heroes;
        for (std::size_t i = 0; i < 1000; ++i) {
            const auto hero = std::make_shared<metagame::Hero>();
            hero->SetId(std::to_string(i));
            hero->SetItemInfoId(config.Heroes[i % config.Heroes.size()].Id);
            // Tiers run from 1 to 15 and levels from 1 to 240, scattered but the same in each run:
            // heroes 0, 1, 2 and 3 get tiers 1, 8, 15 and 7.
            hero->SetTier(static_cast<metagame::TierType>(1 + i * 7 % 15));
            hero->SetBaseLevel(static_cast<int>(1 + i * 31 % 240));
            metagame::HeroEnricher(config, gears).EnrichHero(*hero, 1);
            heroes.push_back(hero);
        }
        getter->SetItems(heroes);
        // The items are set before the box is presented, and its first frames run here, outside
        // the measurement.
        box.PresentImplementation();
        host.RunFrame(2);
    }

    engine::Host host{{.headless = true, .graphics = false}};
    std::shared_ptr<metagame::ListItemGetter> getter = std::make_shared<metagame::ListItemGetter>();
    std::shared_ptr<metagame::HeroFilterByFactionTypeClass> filter =
        std::make_shared<metagame::HeroFilterByFactionTypeClass>("all", "all", "all");
    ui::ItemBoxViewController box{host.Views().Create<ui::ItemBoxView>(host.Ui().Root()),
                                  nullptr,
                                  {getter, filter, metagame::HeroPowerSorter},
                                  ui::ItemViewConfig::ShowLevel};
};

void FilterHeroes(benchmark::State& state) {
    state.SetLabel("limit: 16 ms");
    HeroBox screen;
    // The flag lives across iterations and flips in each, so the filter goes "all", "fire", "all"
    // and so on.
    for (bool all = false; auto _ : state) {
        screen.filter->SetFaction((all = !all) ? "all" : "fire", true);
        screen.host.RunFrame();
    }
}
BENCHMARK(FilterHeroes)->Unit(benchmark::kMillisecond);

void SortHeroes(benchmark::State& state) {
    state.SetLabel("limit: 16 ms");
    HeroBox screen;
    // Starts with the sorter by rarity, since the box was built with the one by power; thus each
    // iteration changes the order.
    for (bool byPower = true; auto _ : state) {
        screen.box.ReplaceSorter((byPower = !byPower) ? metagame::HeroPowerSorter
                                                      : metagame::HeroSorterByRarityAndFactionAndBaseLevel);
        screen.host.RunFrame();
    }
}
BENCHMARK(SortHeroes)->Unit(benchmark::kMillisecond);

}  // namespace
