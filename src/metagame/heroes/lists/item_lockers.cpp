/*
 * Decides which items of a grid can't be picked, either because of the item just clicked or
 * regardless of it. Each locker answers the question it cares about and inherits "no" for the
 * other; the composite asks its lockers in turn until one says yes.
 */
#include "metagame/heroes/lists/item_lockers.h"

#include <algorithm>
#include <utility>

#include "metagame/heroes/portrait/metagame_portrait_cache.h"
#include "metagame/progression/bounties/metagame_bounty_cache.h"

namespace metagame {

ComposedItemLocker& ComposedItemLocker::With(std::shared_ptr<IItemLocker> locker) {
    lockers_.push_back(std::move(locker));
    return *this;
}

bool ComposedItemLocker::ShouldLock(const IItem& clicked, const IItem& tested) const {
    // With no lockers this is false, so nothing is locked.
    return std::ranges::any_of(lockers_, [&](const auto& locker) { return locker->ShouldLock(clicked, tested); });
}

bool ComposedItemLocker::ShouldLockAny(const IItem& tested) const {
    return std::ranges::any_of(lockers_, [&](const auto& locker) { return locker->ShouldLockAny(tested); });
}

bool SameHeroKeyItemLocker::ShouldLock(const IItem& clicked, const IItem& tested) const {
    // The id check keeps the clicked item from locking itself. It also means that items sharing an
    // id don't lock each other, even when they are of the same kind.
    return clicked.Id() != tested.Id() && clicked.Type() == tested.Type();
}

bool PortraitLocker::ShouldLockAny(const IItem& tested) const {
    // The item's type serves as the hero key under which portraits are stored.
    return !portraits_.HasHeroPortrait(tested.Type());
}

bool HeroOnBountyItemLocker::ShouldLockAny(const IItem& tested) const {
    return bounties_.IsHeroOnBounty(tested);
}

}  // namespace metagame
