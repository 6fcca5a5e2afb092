/*
 * Fills one shared Match step by step. The constructor gives it a chance seed, a new id and the
 * engine's hash, so these are there without a single With call; each With method then overwrites
 * one field and returns the builder for chaining. They can come in any order, and the last value
 * set for a field counts.
 */
#include "battle/simulation/match/match_builder.h"

#include <random>

#include "base/parse_number.h"
#include "battle/simulation/match/known_courses.h"

namespace battle {

namespace {

/// Random (version 4) and in the usual form, "xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx".
std::string NewGuid() {
    std::random_device random;
    std::string guid;
    for (int digit = 0; digit < 32; ++digit) {
        if (digit == 8 || digit == 12 || digit == 16 || digit == 20) guid += '-';
        // The low four bits of a fresh draw, one hexadecimal digit.
        unsigned value = random() & 15;
        if (digit == 12) value = 4;
        // Sets the top two bits to 10, which leaves 8, 9, a or b: a drawn 6 gives 8 | 2 = 10, so
        // 'a'.
        if (digit == 16) value = 8 | (value & 3);
        guid += "0123456789abcdef"[value];
    }
    return guid;
}

}  // namespace

MatchBuilder::MatchBuilder() : match_(std::make_shared<Match>()) {
    match_->Seed = RandomNumber();
    match_->MatchId = NewGuid();
    match_->EngineHash = EngineHash();
}

MatchBuilder& MatchBuilder::WithSeed(uint64_t seed) {
    match_->Seed = seed;
    return *this;
}

MatchBuilder& MatchBuilder::WithPlayerIds(std::string homePlayerId) {
    match_->HomePlayerId = std::move(homePlayerId);
    return *this;
}

MatchBuilder& MatchBuilder::WithPlayerInputEnabled(bool enabled) {
    match_->IsPlayerInputEnabled = enabled;
    return *this;
}

MatchBuilder& MatchBuilder::WithBuffsInputEnabled(bool enabled) {
    match_->IsBuffsInputEnabled = enabled;
    return *this;
}

MatchBuilder& MatchBuilder::WithContinuousWavesEnabled(bool enabled) {
    match_->IsContinuousWavesEnabled = enabled;
    return *this;
}

MatchBuilder& MatchBuilder::WithMatchType(MatchType type) {
    match_->MatchType = type;
    return *this;
}

MatchBuilder& MatchBuilder::WithMatchIndex(int index) {
    match_->MatchIndex = index;
    return *this;
}

uint64_t MatchBuilder::RandomNumber() {
    std::random_device random;
    // Both bounds are inclusive, so 999999 can come up.
    return std::uniform_int_distribution<uint64_t>(0, 999999)(random);
}

base::OrderedMap<std::string, std::optional<std::string>> MatchBuilder::CloneAndSanitize(
    const base::OrderedMap<std::string, std::optional<std::string>>& configs) {
    base::OrderedMap<std::string, std::optional<std::string>> result;
    for (const auto& [name, value] : configs) {
        // Blanks only decide whether an entry stays; a value that stays is copied with its blanks.
        if (value && !base::TrimBlanks(*value).empty()) result[name] = value;
    }
    return result;
}

}  // namespace battle
