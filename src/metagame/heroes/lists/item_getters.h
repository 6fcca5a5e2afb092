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
    virtual ListedItems GetItems() const = 0;

    engine::Event<> Updated;
};

// A list that its owner fills.
class ListItemGetter final : public IItemGetter {
public:
    explicit ListItemGetter(ListedItems items = {}) : items_(std::move(items)) {}
    ListedItems GetItems() const override { return items_; }
    void SetItems(ListedItems items);
    void AddItems(const ListedItems& items);

private:
    ListedItems items_;
};

// How a screen follows caches for as long as it is shown, or has the focus.
using ObserveCache = std::function<void(MetagameCache&, std::function<void()>)>;

// The player's heroes.
class PlayerHeroesGetter final : public IItemGetter {
public:
    PlayerHeroesGetter(MetagameProvider& provider, const ObserveCache& observe);
    ListedItems GetItems() const override;

private:
    MetagameProvider& provider_;
};

// Every hero that there is in the game by now, as strong as it can get.
class PortraitHeroesGetter final : public IItemGetter {
public:
    PortraitHeroesGetter(MetagameProvider& provider, const ObserveCache& observe);
    ListedItems GetItems() const override { return heroes_; }

private:
    ListedItems heroes_;
};

}  // namespace metagame
