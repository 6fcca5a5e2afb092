#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "metagame/framework/badges/badge_type.h"
#include "ui/framework/view.h"

namespace metagame {
class Hero;
}

namespace ui {

// Cards of heroes in three sections by tier. A section without heroes is left out.
class PortraitBoxView final : public PreloadedView {
public:
    using HeroPtr = std::shared_ptr<metagame::Hero>;

    Ref<Node> ascendedHeroesHolder, legendaryHeroesHolder, commonHeroesHolder;
    Event<HeroPtr> HeroPressed;
    Event<int> PageClicked;

    void Setup(const std::vector<HeroPtr>& heroes, const std::function<bool(const metagame::Hero&)>& shouldLockHero,
               const std::vector<metagame::BadgeType>& badgeTypes);
    // For the screen's page buttons, which count from 0. -1 is the page that the box begins with.
    void ClickPage(int page) { PageClicked.Raise(page); }
};

}  // namespace ui
