/*
 * Turns a product's JSON into one of the metadata types, leaving the defaults when the text is
 * empty.
 */
#include "metagame/economy/store/product_metadata.h"

#include "base/json_fill.h"

namespace metagame {

template <class T>
T ReadMetadata(std::string_view json) {
    T metadata;
    if (!json.empty()) base::FillFromJson(metadata, json);
    return metadata;
}

// The template's body is visible only here, so each further metadata type needs its own line.
template ContextualDealMetadata ReadMetadata(std::string_view);
template ShopCardProductMetadata ReadMetadata(std::string_view);
template SpecialDealMetadata ReadMetadata(std::string_view);
template VipOfferMetadata ReadMetadata(std::string_view);

}  // namespace metagame
