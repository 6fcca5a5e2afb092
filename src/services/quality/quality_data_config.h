#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace services {

// Turns the applied tier into an effect. One that is destroyed leaves the list of listeners by itself.
class IQualityListener {
public:
    virtual ~IQualityListener();
    virtual void OnQualityUpdate() = 0;
};

// How much the game asks of this device. assets/data/QualityDataConfig.json gives each parameter a value for every
// tier, 0 being the weakest, and names the devices and graphics chips whose tier is known. Survives a restart.
class QualityDataConfig {
public:
    // Loads the built-in settings and applies the desired tier, or the device's.
    static void StartQualitySystem(std::optional<std::int32_t> desiredTier);
    // Whether the text was taken; if not, the log says why and nothing has changed. Applies nothing.
    static bool LoadQualitySettings(std::string_view json);
    static std::optional<std::string> GetBuiltInQualitySettingsJson();

    static std::int32_t EstimateDeviceQualityTier();
    static std::int32_t GetMaxQualityTier();
    static std::int32_t GetDeviceQualityTier();
    static std::int32_t GetCurrentQualityTier();

    // Applies a tier, but none above the device's. Nothing: the device's own.
    static void ChangeQuality(std::optional<std::int32_t> tier);
    // The same, up to the highest tier there is.
    static void ChangeQualityUnsafe(std::optional<std::int32_t> tier);

    // Listeners are told after every apply, in the order in which they came; at once if the system has started.
    static void AddListener(IQualityListener& listener);
    static void RemoveListener(const IQualityListener& listener);
    static void CleanAllListeners();

    // A value of the applied tier. For one that isn't defined the log names `system`, and the default serves.
    static bool GetQualityParameterBool(std::string_view name, std::string_view system, bool defaultValue);
    static std::int32_t GetQualityParameterInt(std::string_view name, std::string_view system,
                                               std::int32_t defaultValue);
    static float GetQualityParameterFloat(std::string_view name, std::string_view system, float defaultValue);

    // As before the first start.
    static void Forget();
};

}  // namespace services
