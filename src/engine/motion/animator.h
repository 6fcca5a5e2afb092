#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/frame_loop.h"
#include "engine/motion/animator_controller.h"
#include "engine/motion/channels.h"
#include "engine/scene/component.h"

namespace engine {

class FigurePlayer;

// Plays the clips of an AnimatorController on its node, and on the figure there if it has one.
class Animator : public Component {
public:
    Animator();
    ~Animator() override;

    // The key of a file of assets/animations. A missing or broken one is logged and plays nothing.
    void SetControllerKey(const std::string& key);
    void SetController(std::shared_ptr<const AnimatorController> controller);
    const AnimatorController* Controller() const { return controller_.get(); }

    // Parameters, by name or by id. Unknown ones are ignored; the float parameter 0 always exists: it is the pace of
    // the states that follow it.
    void SetTrigger(NameId id);
    void SetBool(NameId id, bool value);
    void SetInt(NameId id, int value);
    void SetFloat(NameId id, float value);
    float Value(NameId id) const;
    bool HasParameter(NameId id) const;

    // Shows a state at once, from a place in its clip (0 to 1).
    void Play(NameId state, float place = 0);
    NameId CurrentState() const;
    std::string_view CurrentStateName() const;
    // Share of the clip that has been played; above 1 after its end or in later rounds.
    float CurrentPlace() const;
    // Seconds of the named state's clip at normal speed; 0 if there is none.
    float ClipLength(NameId state) const;
    // Follows the rules and moves on by a time, whatever the clock does.
    void Advance(float seconds);

    void SetSpeed(float speed) { speed_ = speed; }
    float Speed() const { return speed_; }
    void SetUnscaled(bool unscaled) { time_ = unscaled ? TimeKind::Real : TimeKind::Game; }
    // Whether it goes on where it was after having been disabled, instead of beginning anew.
    void SetKeepState(bool keep) { keepState_ = keep; }

    // Events of clips, as they are reached. Methods of the same name are called too: see clip_handlers.h.
    Event<const ClipEvent&> Raised;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    using State = AnimatorController::State;

    void Reset();
    float& Parameter(NameId id);
    bool Applies(const AnimatorController::Rule& rule) const;
    bool FollowRules();
    void Enter(int state, float place, float fade);
    const State& Current() const { return controller_->states[static_cast<std::size_t>(state_)]; }
    FigurePlayer* FindFigure() const;
    const Clip* ClipOf(const State& state) const;
    void Show();

    std::shared_ptr<const AnimatorController> controller_;
    std::vector<float> values_;
    float pace_ = 1;
    float speed_ = 1;
    TimeKind time_ = TimeKind::Game;
    bool keepState_ = false;
    int state_ = 0;
    double moment_ = 0;      // seconds in the current state's clip
    double announced_ = -1;  // up to where events have been raised
    std::vector<std::unique_ptr<ClipBinding>> bindings_;
    Subscription motion_;
};

}  // namespace engine
