#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "foundation/localization/localization_manager.h"

namespace ui {

// The server's languages, in its order but for the one in use, which comes first. Those that the game doesn't ship are
// fetched at the next start, so they are only offered where there are pages to fetch them from.
inline std::vector<foundation::LocalizationLanguage> OfferedLanguages(const std::vector<std::string>& validIds,
                                                                      bool canFetch) {
    using foundation::LocalizationManager;
    std::vector<foundation::LocalizationLanguage> languages;
    for (const std::string& id : validIds) {
        if (canFetch ||
            LocalizationManager::FindLocalizationLanguageById(LocalizationManager::BuildTimeLanguages(), id))
            languages.push_back(foundation::LocalizationLanguage::FromId(id));
    }
    std::ranges::stable_partition(languages, [](const foundation::LocalizationLanguage& language) {
        return language.Id == LocalizationManager::SelectedLanguageId();
    });
    return languages;
}

}  // namespace ui
