/*
 * Makes the tweens that move, scale, turn, shake and bounce a node. The plain ones give Animate a
 * getter, a setter and a goal. Shaking and jumping bring their own Changer: Begin fixes the start
 * and the path, and Show turns a share of the time into a place on it. The callbacks refer to the
 * node itself and must not run once it is gone, which is why the node is also passed along as the
 * owner.
 */
#include "engine/motion/node_tweens.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <vector>

#include "engine/core/random.h"
#include "engine/scene/node.h"

namespace engine {

Tween MoveTo(Node& node, Vec3 position, float seconds) {
    return Animate(
        node, [&node] { return node.Position(); }, [&node](const Vec3& value) { node.SetPosition(value); }, position,
        seconds);
}

Tween MoveXTo(Node& node, float x, float seconds) {
    return Animate(
        node, [&node] { return node.Position().x; },
        [&node](float value) {
            // Reads the other axes afresh at each step, so that a tween of y or z can run at the
            // same time.
            node.SetPosition({value, node.Position().y, node.Position().z});
        },
        x, seconds);
}

Tween MoveYTo(Node& node, float y, float seconds) {
    return Animate(
        node, [&node] { return node.Position().y; },
        [&node](float value) {
            node.SetPosition({node.Position().x, value, node.Position().z});
        },
        y, seconds);
}

Tween MoveWorldTo(Node& node, Vec3 position, float seconds) {
    return Animate(
        node, [&node] { return node.WorldPosition(); }, [&node](const Vec3& value) { node.SetWorldPosition(value); },
        position, seconds);
}

Tween ScaleTo(Node& node, Vec3 scale, float seconds) {
    return Animate(
        node, [&node] { return node.Scale(); }, [&node](const Vec3& value) { node.SetScale(value); }, scale, seconds);
}

Tween ScaleTo(Node& node, float scale, float seconds) {
    return ScaleTo(node, Vec3(scale, scale, scale), seconds);
}

Tween RotateTo(Node& node, Vec3 degrees, float seconds, Turn turn) {
    // Angles are blended as plain numbers here, so 0 to 360 passes through everything between. As
    // a quaternion, 360 degrees is the same rotation as 0 and nothing would turn.
    if (turn == Turn::Full) {
        return Animate(
            node, [&node] { return node.EulerAngles(); }, [&node](const Vec3& value) { node.SetEulerAngles(value); },
            degrees, seconds);
    }
    return Animate(
        node, [&node] { return node.Rotation(); }, [&node](const Quat& value) { node.SetRotation(value); },
        Quat::FromEuler(degrees), seconds);
}

namespace {

// Jumps between random offsets and ends at rest.
class Shaker final : public detail::Changer {
public:
    using Get = std::function<Vec3()>;
    using Set = std::function<void(Vec3)>;
    Shaker(Get rest, Set set, float seconds, Shaking shaking)
        : readRest_(std::move(rest)), set_(std::move(set)), seconds_(seconds), shaking_(shaking) {}

    // Draws all offsets in advance. The first and the last stay zero, so the shaking starts and
    // ends at rest. Whether the tween is relative makes no difference, since offsets are added to
    // the rest value anyway.
    void Begin(bool) override {
        rest_ = readRest_();
        // A vibrato of 10 over 0.5 seconds gives 5 legs and 6 offsets. Two legs are the least that
        // leave one offset away from rest.
        const int count = std::max(2, static_cast<int>(static_cast<float>(shaking_.vibrato) * seconds_));
        offsets_.assign(static_cast<std::size_t>(count) + 1, Vec3());
        float angle = Chance().Range(0, 360);
        for (int i = 1; i < count; ++i) {
            // With 5 legs the four offsets between the ends have strengths 1, 0.8, 0.6 and 0.4.
            const float strength = shaking_.fadeOut ? 1 - static_cast<float>(i - 1) / static_cast<float>(count) : 1;
            const float radians = angle * std::numbers::pi_v<float> / 180;
            const Vec3 direction(std::cos(radians), std::sin(radians), Chance().Range(-1, 1));
            // Each part of the direction lies between -1 and 1, so no axis goes beyond its own
            // strength.
            offsets_[static_cast<std::size_t>(i)] = shaking_.strength * direction * strength;
            // Half a turn leads to the opposite side; a randomness of 90 makes it anything from 90
            // to 270 degrees.
            angle += 180 + Chance().Range(-shaking_.randomness, shaking_.randomness);
        }
    }

