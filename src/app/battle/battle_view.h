#pragma once

#include <filesystem>
#include <memory>
#include <vector>

#include "app/battle/battle_hero_card.h"
#include "app/battle/buff_choice.h"
#include "app/battle/damage_numbers.h"
#include "app/battle/tag_set.h"
#include "battle/presentation/match/match_controller.h"
#include "battle/presentation/tags/unit_tags.h"
#include "engine/core/event.h"
#include "engine/ui/pointer.h"

namespace battle {
class CameraManager;
class IGameplayCameraController;
struct Match;
}  // namespace battle
namespace engine {
class Figure;
class Host;
class Particles;
class WorldSprite;
}  // namespace engine

namespace app {

// A single battle from a match file, with what a player needs to follow it and to take part.
class BattleView final : public engine::Widget, public engine::PressHandler, public engine::DragHandler {
public:
    engine::Ref<engine::Node> tags, topBar, cards, pauseLook, result, resultPanel, resultRays, bossWarning;
    engine::Ref<engine::Node> bossBar;
    engine::Ref<engine::Label> wave, time, waveBanner, bossHp, resultTitle, resultText;
    engine::Ref<battle::TagSlider> bossSlider;
    engine::Ref<engine::Picture> hurtLook;
    engine::Ref<engine::Particles> confetti;
    engine::Ref<BuffChoice> buffChoice;
    engine::Ref<engine::Node> ultimateBand, ultimateText;
    engine::Ref<engine::Picture> ultimateGround;
    engine::Ref<engine::Figure> ultimateHero;
    std::vector<engine::Ref<engine::Figure>> resultHeroes;
    // The other team's stand at the far end.
    std::vector<engine::Ref<BattleHeroCard>> heroCards, visitorCards;
    std::vector<engine::Ref<engine::Picture>> speedLooks;

    // The player has left, and all is given back.
    engine::Event<> Left;

    // Loads the battle and starts it.
    engine::Task<> Play(std::shared_ptr<const battle::Match> match);
    // Gives everything back.
    engine::Task<> Leave();

    void OnSpeed1() { SetSpeed("1x"); }
    void OnSpeed2() { SetSpeed("2x"); }
    void OnSpeed4() { SetSpeed("4x"); }
    void OnPause();
    void OnAgain();
    void OnLeave();

    battle::MatchController* Controller() const { return controller_.Get(); }

    void OnCreated() override;
    void OnUpdate() override;
    void OnPointerDown(const engine::PointerEvent& event) override { Steer(event.position); }
    void OnDrag(const engine::PointerEvent& event) override { Steer(event.position); }

private:
    // Leaves free what the bars and the device's own edges cover, and frames the field between.
    void FitScreen();
    void MakeTags();
    void Connect();
    void SetSpeed(const char* label);
    void ShowSpeed();
    void CastUltimate(std::size_t card);
    void Steer(engine::Vec2 place);
    void ShowBuffs(const std::vector<battle::BuffData>& buffs);
    void ShowCamera(battle::CameraFeedback feedback, float intensity);
    void ShowUltimate(bool active, std::int16_t hero);
    void ShowBand(const BattleHeroCard& card);
    void ShowHero(std::int16_t id, const battle::IHeroVisualRef& hero);
    void ShowBoss();
    void ShowHurt();
    engine::Task<> ShowResult(bool won, std::int64_t damage, int tick);

    // Cancelled when the player leaves, also while the battle still loads.
    engine::CancellationSource stay_;
    std::shared_ptr<const battle::Match> match_;
    engine::Ref<battle::MatchController> controller_;
    engine::Ref<battle::CameraManager> cameras_;
    engine::Ref<battle::IGameplayCameraController> camera_;
    engine::Ref<engine::WorldCamera> lens_;
    engine::Ref<engine::WorldSprite> shade_;
    engine::Subscription screenChanged_;
    bool isShooter_ = false, hasTwoTeams_ = false;
    std::weak_ptr<battle::IEnemyVisual> boss_;
    double lastHurt_ = 0;
    std::unique_ptr<TagSet<battle::EnemyTag>> enemyTags_;
    std::unique_ptr<TagSet<battle::HeroTag>> heroTags_;
    std::unique_ptr<TagSet<battle::ProjectileTag>> projectileTags_;
    DamageNumbers numbers_;
};

// Shows the battle of a match file; throws when the file can't be used.
BattleView& ShowBattle(engine::Host& host, const std::filesystem::path& matchFile);

}  // namespace app
