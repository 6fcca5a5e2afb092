#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "metagame/economy/items/iitem.h"

namespace metagame {

// How the interface shows an item: sprites (see UIAssets) and the keys of its texts.
std::string GetUIAssetKey(const IItem& item);
std::string GetTierBorderAssetKey(const IItem& item);
std::string GetTierBackgroundAssetKey(const IItem& item);
std::string GetForegroundAssetKey(const IItem& item);
// A sprite within a line of rich text.
std::string GetTextAssetTag(const IItem& item);
std::string GetNameLocalizationKey(const IItem& item);
std::string GetDescriptionLocalizationKey(const IItem& item);
std::string GetDisplayTypeLocalizationKey(const IItem& item);

// The first of that category and type; null when there is none.
std::shared_ptr<IItem> FindItem(const ListedItems& items, std::string_view category, std::string_view type);

// The list for display: currencies of one type are added up, pieces of gear of one type counted. Whatever grows is a
// copy, so that the items given stay as they are.
ListedItems GroupItems(const ListedItems& items);

}  // namespace metagame
