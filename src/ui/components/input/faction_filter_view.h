#pragma once

#include <functional>
#include <memory>
#include <set>
#include <span>
#include <string>
#include <vector>

#include "engine/motion/tween.h"
#include "ui/components/buttons/filter_button.h"
#include "ui/components/input/click_interceptor.h"

namespace metagame {
class HeroFilterByFactionTypeClass;
}

namespace ui {

class ITipShower;

// The bar below a list of heroes that filters it by faction and, unfolded, by type and class.
class FactionFilterView final : public Widget {
public:
    FactionFilterView();

    Ref<RectTransform> content;
    Ref<Node> toggleArrow, moreRows, factionGlow, typeGlow, roleGlow;
    Ref<ClickInterceptor> clickInterceptor;
    std::vector<Ref<FilterButton>> factionButtons, typeButtons, classButtons;
    float closedHeight = 0, openedHeight = 0;

    // Everything on "all". The tips say why a locked faction can't be chosen.
    void Setup(ITipShower* tipShower = nullptr);
    const std::shared_ptr<metagame::HeroFilterByFactionTypeClass>& HeroFilter() const { return heroFilter_; }
    // As the player would.
    void SelectFaction(std::string_view factionName);
    void SetLockedFactions(const std::vector<std::string>& factionNames);

    void OnToggleButtonClicked();

private:
    using Choose = std::function<bool(const std::string& key, bool notify)>;
    static void SetupRow(const std::vector<Ref<FilterButton>>& buttons, std::span<const std::string_view> keys,
                         std::string (*iconOf)(std::string_view), Node& glow, const Choose& choose);

    std::shared_ptr<metagame::HeroFilterByFactionTypeClass> heroFilter_;
    std::set<std::string> lockedFactionNames_;
    bool opened_ = false;
    OwnedTween toggleAnim_;
    Subscription touchedOutside_;
};

}  // namespace ui
