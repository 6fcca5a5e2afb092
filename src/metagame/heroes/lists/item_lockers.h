#pragma once

#include <memory>
#include <vector>

#include "metagame/economy/items/iitem.h"

namespace metagame {

class MetagameBountyCache;
class MetagamePortraitCache;

// Which items of a grid can't be picked.
class IItemLocker {
public:
    virtual ~IItemLocker() = default;
    // Because another one was picked.
    virtual bool ShouldLock(const IItem&, const IItem&) const { return false; }
    // Whatever is picked.
    virtual bool ShouldLockAny(const IItem&) const { return false; }
};

// Locks nothing.
class NullObjectItemLocker final : public IItemLocker {};

// Locks what any of its lockers locks.
class ComposedItemLocker final : public IItemLocker {
public:
    ComposedItemLocker& With(std::shared_ptr<IItemLocker> locker);
    bool ShouldLock(const IItem& clicked, const IItem& tested) const override;
    bool ShouldLockAny(const IItem& tested) const override;

private:
    std::vector<std::shared_ptr<IItemLocker>> lockers_;
};

// Only one of several copies of a hero can be picked.
class SameHeroKeyItemLocker final : public IItemLocker {
public:
    bool ShouldLock(const IItem& clicked, const IItem& tested) const override;
};

// Heroes that the player never had.
class PortraitLocker final : public IItemLocker {
public:
    explicit PortraitLocker(const MetagamePortraitCache& portraits) : portraits_(portraits) {}
    bool ShouldLockAny(const IItem& tested) const override;

private:
    const MetagamePortraitCache& portraits_;
};

// Heroes that are away on a bounty.
class HeroOnBountyItemLocker final : public IItemLocker {
public:
    explicit HeroOnBountyItemLocker(const MetagameBountyCache& bounties) : bounties_(bounties) {}
    bool ShouldLockAny(const IItem& tested) const override;

private:
    const MetagameBountyCache& bounties_;
};

}  // namespace metagame
