#pragma once

#include "battle/presentation/camera/camera_manager.h"
#include "battle/presentation/feedback/feedback_controller.h"
#include "engine/motion/tween.h"
#include "engine/world/world_graphic.h"
#include "ui/framework/forward.h"

namespace ui {

// How a battle's field is seen: framed between the bars, shaken by blows, darkened under an ultimate.
class BattleCameras final : public Component {
public:
    void Choose(bool isShooter) { isShooter_ = isShooter; }
    WorldCamera& Lens() const;
    battle::IGameplayCameraController& Moves() const;

    // From here on the field is drawn; it follows the screen's size.
    void Show(RectTransform& canvas, bool withVisitors);
    void Hide();
    void ShowUltimate(bool active);
    void Play(battle::CameraFeedback feedback, float intensity);

    void OnCreated() override;

private:
    void Frame(RectTransform& canvas, bool withVisitors);
    void SetScheme(bool ultimate);
    void Lighten();

    Ref<battle::CameraManager> manager_;
    Ref<WorldSprite> shade_;
    OwnedTween fade_;
    double darkSince_ = 0;
    Subscription screenChanged_;
    bool isShooter_ = false;
};

}  // namespace ui
