#pragma once

#include <cstdint>
#include <string>
#include <vector>

// The contact forms. Ids and values are the helpdesk's; labels are keys of the game's texts.
namespace services {

enum class CustomFieldType { Text, MultilineText, Dropdown };

struct SupportField {
    struct Option {
        std::string Value, Label;
    };

    std::string DefaultValue() const { return Options.empty() ? "" : Options.front().Value; }

    std::int64_t Id;
    CustomFieldType Type;
    std::string Label;
    std::string Description{};
    std::vector<Option> Options{};
};

struct SupportForm {
    std::int64_t Id;
    std::string Label;
    std::vector<const SupportField*> Fields{};
    // Stands above the fields, and gets as {0} the address of a page of the game's site.
    std::string Message{}, Page{};
};

namespace SupportForms {

// What a ticket has before a form is chosen.
const SupportForm& Default();
// Those that the player chooses from.
const std::vector<SupportForm>& Forms();

}  // namespace SupportForms

}  // namespace services
