#pragma once

#include <algorithm>
#include <string>
#include <vector>

namespace ui {

// The ids of the heroes who are to retire, in the order in which they were chosen.
class RetireSelection {
public:
    static constexpr std::size_t MaxSelected = 12, MinKept = 5;

    const std::vector<std::string>& Ids() const { return ids_; }

    // Takes those that aren't chosen yet, from the first on, as far as the limits allow. False when there was somebody
    // to take, but no room for anybody.
    bool Add(const std::vector<std::string>& candidates, std::size_t ownedHeroes) {
        const std::size_t before = ids_.size();
        for (const std::string& id : candidates) {
            if (std::ranges::count(ids_, id) > 0) continue;
            if (ids_.size() >= MaxSelected || ownedHeroes <= ids_.size() + MinKept) return ids_.size() > before;
            ids_.push_back(id);
        }
        return true;
    }

    template <class Predicate>
    void RemoveIf(Predicate leaves) {
        std::erase_if(ids_, leaves);
    }

    // For a club that has shrunk since they were chosen.
    void FitTo(std::size_t ownedHeroes) {
        ids_.resize(std::min(ids_.size(), std::max(ownedHeroes, MinKept) - MinKept));
    }

private:
    std::vector<std::string> ids_;
};

}  // namespace ui
