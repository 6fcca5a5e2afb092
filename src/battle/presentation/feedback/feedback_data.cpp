/*
 * Turns a feedback's JSON into a FeedbackDesign, and a design into the action lists that a battle
 * plays from. The asset loader calls Read, which makes one EventAction of each object in an
 * event's list. FeedbackData then pairs every action with a pointer to its description and gives
 * the effects a pool of their own.
 */
#include "battle/presentation/feedback/feedback_data.h"

#include <fmt/format.h>

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/device/files.h"
#include "engine/motion/name_id.h"
#include "engine/views/value.h"
#include "foundation/audio/event_ref.h"

namespace battle {
namespace {

using Json = nlohmann::ordered_json;

uint32_t ReadAudio(const Json& data, const char* key) {
    foundation::EventRef event;
    foundation::Parse(data.value(key, ""), event);
    return event.Value;
}

// An object yields one action, chosen by the first kind of key found in the order below; keys of
// other kinds are ignored. {"camera": "LightShake", "overlay": "#FF0000"} only shakes the camera,
// so a tint needs an object of its own.
EventAction ReadAction(const Json& data) {
    EventAction action;
    if (data.contains("vfx")) {
        action.Vfx = VfxDesign::Read(data["vfx"]);
    } else if (data.contains("audio") || data.contains("stop")) {
        action.Action = FeedbackAction::Audio;
        action.AudioStart = ReadAudio(data, "audio");
        action.AudioStop = ReadAudio(data, "stop");
    } else if (data.contains("camera")) {
        action.Action = FeedbackAction::Camera;
        action.Camera = ToEnum<CameraFeedback>(data["camera"].get<std::string>());
    } else if (data.contains("trigger") || data.contains("bool")) {
        action.Action = FeedbackAction::Animation;
        action.AnimationTrigger = engine::NameId(data.value("trigger", "")).value;
        action.AnimationBool = engine::NameId(data.value("bool", "")).value;
        action.AnimTimeScaleIndependent = data.value("independent", false);
    } else if (data.contains("overlay")) {
        action.Action = FeedbackAction::ColorOverlay;
        engine::Parse(data["overlay"].get<std::string>(), action.ColorOverlay);
    } else {
        throw std::invalid_argument("An action does nothing: " + data.dump());
    }
    return action;
}

}  // namespace

std::shared_ptr<const FeedbackDesign> FeedbackDesign::Read(std::string_view json) {
    auto design = std::make_shared<FeedbackDesign>();
    // The last argument lets the files contain comments.
    const Json data = Json::parse(json, nullptr, true, true);
    for (const auto& [event, actions] : data.items()) {
        // The entry is made even for an empty list, so such an event counts as known and Play
        // returns true for it.
        std::vector<EventAction>& list = design->Events[ToEnum<FeedbackEvent>(event)];
        for (const Json& action : actions) list.push_back(ReadAction(action));
    }
    return design;
}

// The actions and the pools' Build functions refer to elements inside the design, so design_ must
// live as long as they do and its lists must not change.
FeedbackData::FeedbackData(std::string key, std::shared_ptr<const FeedbackDesign> design, engine::Scene& home)
    : Key(std::move(key)), design_(std::move(design)) {
    for (const auto& [event, actions] : design_->Events) {
        std::vector<Action>& list = actions_[event];
        for (const EventAction& action : actions) {
            list.push_back({&action, nullptr});
            if (action.Action != FeedbackAction::Vfx) continue;
            InstanceTemplate what{.Name = "Vfx", .Build = [&action](engine::Node& node) { action.Vfx.Build(node); }};
            list.back().Pool = std::make_unique<GameComponentPool<VfxPlayer>>(std::move(what), action.Vfx.pool, home);
        }
    }
}

std::vector<FeedbackData::Action>* FeedbackData::TryGetActions(FeedbackEvent event) {
    const auto found = actions_.find(event);
    return found == actions_.end() ? nullptr : &found->second;
}

}  // namespace battle

std::shared_ptr<const battle::FeedbackDesign> engine::AssetType<battle::FeedbackDesign>::Load(
    const AssetLocation& location) {
    // Bad JSON and unusable actions alike leave as an AssetError that names the feedback.
    try {
        return battle::FeedbackDesign::Read(ReadFile(location.file.string()).value_or(""));
    } catch (const std::exception& error) {
        throw AssetError(fmt::format("Feedback '{}' is broken: {}", location.key, error.what()));
    }
}
