#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <variant>

namespace engine {

// Small values that outlive the game: switches, markers, the cached player id. A value is read with the type it
// was written with; any other reading gives the fallback.
class Settings {
public:
    // Kept in memory only.
    Settings() = default;
    // Kept in a file, which is read at once. A damaged one is reported and counts as empty.
    explicit Settings(std::string file);

    bool Has(std::string_view key) const;
    int32_t Int(std::string_view key, int32_t fallback = 0) const;
    int64_t Int64(std::string_view key, int64_t fallback = 0) const;
    float Float(std::string_view key, float fallback = 0) const;
    std::string Text(std::string_view key, std::string_view fallback = {}) const;

    void SetInt(std::string_view key, int32_t value);
    void SetInt64(std::string_view key, int64_t value);
    void SetFloat(std::string_view key, float value);
    void SetText(std::string_view key, std::string_view value);

    void Delete(std::string_view key);
    // Of the keys that begin with `start`, those whose rest is said to be needless.
    void DeleteKeys(std::string_view start, const std::function<bool(std::string_view rest)>& isNeedless);
    // Keys that begin with `from` begin with `to` afterwards.
    void RenameKeys(std::string_view from, std::string_view to);

    // Writes the file now, if anything changed. False when that failed (logged; the next call tries again).
    bool Save();
    // The same on a worker, for what changes while the game is played: the disk never holds up a frame.
    void SaveSoon();
    // From now on changes are kept in memory only, and the file is another program's.
    void LeaveFile() { file_.reset(); }

private:
    using Value = std::variant<int64_t, float, std::string>;
    using Values = std::map<std::string, Value, std::less<>>;
    class File;
    template <class T>
    const T* Find(std::string_view key) const;
    void Set(std::string_view key, Value value);

    std::shared_ptr<File> file_;  // null in memory
    Values values_;
    bool changed_ = false;
};

}  // namespace engine
