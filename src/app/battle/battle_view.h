#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <vector>

#include "battle/presentation/match/match_controller.h"
#include "battle/presentation/tags/unit_tags.h"
#include "engine/ui/button.h"
#include "engine/ui/pointer.h"
#include "engine/ui/slider.h"

namespace battle {
class CameraManager;
class IGameplayCameraController;
struct Match;
}  // namespace battle
namespace engine {
class Figure;
class Host;
class WorldSprite;
}  // namespace engine

namespace app {

// A hero of the player: its energy, and its ultimate by a tap.
class BattleHeroCard final : public engine::Widget {
public:
    engine::Ref<engine::Picture> portrait, frame, glow;
    engine::Ref<engine::ProgressBar> energy;
    engine::ViewEvent<> OnUltimate;

    void Show(std::int16_t id, battle::IHeroVisualRef hero, std::string_view assetKey, std::string_view faction);
    std::int16_t Id() const { return id_; }
    void OnTap() { OnUltimate.Raise(); }
    void OnUpdate() override;

private:
    std::int16_t id_ = -1;
    std::weak_ptr<battle::IHeroVisual> hero_;
};

// A single battle from a match file, with what a player needs to follow it and to take part.
class BattleView final : public engine::Widget, public engine::PressHandler, public engine::DragHandler {
public:
    engine::Ref<engine::Node> tags, topBar, cards, pauseLook, result, bossWarning;
    engine::Ref<engine::Label> wave, time, waveBanner, resultTitle, resultText;
    std::vector<engine::Ref<BattleHeroCard>> heroCards;
    std::vector<engine::Ref<engine::Picture>> speedLooks;

    // Loads the battle and starts it.
    engine::Task<> Play(std::shared_ptr<const battle::Match> match);
    // Gives everything back.
    engine::Task<> Leave();

    void OnSpeed1() { SetSpeed("1x"); }
    void OnSpeed2() { SetSpeed("2x"); }
    void OnSpeed4() { SetSpeed("4x"); }
    void OnPause();
    void OnAgain();

    battle::MatchController* Controller() const { return controller_.Get(); }

    void OnCreated() override;
    void OnUpdate() override;
    void OnPointerDown(const engine::PointerEvent& event) override { Steer(event.position); }
    void OnDrag(const engine::PointerEvent& event) override { Steer(event.position); }

private:
    void MakeTags();
    void Connect();
    void SetSpeed(const char* label);
    void ShowSpeed();
    void CastUltimate(std::size_t card);
    void Steer(engine::Vec2 place);
    void ShowDamage(std::int16_t id, std::int64_t hp, int damage, float element, float critical, bool isStatus);
    void ShowCamera(battle::CameraFeedback feedback, float intensity);
    void ShowUltimate(bool active);
    void ShowResult(bool won, std::int64_t damage, int tick);

    std::shared_ptr<const battle::Match> match_;
    engine::Ref<battle::MatchController> controller_;
    engine::Ref<battle::CameraManager> cameras_;
    engine::Ref<battle::IGameplayCameraController> camera_;
    engine::Ref<engine::WorldCamera> lens_;
    engine::Ref<engine::WorldSprite> shade_;
    bool isShooter_ = false;
    std::size_t shownHeroes_ = 0;
    std::unique_ptr<battle::GameComponentPool<battle::EnemyTag>> enemyTags_;
    std::map<std::int16_t, engine::Ref<battle::EnemyTag>> enemyTagOf_;
};

// Shows the battle of a match file; throws when the file can't be used.
BattleView& ShowBattle(engine::Host& host, const std::filesystem::path& matchFile);

}  // namespace app
