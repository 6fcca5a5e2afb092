/*
 * Fills a team place and carries one finger's gesture from press to tap, swap or return.
 * OnPointerDown begins it as Checking, OnUpdate turns it into a drag once the finger has moved or
 * stayed too long, and OnPointerUp settles it. While a slot is displaced, home_ holds its proper
 * place, and swap targets are measured against those places, not against where slots stand at the
 * moment. Both a normal and a cancelled ending report PointerUp.
 */
#include "ui/components/heroes/match_setup_slot.h"

#include <algorithm>
#include <utility>

#include "engine/core/frame_loop.h"
#include "engine/motion/node_tweens.h"
#include "engine/motion/ui_tweens.h"
#include "engine/views/element.h"
#include "foundation/audio/events.h"
#include "foundation/localization/game_localization_extensions.h"
#include "foundation/localization/localization_extensions.h"
#include "metagame/heroes/hero/hero.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/colors.h"
#include "ui/components/input/first_touch.h"
#include "ui/components/sound.h"
#include "ui/framework/tips/i_tip_shower.h"

namespace ui {

void MatchSetupSlot::Setup(int slotId, const metagame::Hero* hero, ITipShower* tips, SlotLook look) {
    heroKey_ = hero ? hero->HeroKey() : "";
    // An empty place drops the tip shower, so the text left over from an earlier hero is not
    // shown.
    tips_ = hero ? tips : nullptr;
    if (!hero) return ShowSlot(slotId, nullptr, look);
    tip_ = foundation::ToLocalizedHeroName(heroKey_) + " (" + foundation::Localize("level_indicator", hero->Level()) +
           ")\n" + foundation::Localize("tip_" + heroKey_);
    const Occupant occupant{GetUIBattleAssetKey(*hero), hero->Faction(), hero->Level(), hero->TierNum(),
                            hero->IsResonated() ? Colors::ResonatedLevelColor : Colors::NormalLevelColor};
    ShowSlot(slotId, &occupant, look);
}

void MatchSetupSlot::DoGlowAnim() {
    glow->SetVisible(true);
    glow->SetAlpha(0);
    glowAnim_ = FadeTo(*glow, 1, 0.5f).Ease(Ease::InSine).Loops(Forever, LoopKind::Yoyo);
}

void MatchSetupSlot::StopGlowAnim() {
    // Killed before the alpha is restored, since a running fade would overwrite it. Follow shows
    // the same glow without setting its alpha.
    glowAnim_->Kill();
    glow->SetAlpha(1);
    glow->SetVisible(false);
}

Vec3 MatchSetupSlot::PositionOriginal() const {
    return home_ ? Owner().Parent()->ToWorld(*home_) : Owner().WorldPosition();
}

void MatchSetupSlot::Displace(Vec3 worldPosition) {
    // A return still running would pull against the new position and clear home_ when it
    // completes.
    return_->Kill();
    // Recorded only on the first displacement, so that later steps of a drag do not mistake a
    // passing position for home.
    if (!home_) home_ = Owner().Position();
    Owner().SetWorldPosition(worldPosition);
}

void MatchSetupSlot::GoHome(float seconds) {
    if (!home_) return;
    return_->Kill();
    if (seconds > 0) {
        // The home is kept until the slide ends, so PositionOriginal stays right meanwhile and a
        // new grab in mid-flight still knows the true place.
        return_ = MoveTo(Owner(), *home_, seconds).Ease(Ease::OutQuad).OnComplete([this] { home_.reset(); });
    } else {
        Owner().SetPosition(*std::exchange(home_, std::nullopt));
    }
}

MatchSetupSlot* MatchSetupSlot::GetChosenSwap() const {
    const auto distanceTo = [this](const MatchSetupSlot& slot) {
        return (slot.PositionOriginal() - Owner().WorldPosition()).Length();
    };
    MatchSetupSlot* chosen = nullptr;
    // Starting from its own distance rules out the slot itself, as ties are skipped. At 60 from
    // home, a slot whose place is 40 away is chosen, one at 60 is not.
    float nearest = distanceTo(*this);
    const Node& formation = *Owner().Parent();
    for (std::size_t i = 0; i < formation.ChildCount(); ++i) {
        auto* slot = formation.Child(i).Get<MatchSetupSlot>();
        if (!slot || !slot->IsVisible() || !slot->Swappable || distanceTo(*slot) >= nearest) continue;
        chosen = slot;
        nearest = distanceTo(*slot);
    }
    return chosen;
}

void MatchSetupSlot::OnPointerDown(const PointerEvent& event) {
    if (!Interactable) return;
    isPressed_ = true;
    dragMode_ = DragMode::Checking;
    positionOnDragStart_ = event.position;
    // Keeps the slot at the same distance from the finger, so it does not jump when the drag
    // starts.
    grabOffset_ = Owner().WorldPosition() - Vec3(event.position);
    timeOnDragStart_ = FrameLoop::Current().RealTime();
    OnDrag.Invoke(SlotId(), SlotId(), DragMode::PointerDown);
}

void MatchSetupSlot::OnUpdate() {
    constexpr float TapDistance = 10;
    constexpr double TapTime = 0.15;
    if (!isPressed_) return;
    const auto touch = FirstTouch();
    // The release never came, as when touches were blocked meanwhile.
    if (!touch) return CancelGesture();
    if (!Interactable) return;
    if (dragMode_ == DragMode::Dragging) return Follow(touch->position);
    // Both limits must hold: a movement of 4 is still a tap after 0.1 seconds, but no longer after
    // 0.2.
    const bool isTap = (touch->position - positionOnDragStart_).Length() <= TapDistance &&
                       FrameLoop::Current().RealTime() - timeOnDragStart_ <= TapTime;
    if (dragMode_ != DragMode::Checking || isTap) return;
    // A slot that cannot be dragged goes to None, so a long press on it does not count as a tap on
    // release.
    dragMode_ = Draggable ? DragMode::Dragging : DragMode::None;
    if (Draggable) Displace(Vec3(touch->position) + grabOffset_);
}

void MatchSetupSlot::Follow(Vec2 pointer) {
    const Rect bounds = RectTransform::Of(*Owner().Parent()).WorldBounds();
    // The finger's position is clamped, not the slot's, so the slot may still overlap the parent's
    // edge.
    const Vec2 within{std::clamp(pointer.x, bounds.x, bounds.Max().x), std::clamp(pointer.y, bounds.y, bounds.Max().y)};
    Displace(Vec3(within) + grabOffset_);
    MatchSetupSlot* const candidate = GetChosenSwap();
    // Only a change of candidate moves slots: the former one snaps home, and the new one steps
    // into this slot's place.
    if (candidate != chosenSwap_.Get()) {
        if (chosenSwap_) chosenSwap_->GoHome(0);
        if (candidate) candidate->Displace(PositionOriginal());
        chosenSwap_ = candidate;
        glow->SetVisible(candidate);
    }
    if (candidate) glow->Owner().SetWorldPosition(candidate->PositionOriginal());
    OnDrag.Invoke(SlotId(), candidate ? candidate->SlotId() : SlotId(), DragMode::Dragging);
}

void MatchSetupSlot::OnPointerUp(const PointerEvent& event) {
    constexpr float ReturnTime = 0.15f;
    if (!isPressed_) return;
    // Taken away or switched off under the finger: the gesture ends all the same, without effect.
    if (event.cancelled || !Interactable) return CancelGesture();
    PlaySound(foundation::EVENTS::PLAY_SFX_UI_MAIN_TAP);
    isPressed_ = false;
    // Still Checking means that no drag began and the press was short, hence a tap.
    if (std::exchange(dragMode_, DragMode::None) == DragMode::Checking) {
        if (tips_) tips_->ShowMessageTip(tip_, TipPosition::Bottom, &Box());
        OnClick.Invoke(SlotId());
    }
    OnDrag.Invoke(SlotId(), SlotId(), DragMode::PointerUp);
    HideDropGlow();
    const Ref<MatchSetupSlot> other = std::exchange(chosenSwap_, nullptr);
    if (!other) return GoHome(ReturnTime);
    // The slots do not trade places. The other one slides home from the drop point while this one
    // snaps back, so once the screen has refilled both, the dragged hero seems to glide into its
    // new place.
    other->Displace(Owner().WorldPosition());
    other->GoHome(ReturnTime);
    GoHome(0);
    OnSwap.Invoke(SlotId(), other->SlotId());
}

void MatchSetupSlot::CancelGesture() {
    // OnDisabled comes here without a gesture too, and must then report nothing.
    if (!std::exchange(isPressed_, false)) return;
    dragMode_ = DragMode::None;
    if (const Ref<MatchSetupSlot> other = std::exchange(chosenSwap_, nullptr)) other->GoHome(0);
    GoHome(0);
    HideDropGlow();
    OnDrag.Invoke(SlotId(), SlotId(), DragMode::PointerUp);
}

void MatchSetupSlot::HideDropGlow() {
    if (!glow) return;
    glow->SetVisible(false);
    glow->Box().SetAnchoredPosition({});
}

ELEMENT(MatchSetupSlot, FormationSlot)

}  // namespace ui
