/*
 * Reads a folder of JSON files at the start and keeps each as text and as packed bytes with their
 * hash. Parsed JSON and other forms are made from the text on first use and then kept, so the
 * references handed out hold as long as this object.
 */
#include "server/configurations.h"

#include <filesystem>
#include <nlohmann/json.hpp>
#include <optional>
#include <stdexcept>

#include "engine/device/files.h"
#include "engine/device/gzip.h"
#include "engine/device/hash.h"

namespace server {

struct Configurations::Configuration {
    Packed Sent;
    std::string Text;
    // Made when first asked for: the largest are only read in other forms, and would hold the start up.
    mutable std::optional<nlohmann::json> Content;
};

Configurations::Configurations(const std::string& folder, bool isOptional) {
    if (isOptional && !std::filesystem::exists(folder)) return;
    for (const auto& file : std::filesystem::directory_iterator(folder)) {
        if (file.path().extension() != ".json") continue;
        // A file that can't be read counts as empty text, which is no JSON, and so stops the start
        // with its name. The key is the name without its ending: "items.json" becomes "items".
        const std::string text = engine::ReadFile(file.path().string()).value_or("");
        Configuration& configuration = byName_[file.path().stem().string()];
        try {
            // Only reading it tells what is wrong.
            if (!nlohmann::json::accept(text)) configuration.Content = nlohmann::json::parse(text);
        } catch (const nlohmann::json::parse_error& error) {
            throw std::runtime_error(file.path().string() + ": " + error.what());
        }
        configuration.Text = text;
        configuration.Sent.Data = engine::Gzip(text);
        // The hash is of the packed bytes, not of the text.
        configuration.Sent.Hash = engine::ToHex(engine::Sha1(configuration.Sent.Data));
    }
}

// Defined here because the map can only be destroyed where Configuration is complete.
Configurations::~Configurations() = default;

const Configurations::Packed* Configurations::FindPacked(std::string_view name) const {
    const auto found = byName_.find(name);
    return found == byName_.end() ? nullptr : &found->second.Sent;
}

const nlohmann::json& Configurations::Get(std::string_view name) const {
    const auto found = byName_.find(name);
    if (found == byName_.end()) throw std::out_of_range("There is no configuration named " + std::string(name));
    const Configuration& configuration = found->second;
    // The first call writes to Content although the method is const, so first calls must not
    // overlap on two threads.
    if (!configuration.Content) configuration.Content = nlohmann::json::parse(configuration.Text);
    return *configuration.Content;
}

const std::string& Configurations::Text(std::string_view name) const {
    const auto found = byName_.find(name);
    if (found == byName_.end()) throw std::out_of_range("There is no configuration named " + std::string(name));
    return found->second.Text;
}

std::shared_ptr<const void>& Configurations::OtherForm(std::string_view name, std::type_index type) const {
    // A new entry is null, and As fills it through this reference. It stays null when making the
    // form throws, so the next call tries again.
    return otherForms_[{std::string(name), type}];
}

}  // namespace server
