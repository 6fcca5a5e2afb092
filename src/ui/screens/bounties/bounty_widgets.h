#pragma once

#include "engine/ui/picture.h"
#include "foundation/ui/smart_text.h"
#include "metagame/heroes/hero/hero.h"
#include "ui/components/assets/sprite_handlers.h"
#include "ui/components/items/item_list.h"
#include "ui/screens/bounties/bounty_rules.h"

namespace ui {

// What a bounty is, in a row of a list: its rewards, its name on the colour of its rarity, and its stars.
class BountyHeading final : public Widget {
public:
    Ref<Picture> namePlate;
    Ref<foundation::SmartText> bountyNameLabel;
    Ref<ItemList> rewardsList;
    std::vector<Ref<Node>> starsList;

    void Setup(const BountySlot& slot, int stars, UIContext& context);
};

// A seat for one hero.
class BountyHeroSlot final : public Widget {
public:
    Ref<ItemView> heroTile;
    Ref<Button> slotEmptyImage;
    Ref<Node> selectedMark;
    Event<> SlotClicked;

    // Without a hero it is empty.
    void Show(const metagame::HeroPtr& hero);
    void OnSlotPressed() { SlotClicked.Raise(); }
};

// A tier or a faction that a bounty asks for, and how many of it there are.
class BountyRequirementItem final : public Widget {
public:
    Ref<AssetSpriteHandler> requirementIcon;
    Ref<foundation::SmartText> requirementAmountText;
    Ref<Node> achievedIcon;

    void Show(const std::string& requirementType, int requirementAmount, const metagame::HeroList& heroes);
};

// The seats of a bounty and its requirements.
class BountyTeam final : public Widget {
public:
    Ref<Node> bountyHeroSlotsHolder, requirementsHolder;

    // The heroes in the order of the seats; null, or left out, for empty ones.
    void Show(const BountySlot& slot, const metagame::HeroList& seated);
    // Those beyond the bounty's are hidden.
    const std::vector<Ref<BountyHeroSlot>>& Seats() const { return seats_; }

private:
    std::vector<Ref<BountyHeroSlot>> seats_;
    std::vector<Ref<BountyRequirementItem>> requirements_;
};

// A level of the board, and the rarities that its bounties can have.
class BountyLevelCard final : public Widget {
public:
    Ref<foundation::SmartText> levelHeaderText;
    std::vector<Ref<Node>> rarities;

    // Levels count from 0, and are shown from 1.
    void Show(int level, const metagame::MetagameProvider& provider);
};

// The level that the player's bounties have earned, as far as the board has levels.
int GetBountyBoardLevel(const metagame::MetagameProvider& provider);

}  // namespace ui
