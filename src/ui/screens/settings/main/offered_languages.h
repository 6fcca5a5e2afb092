#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "foundation/localization/localization_manager.h"

namespace ui {

// The server's languages, in its order but for the one in use, which comes first. Those that the game doesn't ship are
// fetched at the next start.
inline std::vector<foundation::LocalizationLanguage> OfferedLanguages(const std::vector<std::string>& validIds) {
    std::vector<foundation::LocalizationLanguage> languages;
    for (const std::string& id : validIds) languages.push_back(foundation::LocalizationLanguage::FromId(id));
    std::ranges::stable_partition(languages, [](const foundation::LocalizationLanguage& language) {
        return language.Id == foundation::LocalizationManager::SelectedLanguageId();
    });
    return languages;
}

}  // namespace ui
