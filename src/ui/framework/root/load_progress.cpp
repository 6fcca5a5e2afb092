/*
 * Averages the progress of several named loads, each with the same weight.
 */
#include "ui/framework/root/load_progress.h"

#include <stdexcept>

namespace ui {

LoadProgressMap::LoadProgressMap(const std::vector<std::shared_ptr<ILoadProgress>>& loads) {
    for (const auto& load : loads) AddLoadProgress(load);
    // A repeated name replaces the earlier entry, so two loads called "a" leave a size of 1
    // against 2.
    if (loadings_.size() != loads.size()) throw std::invalid_argument("Two loads have the same name.");
}

void LoadProgressMap::AddLoadProgress(std::shared_ptr<ILoadProgress> load) {
    const std::string name = load->LoadName();
    loadings_[name] = std::move(load);
}

float LoadProgressMap::LoadProgress() const {
    // Avoids dividing by zero.
    if (loadings_.empty()) return 0;
    float sum = 0;
    for (const auto& [name, load] : loadings_) sum += load->LoadProgress();
    return sum / static_cast<float>(loadings_.size());
}

}  // namespace ui
