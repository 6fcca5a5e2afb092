#pragma once

#include <initializer_list>
#include <memory>

#include "ui/components/items/item_source.h"
#include "ui/framework/controller.h"

namespace ui {

// The player's heroes for a box, which follows them through the screen's observers.
inline std::shared_ptr<metagame::IItemGetter> FollowOwnedHeroes(Controller& screen,
                                                                ObserverType type = ObserverType::Present) {
    return std::make_shared<metagame::PlayerHeroesGetter>(
        screen.Provider(), [&screen, type](metagame::MetagameCache& cache, std::function<void()> changed) {
            screen.AddCacheObserverCallback(cache, std::move(changed), type);
        });
}

// Shows what each of the filters shows.
inline std::shared_ptr<metagame::IItemFilter> AllOf(
    std::initializer_list<std::shared_ptr<metagame::IItemFilter>> filters) {
    const auto all = std::make_shared<metagame::MultipleItemFilters>();
    for (const auto& filter : filters) all->AddHeroFilter(filter);
    return all;
}

}  // namespace ui
