#pragma once

#include <functional>
#include <memory>

#include "engine/core/event.h"
#include "metagame/economy/items/iitem.h"

namespace metagame {

class MetagameCache;
class MetagameProvider;

// What a grid of heroes shows, and when that changes.
class IItemGetter {
public:
    virtual ~IItemGetter() = default;
    virtual ItemList GetItems() const = 0;

    engine::Event<> Updated;
};

// A list that its owner fills.
class ListItemGetter final : public IItemGetter {
public:
    explicit ListItemGetter(ItemList items = {}) : items_(std::move(items)) {}
    ItemList GetItems() const override { return items_; }
    void SetItems(ItemList items);
    void AddItems(const ItemList& items);

private:
    ItemList items_;
};

// How a screen follows caches for as long as it is shown, or has the focus.
using ObserveCache = std::function<void(MetagameCache&, std::function<void()>)>;

// The player's heroes.
class PlayerHeroesGetter final : public IItemGetter {
public:
    PlayerHeroesGetter(MetagameProvider& provider, const ObserveCache& observe);
    ItemList GetItems() const override;

private:
    MetagameProvider& provider_;
};

// Every hero that there is in the game by now, as strong as it can get.
class PortraitHeroesGetter final : public IItemGetter {
public:
    PortraitHeroesGetter(MetagameProvider& provider, const ObserveCache& observe);
    ItemList GetItems() const override { return heroes_; }

private:
    ItemList heroes_;
};

}  // namespace metagame
