/*
 * Reads timeline scripts and plays them on a node. Evaluate shows the tracks at the current time
 * without raising events; Advance, called in the motion phase while playing, moves the time, shows
 * it and then raises the events passed since the last announced moment. Listeners may pause, move,
 * re-script or destroy the timeline, so Advance checks its state again after calling them.
 */
#include "engine/motion/timeline.h"

#include <fmt/format.h>

#include <algorithm>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/core/log.h"
#include "engine/device/files.h"
#include "engine/motion/clip_handlers.h"
#include "engine/scene/node.h"

namespace engine {

std::shared_ptr<const TimelineScript> TimelineScript::Read(std::string_view json) {
    // The ordered kind keeps the tracks in the file's order, which is also the order in which they
    // are shown and raise events. Comments in the file are allowed; broken JSON throws.
    const auto data = nlohmann::ordered_json::parse(json, nullptr, true, true);
    const auto script = std::make_shared<TimelineScript>();
    for (const auto& [key, value] : data.items()) {
        if (key == "length") {
            script->length = value.get<double>();
        } else if (key == "tracks") {
            for (const auto& [name, track] : value.items()) script->tracks.push_back(ReadClip(track, name));
        } else {
            throw std::invalid_argument(fmt::format("Unknown member '{}'", key));
        }
    }
    if (!data.contains("length")) {
        for (const Clip& track : script->tracks) {
            script->length = std::max(script->length, static_cast<double>(track.length));
        }
    }
    return script;
}

std::shared_ptr<const TimelineScript> AssetType<TimelineScript>::Load(const AssetLocation& location) {
    return TimelineScript::Read(ReadFile(location.file.string()).value_or(""));
}

void Timeline::SetScriptKey(const std::string& key) {
    try {
        SetScript(key.empty() ? nullptr : Assets::Current().Get<TimelineScript>(key));
    } catch (const std::exception& error) {
        LogError("Timeline of '{}': {}", Owner().Name(), error.what());
        SetScript(nullptr);
    }
}

void Timeline::SetScript(std::shared_ptr<const TimelineScript> script) {
    script_ = std::move(script);
    // Bindings are made for one script's tracks. The next Evaluate makes new ones.
    bindings_.clear();
    playing_ = underWay_ = false;
    SetTime(0);
}

void Timeline::OnEnabled() {
    motion_ = FrameLoop::Current().On(Phase::Motion).Subscribe([this] {
        if (playing_) Advance(static_cast<double>(FrameLoop::Current().Delta(clock_) * speed_));
    });
    if (playOnEnable_) Play();
}

void Timeline::OnDisabled() {
    // The playing flag stays, so a timeline disabled midway goes on from there when enabled again.
    motion_.Reset();
}

void Timeline::Play() {
    // One paused by a listener at its very end is still under way: Play then lets it finish
    // instead of starting over.
    if (!underWay_ && time_ >= Duration()) SetTime(0);
    playing_ = underWay_ = true;
    Evaluate();
}

void Timeline::Stop() {
    const bool raise = underWay_;
    playing_ = underWay_ = false;
    SetTime(0);
    if (raise) Stopped.Raise();
}

void Timeline::SetTime(double seconds) {
    time_ = std::clamp(seconds, 0.0, Duration());
    // At 0 the mark lies before the start, so that events at 0 are still to come. A jump to 2 puts
    // it at 2 and raises nothing for what was skipped.
    announced_ = time_ > 0 ? time_ : -1;
}

void Timeline::Mute(std::string_view track, bool muted) {
    // Erased first in either case, so a name is listed once at most and one unmuting is enough.
    std::erase(muted_, track);
    if (muted) muted_.emplace_back(track);
}

void Timeline::Evaluate() {
    if (!script_) return;
    if (bindings_.empty()) {
        for (const Clip& track : script_->tracks) bindings_.push_back(std::make_unique<ClipBinding>(track, Owner()));
    }
    for (const auto& binding : bindings_) {
        const Clip& track = *binding->Bound();
        const bool muted = std::find(muted_.begin(), muted_.end(), track.name) != muted_.end();
        if (!muted) binding->Show(track.Within(time_));
    }
}

void Timeline::Advance(double seconds) {
    if (!script_) return;
    const double end = Duration();
    const double target = time_ + seconds;
    const bool ends = target >= end;
    time_ = std::min(target, end);
    Evaluate();

    const std::shared_ptr<const TimelineScript> script = script_;  // listeners may set another
    const double from = announced_;
    // Set before the listeners run, so that a SetTime by one of them isn't overwritten.
    const double to = announced_ = time_;
    const Ref<Timeline> alive(this);
    for (const Clip& track : script->tracks) {
        if (std::find(muted_.begin(), muted_.end(), track.name) != muted_.end()) continue;
        track.Between(from, to, [&](const ClipEvent& event) {
            if (alive && script_ == script) Raised.Raise(event);
            if (alive && script_ == script) CallHandler(Owner(), event);
        });
        if (!alive) return;
    }
    // A listener may have paused it or moved it elsewhere.
    if (!ends || !playing_ || time_ != to) return;
    if (loop_ && end > 0) {
        // The rest of the step is dropped: at 2.3 of 2.4 seconds, a step of 0.2 shows the end and
        // the next round begins at 0, not 0.1.
        SetTime(0);
        return;
    }
    // Cleared before the event, so that a listener can call Play and begin again from 0.
    playing_ = underWay_ = false;
    Stopped.Raise();
}

}  // namespace engine
