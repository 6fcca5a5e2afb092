// The commands that begin a battle without the screens before it.

#include "app/game.h"
#include "battle/presentation/match/match_controller.h"
#include "engine/driver/host.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/deck/metagame_deck_cache.h"
#include "metagame/heroes/deck/metagame_deck_client.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/progression/gauntlet/metagame_gauntlet_cache.h"
#include "metagame/progression/gauntlet/metagame_gauntlet_client.h"
#include "metagame/progression/match/metagame_match_client.h"
#include "metagame/progression/match/stage_match.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "tour/playtest/playtest.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/framework/ui_context.h"
#include "ui/screens/battle/screen/gameplay_view_controller.h"
#include "ui/screens/battle/screen/start_battle.h"

namespace tour {

using battle::MatchType;
using engine::DriverError;

namespace {

// With the campaign's team, and without the screens that lead there.
engine::Task<bool> BeginBattle(ui::UIContext& context, MatchType type) {
    metagame::MetagameProvider& provider = context.Provider();
    ui::GameplaySetup setup;
    // A gauntlet's stage config is generated further down from the gauntlet cache, so this refresh
    // has to be finished first. A campaign battle needs no such step, since its stage comes from
    // the loaded config.
    if (type == MatchType::Gauntlet) co_await provider.GauntletClient().RefreshGauntlet();
    const auto team = provider.DeckCache().GetDeckHeroes(MatchType::Campaign, 0);
    // The campaign's first team is copied into deck 0 of the mode. The match built below and the
    // StartMatch call use the same type and index 0, so the three have to change together.
    provider.DeckClient().SetMultipleDecks(type, {{0, metagame::MetagameDeckCache::GetHeroIds(team)}});
    setup.StageConfig =
        type == MatchType::Gauntlet
            ? provider.GauntletCache().GenerateStageConfig()
            : provider.ConfigCache().StagesConfig().GetCampaignStage(provider.PlayerCache().CampaignStageId());
    setup.Match = metagame::BuildPlayerMatch(provider, type, 0, setup.StageConfig);
    provider.QuestCache().QuestTracker().StartTrack("match");
    provider.MatchClient().StartMatch(type, 0, {}, {});
    const auto started = ui::StartBattle(context, std::move(setup));
    co_return co_await started;
}

}  // namespace

void Playtest::AddBattleCommands() {
    script_->Add({"form-legends", "", [this](const engine::Script::Words&) {
                      std::vector<metagame::SetDeckInfo> decks{{0, {}}, {1, {}}, {2, {}}};
                      std::set<std::string> fielded;
                      for (const auto& hero : Provider().HeroCache().GetAllNotTrialHeroes()) {
                          // Counts distinct hero keys, so a second copy of a hero is passed over,
                          // and after 15 keys nothing more is inserted. The size has already grown
                          // when the deck is chosen: the first hero goes to deck 1, the second to
                          // deck 2, the third to deck 0, and 15 heroes make five for each.
                          if (fielded.size() < 15 && fielded.insert(hero->HeroKey()).second)
                              decks[fielded.size() % 3].HeroIds.push_back(hero->Id());
                      }
                      // With fewer than 15 distinct heroes the decks come out short, and this
                      // fills them up with default ids. Seven heroes give decks of 2, 3 and 2
                      // before the filling.
                      for (auto& deck : decks) deck.HeroIds.resize(5);
                      Provider().DeckClient().SetMultipleDecks(MatchType::PvpLegends, decks);
                      driver_.Advance(0.1);
                  }});
    script_->Add({"battle", "Campaign|Gauntlet", [this](const engine::Script::Words& words) {
                      const auto type = base::EnumFromName<MatchType>(words[0]);
                      // An unknown name yields an empty optional, which differs from both modes
                      // and so is refused here too. That makes the dereference of type below
                      // valid.
                      if (type != MatchType::Campaign && type != MatchType::Gauntlet)
                          throw DriverError("there is no such mode");
                      const auto started =
                          BeginBattle(Game().Screens().Presenter().Peek()->ViewController->Context(), *type);
                      // The battle's task moves on while the driver runs frames, so its result is
                      // asked for after this wait.
                      driver_.Until([&] { return started.IsDone(); });
                      started.Result();
                  }});
}

}  // namespace tour
