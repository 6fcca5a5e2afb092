#pragma once

#include <optional>
#include <string>

#include "engine/motion/tween.h"
#include "engine/ui/pointer.h"
#include "ui/components/heroes/formation_slot.h"
#include "ui/components/input/action_onboarding.h"

namespace metagame {
class Hero;
}

namespace ui {

class ITipShower;

// A place of the team before a match. It can be tapped, and dragged onto another slot of its parent; it only reports
// that, and the screen changes the team and fills the slots again.
class MatchSetupSlot final : public FormationSlot, public PressHandler {
public:
    // The last two are only reported.
    enum class DragMode { None, Checking, Dragging, PointerDown, PointerUp };

    bool Interactable = true, Draggable = true;
    bool Swappable = true;  // others may be dropped on it

    ActionOnboarding<int> OnClick;
    // This slot's id, and that of the one it would change places with (its own when there is none).
    ActionOnboarding<int, int, DragMode> OnDrag;
    ActionOnboarding<int, int> OnSwap;

    // With tips, a tap also tells about the hero.
    void Setup(int slotId, const metagame::Hero* hero, ITipShower* tips = nullptr, SlotLook look = {});
    const std::string& HeroKey() const { return heroKey_; }
    void DoGlowAnim();
    void StopGlowAnim();
    // Where it stands while nothing is dragged, in the interface's space.
    Vec3 PositionOriginal() const;
    // The swappable slot whose place is nearer than its own; null if there is none.
    MatchSetupSlot* GetChosenSwap() const;

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnUpdate() override;
    void OnDisabled() override { CancelGesture(); }

private:
    void Follow(Vec2 pointer);
    void CancelGesture();
    void HideDropGlow();
    // Away from its place, and back.
    void Displace(Vec3 worldPosition);
    void GoHome(float seconds);

    std::string heroKey_, tip_;
    ITipShower* tips_ = nullptr;
    DragMode dragMode_ = DragMode::None;
    bool isPressed_ = false;
    double timeOnDragStart_ = 0;
    Vec2 positionOnDragStart_;
    Vec3 grabOffset_;
    std::optional<Vec3> home_;  // in the parent's space, while it is elsewhere
    Ref<MatchSetupSlot> chosenSwap_;
    OwnedTween glowAnim_, return_;
};

}  // namespace ui
