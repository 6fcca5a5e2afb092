/*
 * Declares the parts of the training pitch screen: the leaders' places, the grid of slots and the
 * texts and buttons around them. The controller decides what each shows.
 */
#pragma once

#include <vector>

#include "foundation/ui/smart_text.h"
#include "metagame/heroes/hero/hero.h"
#include "ui/components/heroes/asset_hero_ui_handler.h"
#include "ui/components/input/list_sort_options.h"
#include "ui/components/items/item_view.h"
#include "ui/components/lists/list_row.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/components/wallet/simple_wallet_view.h"
#include "ui/framework/view.h"

namespace ui {

// One place on the pitch.
class TrainingPitchSlot final : public Widget, public ListRow {
public:
    // Show uses these values as indices into its list of buttons, so a new or moved state has to
    // be matched there.
    enum class State { Empty, Locked, CanUnlock, Hero };

    Ref<Button> emptyState, lockedState, canUnlockState;
    Ref<ItemView> heroButton;

    // Gives the button that is seen.
    Button& Show(State state, const metagame::HeroPtr& hero);
};

// One of the heroes who set the level.
class TrainingPitchLeader final : public Widget {
public:
    Ref<Button> button;
    Ref<AssetHeroDetailsUIHandler> hero3d;
    Ref<foundation::SmartText> heroLevelText;
    Ref<Node> aura;

    // The last place gets the aura and the colour for resonated levels.
    void Setup(const metagame::Hero& hero, bool isLast);
};

class TrainingPitchView final : public CanvasView {
public:
    std::vector<Ref<TrainingPitchLeader>> heroViews;
    Ref<Node> heroesArea;
    Ref<foundation::SmartText> capacityText, levelText;
    Ref<ScrollerGrid> slots;
    Ref<SimpleWalletView> simpleWalletView;
    Ref<Button> infoButton;
    Ref<ListSortOptionsItem> tierSortButton, factionSortButton;

    // Expects the heroes in ranked order. The number of places comes from heroViews, and those
    // without a hero are hidden.
    void SetTopFiveLevelHeroes(const metagame::HeroList& heroes);
};

}  // namespace ui
