#include "ui/screens/battle/screen/battle_cameras.h"

#include "battle/presentation/match/time_manager.h"
#include "battle/presentation/visuals/visual_utils.h"
#include "battle/simulation/core/constants.h"
#include "engine/ui/ui.h"
#include "engine/world/world_camera.h"

namespace ui {

void BattleCameras::OnCreated() {
    manager_ = &Owner().AddChild("Cameras").Add<battle::CameraManager>();
    // It lies in the world, so that the hero who casts stays above it.
    Node& shade = Owner().AddChild("Shade");
    shade.SetLayer(battle::LayerConstants::OverlayLayer);
    shade.SetPosition({0, 0, 6});
    shade_ = &shade.Add<WorldSprite>();
    shade_->SetFacesCamera(true);
    shade_->SetOrder(-1000);
    shade_->SetHeight(60);
    shade_->SetSpriteKey("shade");
    shade_->SetColor({1, 1, 1, 0});
}

WorldCamera& BattleCameras::Lens() const {
    return isShooter_ ? manager_->GameplayShooter() : manager_->Gameplay();
}

battle::IGameplayCameraController& BattleCameras::Moves() const {
    return *Lens().Owner().Get<battle::IGameplayCameraController>();
}

void BattleCameras::Show(RectTransform& canvas, bool withVisitors) {
    Frame(canvas, withVisitors);
    screenChanged_ =
        Ui::Current().ScreenChanged().Subscribe([this, canvas = Ref<RectTransform>(&canvas), withVisitors] {
            if (canvas) Frame(*canvas, withVisitors);
        });
}

void BattleCameras::Frame(RectTransform& canvas, bool withVisitors) {
    // What the top bar with the portals below it, and the cards, take of the screen.
    constexpr float Top = 290, Bottom = 285;
    const Ui& ui = Ui::Current();
    const Screen& screen = ui.GetScreen();
    const float height = ui.CanvasSize().y;
    const float notch = (screen.size.y - screen.safeArea.Max().y) / screen.size.y,
                homeBar = screen.safeArea.y / screen.size.y;
    SetScheme(false);
    Moves().Setup(battle::Constants::GetFieldHeight(withVisitors).ToFloat(), notch + Top / height,
                  homeBar + Bottom / height, &canvas, {0, 0, withVisitors ? 1.0f : 0.0f});
}

void BattleCameras::Hide() {
    screenChanged_.Reset();
    manager_->SetScheme(battle::CameraScheme::MetagameStandard);
}

void BattleCameras::SetScheme(bool ultimate) {
    using enum battle::CameraScheme;
    manager_->SetScheme(isShooter_ ? (ultimate ? GameplayShooterUltimate : GameplayShooter)
                                   : (ultimate ? GameplayUltimate : GameplayStandard));
}

void BattleCameras::ShowUltimate(bool active) {
    constexpr float Darkest = 0.75f, FadeSeconds = 0.3f;
    SetScheme(active);
    const float from = active ? 0 : shade_->GetColor().a;
    Tween fade = Animate<float>(*this, from, active ? Darkest : 0, active ? FadeSeconds : from * FadeSeconds,
                                [this](float alpha) {
                                    shade_->SetColor({1, 1, 1, alpha});
                                });
    battle::TimeExtensions::PlayIndependentTimescale(fade, battle::TimeManager::TimeScale());
    fade_ = fade;
    if (active) Moves().Ultimate();
}

void BattleCameras::Play(battle::CameraFeedback feedback, float intensity) {
    using enum battle::CameraFeedback;
    switch (feedback) {
        case None:
            return;
        case LightShake:
            return Moves().LightShake();
        case MediumShake:
            return Moves().MediumShake();
        case StrongShake:
            return Moves().StrongShake();
        case PunchDowShake:
            return Moves().PunchDownShake();
        case DisplacementX:
            return Moves().DisplacementX(intensity);
    }
}

}  // namespace ui
