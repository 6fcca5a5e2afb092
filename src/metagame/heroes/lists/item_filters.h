#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "metagame/economy/items/iitem.h"

namespace metagame {

class MetagameProvider;

// Which items of a grid are shown.
class IItemFilter {
public:
    virtual ~IItemFilter() = default;
    virtual bool IsVisible(const IItem& item) const = 0;

    engine::Event<> HasChanged;
};

// Those below are for grids of heroes alone.

// Shows what all its filters show.
class MultipleItemFilters final : public IItemFilter {
public:
    MultipleItemFilters& AddHeroFilter(std::shared_ptr<IItemFilter> filter);
    bool IsVisible(const IItem& item) const override;

private:
    std::vector<std::shared_ptr<IItemFilter>> filters_;
    std::vector<engine::Subscription> subscriptions_;
};

class HeroFilterByFaction final : public IItemFilter {
public:
    // "all" shows everybody only with `enableAll`.
    HeroFilterByFaction(std::string faction, bool enableAll) : faction_(std::move(faction)), enableAll_(enableAll) {}
    bool IsVisible(const IItem& item) const override;

private:
    std::string faction_;
    bool enableAll_;
};

// By three choices that the player can change; "all" is no restriction.
class HeroFilterByFactionTypeClass final : public IItemFilter {
public:
    HeroFilterByFactionTypeClass(std::string factionKey, std::string typeKey, std::string classKey)
        : faction_(std::move(factionKey)), type_(std::move(typeKey)), class_(std::move(classKey)) {}
    bool IsVisible(const IItem& item) const override;
    void Notify() { HasChanged.Raise(); }
    void SetFaction(std::string factionKey, bool notify) { Set(faction_, std::move(factionKey), notify); }
    void SetClass(std::string typeKey, bool notify) { Set(type_, std::move(typeKey), notify); }
    void SetRole(std::string classKey, bool notify) { Set(class_, std::move(classKey), notify); }

private:
    void Set(std::string& key, std::string value, bool notify);

    std::string faction_;
    std::string type_;
    std::string class_;
};

class HeroFilterByNotTrial final : public IItemFilter {
public:
    bool IsVisible(const IItem& item) const override;
};

class HeroFilterGetOnlyRarityCommon final : public IItemFilter {
public:
    bool IsVisible(const IItem& item) const override;
};

// Everybody but the team of the last campaign battle.
class HeroFilterAllButLastDeck final : public IItemFilter {
public:
    explicit HeroFilterAllButLastDeck(const MetagameProvider& provider) : provider_(provider) {}
    bool IsVisible(const IItem& item) const override;

private:
    const MetagameProvider& provider_;
};

// Shows everything.
class NullObjectItemFilter final : public IItemFilter {
public:
    bool IsVisible(const IItem&) const override { return true; }
};

}  // namespace metagame
