/*
 * Holds the app's flags and numbers in two maps that last as long as the process. Reads fall back
 * when a key is absent; writes store the value and then raise the one event that all keys share.
 * Ints and bools are kept apart, so the same key may stand in both.
 */
#include "foundation/storage/local_persistence_volatile.h"

#include <map>

namespace foundation {
namespace {

// std::less<> lets find take a string_view without building a std::string.
template <class T>
using Values = std::map<std::string, T, std::less<>>;

struct Store {
    Values<std::int32_t> ints;
    Values<bool> bools;
    engine::Event<> changed;
};

// Built at first use, so it is ready even for callers that run during static initialization.
Store& TheStore() {
    static Store store;
    return store;
}

template <class T>
T Find(const Values<T>& values, std::string_view key, T fallback) {
    const auto found = values.find(key);
    return found == values.end() ? fallback : found->second;
}

template <class T>
void Write(Values<T>& values, std::string_view key, T value) {
    values.insert_or_assign(std::string(key), std::move(value));
    // Raised after the value is stored, so that listeners read the new one, and also when the
    // value stays the same.
    TheStore().changed.Raise();
}

}  // namespace

std::int32_t LocalPersistenceVolatile::GetInt(std::string_view key, std::int32_t fallback) {
    return Find(TheStore().ints, key, fallback);
}
void LocalPersistenceVolatile::SetInt(std::string_view key, std::int32_t value) {
    Write(TheStore().ints, key, value);
}
bool LocalPersistenceVolatile::GetBool(std::string_view key, bool fallback) {
    return Find(TheStore().bools, key, fallback);
}
void LocalPersistenceVolatile::SetBool(std::string_view key, bool value) {
    Write(TheStore().bools, key, value);
}
engine::Event<>& LocalPersistenceVolatile::PropertyChanged() {
    return TheStore().changed;
}

// Raises nothing and keeps the listeners; getters give their fallbacks again.
void LocalPersistenceVolatile::Clear() {
    TheStore().ints.clear();
    TheStore().bools.clear();
}

}  // namespace foundation
