#pragma once

#include <cstddef>
#include <functional>
#include <string>
#include <utility>

namespace modules::inventory {

// One thing that the player owns: a hero, a piece of gear. What it is an instance of stands in its item info.
class Item {
public:
    const std::string& Id() const { return id_; }
    void SetId(std::string id) { id_ = std::move(id); }
    const std::string& ItemInfoId() const { return itemInfoId_; }
    void SetItemInfoId(std::string itemInfoId) { itemInfoId_ = std::move(itemInfoId); }
    // Not seen by the player yet.
    bool IsNew() const { return isNew_; }
    void SetIsNew(bool isNew) { isNew_ = isNew; }

    // Items are values: two objects with the same id, info and mark are the same item, whatever else they hold.
    friend bool operator==(const Item& a, const Item& b) {
        return a.id_ == b.id_ && a.itemInfoId_ == b.itemInfoId_ && a.isNew_ == b.isNew_;
    }
    std::size_t GetHashCode() const {
        return std::hash<std::string>()(id_) ^ std::hash<std::string>()(itemInfoId_) ^ std::size_t{isNew_};
    }
    std::string ToString() const {
        return "Item: {Id: " + id_ + ", ItemInfoId:" + itemInfoId_ + ", IsNew:" + (isNew_ ? "True" : "False") + "}";
    }

private:
    std::string id_;
    std::string itemInfoId_;
    bool isNew_ = false;
};

}  // namespace modules::inventory
