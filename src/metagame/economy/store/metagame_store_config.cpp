/*
 * Looks up entries of the store configuration by key with a linear search and returns pointers
 * into the configuration's own vectors. Nothing is copied, so such a pointer holds only as long as
 * that vector is neither changed nor destroyed, and it is null for an unknown key.
 */
#include "metagame/economy/store/metagame_store_config.h"

#include <algorithm>

#include "metagame/framework/config/configuration.h"

namespace metagame {

namespace {

// The member pointer says which string is the key, so one search serves lists of different types.
// Where a key occurs twice, the first entry wins.
template <class T>
const T* Find(const std::vector<T>& list, std::string_view key, std::string T::*name) {
    const auto entry = std::ranges::find(list, key, name);
    return entry == list.end() ? nullptr : &*entry;
}

}  // namespace

const MetagameStoreConfig::StoreConsumeItemOptionConfig* MetagameStoreConfig::StoreConsumeItemConfig::GetOption(
    std::string_view optionKey) const {
    return Find(Options, optionKey, &StoreConsumeItemOptionConfig::OptionKey);
}

const MetagameStoreConfig::StoreOfferConfig* MetagameStoreConfig::GetOfferConfig(std::string_view offerId) const {
    return Find(Offers, offerId, &StoreOfferConfig::Id);
}

const MetagameStoreConfig::MonthlyCardConfig* MetagameStoreConfig::GetMonthlyCardConfig(
    std::string_view cardKey) const {
    return Find(MonthlyCards, cardKey, &MonthlyCardConfig::MonthlyCardKey);
}

const MetagameStoreConfig::StoreConsumeItemConfig* MetagameStoreConfig::GetConsumeItemConfig(
    std::string_view itemType) const {
    return Find(ConsumeItemConfigs, itemType, &StoreConsumeItemConfig::ItemKey);
}

std::optional<std::int32_t> MetagameStoreConfig::GetSectionNextProgressionCampaignStageId(
    std::string_view sectionId, std::int32_t campaignStageId) const {
    const auto* stages = StoreSectionProgression.Find(std::string(sectionId));
    if (!stages) return std::nullopt;
    // Takes the first match in list order, so the stages must be ascending for it to be the
    // nearest. With 5, 10, 20, stage 7 gives 10, stage 10 gives 10 itself, and 21 gives nothing.
    const auto next = std::ranges::find_if(*stages, [=](std::int32_t stage) { return stage >= campaignStageId; });
    return next == stages->end() ? std::nullopt : std::optional(*next);
}

}  // namespace metagame

template struct metagame::Configuration<metagame::MetagameStoreConfig>;
