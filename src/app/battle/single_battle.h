#pragma once

#include <filesystem>
#include <memory>

#include "engine/ui/button.h"
#include "ui/framework/screen_ptr.h"
#include "ui/framework/view_loader.h"

namespace battle {
struct Match;
}
namespace engine {
class Host;
}
namespace ui {
class GameplayViewController;
struct BattleResults;
}  // namespace ui

namespace app {

// The battle screen for one match, without a club or a server: for `game --battle FILE`, tests and measurements.
class SingleBattle final : public engine::Component {
public:
    // The player has left, and all is given back.
    engine::Event<> Left;

    // Loads the battle and starts it, in the place of the one before.
    engine::Task<> Play(std::shared_ptr<const battle::Match> match);
    // Null while it loads, and after the player has left.
    ui::GameplayViewController* Screen() const;

    void OnCreated() override;

private:
    engine::Task<bool> AskToGiveUp();
    void ShowResults(const ui::BattleResults& results);
    void OnBackPressed();
    void Clear();

    std::unique_ptr<ui::ViewLoader> loader_;
    ui::ScreenPtr<> screen_, popup_;
    engine::Ref<engine::Node> results_;
    engine::Ref<engine::Button> leaveResults_;
    engine::Subscription backKey_;
};

SingleBattle& ShowBattle(engine::Host& host, std::shared_ptr<const battle::Match> match);
// Throws when the file can't be used.
SingleBattle& ShowBattle(engine::Host& host, const std::filesystem::path& matchFile);

}  // namespace app
