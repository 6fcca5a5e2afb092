#pragma once

#include "engine/core/geometry.h"
#include "engine/motion/tween.h"

namespace engine {

class Node;

// Tweens of a node's place. All values are local, as the node's own properties are.

Tween MoveTo(Node& node, Vec3 position, float seconds);
Tween MoveXTo(Node& node, float x, float seconds);
Tween MoveYTo(Node& node, float y, float seconds);
Tween MoveWorldTo(Node& node, Vec3 position, float seconds);

Tween ScaleTo(Node& node, Vec3 scale, float seconds);
Tween ScaleTo(Node& node, float scale, float seconds);

enum class Turn {
    Shortest,
    Full,  // counts every turn: 360 degrees go once around
};
Tween RotateTo(Node& node, Vec3 degrees, float seconds, Turn turn = Turn::Shortest);

struct Shaking {
    Vec3 strength;          // the farthest from the rest position, for each axis
    int vibrato = 10;       // jumps in a second
    float randomness = 90;  // degrees by which each jump may leave the straight way back; 0: along one line
    bool fadeOut = true;
};
// Shakes around the place, angle or size at the start and ends there.
Tween ShakePosition(Node& node, float seconds, Shaking shaking);
Tween ShakeRotation(Node& node, float seconds, Shaking shaking);
// Calls back with the distance from the rest position: for whatever is no node. Hold it in an OwnedTween.
Tween Shake(float seconds, Shaking shaking, std::function<void(Vec3)> set);

// In jumps of the given height (along y) to a position.
Tween JumpTo(Node& node, Vec3 position, float height, int jumps, float seconds);

}  // namespace engine
