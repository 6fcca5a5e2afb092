#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "battle/simulation/match/match.h"

namespace battle {

/// Puts a match together on top of the defaults that every battle starts from.
class MatchBuilder {
public:
    MatchBuilder();
    virtual ~MatchBuilder() = default;

    /// Always the same record: a later change through the builder shows in it.
    std::shared_ptr<Match> Build() const { return match_; }

    MatchBuilder& WithSeed(uint64_t seed);
    MatchBuilder& WithPlayerIds(std::string homePlayerId);
    MatchBuilder& WithPlayerInputEnabled(bool enabled);
    MatchBuilder& WithBuffsInputEnabled(bool enabled);
    MatchBuilder& WithContinuousWavesEnabled(bool enabled);
    MatchBuilder& WithMatchType(MatchType type);
    MatchBuilder& WithMatchIndex(int index);

    /// A chance number below a million, different each time.
    static uint64_t RandomNumber();
    /// The entries that have a value, in their order.
    static base::OrderedMap<std::string, std::optional<std::string>> CloneAndSanitize(
        const base::OrderedMap<std::string, std::optional<std::string>>& configs);

protected:
    std::shared_ptr<Match> match_;
};

}  // namespace battle
