#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

#include "engine/core/event.h"
#include "foundation/time/date_time.h"

namespace foundation {

// Stored settings whose keys share a prefix. Every write is announced, and on its way to the disk when it
// returns.
class PreferencesWrapper {
public:
    explicit PreferencesWrapper(std::string prefix = {}) : prefix_(std::move(prefix)) {}

    const std::string& Prefix() const { return prefix_; }
    void SetPrefix(std::string prefix) { prefix_ = std::move(prefix); }
    // Raised after every write.
    engine::Event<>& PropertyChanged() { return propertyChanged_; }

    std::string Key(std::string_view key) const;
    bool HasKey(std::string_view key) const;

    std::int32_t GetInt(std::string_view key, std::int32_t fallback = 0) const;
    std::int64_t GetLong(std::string_view key, std::int64_t fallback = 0) const;
    bool GetBool(std::string_view key, bool fallback = false) const;
    std::string GetString(std::string_view key, std::string_view fallback = {}) const;
    DateTime GetDate(std::string_view key, DateTime fallback = {}) const;

    void SetInt(std::string_view key, std::int32_t value);
    void SetLong(std::string_view key, std::int64_t value);
    void SetBool(std::string_view key, bool value) { SetInt(key, value ? 1 : 0); }
    void SetString(std::string_view key, std::string_view value);
    void SetDate(std::string_view key, const DateTime& value) { SetString(key, value.ToInvariantText()); }

    void Delete(std::string_view key);
    // Of the keys that begin with `start`, those whose rest is said to be needless. Not announced, since nobody reads
    // them any more.
    void DeleteKeys(std::string_view start, const std::function<bool(std::string_view rest)>& isNeedless);

    // Announced twice: by the write, and once more when it is done.
    void IncrementIntValue(std::string_view key, std::int32_t amount);

private:
    void Written();

    std::string prefix_;
    engine::Event<> propertyChanged_;
};

}  // namespace foundation
