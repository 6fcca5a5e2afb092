#pragma once

#include <vector>

#include "engine/ui/picture.h"
#include "foundation/ui/smart_text.h"
#include "ui/components/items/item_view.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/summon/stargazing/stargazing_prizes.h"

namespace ui {

class AssetHeroDetailsUIHandler;
class ProgressBarView;

class StargazingOddsPopupCell final : public Widget {
public:
    Ref<Picture> ground;
    Ref<ProgressBarView> share;
    Ref<ItemView> itemView;
    Ref<foundation::SmartText> itemNameText, itemProbabilityText;
};

class StargazingOddsPopupView final : public CanvasView {
public:
    Ref<ScrollerGrid> scroller;
    Ref<AssetHeroDetailsUIHandler> wishedHero;
    Ref<foundation::SmartText> promiseText;
};

// Each prize of stargazing with its chance.
class StargazingOddsPopupViewController final : public ViewControllerOf<StargazingOddsPopupView> {
public:
    using ViewControllerOf::ViewControllerOf;

    // After so many summons without the hero, the next one brings it.
    void Setup(std::vector<StargazingPrize> prizes, int heroAfter);
};

}  // namespace ui
