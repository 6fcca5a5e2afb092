/*
 * Finds the pack that a dotted season kind points to. The second part of the kind picks the list
 * of packs, and the third part, or for money spent the second itself, is the id looked up there.
 * What doesn't fit throws, so a caller gets a reference into this configuration or an exception.
 */
#include "metagame/economy/store/metagame_pack_offer_config.h"

#include <algorithm>
#include <stdexcept>

#include "metagame/framework/config/configuration.h"

namespace metagame {

namespace {

constexpr std::string_view DolarSpendKey = "dolar-spend";

// Empty parts are kept: "a..b" gives three, and an empty kind gives one. The views point into the
// caller's text, which has to outlive them.
std::vector<std::string_view> SplitKind(std::string_view kind) {
    std::vector<std::string_view> parts;
    for (std::size_t end = kind.find('.'); end != std::string_view::npos; end = kind.find('.')) {
        parts.push_back(kind.substr(0, end));
        kind.remove_prefix(end + 1);
    }
    parts.push_back(kind);
    return parts;
}

[[noreturn]] void Refuse(const char* reason, std::string_view what) {
    throw std::invalid_argument(reason + std::string(what));
}

}  // namespace

const MetagamePackOfferConfig::PackItemConfig& MetagamePackOfferConfig::PackConfig::GetPackItem(
    std::string_view packId) const {
    const auto pack = std::ranges::find(Packs, packId, &PackItemConfig::Id);
    if (pack == Packs.end()) Refuse("There is no pack with id: ", packId);
    return *pack;
}

std::string MetagamePackOfferConfig::GetCategory(std::string_view seasonKind) {
    const auto parts = SplitKind(seasonKind);
    const std::string_view category = parts.size() < 2 ? std::string_view() : parts[1];
    // Compared by prefix, so "dolar-spend-5" falls into the category "dolar-spend" too.
    if (category.starts_with(DolarSpendKey)) return std::string(DolarSpendKey);
    if (category != "campaign" && category != "tower") {
        Refuse("There is no pack offer category for season kind ", seasonKind);
    }
    return std::string(category);
}

const MetagamePackOfferConfig::PackItemConfig& MetagamePackOfferConfig::GetPackItemFromSeasonKind(
    std::string_view seasonKind) const {
    const auto parts = SplitKind(seasonKind);
    // A fourth part is accepted but not read.
    if (parts.size() < 3 || parts.size() > 4) Refuse("Invalid seasonKind for pack offer", {});
    // Packs for money spent have a category each.
    if (parts[1].starts_with(DolarSpendKey)) return DolarSpend.GetPackItem(parts[1]);
    return (GetCategory(seasonKind) == "tower" ? Tower : Campaign).GetPackItem(parts[2]);
}

}  // namespace metagame

template struct metagame::Configuration<metagame::MetagamePackOfferConfig>;
