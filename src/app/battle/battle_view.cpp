/*
 * Runs the screen of one match, from loading to the result. Play builds the simulation data, a
 * MatchController and the tags, connects the controller's callbacks and starts the match; from
 * then on the callbacks drive cards, tags, banners, camera and result, while OnUpdate refreshes
 * the boss bar, clock and damage numbers. Taps and steering go back as controller inputs. Leave
 * undoes Play, and OnAgain runs the two in turn. A null controller_ means that no match is on;
 * OnUpdate and the inputs check it first.
 */
#include "app/battle/battle_view.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <fstream>
#include <sstream>

#include "battle/presentation/camera/camera_manager.h"
#include "battle/presentation/match/time_manager.h"
#include "battle/presentation/visuals/visual_utils.h"
#include "battle/simulation/core/constants.h"
#include "battle/simulation/data/simulation_data.h"
#include "battle/simulation/match/match.h"
#include "battle/simulation/match/match_json.h"
#include "battle/simulation/match/simulation_data_factory.h"
#include "engine/core/frame_loop.h"
#include "engine/driver/host.h"
#include "engine/motion/figure.h"
#include "engine/motion/node_tweens.h"
#include "engine/motion/particles.h"
#include "engine/motion/ui_tweens.h"
#include "engine/views/element.h"
#include "engine/world/world_camera.h"
#include "engine/world/world_graphic.h"
#include "foundation/audio/audio_manager.h"
#include "foundation/localization/localization_extensions.h"
#include "foundation/localization/localization_manager.h"

