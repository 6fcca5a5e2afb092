#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// The contact forms. Ids and values are the helpdesk's; labels and descriptions are keys of the game's texts.
namespace services {

enum class CustomFieldType { TEXT, MULTILINE_TEXT, NUMBER, DECIMAL, CHECKBOX };

struct ZendeskField {
    struct Option {
        std::string Value, Label;
    };

    std::string DefaultValue() const;

    std::int64_t Id;
    std::optional<CustomFieldType> Type;  // none: a dropdown
    std::string Label;
    std::string Description{};
    std::vector<Option> Options{};
};

// Its text gets as {0} the address of a page of the game's site, and a press leads there.
struct HyperlinkedLabel {
    std::string TranslationKey{}, Page{};
};

struct Form {
    std::int64_t Id;
    std::string Label;
    std::vector<ZendeskField> Fields{};
    HyperlinkedLabel Message{};  // stands above the fields
};

namespace FieldFactory {
#define HC_FIELD(Factory, ...) ZendeskField Factory();
#include "services/support/support_fields.inc"
}  // namespace FieldFactory

namespace CustomerSupportFormConfigurationAsset {

// What a ticket has before a form is chosen.
extern const Form Default;
extern const Form Account, AccountRestore, PlayerReport, GameplayQuestions, BillingAndPayment, BugReport, Technical;
// Those that the player chooses from.
std::vector<const Form*> Forms();

}  // namespace CustomerSupportFormConfigurationAsset

}  // namespace services
