/*
 * Turns the same few triggers into motion in three ways: through an animation controller, through
 * baked clips, or through scale tweens on the body. The baked way checks each request against a
 * table of allowed steps and hands the clip's name to a player, which for figures maps it to a
 * clip of the figure. Death without a clip is shown alike in all three: the body shrinks to
 * nothing. Bodies, controllers and figures are held by references that are tested before use,
 * since they can vanish earlier than the animator.
 */
#include "battle/presentation/visuals/visual_animators.h"

#include <algorithm>
#include <array>
#include <string_view>
#include <utility>

#include "battle/presentation/match/time_manager.h"
#include "battle/presentation/visuals/animation_constants.h"
#include "engine/core/numbers.h"
#include "engine/core/random.h"
#include "engine/motion/animator.h"
#include "engine/motion/node_tweens.h"
#include "engine/motion/world_figure.h"
#include "engine/scene/node.h"

namespace battle {

using namespace AnimationConstants::EnemyHashesTrigger;
using engine::Ease;
using engine::Node;
using engine::Vec3;

AnimatorVisualAnimator::AnimatorVisualAnimator(engine::Animator& animator, Node* body)
    : animator_(&animator), body_(body) {}

void AnimatorVisualAnimator::SetBool(int32_t id, bool value) {
    if (animator_) animator_->SetBool(id, value);
}

void AnimatorVisualAnimator::SetTrigger(int32_t id) {
    if (!animator_) return;
    // The controller has no death to play, so the body is hidden by a zero scale instead. With the
    // parameter present the trigger goes through like the others.
    if (id == Dead && !animator_->HasParameter(id)) {
        if (body_) body_->SetScale({0, 0, 0});
        return;
    }
    animator_->SetTrigger(id);
}

void AnimatorVisualAnimator::SetFloat(int32_t id, float value) {
    if (animator_) animator_->SetFloat(id, value);
}

void AnimatorVisualAnimator::BeginIndependentTimescale(float timescale) {
    if (animator_) TimeExtensions::BeginIndependentTimescale(*animator_, timescale);
}

void AnimatorVisualAnimator::EndIndependentTimescale() {
    if (animator_) TimeExtensions::EndIndependentTimescale(*animator_);
}

int32_t AnimatorVisualAnimator::CurrentStateHash() const {
    // 0 also stands for a controller that is gone.
    return animator_ ? animator_->CurrentState().value : 0;
}

FigureAnimationPlayer::FigureAnimationPlayer(engine::WorldFigure& figure) : figure_(&figure) {}

void FigureAnimationPlayer::Play(std::string_view animation, float speed, float offset) {
    static constexpr std::pair<std::string_view, std::string_view> Clips[] = {
        {"Attack", "attack"}, {"PrepareAttack", "prepare"}, {"Walk", "walk"},
        {"Idle", "idle"},     {"FinishAttack", "finish"},
    };
    const auto* const clip =
        std::find_if(std::begin(Clips), std::end(Clips), [&](const auto& one) { return one.first == animation; });
    // Names without an entry, such as "TakeDamage" or "Dead", are ignored, and the clip that is
    // playing goes on.
    if (!figure_ || clip == std::end(Clips)) return;
    figure_->Player().Play(clip->second, 0.1f, offset);
    figure_->Player().SetSpeed(speed);
}

void FigureAnimationPlayer::Stop() {
    if (figure_) figure_->Player().Stop();
}

void FigureAnimationPlayer::SetSpeed(float speed) {
    if (figure_) figure_->Player().SetSpeed(speed);
}

namespace {

// Holds a name for every id that Transitions can lead to; SetTrigger relies on this and uses its
// search result unchecked. A new target there needs a name here.
constexpr std::pair<int32_t, std::string_view> BakedNames[] = {
    {None, "None"},     {TakeDamage, "TakeDamage"},       {Dead, "Dead"},
    {Attack, "Attack"}, {PrepareAttack, "PrepareAttack"}, {Walk, "Walk"},
    {Idle, "Idle"},     {FinishAttack, "FinishAttack"},
};

/// Which baked animation may follow which.
constexpr std::pair<int32_t, int32_t> Transitions[] = {
    {None, TakeDamage},     {None, Dead},         {None, Attack},
    {None, PrepareAttack},  {None, Walk},         {None, Idle},
    {None, FinishAttack},   {Idle, Walk},         {Idle, PrepareAttack},
    {Idle, Attack},         {Walk, Idle},         {PrepareAttack, Attack},
    {PrepareAttack, Walk},  {FinishAttack, Idle}, {FinishAttack, Walk},
    {Attack, Attack},       {Attack, Idle},       {Attack, PrepareAttack},
    {Attack, FinishAttack}, {Attack, Walk},
};

}  // namespace

ShaderVisualAnimator::ShaderVisualAnimator(std::unique_ptr<IBakedAnimationPlayer> player, Node* body)
    : player_(std::move(player)),
      body_(body),
      currentAnim_(None),
      walkOffset_(std::min(engine::Chance().Range(0, 1), 0.999999f)),
      floatVars_{{AnimationConstants::Speed, 1.0f}} {}

void ShaderVisualAnimator::SetTrigger(int32_t id) {
    // Repeating the current animation would start it over, and hits have no effect on baked
    // models.
    if (id == currentAnim_ || id == TakeDamage) return;
    if (id == Dead) {
        if (body_) body_->SetScale({0, 0, 0});
        return;
    }
    const float speed = floatVars_[AnimationConstants::Speed];
    const std::pair step{currentAnim_, id};
    // A step that isn't listed keeps the current animation and only takes over the speed. From
    // Walk, for instance, Attack is refused, while Idle is accepted.
    if (std::find(std::begin(Transitions), std::end(Transitions), step) == std::end(Transitions)) {
        player_->SetSpeed(speed);
        return;
    }
    const auto* const name =
        std::find_if(std::begin(BakedNames), std::end(BakedNames), [id](const auto& one) { return one.first == id; });
    // Only walking begins at this animator's own offset; the other animations start at 0, so that
    // an attack is seen from its beginning.
    player_->Play(name->second, speed, id == Walk ? walkOffset_ : 0);
    currentAnim_ = id;
}

void ShaderVisualAnimator::Reset() {
    // Counts as idle from here on, so Walk, PrepareAttack and Attack are the steps that can
    // follow.
    currentAnim_ = Idle;
    player_->Stop();
}

TweenerVisualAnimator::TweenerVisualAnimator(Node& body) : body_(&body), currentAnim_(Idle) {}

void TweenerVisualAnimator::SetTrigger(int32_t id) {
    // Recorded before the body is checked, so CurrentStateHash names the last trigger even when
    // nothing can move any more.
    currentAnim_ = id;
    if (!body_) return;
    Node& body = *body_;
    if (id == Idle || id == Walk) {
        body.SetScale({1, 1, 1});
    } else if (id == TakeDamage) {
        Squash();
    } else if (id == Dead) {
        // A running sequence would scale the body up again after it was hidden, so it has to end
        // first.
        sequence_.Kill();
        body.SetScale({0, 0, 0});
    } else if (id == PrepareAttack) {
        body.SetScale({1, 1, 1});
        sequence_.Kill();
        // Widens the body from 1 to 1.2 over 0.4 and leaves it so until another trigger changes
        // it.
        sequence_ = engine::Sequence(body).Append(ScaleTo(body, Vec3(1.2f, 1, 1), 0.4f).Ease(Ease::OutSine));
    } else if (id == Attack) {
        sequence_.Kill();
        // Read after the kill, so the strike starts from wherever the wind-up stopped. Height and
        // depth are kept; only the width goes to 0.9 and then back to 1.
        const Vec3 scale = body.Scale();
        sequence_ = engine::Sequence(body)
                        .Append(ScaleTo(body, Vec3(0.9f, scale.y, scale.z), 0.1f).Ease(Ease::InBounce))
                        .Append(ScaleTo(body, Vec3(1, scale.y, scale.z), 0.1f).Ease(Ease::InBack));
    }
}

void TweenerVisualAnimator::Squash() {
    Node& body = *body_;
    // A body that isn't at its normal width is winding up, striking, being squashed or dead. The
    // hit is then dropped, which also keeps a dead body hidden.
    if (!engine::NearlyEqual(body.Scale().x, 1)) return;
    body.SetScale({1, 1, 1});
    // The width is already 1 during the closing shake, so a new hit can cut that short; without
    // this the body would keep the shake's last offset.
    body.SetPosition({});
    sequence_.Kill();
    sequence_ = engine::Sequence(body)
                    .Append(ScaleTo(body, 0.9f, 0.1f).Ease(Ease::OutBounce))
                    .Append(ScaleTo(body, 1, 0.1f).Ease(Ease::InBounce))
                    .Append(ShakePosition(body, 0.1f, {.strength = {0.1f, 0.1f, 0.1f}, .vibrato = 10}));
}

}  // namespace battle