namespace app {

using namespace engine;
using battle::CameraFeedback;
using battle::Team;
using battle::TimeManager;
using foundation::AudioManager;

namespace {

// Parts of the screen's height that the cards and the bar at the top take.
constexpr float CardsHeight = 285;
// With room for the portals below the bar.
constexpr float BarHeight = 290;

constexpr float CameraAngle = 56;
// How far a runner may leave the middle of the road.
constexpr float RoadHalfWidth = 2.2f;

void Sound(std::uint32_t event) {
    if (AudioManager::Instance()) AudioManager::Instance()->TriggerSoundEvent(event);
}

// 125 seconds give "2:05".
std::string Clock(int seconds) {
    return fmt::format("{}:{:02}", seconds / 60, seconds % 60);
}

// Comes up, stays a moment, and goes.
void Announce(Node& node) {
    // An earlier announcement still running would hide the node in the middle of this one.
    KillTweens(node);
    node.SetActive(true);
    node.SetScale({0.6f, 0.6f, 1});
    Sequence(node)
        .Append(ScaleTo(node, 1, 0.25f).Ease(Ease::OutBack))
        .Interval(0.9f)
        .Append(ScaleTo(node, 0, 0.2f).Ease(Ease::InBack))
        .Call([&node] { node.SetActive(false); });
}

}  // namespace

ELEMENT(BattleView, Widget, tags, topBar, cards, pauseLook, result, resultPanel, resultRays, bossWarning, bossBar, wave,
        time, waveBanner, bossHp, bossSlider, resultTitle, resultText, hurtLook, confetti, buffChoice, ultimateBand,
        ultimateText, ultimateGround, ultimateHero, resultHeroes, heroCards, visitorCards, speedLooks, OnSpeed1,
        OnSpeed2, OnSpeed4, OnPause, OnAgain, OnLeave)

void BattleView::OnCreated() {
    stay_ = CancellationSource({LifeToken()});
    for (std::size_t i = 0; i < heroCards.size(); ++i) {
        heroCards[i]->Owner().SetActive(false);
        // The card's place is bound here, not its hero: CastUltimate reads the id at the tap.
        heroCards[i]->OnUltimate.Add([this, i] { CastUltimate(i); });
    }
    for (const auto& card : visitorCards) card->Owner().SetActive(false);
    cameras_ = &Owner().Home().AddNode("Cameras").Add<battle::CameraManager>();
    screenChanged_ = Ui::Current().ScreenChanged().Subscribe([this] { FitScreen(); });
    FitScreen();
}

void BattleView::FitScreen() {
    const Ui& ui = Ui::Current();
    const Screen& screen = ui.GetScreen();
    // Pixels cut off above the safe area, in canvas units: a screen 2400 high with a safe area up
    // to 2300 and 2 pixels per unit gives 50, and the bar moves down by 50.
    const float top = (screen.size.y - screen.safeArea.Max().y) / ui.PixelsPerUnit();
    const float bottom = screen.safeArea.y / ui.PixelsPerUnit();
    RectTransform::Of(*topBar).SetAnchoredPosition({0, -top});
    RectTransform::Of(*cards).SetAnchoredPosition({0, 24 + bottom});
    // Before Play and after Leave there is no match camera to set up.
    if (!camera_) return;
    cameras_->SetScheme(isShooter_ ? battle::CameraScheme::GameplayShooter : battle::CameraScheme::GameplayStandard);
    // Two teams are seen as their cards, each over its end of the field.
    const float height = ui.CanvasSize().y;
    // The bar and the cards go in as shares of the height: on a canvas 2000 high, 0.145 and
    // 0.1425.
    camera_->Setup(13, BarHeight / height, CardsHeight / height, &Box(), hasTwoTeams_ ? Vec3(0, 0, 2) : Vec3());
}

Task<> BattleView::Play(std::shared_ptr<const battle::Match> match) {
    // Taken once, before the first wait, and checked after the waits below, so that this run
    // follows its own source even if Leave has since put in a new one.
    const CancellationToken token = stay_.Token();
    match_ = std::move(match);
    Task<> texts = foundation::LocalizationManager::Initialize();
    co_await texts;
    token.ThrowIfCancelled();
    auto data = battle::SimulationDataFactory::CreateSimulationData(*match_);
    isShooter_ = data->SimulationType == battle::SimulationType::Shooter;
    hasTwoTeams_ = data->IsVisitorsEnabled;

    lens_ = isShooter_ ? &cameras_->GameplayShooter() : &cameras_->Gameplay();
    camera_ = lens_->Owner().Get<battle::IGameplayCameraController>();
    FitScreen();

    controller_ = &Owner().Home().AddNode("MatchController").Add<battle::MatchController>();
    controller_->SetEnabled(false);
    // The field darkens while an ultimate is shown above it.
    auto& shadeNode = controller_->Owner().AddChild("Shade");
    shadeNode.SetLayer(battle::LayerConstants::OverlayLayer);
    shadeNode.SetPosition({0, 0, 6});
    shadeNode.SetActive(false);
    shade_ = &shadeNode.Add<WorldSprite>();
    shade_->SetFacesCamera(true);
    shade_->SetOrder(-1000);
    shade_->SetHeight(60);
    shade_->SetSpriteKey("shade");
    shade_->SetColor({1, 1, 1, 0.62f});

    // A run has no waves, and a single speed.
    wave->Owner().Parent()->SetActive(!isShooter_);
    for (const auto& look : speedLooks) look->Owner().Parent()->SetActive(!isShooter_);
    // The tags come before the callbacks that fill them, and both before loading, so a spawn
    // reported during the load finds them in place.
    MakeTags();
    Connect();
    Task<> load = controller_->LoadMatch(std::move(data), match_->SceneId.value_or(""), CameraAngle);
    co_await load;
    token.ThrowIfCancelled();
    TimeManager::SetState(isShooter_ ? TimeManager::State::Shooter : TimeManager::State::Gameplay);
    ShowSpeed();
    // The barriers are read only after loading; their tags belong to none of the sets.
    for (const auto& [id, barrier] : controller_->BarriersVisual()) {
        Views::Current().Create<battle::BarrierTag>(*tags).Setup(barrier, *lens_, Box(), false);
    }
    camera_->DoIntroAnimation();
    Sound(foundation::EVENTS::PLAY_SFX_MATCH_START);
    controller_->StartMatch();
}

void BattleView::MakeTags() {
    heroTags_ = std::make_unique<TagSet<battle::HeroTag>>("HeroTag", 0, *tags);
    enemyTags_ = std::make_unique<TagSet<battle::EnemyTag>>("EnemyTag", 24, *tags);
    projectileTags_ = std::make_unique<TagSet<battle::ProjectileTag>>("ProjectileTag", 0, *tags);
    numbers_ = {};
}

// The handlers use this view and the tag sets directly, so both must be there whenever the
// controller calls.
void BattleView::Connect() {
    battle::MatchCallbacks& on = controller_->Callbacks;
    on.HeroSpawned = [this](std::int16_t id, int, int, const battle::IHeroVisualRef& hero) { ShowHero(id, hero); };
    on.HeroUnspawn = [this](std::int16_t id, int, int) { heroTags_->Remove(id); };
    on.EnemySpawned = [this](std::int16_t id, const battle::IEnemyVisualRef& enemy, bool isBoss, int, int) {
        battle::EnemyTag& tag = enemyTags_->Add(id);
        tag.Setup(enemy, *lens_, Box(), isBoss);
        if (!isBoss) return;
        // The large bar is the latest boss's; an earlier one gets its own again.
        if (const auto earlier = boss_.lock()) {
            if (battle::EnemyTag* const its = enemyTags_->Find(earlier->Id())) its->SetBarShown(true);
        }
        // Only now, because the lookup above still needs the earlier boss.
        boss_ = enemy;
        tag.SetBarShown(false);
    };
    on.EnemyUnspawn = [this](std::int16_t id, int, int) { enemyTags_->Remove(id); };
    on.EnemyReceiveDamage = [this](std::int16_t id, std::int64_t hp, int damage, float element, float critical,
                                   bool isStatus) {
        numbers_.Add(id, damage, element, critical, isStatus);
        battle::EnemyTag* const tag = enemyTags_->Find(id);
        if (tag && hp < 1) tag->Dead();
    };
    on.ProjectileSpawned = [this](std::int16_t id, const battle::IProjectileVisualRef& projectile, bool isAlive) {
        if (isAlive) projectileTags_->Add(id).Setup(projectile, *lens_, Box(), false);
    };
    on.ProjectileUnspawn = [this](std::int16_t id) { projectileTags_->Remove(id); };
    on.BarrierHit = [this](std::int16_t id, Team team, bool hasShield) {
        if (battle::EnemyTag* const tag = enemyTags_->Find(id)) tag->Dead();
        // A shield takes the blow, and the visitors' barrier isn't the player's: neither reddens
        // the screen.
        if (team == Team::Home && !hasShield) ShowHurt();
    };
    on.CameraEventTriggered = [this](CameraFeedback feedback, float value) { ShowCamera(feedback, value); };
    on.UltimateSequenceState = [this](bool active, const std::string&, int, float, std::int16_t hero) {
        ShowUltimate(active, hero);
    };
    on.WaveDeployed = [this](int index, int count) {
        wave->SetText(foundation::Localize("battle_wave_n_of_m", index + 1, count));
        // The index counts from 0: of 5 waves, index 0 reads as 1 and index 4 is the last.
        waveBanner->SetText(index + 1 == count ? foundation::Localize("battle_last_wave")
                                               : foundation::Localize("wave_n", index + 1));
        // While buffs are being chosen the banner waits; ShowBuffs announces it after the choice.
        if (!buffChoice->Owner().ActiveSelf()) Announce(waveBanner->Owner());
    };
    on.BossSpawned = [this] {
        Sound(foundation::EVENTS::PLAY_SFX_MATCH_BOSS_INCOMING);
        waveBanner->Owner().SetActive(false);
        Announce(*bossWarning);
        if (camera_) camera_->StrongShake();
    };
    on.WaitBuffSelection = [this](int, const std::vector<battle::BuffData>& buffs) { ShowBuffs(buffs); };
    on.MatchEnded = [this](bool, bool won, int, std::int64_t damage, std::int64_t, std::int64_t, int, int, int, int,
                           int tick, const auto&) { ShowResult(won, damage, tick).Forget(); };
}

void BattleView::ShowHero(std::int16_t id, const battle::IHeroVisualRef& hero) {
    // Only runners can fall: elsewhere the barrier stands for all heroes.
    if (isShooter_) {
        if (hero->Team() == Team::Home) heroTags_->Add(id).Setup(hero, *lens_, Box(), false);
        return;
    }
    // Each has the card of its place: heroes come in the order in which their models are loaded.
    const bool isHome = hero->Team() == Team::Home;
    const auto& places = isHome ? heroCards : visitorCards;
    const auto& heroes = isHome ? match_->HomeHeroes : match_->VisitorHeroes;
    // A match may do without a list.
    for (std::size_t i = 0; heroes && i < heroes->size() && i < places.size(); ++i) {
        const auto& one = (*heroes)[i];
        // A gap in the list keeps its place: in A, none, C, the hero C takes the third card and
        // the second stays hidden.
        if (!one || one->HeroKey != hero->Key()) continue;
        places[i]->Show(id, hero, one->AssetKey.value_or(""), one->Faction.value_or(""));
        return;
    }
}

void BattleView::ShowBoss() {
    const auto boss = boss_.lock();
    // False as well when the boss object is gone, since boss_ is weak.
    const bool shown = boss && boss->VisualHP() > 0;
    if (bossBar->ActiveSelf() != shown) {
        bossBar->SetActive(shown);
        // A new boss starts with a full bar, whatever the last one left in it.
        if (shown) bossSlider->SetValue(1, false);
    }
    if (!shown) return;
    bossSlider->SetValue(static_cast<float>(boss->VisualHP()) / static_cast<float>(boss->VisualMaxHP()), true);
    // Rounded up, so that a living boss at 0.4% reads 1% and not 0%.
    bossHp->SetText(fmt::format("{:.0f}%", std::ceil(100 * bossSlider->Value())));
}

void BattleView::ShowBuffs(const std::vector<battle::BuffData>& buffs) {
    // Without a buff of index 0 or more there is nothing to choose, and the match must not stop
    // for a choice that can't be made.
    if (std::none_of(buffs.begin(), buffs.end(), [](const auto& buff) { return buff.Index >= 0; })) return;
    controller_->PauseMatch();
    TimeManager::Freeze();
    // The choice undoes both stops in reverse order and only then goes to the controller, after
    // its resume.
    buffChoice->Show(buffs, [this](const battle::BuffData& buff) {
        TimeManager::Unfreeze();
        controller_->ResumeMatch();
        controller_->InputBuffSelection(buff.Index, buff.TargetKey);
        Announce(waveBanner->Owner());
    });
}

// The edges of the screen turn red for a moment; not for every blow of a crowd.
void BattleView::ShowHurt() {
    // Real time, so that a higher match speed doesn't make the flashes more frequent.
    const double now = FrameLoop::Current().RealTime();
    if (now < lastHurt_ + 1) return;
    lastHurt_ = now;
    Sound(foundation::EVENTS::PLAY_SFX_CHAR_HIT);
    KillTweens(*hurtLook);
    hurtLook->SetColor(Color::FromHex(0xE0334C, 0.5f));
    FadeTo(*hurtLook, 0, 0.5f).Ease(Ease::OutSine);
}

void BattleView::ShowCamera(CameraFeedback feedback, float intensity) {
    if (!camera_) return;
    switch (feedback) {
        case CameraFeedback::None:
            break;
        case CameraFeedback::LightShake:
            camera_->LightShake();
            break;
        case CameraFeedback::MediumShake:
            camera_->MediumShake();
            break;
        case CameraFeedback::StrongShake:
            camera_->StrongShake();
            break;
        case CameraFeedback::PunchDowShake:
            camera_->PunchDownShake();
            break;
        case CameraFeedback::DisplacementX:
            camera_->DisplacementX(intensity);
            break;
    }
}

// The hero crosses the screen while time stands still.
void BattleView::ShowBand(const BattleHeroCard& card) {
    // Stops what an earlier band left running, its closing included, which would hide this one.
    for (const auto& node : {ultimateBand, ultimateText, Ref<Node>(&ultimateHero->Owner())}) KillTweens(*node);
    ultimateGround->SetSprite(card.ground->GetSprite());
    ultimateHero->SetKey(card.AssetKey());
    ultimateHero->Player().Play("attack");
    ultimateBand->SetActive(true);
    // Opens from no height; the tweens are unscaled because the match's time may stand still
    // meanwhile.
    ultimateBand->SetScale({1, 0, 1});
    ScaleTo(*ultimateBand, 1, 0.14f).Ease(Ease::OutBack).Unscaled();
    // Keeps the height and slides sideways: the hero from -900 to -250, the text from the other
    // side, 900 to 190.
    const auto enter = [](Node& node, float from, float to) {
        node.SetPosition({from, node.Position().y, 0});
        MoveXTo(node, to, 0.28f).Ease(Ease::OutBack).Unscaled();
    };
    enter(ultimateHero->Owner(), -900, -250);
    enter(*ultimateText, 900, 190);
}

void BattleView::ShowUltimate(bool active, std::int16_t hero) {
    using Scheme = battle::CameraScheme;
    const Scheme normal = isShooter_ ? Scheme::GameplayShooter : Scheme::GameplayStandard;
    const Scheme ultimate = isShooter_ ? Scheme::GameplayShooterUltimate : Scheme::GameplayUltimate;
    cameras_->SetScheme(active ? ultimate : normal);
    if (shade_) shade_->Owner().SetActive(active);
    if (active && camera_) camera_->Ultimate();
    if (!active) {
        // An ultimate may end while the band is still opening.
        KillTweens(*ultimateBand);
        ScaleTo(*ultimateBand, Vec3(1, 0, 1), 0.12f).Unscaled().OnComplete([this] { ultimateBand->SetActive(false); });
        return;
    }
    // A hidden card may carry the id of an earlier match. In a run no card is shown, so there is
    // no band either.
    for (const auto& card : heroCards) {
        if (card->Owner().ActiveSelf() && card->Id() == hero) ShowBand(*card);
    }
}

Task<> BattleView::ShowResult(bool won, std::int64_t damage, int tick) {
    // The view's own token, not stay_'s: leaving the match is recognized by the controller
    // instead.
    const CancellationToken token = LifeToken();
    const Ref<battle::MatchController> ended = controller_;
    Sound(won ? foundation::EVENTS::PLAY_SFX_MATCH_VICTORY : foundation::EVENTS::PLAY_SFX_MATCH_DEFEAT);
    if (camera_) camera_->DoFinishAnimation();
    // The last blow is seen before the result covers it.
    co_await RealDelay(1.1, token);
    // Leave or a new match during the wait makes this result out of date; without the check it
    // would cover the next match.
    if (!ended || ended != controller_) co_return;

    resultTitle->SetText(foundation::Localize(won ? "results_victory" : "results_defeat"));
    // Ten ticks make a second: 754 ticks give 75 seconds, shown as "1:15".
    resultText->SetText(
        foundation::Localize("battle_damage_in_time", foundation::ToShortNumber(damage), Clock(tick / 10)));
    resultTitle->SetColor(Color::FromHex(won ? 0xFFD23A : 0xB9C3E8));
    resultRays->SetActive(won);
    result->SetActive(true);
    const auto& heroes = match_->HomeHeroes;
    for (std::size_t i = 0; i < resultHeroes.size(); ++i) {
        Figure& figure = *resultHeroes[i];
        // Covers a match without a list, a short list and an empty place in it.
        const bool there = heroes && i < heroes->size() && (*heroes)[i];
        figure.Owner().SetActive(there);
        if (!there) continue;
        const std::string key = (*heroes)[i]->AssetKey.value_or("");
        figure.SetKey(FindFigure(key).empty() ? "hero_fallback" : key);
        // Beaten heroes lie where they fell.
        figure.Player().Play(won ? "victory" : "die", 0, won ? 0.13f * static_cast<float>(i) : 0.62f);
        // Speed 0 holds a beaten hero in the pose that Play has just set.
        figure.Player().SetSpeed(won ? 1.0f : 0.0f);
    }
    // Leave may have stopped an earlier victory's tween halfway, with the panel still small.
    resultPanel->SetScale({1, 1, 1});
    if (won) {
        resultPanel->SetScale({0.3f, 0.3f, 1});
        ScaleTo(*resultPanel, 1, 0.45f).Ease(Ease::OutBack).Unscaled();
        RotateTo(*resultRays, {0, 0, 360}, 24, Turn::Full).Ease(Ease::Linear).Loops(Forever).Unscaled();
        confetti->Play();
    } else {
        const Vec3 rest = resultPanel->Position();
        resultPanel->SetPosition(rest + Vec3(0, 900, 0));
        MoveTo(*resultPanel, rest, 0.7f).Ease(Ease::OutBounce).Unscaled();
    }
}

void BattleView::OnUpdate() {
    if (!controller_) return;
    if (enemyTags_) numbers_.Show(*enemyTags_, FrameLoop::Current().Time());
    ShowBoss();
    // A time below zero would come out as "0:-5".
    const int seconds = std::max(0, controller_->MatchSeconds());
    time->SetText(Clock(seconds));
}

void BattleView::SetSpeed(const char* label) {
    TimeManager::SetTimescaleByLabel(label);
    ShowSpeed();
}

void BattleView::ShowSpeed() {
    // In the order of speedLooks, whose place decides the label.
    constexpr const char* Labels[] = {"1x", "2x", "4x"};
    for (std::size_t i = 0; i < speedLooks.size(); ++i) {
        speedLooks[i]->SetColor(TimeManager::IsLabelActive(Labels[i]) ? Color::FromHex(0x0C73F3)
                                                                      : Color::FromHex(0x17204A, 0.75f));
    }
}

void BattleView::OnPause() {
    // A buff choice stops and resumes the match itself; a pause on top would mix with that.
    if (!controller_ || controller_->HasMatchEnded() || buffChoice->Owner().ActiveSelf()) return;
    const bool pause = !TimeManager::IsPaused();
    if (pause) {
        TimeManager::Pause();
        controller_->PauseMatch();
    } else {
        controller_->ResumeMatch();
        TimeManager::Resume();
    }
    pauseLook->SetActive(pause);
}

void BattleView::OnAgain() {
    // The view is a parameter because the coroutine copies its parameters, while captures would be
    // gone with the lambda when OnAgain returns.
    const auto again = [](Ref<BattleView> view) -> Task<> {
        Task<> left = view->Leave();
        // Taken after the call to Leave, which replaces stay_; a token from before would belong to
        // the match being left.
        const CancellationToken token = view->stay_.Token();
        co_await left;
        token.ThrowIfCancelled();
        Task<> next = view->Play(view->match_);
        co_await next;
    };
    again(this).Forget();
}

void BattleView::OnLeave() {
    const auto leave = [](Ref<BattleView> view) -> Task<> {
        Task<> left = view->Leave();
        co_await left;
        // The view may have been destroyed during the wait, which empties the Ref.
        if (view) view->Left.Raise();
    };
    leave(this).Forget();
}

void BattleView::CastUltimate(std::size_t card) {
    // The card doesn't hold back a tap without full energy, so the controller gets those as well.
    if (controller_) controller_->InputUltimate(heroCards[card]->Id());
}

void BattleView::Steer(Vec2 place) {
    // Outside a running run there is nobody to steer, and lens_ may be unset or left from an
    // earlier match.
    if (!isShooter_ || !controller_ || controller_->State() != battle::MatchState::Running) return;
    const Ui& ui = Ui::Current();
    // The canvas place goes to screen pixels and from there through the lens into the world, where
    // only x counts.
    const float x = lens_->Now().ScreenToWorld(Vec3(ui.ToScreen(place)), ui.GetScreen().size).x;
    // 3.1 becomes 2.2, -0.5 stays.
    controller_->InputMoveShooterHero(std::clamp(x, -RoadHalfWidth, RoadHalfWidth));
}

Task<> BattleView::Leave() {
    // A Play still waiting keeps a token of the old source; the next one takes the new.
    stay_ = CancellationSource({LifeToken()});
    result->SetActive(false);
    KillTweens(*resultPanel);
    KillTweens(*resultRays);
    pauseLook->SetActive(false);
    buffChoice->Hide();
    KillTweens(*ultimateBand);
    ultimateBand->SetActive(false);
    for (const auto* team : {&heroCards, &visitorCards}) {
        for (const auto& card : *team) card->Owner().SetActive(false);
    }
    boss_.reset();
    bossBar->SetActive(false);
    heroTags_.reset();
    enemyTags_.reset();
    projectileTags_.reset();
    // Takes the barrier tags too, which no set holds.
    tags->DestroyChildren();
    TimeManager::SetState(TimeManager::State::Metagame);
    // From here on FitScreen and ShowCamera leave the match camera alone.
    camera_ = nullptr;
    cameras_->SetScheme(battle::CameraScheme::MetagameStandard);
    // Taken out before the wait, so that OnUpdate, the inputs and a delayed ShowResult already see
    // no match, and a second Leave ends at the next line.
    const Ref<battle::MatchController> controller = std::exchange(controller_, nullptr);
    if (!controller) co_return;
    Task<> released = controller->ReleaseMatch();
    co_await released;
    // Destroyed only after its release, and only if it hasn't gone with the scene meanwhile.
    if (controller) controller->Owner().Destroy();
}

BattleView& ShowBattle(Host& host, const std::filesystem::path& matchFile) {
    std::ifstream stream(matchFile, std::ios::binary);
    if (!stream) throw std::runtime_error(matchFile.string() + " can't be read");
    std::ostringstream text;
    text << stream.rdbuf();
    auto match = std::make_shared<const battle::Match>(battle::ParseMatch(text.str()));
    if (!AudioManager::Instance()) {
        auto& audio = host.Scene().AddNode("Audio").Add<AudioManager>();
        audio.SetGameplayContext().Forget();
    }
    // Before Play, which sets TimeManager's state and reads its speed labels.
    TimeManager::Setup(TimeManager::State::Metagame, TimeManager::DefaultConfig());
    auto& view = host.Views().Create<BattleView>(host.Ui().Root());
    // Holds host by reference, so host must outlive the view.
    view.Left.Subscribe([&host] { host.Quit(); }).Detach();
    // Not waited for: the view may be returned while the match is still loading.
    view.Play(std::move(match)).Forget();
    return view;
}

}  // namespace app
