#pragma once

#include <concepts>

#include "modules/custom_fields.h"
#include "modules/inventory/item.h"
#include "protocol/inventory/item.pb.h"

// Items of any class have one stored form, which is also the one that is sent. Include this in source files only.
namespace modules::inventory {

template <std::derived_from<Item> T>
protos::ItemProto ToProto(const T& item) {
    protos::ItemProto proto;
    proto.set_id(item.Id());
    proto.set_item_info_id(item.ItemInfoId());
    proto.set_is_new(item.IsNew());
    proto.set_custom_fields(WriteCustomFields(item));
    return proto;
}

template <std::derived_from<Item> T>
T FromProto(const protos::ItemProto& proto) {
    T item = ReadCustomFields<T>(proto.custom_fields());
    item.SetId(proto.id());
    item.SetItemInfoId(proto.item_info_id());
    item.SetIsNew(proto.is_new());
    return item;
}

}  // namespace modules::inventory
