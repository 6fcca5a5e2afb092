// The commands that begin a battle and play it to its end.

#include "app/game.h"
#include "battle/presentation/match/match_controller.h"
#include "engine/driver/host.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/progression/match/metagame_match_client.h"
#include "metagame/progression/match/stage_match.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "tour/playtest/playtest.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/screens/battle/screen/gameplay_view_controller.h"
#include "ui/screens/battle/screen/start_battle.h"

namespace tour {

using battle::MatchType;
using engine::DriverError;

namespace {

// The battle on the stack, as long as nothing lies above it.
ui::GameplayViewController* BattleOnTop(app::Game& game) {
    const ui::VCInfo* top = game.Screens().Presenter().Peek();
    return top ? dynamic_cast<ui::GameplayViewController*>(top->ViewController.Get()) : nullptr;
}

// As an eager player would: every ultimate at once, and the first buff.
void PlayCards(ui::GameplayView& view) {
    if (view.buffsView->IsShown()) view.buffsView->OnConfirmClicked(0);
    for (const auto& card : view.homeHeroCards) {
        if (card->IsEnergyFull()) card->OnClick();
    }
}

}  // namespace

void Playtest::AddBattleCommands() {
    script_->Add({"finish-battle", "", [this](const engine::Script::Words&) {
                      const auto isOn = [this] { return BattleOnTop(Game()) != nullptr; };
                      for (int frame = 0; frame < 600 && !isOn(); ++frame) host_->RunFrame();
                      if (!isOn()) throw DriverError("no battle is on the screen");
                      // Long frames: each holds three ticks, or more at a higher speed.
                      for (int frame = 0; isOn(); ++frame) {
                          if (frame > 10'000) throw DriverError("the battle does not end");
                          PlayCards(BattleOnTop(Game())->GetView());
                          host_->RunFrame(0.3);
                      }
                      driver_.Advance(1.5);
                  }});
    script_->Add({"battle", "Campaign|WorldTower [STAGE]", [this](const engine::Script::Words& words) {
                      const auto type = base::EnumFromName<MatchType>(words[0]);
                      const int id =
                          words.size() > 1 ? std::stoi(words[1]) : Provider().PlayerCache().CampaignStageId();
                      const auto* stage =
                          type ? Provider().ConfigCache().StagesConfig().GetStageConfig(*type, id) : nullptr;
                      if (!stage) throw DriverError("there is no such stage");
                      Provider().QuestCache().QuestTracker().StartTrack("match");
                      Provider().MatchClient().StartMatch(*type, 0, {}, {});
                      const auto started =
                          ui::StartBattle(Game().Screens().Presenter().Peek()->ViewController->Context(),
                                          {metagame::BuildPlayerMatch(Provider(), *type, 0, *stage), *stage, {}, {}});
                      driver_.Until([&] { return started.IsDone(); });
                  }});
}

}  // namespace tour
