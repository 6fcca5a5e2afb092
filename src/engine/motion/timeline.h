#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/assets.h"
#include "engine/core/event.h"
#include "engine/core/frame_loop.h"
#include "engine/motion/channels.h"
#include "engine/motion/clip.h"
#include "engine/scene/component.h"

namespace engine {

// Named tracks that run together: a file of assets/timelines. Each track is a clip.
//
//     {"length": 2.4, "tracks": {"Card": {"tracks": {…}, "events": ["1.07 Pause"]}, "Light": {…}}}
struct TimelineScript {
    double length = 0;  // the longest track's, if the file doesn't say
    std::vector<Clip> tracks;

    static std::shared_ptr<const TimelineScript> Read(std::string_view json);
};

template <>
struct AssetType<TimelineScript> {
    static constexpr std::string_view folder = "timelines";
    static std::shared_ptr<const TimelineScript> Load(const AssetLocation& location);
};

// Plays a timeline on its node and those below it. At its end it stops with the time exactly at its duration, and keeps
// showing that moment.
class Timeline : public Component {
public:
    void SetScriptKey(const std::string& key);
    void SetScript(std::shared_ptr<const TimelineScript> script);

    // Goes on from where it is; from the beginning if it had come to its end.
    void Play();
    void Pause() { playing_ = false; }
    // Ends and goes back to the beginning; what is shown stays until the next Evaluate or Play.
    void Stop();
    bool IsPlaying() const { return playing_; }

    double Duration() const { return script_ ? script_->length : 0; }
    double Time() const { return time_; }
    void SetTime(double seconds);
    // Shows the current time now, without raising events.
    void Evaluate();

    void SetSpeed(float speed) { speed_ = speed; }
    void SetUnscaled(bool unscaled) { clock_ = unscaled ? TimeKind::Real : TimeKind::Game; }
    void SetLoop(bool loop) { loop_ = loop; }
    void SetPlayOnEnable(bool play) { playOnEnable_ = play; }
    // A muted track neither shows nor raises anything.
    void Mute(std::string_view track, bool muted = true);

    // As an Animator's.
    Event<const ClipEvent&> Raised;
    // After its end and after a Stop while it was under way.
    Event<> Stopped;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Advance(double seconds);

    std::shared_ptr<const TimelineScript> script_;
    std::vector<std::unique_ptr<ClipBinding>> bindings_;
    std::vector<std::string> muted_;
    double time_ = 0;
    double announced_ = -1;  // up to where events have been raised
    float speed_ = 1;
    TimeKind clock_ = TimeKind::Game;
    bool playing_ = false;
    bool underWay_ = false;  // begun and not stopped
    bool loop_ = false;
    bool playOnEnable_ = false;
    Subscription motion_;
};

}  // namespace engine
