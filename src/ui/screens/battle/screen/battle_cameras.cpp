#include "ui/screens/battle/screen/battle_cameras.h"

#include "battle/presentation/match/time_manager.h"
#include "battle/presentation/visuals/visual_utils.h"
#include "battle/simulation/core/constants.h"
#include "engine/core/frame_loop.h"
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
    // What the top bar with the portals below it, and the cards, take of the screen. In duels there are cards at both
    // ends. Between them and the field is room for the bars of the walls.
    const float top = withVisitors ? 370 : 290, bottom = withVisitors ? 265 : 314;
    const Ui& ui = Ui::Current();
    const Screen& screen = ui.GetScreen();
    const float height = ui.CanvasSize().y;
    const float notch = (screen.size.y - screen.safeArea.Max().y) / screen.size.y,
                homeBar = screen.safeArea.y / screen.size.y;
    SetScheme(false);
    Moves().Setup(battle::Constants::GetFieldHeight(withVisitors).ToFloat(), notch + top / height,
                  homeBar + bottom / height, &canvas, {0, 0, withVisitors ? 1.0f : 0.0f});
}

void BattleCameras::Hide() {
    screenChanged_.Reset();
    fade_ = {};
    shade_->SetColor({1, 1, 1, 0});
    manager_->SetScheme(battle::CameraScheme::MetagameStandard);
}

void BattleCameras::SetScheme(bool ultimate) {
    using enum battle::CameraScheme;
    manager_->SetScheme(isShooter_ ? (ultimate ? GameplayShooterUltimate : GameplayShooter)
                                   : (ultimate ? GameplayUltimate : GameplayStandard));
}

void BattleCameras::ShowUltimate(bool active) {
    constexpr float Darkest = 0.75f, FadeSeconds = 0.3f;
    // At high speed one ultimate follows the other, and the field would flash if it were lit up for a moment each time.
    constexpr double LeastSeconds = 0.5;
    const double now = FrameLoop::Current().RealTime();
    if (!active) {
        const double rest = darkSince_ + LeastSeconds - now;
        fade_ = {};
        if (rest <= 0) return Lighten();
        fade_ = Sequence(*this).Interval(static_cast<float>(rest)).Call([this] { Lighten(); }).Unscaled();
        return;
    }
    darkSince_ = now;
    SetScheme(true);
    Tween fade = Animate<float>(*this, shade_->GetColor().a, Darkest, FadeSeconds, [this](float alpha) {
        shade_->SetColor({1, 1, 1, alpha});
    });
    battle::TimeExtensions::PlayIndependentTimescale(fade, battle::TimeManager::TimeScale());
    fade_ = fade;
    Moves().Ultimate();
}

void BattleCameras::Lighten() {
    SetScheme(false);
    shade_->SetColor({1, 1, 1, 0});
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
