/*
 * Reads and writes the device's settings under keys that carry this wrapper's prefix. Bools are
 * kept as ints and dates as text, so they pass through the int and string methods. The setters end
 * in Written, which asks for a save and raises the event.
 */
#include "foundation/storage/preferences_wrapper.h"

#include "engine/device/device.h"

namespace foundation {
namespace {

// Asked for at each call, so no reference to the device's settings is kept here.
engine::Settings& Stored() {
    return engine::Device::Current().Settings();
}

}  // namespace

// Prefix "p1" and key "lang" give "p1_lang". The underscore is there for an empty prefix too:
// "_lang".
std::string PreferencesWrapper::Key(std::string_view key) const {
    return prefix_ + "_" + std::string(key);
}

bool PreferencesWrapper::HasKey(std::string_view key) const {
    return Stored().Has(Key(key));
}

std::int32_t PreferencesWrapper::GetInt(std::string_view key, std::int32_t fallback) const {
    return Stored().Int(Key(key), fallback);
}

std::int64_t PreferencesWrapper::GetLong(std::string_view key, std::int64_t fallback) const {
    return Stored().Int64(Key(key), fallback);
}

// The fallback turns into 0 or 1 on its way through GetInt; a stored number counts as true from 1
// upwards.
bool PreferencesWrapper::GetBool(std::string_view key, bool fallback) const {
    return GetInt(key, fallback) > 0;
}

std::string PreferencesWrapper::GetString(std::string_view key, std::string_view fallback) const {
    return Stored().Text(Key(key), fallback);
}

// A missing key gives an empty text, which doesn't parse, so missing and unreadable dates both end
// in the fallback.
DateTime PreferencesWrapper::GetDate(std::string_view key, DateTime fallback) const {
    return DateTime::FromInvariantText(GetString(key)).value_or(fallback);
}

void PreferencesWrapper::SetInt(std::string_view key, std::int32_t value) {
    Stored().SetInt(Key(key), value);
    Written();
}

void PreferencesWrapper::SetLong(std::string_view key, std::int64_t value) {
    Stored().SetInt64(Key(key), value);
    Written();
}

void PreferencesWrapper::SetString(std::string_view key, std::string_view value) {
    Stored().SetText(Key(key), value);
    Written();
}

void PreferencesWrapper::Delete(std::string_view key) {
    // Without this, deleting an absent key would still ask for a save and raise the event.
    if (!HasKey(key)) return;
    Stored().Delete(Key(key));
    Written();
}

void PreferencesWrapper::DeleteKeys(std::string_view start,
                                    const std::function<bool(std::string_view rest)>& isNeedless) {
    // The prefix goes before `start`, so keys under other prefixes aren't matched.
    Stored().DeleteKeys(Key(start), isNeedless);
    Stored().SaveSoon();
}

void PreferencesWrapper::IncrementIntValue(std::string_view key, std::int32_t amount) {
    // Added in 64 bits, since overflow in 32 would be undefined. The cast wraps: 2147483647 plus 1
    // is stored as -2147483648.
    SetInt(key, static_cast<std::int32_t>(std::int64_t{GetInt(key)} + amount));
    propertyChanged_.Raise();
}

void PreferencesWrapper::Written() {
    // The save is asked for before the listeners run, so one that throws can't prevent it.
    Stored().SaveSoon();
    propertyChanged_.Raise();
}

}  // namespace foundation
