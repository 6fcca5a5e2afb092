/*
 * Runs a state machine over clips. On each motion tick Advance follows the rules, moves moment_
 * on, writes the current clip's values to the nodes, passes time to the figure and then raises the
 * clip events reached since the last tick. The setters only store numbers in values_, which the
 * rules read at the next Advance. values_ has the order and size of the controller's parameters,
 * and state_ is an index into its states, so both start anew whenever the controller changes.
 */
#include "engine/motion/animator.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/motion/clip_handlers.h"
#include "engine/motion/figure_player.h"
#include "engine/scene/node.h"

namespace engine {

using Kind = AnimatorController::Kind;

Animator::Animator() = default;
Animator::~Animator() = default;

void Animator::SetControllerKey(const std::string& key) {
    try {
        SetController(key.empty() ? nullptr : Assets::Current().Get<AnimatorController>(key));
    } catch (const std::exception& error) {
        LogError("Animator of '{}': {}", Owner().Name(), error.what());
        SetController(nullptr);
    }
}

void Animator::SetController(std::shared_ptr<const AnimatorController> controller) {
    controller_ = std::move(controller);
    // Bindings point into clips that the previous controller owns, so they have to go together
    // with it.
    bindings_.clear();
    Reset();
    if (ActiveAndEnabled()) Show();
}

// Goes back to the first state with every parameter at its initial value. announced_ is -1 and not
// 0, so that the mark lies before the clip's start and an event at 0 still counts as not raised.
void Animator::Reset() {
    values_.clear();
    pace_ = 1;
    state_ = 0;
    moment_ = 0;
    announced_ = -1;
    if (!controller_) return;
    for (const auto& parameter : controller_->parameters) values_.push_back(parameter.initial);
}

void Animator::OnEnabled() {
    // Without keepState_, parameters set while the animator was disabled are lost here too.
    if (!keepState_) Reset();
    motion_ = FrameLoop::Current().On(Phase::Motion).Subscribe([this] {
        Advance(FrameLoop::Current().Delta(time_) * speed_);
    });
    // Sets the pose right away; the subscription alone would leave the nodes as they were until
    // the next tick.
    Show();
}

void Animator::OnDisabled() {
    motion_.Reset();
    if (FigurePlayer* const figure = FindFigure()) figure->SetDriven(false);
}

// Gives the slot itself, so one lookup serves both reading and writing. The controller's own
// parameters come first, then the pace, whose id is the default NameId.
float& Animator::Parameter(NameId id) {
    const int index = controller_ ? controller_->FindParameter(id) : -1;
    static float ignored;
    if (index >= 0) return values_[static_cast<std::size_t>(index)];
    // The assignment belongs to the last branch alone: pace_ comes back untouched, while the slot
    // for unknown ids is cleared at each call, so a value written to it is never read back.
    return id == NameId() ? pace_ : ignored = 0;
}

// The 1 stays until a rule that names the parameter is followed. For a parameter of kind Moment,
// the next Advance clears it in any case.
void Animator::SetTrigger(NameId id) {
    Parameter(id) = 1;
}
void Animator::SetBool(NameId id, bool value) {
    Parameter(id) = value ? 1 : 0;
}
void Animator::SetInt(NameId id, int value) {
    Parameter(id) = static_cast<float>(value);
}
void Animator::SetFloat(NameId id, float value) {
    Parameter(id) = value;
}
float Animator::Value(NameId id) const {
    return const_cast<Animator*>(this)->Parameter(id);
}

bool Animator::HasParameter(NameId id) const {
    return controller_ && controller_->FindParameter(id) >= 0;
}

NameId Animator::CurrentState() const {
    return controller_ ? Current().id : NameId();
}
std::string_view Animator::CurrentStateName() const {
    return controller_ ? Current().name : std::string_view();
}

FigurePlayer* Animator::FindFigure() const {
    const auto* host = Owner().Get<FigureHost>();
    return host ? &const_cast<FigureHost*>(host)->Player() : nullptr;
}

// The controller's own clip wins. A bare name is looked up in the figure at each call, so the
// result can change with the figure and is null without one.
const Clip* Animator::ClipOf(const State& state) const {
    if (state.clip || state.clipName.empty()) return state.clip;
    const FigurePlayer* const figure = FindFigure();
    return figure ? figure->FindClip(state.clipName) : nullptr;
}

// A state without a clip, or with one of length 0, counts as played to its end, so a rule with
// "end" leaves it at once. With a clip of 2 seconds, moment_ 3 gives 1.5.
float Animator::CurrentPlace() const {
    const Clip* clip = controller_ ? ClipOf(Current()) : nullptr;
    return clip && clip->length > 0 ? static_cast<float>(moment_) / clip->length : 1;
}

float Animator::ClipLength(NameId state) const {
    const int index = controller_ ? controller_->FindState(state) : -1;
    const Clip* clip = index < 0 ? nullptr : ClipOf(controller_->states[static_cast<std::size_t>(index)]);
    return clip ? clip->length : 0;
}

void Animator::Play(NameId state, float place) {
    const int index = controller_ ? controller_->FindState(state) : -1;
    if (index < 0) return;
    Enter(index, place, 0);
    if (ActiveAndEnabled()) Show();
}

// Play and FollowRules both change the state through here, which keeps state_, moment_ and
// announced_ in step.
void Animator::Enter(int state, float place, float fade) {
    state_ = state;
    const Clip* clip = ClipOf(Current());
    moment_ = clip ? static_cast<double>(clip->length * place) : 0;
    // Starting inside a clip skips the events before that place: at 0.25 of a 2 second clip both
    // moment_ and the mark are 0.5.
    announced_ = place > 0 ? moment_ : -1;
    // The figure can't be null here: when the state has no clip of its own, ClipOf can have found
    // one only through the figure.
    if (!Current().clip && clip) FindFigure()->Play(Current().clipName, fade, place);
}

bool Animator::Applies(const AnimatorController::Rule& rule) const {
    // A rule without source states holds in each state that isn't marked last, including the one
    // that it leads to, which then starts again.
    if (rule.from.empty() ? Current().last : !std::ranges::count(rule.from, state_)) return false;
    return std::all_of(rule.conditions.begin(), rule.conditions.end(), [&](const auto& condition) {
        if (condition.parameter < 0) return CurrentPlace() >= 1;
        const float value = values_[static_cast<std::size_t>(condition.parameter)];
        switch (condition.comparison) {
            case AnimatorController::Comparison::Is:
                return value == condition.value;
            case AnimatorController::Comparison::IsNot:
                return value != condition.value;
            case AnimatorController::Comparison::Less:
                return value < condition.value;
            case AnimatorController::Comparison::LessOrEqual:
                return value <= condition.value;
            case AnimatorController::Comparison::Greater:
                return value > condition.value;
            case AnimatorController::Comparison::GreaterOrEqual:
                return value >= condition.value;
        }
        return false;
    });
}

// The first rule that applies wins, so their order in the file is their priority.
bool Animator::FollowRules() {
    const auto rule = std::find_if(controller_->rules.begin(), controller_->rules.end(),
                                   [this](const auto& candidate) { return Applies(candidate); });
    if (rule == controller_->rules.end()) return false;
    for (const auto& condition : rule->conditions) {
        if (condition.parameter < 0) continue;
        const auto index = static_cast<std::size_t>(condition.parameter);
        const auto kind = controller_->parameters[index].kind;
        // Used up before the next round of the loop in Advance, so one trigger can't carry the
        // animator through two rules that both ask for it.
        if (kind == Kind::Trigger || kind == Kind::Moment) values_[index] = 0;
    }
    Enter(rule->to, 0, rule->fade);
    return true;
}

void Animator::Advance(float seconds) {
    if (!controller_) return;
    // Rules that lead in a circle without taking time must not hang the game.
    for (int i = 0; i < 8 && FollowRules(); ++i) {
    }
    // A moment lives for one Advance, whether or not a rule used it.
    for (std::size_t i = 0; i < values_.size(); ++i) {
        if (controller_->parameters[i].kind == Kind::Moment) values_[i] = 0;
    }
    const std::shared_ptr<const AnimatorController> controller = controller_;  // listeners may set another
    const State& state = Current();
    const Clip* const clip = ClipOf(state);
    float speed = state.speed * (state.paced ? pace_ : 1);
    // The parameter replaces the clock: 0.5 in a 2 second clip sets moment_ to 1, and speed 0
    // keeps the elapsed time from being added.
    if (state.timeParameter >= 0 && clip) {
        speed = 0;
        moment_ = static_cast<double>(values_[static_cast<std::size_t>(state.timeParameter)] * clip->length);
    }
    moment_ += static_cast<double>(seconds * speed);
    Show();
    if (FigurePlayer* const figure = FindFigure()) {
        figure->SetDriven(true);
        // The state's speed applies to the figure only if the clip isn't the controller's: 0.1
        // seconds at speed 1.5 then become 0.15.
        figure->Advance(state.clip ? seconds : seconds * speed);
    }
    if (!clip) return;
    const double from = announced_;
    // Has to move before the events are raised. A listener may call Play, which sets its own mark,
    // and a later write would spoil that.
    announced_ = moment_;
    // A listener may destroy this animator or set another controller. Both are checked before each
    // call, alive first, because controller_ can't be read once the animator is gone.
    const Ref<Animator> alive(this);
    clip->Between(from, moment_, [&](const ClipEvent& event) {
        if (alive && controller_ == controller) Raised.Raise(event);
        if (alive && controller_ == controller) CallHandler(Owner(), event);
    });
}

void Animator::Show() {
    const Clip* const clip = controller_ ? Current().clip : nullptr;
    if (!clip) return;
    // There is one binding for each clip, shared by the states that use it and kept until the
    // controller changes. Nodes are looked up when it is made, so nodes added later aren't picked
    // up.
    auto binding = std::find_if(bindings_.begin(), bindings_.end(),
                                [clip](const auto& candidate) { return candidate->Bound() == clip; });
    if (binding == bindings_.end()) {
        binding = bindings_.insert(binding, std::make_unique<ClipBinding>(*clip, Owner()));
    }
    (*binding)->Show(clip->Within(moment_));
}

}  // namespace engine
