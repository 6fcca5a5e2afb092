/*
 * Reads a table of parameters with one value per tier, estimates which tier suits the device and
 * answers lookups for the tier in force. Loading only fills the table and the estimate; applying a
 * tier then copies one value per parameter into `applied`, the only place that lookups read. A
 * newly loaded file therefore has no effect on lookups until a tier is applied. All of it shares
 * one static state, which also holds the listeners told after each apply.
 */
#include "services/quality/quality_data_config.h"

#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <utility>
#include <vector>

#include "engine/assets/assets.h"
#include "engine/core/log.h"
#include "engine/core/numbers.h"
#include "engine/device/device.h"
#include "engine/render/window.h"

namespace services {
namespace {

constexpr char SettingsAsset[] = "QualityDataConfig";
constexpr std::int32_t UnknownDeviceTier = 2;

// Its type as the file spells it, and its name: two types may share a name.
using ParameterKey = std::pair<std::string, std::string>;
using TierExceptions = std::map<std::string, std::int32_t>;

struct QualityFile {
    std::int32_t tierCount = 0;
    // Each list is exactly tierCount long and indexed by tier; ReadQualityFile drops entries that
    // would break this.
    std::map<ParameterKey, std::vector<double>> parameters;
    TierExceptions devices, gpus;
};

struct QualityState {
    QualityFile file;
    // One value per parameter, for currentTier. Booleans and integers are held as doubles too.
    std::map<ParameterKey, double> applied;
    // deviceTier may exceed the highest tier of a small file; ApplyQualityTier limits currentTier
    // to what the file has.
    std::int32_t deviceTier = 0, currentTier = 0;
    // Not owned. The listener's destructor takes it out, so no pointer here outlives its object.
    std::vector<IQualityListener*> listeners;
    bool started = false;
};

QualityState& Quality() {
    static QualityState state;
    return state;
}

// Treats a null member like an absent one. With `lack` the message reads, for instance, "File does
// not specify version ID."; without it, just "Error". The result refers into `object`, which must
// outlive it.
const nlohmann::json& Needed(const nlohmann::json& object, const char* key, std::string_view lack = {}) {
    if (object.contains(key) && !object[key].is_null()) return object[key];
    throw std::runtime_error(
        lack.empty() ? "Error" : "Failed loading local quality settings. File does not " + std::string(lack));
}

TierExceptions ReadExceptions(const nlohmann::json& list) {
    TierExceptions tiers;
    // A name listed twice keeps its last tier. Tiers are not limited here but where they are
    // looked up.
    for (const auto& entry : list) tiers[Needed(entry, "name")] = Needed(entry, "tier");
    return tiers;
}

QualityFile ReadQualityFile(std::string_view text) {
    const auto json = nlohmann::json::parse(text);
    Needed(json, "Version", "specify version ID.");
    Needed(json, "Game", "specify game ID.");
    QualityFile file;
    // Stands for "no parameter seen yet". An empty list leaves it at -1, which GetMaxQualityTier
    // turns into tier 0.
    file.tierCount = -1;
    for (const auto& entry : Needed(json, "QualityParameters", "contain quality parameter list.")) {
        const std::string name = Needed(entry, "name"), type = Needed(entry, "type");
        const auto& given = Needed(entry, "value");
        // The first parameter fixes the number of tiers for the whole file, even if its type is
        // refused below. If it has four values, a later one with three is left out.
        if (file.tierCount < 0) file.tierCount = static_cast<std::int32_t>(given.size());
        if (std::cmp_not_equal(given.size(), file.tierCount)) continue;
        if (type != "bool" && type != "int" && type != "float") continue;
        std::vector<double> values;
        // The JSON library throws when a boolean is asked for as a double, so booleans are read as
        // such and become 1 or 0.
        for (const auto& value : given) values.push_back(value.is_boolean() ? value.get<bool>() : value.get<double>());
        file.parameters[{type, name}] = std::move(values);
    }
    file.devices = ReadExceptions(Needed(json, "DeviceExceptions", "specify device exception list."));
    file.gpus = ReadExceptions(Needed(json, "GpuExceptions", "specify GPU exception list."));
    return file;
}

// For a file of two tiers, a wish for tier 2 ends at min(highest, 1), so at most 1. That keeps the
// index into each list in range; an empty list, possible when tierCount is 0, is skipped. The loop
// over listeners runs on a copy, which stays valid while they come and go, and the second look at
// the real list passes over those removed meanwhile.
void ApplyQualityTier(std::optional<std::int32_t> desired, std::int32_t highest) {
    QualityState& state = Quality();
    // The tier of an unknown device may be more than a small file has.
    state.currentTier =
        std::clamp(desired.value_or(state.deviceTier), 0, std::min(highest, QualityDataConfig::GetMaxQualityTier()));
    // Otherwise parameters that only an earlier file had would still be found.
    state.applied.clear();
    for (const auto& [key, values] : state.file.parameters)
        if (!values.empty()) state.applied[key] = values[static_cast<std::size_t>(state.currentTier)];
    // A listener may switch elements on or off, which are listeners themselves.
    for (IQualityListener* listener : std::vector(state.listeners))
        if (std::ranges::count(state.listeners, listener) > 0) listener->OnQualityUpdate();
}

double AppliedValue(const char* type, const char* typeInWords, std::string_view name, std::string_view system,
                    double defaultValue) {
    const auto& applied = Quality().applied;
    // The type is part of the key: a parameter declared as "float" is undefined to someone who
    // asks for it as "int".
    if (const auto found = applied.find({type, std::string(name)}); found != applied.end()) return found->second;
    engine::LogInfo(R"(System "{}" trying to access undefined {} quality parameter "{}" )", system, typeInWords, name);
    return defaultValue;
}

}  // namespace

IQualityListener::~IQualityListener() {
    // Removes every entry of this listener, also if it was added more than once.
    std::erase(Quality().listeners, this);
}

void QualityDataConfig::StartQualitySystem(std::optional<std::int32_t> desiredTier) {
    const auto json = GetBuiltInQualitySettingsJson();
    if (!json) return engine::LogError("Error starting quality manager. Quality settings could not be loaded.");
    LoadQualitySettings(*json);
    // Set before the tier is applied, so a listener added by another during that round is told at
    // once by AddListener; the round itself runs on a copy without it.
    Quality().started = true;
    const std::int32_t tier = desiredTier.value_or(Quality().deviceTier);
    engine::LogInfo("Quality selected {}", tier);
    // Not held to the device's tier, so a desired tier may go above the estimate.
    ChangeQualityUnsafe(tier);
}

bool QualityDataConfig::LoadQualitySettings(std::string_view json) {
    try {
        // The file is read completely before it is assigned, so an exception leaves the former one
        // in place.
        Quality().file = ReadQualityFile(json);
    } catch (const std::exception& error) {
        engine::LogError("{}", error.what());
        return false;
    }
    // Must follow the assignment, since the estimate consults the exceptions and the tier count of
    // the new file.
    Quality().deviceTier = EstimateDeviceQualityTier();
    Quality().currentTier = 0;
    return true;
}

std::optional<std::string> QualityDataConfig::GetBuiltInQualitySettingsJson() {
    using engine::Assets;
    if (!Assets::Exists() || !Assets::Current().Find("data", SettingsAsset)) return std::nullopt;
    return Assets::Current().Get<engine::DataFile>(SettingsAsset)->text;
}

// The first match wins, from the most specific to the most general: model, graphics chip, software
// renderer, platform, default. Names must match exactly. A model listed at tier 5 in a file of
// three tiers gets 2.
std::int32_t QualityDataConfig::EstimateDeviceQualityTier() {
    const engine::DeviceInfo& device = engine::Device::Current().Info();
    const QualityFile& file = Quality().file;
    const std::string names = device.model + " / " + device.graphicsDevice;
    engine::LogInfo("Checking quality for {}", names);
    const auto select = [&names](std::string_view reason, std::int32_t tier) {
        engine::LogInfo("select quality {}{}", reason, names);
        return tier;
    };
    if (const auto known = file.devices.find(device.model); known != file.devices.end())
        return select("device exception", std::clamp(known->second, 0, GetMaxQualityTier()));
    if (const auto known = file.gpus.find(device.graphicsDevice); known != file.gpus.end())
        return select("gpu exception", std::clamp(known->second, 0, GetMaxQualityTier()));
    // Their names carry the driver's version, so no list could hold them.
    if (engine::IsSoftwareRenderer(device.graphicsDevice)) return select("without graphics card ", 0);
    if (device.platform == "iOS") return select("default IPhone device", GetMaxQualityTier());
    return select("default unknow device", UnknownDeviceTier);
}

std::int32_t QualityDataConfig::GetMaxQualityTier() {
    return std::max(Quality().file.tierCount - 1, 0);
}

std::int32_t QualityDataConfig::GetDeviceQualityTier() {
    return Quality().deviceTier;
}

std::int32_t QualityDataConfig::GetCurrentQualityTier() {
    return Quality().currentTier;
}

void QualityDataConfig::ChangeQuality(std::optional<std::int32_t> tier) {
    // With a device tier of 1 in a file of four tiers, a wish for 3 gives 1 here and 3 in
    // ChangeQualityUnsafe.
    ApplyQualityTier(tier, GetDeviceQualityTier());
}

void QualityDataConfig::ChangeQualityUnsafe(std::optional<std::int32_t> tier) {
    ApplyQualityTier(tier, GetMaxQualityTier());
}

void QualityDataConfig::AddListener(IQualityListener& listener) {
    // Duplicates aren't filtered: a listener added twice is told twice per update, and
    // RemoveListener takes away one entry at a time.
    Quality().listeners.push_back(&listener);
    if (Quality().started) listener.OnQualityUpdate();
}

void QualityDataConfig::RemoveListener(const IQualityListener& listener) {
    auto& listeners = Quality().listeners;
    if (const auto found = std::ranges::find(listeners, &listener); found != listeners.end()) listeners.erase(found);
}

void QualityDataConfig::CleanAllListeners() {
    Quality().listeners.clear();
}

bool QualityDataConfig::GetQualityParameterBool(std::string_view name, std::string_view system, bool defaultValue) {
    return AppliedValue("bool", "boolean", name, system, defaultValue) != 0;
}

std::int32_t QualityDataConfig::GetQualityParameterInt(std::string_view name, std::string_view system,
                                                       std::int32_t defaultValue) {
    return engine::ToInt32(AppliedValue("int", "integer", name, system, defaultValue));
}

float QualityDataConfig::GetQualityParameterFloat(std::string_view name, std::string_view system, float defaultValue) {
    return static_cast<float>(AppliedValue("float", "float", name, system, defaultValue));
}

void QualityDataConfig::Forget() {
    // Drops the listeners as well, so those still alive have to be added again.
    Quality() = {};
}

}  // namespace services
