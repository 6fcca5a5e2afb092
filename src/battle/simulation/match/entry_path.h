#pragma once

#include <cstddef>
#include <string>
#include <string_view>

#include "battle/simulation/match/match_json.h"

namespace battle {

/// Where in a match a value stands, so that an error can name it: "HomeHeroes[2].Stats[7]".
struct EntryPath {
    const EntryPath* Parent = nullptr;
    std::string_view Name;
    std::size_t Index = 0;

    /// The path of a member of this entry, or of an element of this list. They refer to this one, which therefore has
    /// to have a name of its own.
    EntryPath operator/(std::string_view member) const& { return {this, member, 0}; }
    EntryPath operator[](std::size_t element) const& { return {this, {}, element}; }
    EntryPath operator/(std::string_view member) const&& = delete;
    EntryPath operator[](std::size_t element) const&& = delete;

    std::string Text() const {
        if (!Parent) return "";
        const std::string before = Parent->Text();
        if (Name.empty()) return before + '[' + std::to_string(Index) + ']';
        return before.empty() ? std::string(Name) : before + '.' + std::string(Name);
    }

    [[noreturn]] void Fail(const std::string& problem) const {
        const std::string text = Text();
        throw InvalidMatchError(text.empty() ? problem : text + ": " + problem);
    }
};

}  // namespace battle
