#include "app/script/player_commands.h"

#include <vector>

#include "app/game.h"
#include "engine/driver/driver.h"
#include "engine/driver/host.h"
#include "engine/driver/script.h"
#include "engine/views/value.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/screens/battle/screen/gameplay_view_controller.h"
#include "ui/screens/onboarding/onboarding_view.h"

namespace app {
namespace {

constexpr double LongestWaitForGuide = 90;

// Does what one of the tutorial's layers asks for; false when none asks for anything yet.
bool Obey(engine::Host& host, engine::Driver& driver) {
    if (host.Ui().Input().IsBlocked()) return false;
    std::vector<ui::OnboardingView*> overlays;
    host.Ui().Root().CollectInChildren(overlays);
    for (const ui::OnboardingView* overlay : overlays) {
        if (overlay->IsScreenLocked()) {
            const engine::Label& hint = *overlay->balloon->tapHint;
            if (!hint.Owner().Active() || hint.GetColor().a < 0.9f || !host.Ui().Input().IsMeant({})) return false;
            driver.Tap({});
            return true;
        }
        const auto stroke = overlay->hand->Asked();
        if (!stroke) continue;
        if (stroke->From == stroke->To) {
            if (!host.Ui().Input().IsMeant(stroke->From)) return false;
            driver.Tap(stroke->From);
        } else {
            driver.Swipe(stroke->From, stroke->To - stroke->From, 0.5);
        }
        return true;
    }
    return false;
}

void FollowHand(engine::Host& host, engine::Driver& driver) {
    for (double waited = 0; !Obey(host, driver); waited += 0.05) {
        if (waited > LongestWaitForGuide) driver.Fail("the tutorial asks for nothing");
        driver.Advance(0.05);
    }
}

// The battle on the stack, as long as nothing lies above it.
ui::GameplayViewController* BattleOnTop(Game& game) {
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

void FinishBattle(engine::Host& host, engine::Driver& driver, Game& game) {
    if (!driver.Until([&] { return BattleOnTop(game) != nullptr; }, 10)) driver.Fail("no battle is on the screen");
    // Long frames: each holds three ticks, or more at a higher speed.
    for (int frame = 0; BattleOnTop(game); ++frame) {
        if (frame > 10'000) driver.Fail("the battle does not end");
        PlayCards(BattleOnTop(game)->GetView());
        host.RunFrame(0.3);
    }
    driver.Advance(1.5);
}

// Closes what the hub has to tell after a victory (a new level, a hero, an offer), until it has been quiet for a while.
void CloseNews(engine::Driver& driver, Game& game) {
    constexpr double Quiet = 4, Reading = 1.5;
    constexpr int MostTries = 40;
    const auto isCovered = [&game] { return game.Screens().Presenter().Entries().size() > 1; };
    for (int tries = 0; driver.Until(isCovered, Quiet); ++tries) {
        if (tries == MostTries) driver.Fail("the back key doesn't lead to the hub");
        driver.Advance(Reading);
        if (isCovered()) driver.Back();
    }
}

}  // namespace

void AddPlayerCommands(engine::Script& script, engine::Host& host, engine::Driver& driver,
                       std::function<Game&()> game) {
    using Words = engine::Script::Words;
    script.Add({"follow-hand", "[TIMES]", [&host, &driver](const Words& words) {
                    const int times = words.empty() ? 1 : engine::ParseValue<int>(words[0]);
                    for (int i = 0; i < times; ++i) FollowHand(host, driver);
                }});
    script.Add({"finish-battle", "", [&host, &driver, game](const Words&) { FinishBattle(host, driver, game()); }});
    script.Add({"close-news", "", [&driver, game](const Words&) { CloseNews(driver, game()); }});
}

}  // namespace app
