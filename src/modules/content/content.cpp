/*
 * Converts currencies and items between the modules' structures and the stored message. Order is
 * kept and equal entries aren't merged: two entries of 5 and 3 in one currency stay two. Custom
 * fields pass through as text, without being parsed.
 */
#include "modules/content/content.h"

#include "protocol/store/content.pb.h"

namespace modules::content {

Content Content::FromProto(const protos::Content& message) {
    Content content;
    for (const auto& currency : message.currencies())
        content.Currencies.push_back({currency.name(), currency.amount()});
    for (const auto& item : message.items()) content.Items.push_back({item.item_info_id(), item.custom_fields()});
    return content;
}

protos::Content Content::ToProto() const {
    protos::Content message;
    for (const wallet::Currency& currency : Currencies) {
        auto& entry = *message.add_currencies();
        entry.set_name(currency.Type);
        entry.set_amount(currency.Amount);
    }
    for (const Item& item : Items) {
        auto& entry = *message.add_items();
        entry.set_item_info_id(item.ItemInfoId);
        entry.set_custom_fields(item.CustomFields);
    }
    return message;
}

}  // namespace modules::content
