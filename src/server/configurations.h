#pragma once

#include <map>
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>
#include <typeindex>
#include <utility>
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

    // Throws when a file is no JSON, naming it. There is nothing in an optional folder that doesn't exist.
    explicit Configurations(const std::string& folder, bool isOptional = false);
    ~Configurations();

    // Null when there is none of this name.
    const Packed* FindPacked(std::string_view name) const;
    // Throws when there is none of this name.
    const nlohmann::json& Get(std::string_view name) const;

    // The same configuration in another form, such as a class of the game: made when first asked for, from the JSON
    // text. One that is missing counts as empty.
    template <class T, class Make>
    const T& As(std::string_view name, Make make) const {
        std::shared_ptr<const void>& form = OtherForm(name, typeid(T));
        if (!form) form = make(FindPacked(name) ? Text(name) : std::string("{}"));
        return *static_cast<const T*>(form.get());
    }

private:
    struct Configuration;

    const std::string& Text(std::string_view name) const;
    std::shared_ptr<const void>& OtherForm(std::string_view name, std::type_index type) const;

    std::map<std::string, Configuration, std::less<>> byName_;
    mutable std::map<std::pair<std::string, std::type_index>, std::shared_ptr<const void>> otherForms_;
};

}  // namespace server
