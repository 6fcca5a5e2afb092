/*
 * Maps match types to the keys their decks are saved under, and hands the places of used-up heroes
 * to the one that rose. Both lookups read the same table, so a new match type needs a row there.
 * TakeOverPlaces works through pointers: it writes straight into the ids that the caller's places
 * point at.
 */
#include "metagame/heroes/deck/deck.h"

#include <algorithm>
#include <stdexcept>

namespace metagame {

namespace {

using battle::MatchType;

// Keys may repeat, since modes share decks. Of two rows with the same match type only the first
// would be found.
constexpr std::pair<MatchType, std::string_view> DeckKeys[] = {
    {MatchType::Campaign, "campaign"},
    {MatchType::Friendly, "campaign"},
    {MatchType::Shooter, "campaign"},
    {MatchType::WorldTower, "worldTower"},
    {MatchType::Sandbox, "sandbox"},
    {MatchType::Gauntlet, "gauntlet"},
    {MatchType::PvpArena, "pvparena"},
    {MatchType::Guild, "guild"},
    {MatchType::PvpLegends, "pvplegends"},
    {MatchType::FactionTowerNature, "factionTowerNature"},
    {MatchType::FactionTowerFire, "factionTowerFire"},
    {MatchType::FactionTowerIce, "factionTowerIce"},
    {MatchType::FactionTowerElectro, "factionTowerElectro"},
    {MatchType::FactionTowerLight, "factionTowerLight"},
    {MatchType::FactionTowerDark, "factionTowerDark"},
};

}  // namespace

std::string_view GetDeckKey(MatchType matchType) {
    const auto* key = std::ranges::find(DeckKeys, matchType, &std::pair<MatchType, std::string_view>::first);
    if (key == std::end(DeckKeys)) throw std::invalid_argument("Invalid Match Type");
    return key->second;
}

bool IsDeckKey(std::string_view key) {
    return std::ranges::find(DeckKeys, key, &std::pair<MatchType, std::string_view>::second) != std::end(DeckKeys);
}

void TakeOverPlaces(std::vector<DeckPlace> places, const Hero& risen, const std::vector<std::string>& usedUp,
                    const HeroList& heroes) {
    const auto isUsedUp = [&](const std::string& heroId) { return std::ranges::find(usedUp, heroId) != usedUp.end(); };
    // A copy has the HeroKey of the risen hero. One that is itself used up doesn't count, as it
    // leaves its place too.
    const auto isCopy = [&](const std::string& heroId) {
        const auto hero = std::ranges::find(heroes, heroId, &Hero::Id);
        return hero != heroes.end() && (*hero)->HeroKey() == risen.HeroKey() && !isUsedUp(heroId);
    };
    // The game and its server may hold the teams in different orders.
    std::ranges::stable_sort(places, {}, &DeckPlace::DeckId);
    for (const DeckPlace& place : places) {
        if (!isUsedUp(*place.HeroId)) continue;
        // Looked up afresh for each place, because earlier turns have written to the same ids.
        // With B and C used up for A, a team of B, C becomes A, nobody.
        const bool isThere = std::ranges::any_of(places, [&](const DeckPlace& other) {
            return other.DeckKey == place.DeckKey && (*other.HeroId == risen.Id() || isCopy(*other.HeroId));
        });
        *place.HeroId = isThere ? std::string(EmptyId) : risen.Id();
    }
}

}  // namespace metagame
