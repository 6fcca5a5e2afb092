/*
 * Builds the three fixed lists of badge parts and converts between a part's id, its place in the
 * list and its sprite key. Each list is made on the first call and then shared by reference. Ids
 * and places needn't agree: symbols count their ids from 1 but their places from 0, so callers
 * must go through the conversions.
 */
#include "metagame/framework/constants/club_badge_parts.h"

#include <algorithm>
#include <iterator>
#include <stdexcept>

#include "engine/core/random.h"

namespace metagame {

namespace {

std::vector<ClubBadgeParts::Part> Numbered(std::int32_t first, std::int32_t last, std::int32_t firstNumber,
                                           const std::string& name, const std::string& ending) {
    std::vector<ClubBadgeParts::Part> parts;
    for (std::int32_t id = first; id <= last; ++id) {
        // The sprite's number runs apart from the id: for the symbols, id 1 gets badgeSymbol0 and
        // id 33 gets badgeSymbol32.
        parts.push_back({id, name + std::to_string(firstNumber + id - first) + ending});
    }
    return parts;
}

// By the symbols' numbers, from 1.
constexpr std::string_view SymbolHeroes[] = {
    "hero_ele_strike",      "hero_ice_orb",        "hero_fir_flamesphere", "hero_nat_log",
    "hero_nat_tornado",     "hero_fir_meteorite",  "hero_nat_missile",     "hero_ice_frostnova",
    "hero_ice_icicle",      "hero_ele_chainer",    "hero_fir_focuslaser",  "hero_nat_hurricane",
    "hero_nat_apprentice",  "hero_nat_archer",     "hero_ele_bolt",        "hero_nat_dryad",
    "hero_ice_frostbrow",   "hero_fir_grenade",    "hero_ele_elektrowhip", "hero_ele_trapper",
    "hero_fir_flameshield", "hero_ice_cursedtomb", "hero_lig_aurasword",   "hero_ele_owlhunter",
    "hero_nat_spinevines",  "hero_ice_frostwings", "hero_fir_sou",         "hero_ice_merman",
    "hero_nat_fairy",       "hero_dar_dorian",     "hero_ele_bard",        "hero_fir_draco",
};

}  // namespace

const std::string& ClubBadgeParts::GetAssetKey(std::int32_t id) const {
    const std::int32_t index = GetIndexFromId(id);
    // The fallback to the first part needs a list that isn't empty, as does the clamp in
    // GetIdFromIndex.
    return parts_[index < 0 ? 0 : static_cast<std::size_t>(index)].AssetKey;
}

std::int32_t ClubBadgeParts::GetIdFromIndex(std::int32_t index) const {
    return parts_[static_cast<std::size_t>(std::clamp(index, 0, static_cast<std::int32_t>(parts_.size()) - 1))].Id;
}

std::int32_t ClubBadgeParts::GetIndexFromId(std::int32_t id) const {
    const auto part = std::ranges::find(parts_, id, &Part::Id);
    return part == parts_.end() ? -1 : static_cast<std::int32_t>(part - parts_.begin());
}

std::int32_t ClubBadgeParts::GetIdFromAssetKey(std::string_view assetKey) const {
    const auto part = std::ranges::find(parts_, assetKey, &Part::AssetKey);
    if (part != parts_.end()) return part->Id;
    throw std::invalid_argument("There is no symbol id for asset key " + std::string(assetKey));
}

std::int32_t ClubBadgeParts::GetRandomId() const {
    // Draws a place rather than an id, because ids needn't start at 0; GetIdFromIndex keeps the
    // result within the list.
    return GetIdFromIndex(engine::Chance().Whole(0, static_cast<std::int32_t>(parts_.size())));
}

const ClubBadgeParts& ClubBadgeShapes() {
    static const ClubBadgeParts shapes(Numbered(0, 3, 0, "badgeShape", ".sdf"));
    return shapes;
}

const ClubBadgeParts& ClubBadgePatterns() {
    static const ClubBadgeParts patterns = [] {
        auto parts = Numbered(0, 9, 0, "badgePattern", ".sdf");
        // The part keeps its id 0 and its place, so the numbering of the others doesn't shift.
        parts.front().AssetKey.clear();  // no pattern
        return ClubBadgeParts(std::move(parts));
    }();
    return patterns;
}

const ClubBadgeParts& ClubBadgeSymbols() {
    static const ClubBadgeParts symbols(Numbered(1, 33, 0, "badgeSymbol", ""));
    return symbols;
}

std::optional<std::string_view> GetHeroKeyForSymbolKey(std::string_view symbolKey) {
    const auto& symbols = ClubBadgeSymbols().All();
    const auto symbol = std::ranges::find(symbols, symbolKey, &ClubBadgeParts::Part::AssetKey);
    const auto number = symbol - symbols.begin();
    // The first symbol has no hero, so the table is one shorter than the list: badgeSymbol1 takes
    // entry 0, badgeSymbol32 entry 31. A symbol added without a hero here would read past the
    // table's end.
    if (symbol == symbols.end() || number == 0) return std::nullopt;
    return SymbolHeroes[number - 1];
}

}  // namespace metagame
