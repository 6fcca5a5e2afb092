/*
 * Connects the curves of a clip to values of nodes. A table gives a factory for each channel name;
 * ClipBinding runs it once for each track and keeps the setter that comes back, so Show just
 * samples curves and passes the numbers on. A factory answers with an empty setter if the node
 * lacks what the channel needs. Many setters hold bare references to their node, so they may be
 * called only while the track's target is still there.
 */
#include "engine/motion/channels.h"

#include <map>
#include <string>

#include "engine/core/log.h"
#include "engine/scene/node.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/picture.h"
#include "engine/ui/rect_transform.h"

namespace engine {
namespace {

// Makes the setter for a node; empty when the node has no such value.
using ChannelFactory = std::function<ChannelSetter(Node&)>;

// Reads the position anew each time and changes one axis, so tracks for x and y on one node don't
// undo each other.
ChannelFactory Coordinate(float Vec3::*axis) {
    return [axis](Node& node) -> ChannelSetter {
        return [axis, &node](float value) {
            Vec3 position = node.Position();
            position.*axis = value;
            node.SetPosition(position);
        };
    };
}

// Adds only the change since the last call, so other movement of the node is kept. From x = 100,
// curve values 5, 8 and 0 give 105, 108 and 100. The sum is right only as long as the same setter
// is used throughout, since applied lives in it.
ChannelFactory Offset(float Vec3::*axis) {
    return [axis](Node& node) -> ChannelSetter {
        return [axis, &node, applied = 0.0f](float value) mutable {
            Vec3 position = node.Position();
            position.*axis += value - applied;
            applied = value;
            node.SetPosition(position);
        };
    };
}

// z follows only when both axes do: from (1, 1, 1), a value of 2 gives (2, 2, 2) for "scale" but
// (2, 1, 1) for "scaleX".
ChannelFactory Scale(bool x, bool y) {
    return [x, y](Node& node) -> ChannelSetter {
        return [x, y, &node](float value) {
            const Vec3 scale = node.Scale();
            node.SetScale({x ? value : scale.x, y ? value : scale.y, x && y ? value : scale.z});
        };
    };
}

// A channel of a component; nodes without it don't have the channel.
template <class T>
ChannelFactory Of(void (*set)(T&, float)) {
    return [set](Node& node) -> ChannelSetter {
        T* const component = node.Get<T>();
        if (!component) return nullptr;
        // A component can go while its node stays, so the setter checks its own Ref besides the
        // check in ClipBinding::Show.
        return [set, target = Ref<T>(component)](float value) {
            if (target) set(*target, value);
        };
    };
}

// If a node has both, the CanvasGroup takes the alpha and the Graphic is left alone.
ChannelSetter Alpha(Node& node) {
    static const ChannelFactory group = Of<CanvasGroup>([](CanvasGroup& g, float value) { g.SetAlpha(value); });
    static const ChannelFactory graphic = Of<Graphic>([](Graphic& g, float value) { g.SetAlpha(value); });
    ChannelSetter setter = group(node);
    return setter ? setter : graphic(node);
}

ChannelFactory Size(Axis axis) {
    return [axis](Node& node) -> ChannelSetter {
        if (!node.Get<Widget>()) return nullptr;
        return [axis, &box = RectTransform::Of(node)](float value) { box.SetSize(axis, value); };
    };
}

// Built at the first call, so it doesn't depend on the order in which static objects are set up.
// On-off channels switch at 0.5: 0.49 is off, 0.5 is on.
const std::map<std::string, ChannelFactory, std::less<>>& Channels() {
    static const std::map<std::string, ChannelFactory, std::less<>> channels = {
        {"x", Coordinate(&Vec3::x)},
        {"y", Coordinate(&Vec3::y)},
        {"z", Coordinate(&Vec3::z)},
        {"dx", Offset(&Vec3::x)},
        {"dy", Offset(&Vec3::y)},
        {"scale", Scale(true, true)},
        {"scaleX", Scale(true, false)},
        {"scaleY", Scale(false, true)},
        {"angle",
         [](Node& node) -> ChannelSetter {
             // Replaces the whole rotation, so a tilt about x or y is lost.
             return [&node](float value) { node.SetRotation(Quat::AroundAxis({0, 0, 1}, value)); };
         }},
        {"active", [](Node& node) -> ChannelSetter { return [&node](float value) { node.SetActive(value >= 0.5f); }; }},
        {"alpha", Alpha},
        {"interactable", Of<Button>([](Button& button, float value) { button.SetInteractable(value >= 0.5f); })},
        {"fill", Of<Picture>([](Picture& picture, float value) { picture.SetFillAmount(value); })},
        {"width", Size(Axis::Horizontal)},
        {"height", Size(Axis::Vertical)},
    };
    return channels;
}

}  // namespace

ClipBinding::ClipBinding(const Clip& clip, Node& root) : clip_(&clip) {
    for (const ClipTrack& track : clip.tracks) {
        // An empty target means the root itself.
        Node* const target = track.target.empty() ? &root : root.Find(track.target);
        const auto channel = Channels().find(track.channel);
        // A missing node, an unknown channel and a missing component all end in an empty setter
        // and the same warning; the other tracks still play.
        ChannelSetter set = target && channel != Channels().end() ? channel->second(*target) : nullptr;
        if (set) {
            // Points at the curve inside the clip, so the clip must outlive the binding.
            tracks_.push_back({&track.curve, target, std::move(set)});
        } else {
            LogWarning("Clip '{}' finds no {}.{} below '{}'", clip.name, track.target, track.channel, root.Name());
        }
    }
}

// Tracks run in the order of the clip; if two set the same value outright, the later one wins.
void ClipBinding::Show(float time) const {
    for (const Track& track : tracks_) {
        if (track.target) track.set(track.curve->At(time));
    }
}

}  // namespace engine
