#pragma once

#include <map>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>
#include <vector>

namespace server {

// The game's configurations: the .json files of one folder, read when the server starts. Clients get them packed, with
// the same bytes every time, and ask again only for those whose hash is not theirs.
class Configurations {
public:
    struct Packed {
        std::string Data;
        std::string Hash;
    };

    // Throws when a file is no JSON, naming it.
    explicit Configurations(const std::string& folder);
    ~Configurations();

    // Null when there is none of this name.
    const Packed* FindPacked(std::string_view name) const;
    // Throws when there is none of this name.
    const nlohmann::json& Get(std::string_view name) const;
    std::vector<std::string> Names() const;

private:
    struct Configuration;
    std::map<std::string, Configuration, std::less<>> byName_;
};

}  // namespace server