    void Show(float share) override {
        // With 6 offsets, a share of 0.5 gives place 2.5: halfway in time from offset 2 to offset
        // 3, which the easing makes 0.75 of the way.
        const float place = std::clamp(share, 0.0f, 1.0f) * static_cast<float>(offsets_.size() - 1);
        // At a share of 1 the place is the last offset itself. The cap keeps index + 1 inside the
        // list, and within becomes 1, which lands exactly at rest.
        const auto index = std::min(static_cast<std::size_t>(place), offsets_.size() - 2);
        const float within = Apply(Ease::OutQuad, place - static_cast<float>(index));
        set_(rest_ + Lerp(offsets_[index], offsets_[index + 1], within));
    }

private:
    Get readRest_;
    Set set_;
    float seconds_;
    Shaking shaking_;
    Vec3 rest_;
    std::vector<Vec3> offsets_;
};

Tween StartShaking(Object* owner, Shaker::Get rest, Shaker::Set set, float seconds, const Shaking& shaking) {
    auto shaker = std::make_unique<Shaker>(std::move(rest), std::move(set), seconds, shaking);
    // Linear, because Show eases each leg by itself.
    return detail::Start(owner, std::move(shaker), seconds).Ease(Ease::Linear);
}

class Jumper final : public detail::Changer {
public:
    // At least one jump, so zero or a negative count still gives an arc.
    Jumper(Node& node, Vec3 goal, float height, int jumps)
        : node_(node), goal_(goal), height_(height), jumps_(static_cast<float>(std::max(1, jumps))) {}

    void Begin(bool relative) override {
        from_ = node_.Position();
        to_ = relative ? from_ + goal_ : goal_;
    }
    void Show(float share) override {
        const float jump = share * jumps_;
        // With 2 jumps, a share of 0.25 gives within 0.5 and 4 * height * 0.25, the full height.
        // At shares 0.5 and 1 within is 0, so the node touches the straight line there and ends on
        // the goal.
        const float within = jump - std::floor(jump);
        node_.SetPosition(Lerp(from_, to_, share) + Vec3(0, 4 * height_ * within * (1 - within)));
    }

private:
    Node& node_;
    Vec3 goal_;
    float height_;
    float jumps_;
    Vec3 from_, to_;
};

}  // namespace

Tween ShakePosition(Node& node, float seconds, Shaking shaking) {
    return StartShaking(
        &node, [&node] { return node.Position(); }, [&node](Vec3 value) { node.SetPosition(value); }, seconds, shaking);
}

Tween ShakeRotation(Node& node, float seconds, Shaking shaking) {
    return StartShaking(
        &node, [&node] { return node.EulerAngles(); }, [&node](Vec3 value) { node.SetEulerAngles(value); }, seconds,
        shaking);
}

Tween Shake(float seconds, Shaking shaking, std::function<void(Vec3)> set) {
    // Rest is zero here, so the callback gets the bare offset.
    return StartShaking(
        nullptr, [] { return Vec3(); }, std::move(set), seconds, shaking);
}

Tween JumpTo(Node& node, Vec3 position, float height, int jumps, float seconds) {
    // Linear, so that all jumps take equally long.
    return detail::Start(&node, std::make_unique<Jumper>(node, position, height, jumps), seconds).Ease(Ease::Linear);
}

}  // namespace engine
