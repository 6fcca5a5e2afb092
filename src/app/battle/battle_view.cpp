#include "app/battle/battle_view.h"

#include <fmt/format.h>

#include <algorithm>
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
#include "engine/motion/node_tweens.h"
#include "engine/motion/ui_tweens.h"
#include "engine/views/element.h"
#include "engine/world/world_camera.h"
#include "engine/world/world_graphic.h"
#include "foundation/audio/audio_manager.h"
#include "foundation/localization/localization_extensions.h"

namespace app {

using namespace engine;
using battle::CameraFeedback;
using battle::Team;
using battle::TimeManager;
using foundation::AudioManager;

namespace {

// Parts of the screen's height that the cards and the bar at the top take.
constexpr float CardsHeight = 290;
constexpr float BarHeight = 240;

constexpr float CameraAngle = 56;
// How far a runner may leave the middle of the road.
constexpr float RoadHalfWidth = 2.2f;

Color FactionColor(std::string_view faction) {
    static const std::map<std::string_view, std::uint32_t> Colors{{"nature", 0x5CC94A}, {"fire", 0xFF6A4D},
                                                                  {"ice", 0x4CC4F5},    {"electro", 0x9A7BFF},
                                                                  {"light", 0xF1D98A},  {"dark", 0x9A62EE}};
    const auto found = Colors.find(faction);
    return Color::FromHex(found == Colors.end() ? 0xA8C1FF : found->second);
}

void Sound(std::uint32_t event) {
    if (AudioManager::Instance()) AudioManager::Instance()->TriggerSoundEvent(event);
}

// Comes up, stays a moment, and goes.
void Announce(Node& node) {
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

ELEMENT(BattleHeroCard, Widget, portrait, frame, glow, energy, OnUltimate, OnTap)
ELEMENT(BattleView, Widget, tags, topBar, cards, pauseLook, result, bossWarning, wave, time, waveBanner, resultTitle,
        resultText, heroCards, speedLooks, OnSpeed1, OnSpeed2, OnSpeed4, OnPause, OnAgain)

void BattleHeroCard::Show(std::int16_t id, battle::IHeroVisualRef hero, std::string_view assetKey,
                          std::string_view faction) {
    id_ = id;
    hero_ = hero;
    const std::string picture = std::string(assetKey) + "_battle";
    portrait->SetSpriteKey(Assets::Current().Has(picture) ? picture : "hero_fallback_battle");
    frame->SetColor(FactionColor(faction));
    Owner().SetActive(true);
}

void BattleHeroCard::OnUpdate() {
    const auto hero = hero_.lock();
    const float share =
        hero ? std::clamp(hero->Energy() / static_cast<float>(battle::Constants::MaxEnergy), 0.0f, 1.0f) : 0;
    if (energy->Value() != share) energy->SetValue(share);
    const bool ready = share >= 1;
    if (glow->Owner().ActiveSelf() == ready) return;
    glow->Owner().SetActive(ready);
    if (!ready) return;
    Sound(foundation::EVENTS::PLAY_SFX_ENERGY_FULL);
    ScaleTo(Owner(), 1.06f, 0.12f).Loops(2, LoopKind::Yoyo);
}

void BattleView::OnCreated() {
    for (std::size_t i = 0; i < heroCards.size(); ++i) {
        heroCards[i]->Owner().SetActive(false);
        heroCards[i]->OnUltimate.Add([this, i] { CastUltimate(i); });
    }
    const Screen& screen = Ui::Current().GetScreen();
    const float top = (screen.size.y - screen.safeArea.Max().y) / Ui::Current().PixelsPerUnit();
    const float bottom = screen.safeArea.y / Ui::Current().PixelsPerUnit();
    RectTransform::Of(*topBar).SetAnchoredPosition({0, -top});
    RectTransform::Of(*cards).SetAnchoredPosition({0, 24 + bottom});
    cameras_ = &Owner().Home().AddNode("Cameras").Add<battle::CameraManager>();
}

Task<> BattleView::Play(std::shared_ptr<const battle::Match> match) {
    const CancellationToken token = LifeToken();
    match_ = std::move(match);
    auto data = battle::SimulationDataFactory::CreateSimulationData(*match_);
    isShooter_ = data->SimulationType == battle::SimulationType::Shooter;
    const bool twoTeams = data->IsVisitorsEnabled;

    const float height = Ui::Current().CanvasSize().y;
    lens_ = isShooter_ ? &cameras_->GameplayShooter() : &cameras_->Gameplay();
    camera_ = lens_->Owner().Get<battle::IGameplayCameraController>();
    cameras_->SetScheme(isShooter_ ? battle::CameraScheme::GameplayShooter : battle::CameraScheme::GameplayStandard);
    camera_->Setup(twoTeams ? 15 : 13, BarHeight / height, CardsHeight / height, &Box(),
                   twoTeams ? Vec3(0, 0, 2) : Vec3());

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

    wave->Owner().Parent()->SetActive(!isShooter_);
    MakeTags();
    Connect();
    Task<> load = controller_->LoadMatch(std::move(data), match_->SceneId.value_or(""), CameraAngle);
    co_await load;
    token.ThrowIfCancelled();
    TimeManager::SetState(isShooter_ ? TimeManager::State::Shooter : TimeManager::State::Gameplay);
    ShowSpeed();
    for (const auto& [id, barrier] : controller_->BarriersVisual()) {
        Views::Current().Create<battle::BarrierTag>(*tags).Setup(barrier, *lens_, Box(), false);
    }
    camera_->DoIntroAnimation();
    Sound(foundation::EVENTS::PLAY_SFX_MATCH_START);
    controller_->StartMatch();
}

void BattleView::MakeTags() {
    constexpr int Capacity = 24;
    battle::InstanceTemplate what{
        .Name = "EnemyTag", .Make = [](Node& root) -> Node& { return Views::Current().Create("EnemyTag", root); }};
    enemyTags_ = std::make_unique<battle::GameComponentPool<battle::EnemyTag>>(
        std::move(what), Capacity, Owner().Home(), nullptr, &tags->AddChild("EnemyTags"));
}

void BattleView::Connect() {
    battle::MatchCallbacks& on = controller_->Callbacks;
    on.HeroSpawned = [this](std::int16_t id, int, int, const battle::IHeroVisualRef& hero) {
        if (hero->Team() != Team::Home) return;
        const auto& heroes = match_->HomeHeroes;
        const auto found = std::find_if(heroes->begin(), heroes->end(),
                                        [&](const auto& one) { return one && one->HeroKey == hero->Key(); });
        const bool listed = found != heroes->end();
        if (shownHeroes_ < heroCards.size() && !isShooter_) {
            heroCards[shownHeroes_++]->Show(id, hero, listed ? (*found)->AssetKey.value_or("") : hero->Key(),
                                            listed ? (*found)->Faction.value_or("") : "");
        }
    };
    on.EnemySpawned = [this](std::int16_t id, const battle::IEnemyVisualRef& enemy, bool isBoss, int, int) {
        battle::EnemyTag& tag = enemyTags_->GetNextAvailable();
        tag.Setup(enemy, *lens_, Box(), isBoss);
        enemyTagOf_[id] = &tag;
    };
    on.EnemyUnspawn = [this](std::int16_t id, int, int) {
        if (const auto tag = enemyTagOf_.find(id); tag != enemyTagOf_.end()) {
            enemyTags_->Return(tag->second);
            enemyTagOf_.erase(tag);
        }
    };
    on.EnemyReceiveDamage = [this](std::int16_t id, std::int64_t hp, int damage, float element, float critical,
                                   bool isStatus) { ShowDamage(id, hp, damage, element, critical, isStatus); };
    on.CameraEventTriggered = [this](CameraFeedback feedback, float value) { ShowCamera(feedback, value); };
    on.UltimateSequenceState = [this](bool active, const std::string&, int, float, std::int16_t) {
        ShowUltimate(active);
    };
    on.WaveDeployed = [this](int index, int count) {
        wave->SetText(fmt::format("Wave {}/{}", index + 1, count));
        waveBanner->SetText(index + 1 == count ? std::string("Last wave!") : fmt::format("Wave {}", index + 1));
        Announce(waveBanner->Owner());
    };
    on.BossSpawned = [this] {
        Sound(foundation::EVENTS::PLAY_SFX_MATCH_BOSS_INCOMING);
        waveBanner->Owner().SetActive(false);
        Announce(*bossWarning);
        if (camera_) camera_->StrongShake();
    };
    on.WaitBuffSelection = [this](int, const std::vector<battle::BuffData>& buffs) {
        // There is no choice to make here: the first offer is taken.
        if (!buffs.empty() && buffs[0].Index >= 0) controller_->InputBuffSelection(buffs[0].Index, buffs[0].TargetKey);
    };
    on.MatchEnded = [this](bool, bool won, int, std::int64_t damage, std::int64_t, std::int64_t, int, int, int, int,
                           int tick, const auto&) { ShowResult(won, damage, tick); };
}

void BattleView::ShowDamage(std::int16_t id, std::int64_t hp, int damage, float element, float critical,
                            bool isStatus) {
    const auto tag = enemyTagOf_.find(id);
    if (tag == enemyTagOf_.end() || !tag->second) return;
    using Anim = battle::TagTextFeedbackAnim;
    battle::TagTextFeedbackStyle style{Anim::Hit, {1, 1, 1, 1}, 0.7f};
    if (critical > 1)
        style = {Anim::Critical, Color::FromHex(0xFFC53A), 0.9f};
    else if (isStatus || element < 1)
        style = {Anim::NotEffectiveHit, Color::FromHex(0xC9C3DA), 0.6f};
    else if (element > 1)
        style = {Anim::ElementHit, Color::FromHex(0xFF8A5A), 0.8f};
    tag->second->AddSkillText(foundation::ToShortNumber(damage), style);
    if (hp < 1) tag->second->Dead();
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

void BattleView::ShowUltimate(bool active) {
    using Scheme = battle::CameraScheme;
    const Scheme normal = isShooter_ ? Scheme::GameplayShooter : Scheme::GameplayStandard;
    const Scheme ultimate = isShooter_ ? Scheme::GameplayShooterUltimate : Scheme::GameplayUltimate;
    cameras_->SetScheme(active ? ultimate : normal);
    if (shade_) shade_->Owner().SetActive(active);
    if (active && camera_) camera_->Ultimate();
}

void BattleView::ShowResult(bool won, std::int64_t damage, int tick) {
    Sound(won ? foundation::EVENTS::PLAY_SFX_MATCH_VICTORY : foundation::EVENTS::PLAY_SFX_MATCH_DEFEAT);
    if (camera_) camera_->DoFinishAnimation();
    resultTitle->SetText(won ? "Victory!" : "Defeat");
    resultText->SetText(fmt::format("{} damage in {} seconds", foundation::ToShortNumber(damage), tick / 10));
    result->SetActive(true);
}

void BattleView::OnUpdate() {
    if (!controller_) return;
    const int seconds = std::max(0, controller_->MatchSeconds());
    time->SetText(fmt::format("{}:{:02}", seconds / 60, seconds % 60));
}

void BattleView::SetSpeed(const char* label) {
    TimeManager::SetTimescaleByLabel(label);
    ShowSpeed();
}

void BattleView::ShowSpeed() {
    constexpr const char* Labels[] = {"1x", "2x", "4x"};
    for (std::size_t i = 0; i < speedLooks.size(); ++i) {
        speedLooks[i]->SetColor(TimeManager::IsLabelActive(Labels[i]) ? Color::FromHex(0x0C73F3)
                                                                      : Color::FromHex(0x17204A, 0.75f));
    }
}

void BattleView::OnPause() {
    if (!controller_ || controller_->HasMatchEnded()) return;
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
    const auto again = [](Ref<BattleView> view) -> Task<> {
        Task<> left = view->Leave();
        co_await left;
        if (!view) co_return;
        Task<> next = view->Play(view->match_);
        co_await next;
    };
    again(this).Forget();
}

void BattleView::CastUltimate(std::size_t card) {
    if (controller_ && card < shownHeroes_) controller_->InputUltimate(heroCards[card]->Id());
}

void BattleView::Steer(Vec2 place) {
    if (!isShooter_ || !controller_ || controller_->State() != battle::MatchState::Running) return;
    const Ui& ui = Ui::Current();
    const float x = lens_->Now().ScreenToWorld(Vec3(ui.ToScreen(place)), ui.GetScreen().size).x;
    controller_->InputMoveShooterHero(std::clamp(x, -RoadHalfWidth, RoadHalfWidth));
}

Task<> BattleView::Leave() {
    result->SetActive(false);
    pauseLook->SetActive(false);
    for (const auto& card : heroCards) card->Owner().SetActive(false);
    shownHeroes_ = 0;
    tags->DestroyChildren();
    enemyTagOf_.clear();
    enemyTags_.reset();
    TimeManager::SetState(TimeManager::State::Metagame);
    cameras_->SetScheme(battle::CameraScheme::MetagameStandard);
    const Ref<battle::MatchController> controller = std::exchange(controller_, nullptr);
    if (!controller) co_return;
    Task<> released = controller->ReleaseMatch();
    co_await released;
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
    TimeManager::Setup(TimeManager::State::Metagame, TimeManager::DefaultConfig());
    auto& view = host.Views().Create<BattleView>(host.Ui().Root());
    view.Play(std::move(match)).Forget();
    return view;
}

}  // namespace app
