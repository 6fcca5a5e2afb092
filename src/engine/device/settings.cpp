/*
 * Keeps typed values in a sorted map and mirrors them in a JSON file. The constructor fills the
 * map, setters and key edits mark it as changed, and Save or SaveSoon hands it to File, on the
 * calling thread or on a worker. A write takes its number when it is asked for, and File drops one
 * whose number is no longer the newest, so a late worker can't bring old values back. The map
 * itself has no lock; workers get a copy.
 */
#include "engine/device/settings.h"

#include <atomic>
#include <limits>
#include <mutex>
#include <nlohmann/json.hpp>
#include <utility>

#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "engine/device/files.h"

namespace engine {

// Several threads write it; the newest values stay.
class Settings::File {
public:
    explicit File(std::string path) : path_(std::move(path)) {}

    // A write that is still to come takes its values along.
    std::uint64_t Announce() { return ++announced_; }
    bool IsUpToDate() const { return written_ == announced_; }

    bool Write(const Values& values, std::uint64_t number) {
        const std::lock_guard alone(writing_);
        // If SaveSoon took number 4 and Save then took 5, the write with 4 ends here, whichever of
        // them comes first.
        if (number != announced_) return true;
        nlohmann::json content = nlohmann::json::object();
        for (const auto& [key, value] : values) {
            std::visit([&, &name = key](const auto& held) { content[name] = held; }, value);
        }
        try {
            // Bytes that are no UTF-8 become the replacement character rather than losing the whole file.
            const auto replace = nlohmann::json::error_handler_t::replace;
            WriteFile(path_, content.dump(1, ' ', false, replace), FileAccess::OwnerOnly);
        } catch (const std::exception& error) {
            LogError("Settings were not saved: {}", error.what());
            return false;
        }
        written_ = number;
        return true;
    }

private:
    const std::string path_;
    std::mutex writing_;
    std::atomic<std::uint64_t> announced_ = 0, written_ = 0;
};

Settings::Settings(std::string file) : file_(std::make_shared<File>(file)) {
    ReadFileInto(file, [this](const std::string& content) {
        Values values;
        const auto stored = nlohmann::json::parse(content);
        for (const auto& [key, value] : stored.get_ref<const nlohmann::json::object_t&>()) {
            if (value.is_number_integer()) {
                values[key] = value.get<int64_t>();
            } else if (value.is_number_float()) {
                values[key] = value.get<float>();
            } else if (value.is_string()) {
                values[key] = value.get<std::string>();
            }
        }
        // Reached only when the whole text was understood: a parse error or a top level that is no
        // object throws earlier, and the map stays empty.
        values_ = std::move(values);
    });
}

// Null for a missing key and for a value of another type alike, hence the fallback in both cases.
// The pointer leads into the map and holds until that entry is changed or erased.
template <class T>
const T* Settings::Find(std::string_view key) const {
    const auto found = values_.find(key);
    return found == values_.end() ? nullptr : std::get_if<T>(&found->second);
}

bool Settings::Has(std::string_view key) const {
    return values_.find(key) != values_.end();
}

int32_t Settings::Int(std::string_view key, int32_t fallback) const {
    const int64_t* value = Find<int64_t>(key);
    // A number written by SetInt64 may be too big: 3000000000 gives the fallback, not a cut-off
    // value.
    return value && std::in_range<int32_t>(*value) ? static_cast<int32_t>(*value) : fallback;
}

int64_t Settings::Int64(std::string_view key, int64_t fallback) const {
    const int64_t* value = Find<int64_t>(key);
    return value ? *value : fallback;
}

float Settings::Float(std::string_view key, float fallback) const {
    const float* value = Find<float>(key);
    return value ? *value : fallback;
}

std::string Settings::Text(std::string_view key, std::string_view fallback) const {
    const std::string* value = Find<std::string>(key);
    return value ? *value : std::string(fallback);
}

void Settings::SetInt(std::string_view key, int32_t value) {
    Set(key, int64_t{value});
}
void Settings::SetInt64(std::string_view key, int64_t value) {
    Set(key, value);
}
void Settings::SetFloat(std::string_view key, float value) {
    Set(key, value);
}
void Settings::SetText(std::string_view key, std::string_view value) {
    Set(key, std::string(value));
}

// An equal value leaves changed_ alone and so costs no write. The type counts too: an integer 1
// over a float 1 is a change.
void Settings::Set(std::string_view key, Value value) {
    const auto found = values_.find(key);
    if (found == values_.end()) {
        values_.emplace(std::string(key), std::move(value));
    } else if (found->second != value) {
        found->second = std::move(value);
    } else {
        return;
    }
    changed_ = true;
}

void Settings::Delete(std::string_view key) {
    const auto found = values_.find(key);
    if (found == values_.end()) return;
    values_.erase(found);
    changed_ = true;
}

void Settings::DeleteKeys(std::string_view start, const std::function<bool(std::string_view rest)>& isNeedless) {
    for (auto next = values_.lower_bound(start); next != values_.end() && next->first.starts_with(start);) {
        const bool goes = isNeedless(std::string_view(next->first).substr(start.size()));
        next = goes ? values_.erase(next) : std::next(next);
        changed_ |= goes;
    }
}

void Settings::RenameKeys(std::string_view from, std::string_view to) {
    for (auto next = values_.lower_bound(from); next != values_.end() && next->first.starts_with(from);) {
        // The iterator moves on before its entry is taken out, since extract makes it invalid. If
        // the new key is taken, insert keeps the value that is there and the renamed one is
        // dropped.
        auto value = values_.extract(next++);
        value.key().replace(0, from.size(), to);
        values_.insert(std::move(value));
        changed_ = true;
    }
}

// Values handed to a worker but not yet written are written here too, as IsUpToDate is still false
// then.
bool Settings::Save() {
    if (!file_ || (!changed_ && file_->IsUpToDate())) return true;
    changed_ = false;
    return file_->Write(values_, file_->Announce());
}

void Settings::SaveSoon() {
    if (!file_ || !changed_) return;
    changed_ = false;
    // The number is taken here and not on the worker, so the order of the calls counts. The worker
    // shares the File and has its own values, so the settings may change or go meanwhile.
    StartOnWorker([file = file_, values = values_, number = file_->Announce()] { file->Write(values, number); });
}

}  // namespace engine
