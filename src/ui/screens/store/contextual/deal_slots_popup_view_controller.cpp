/*
 * Leads the player through the slots of a deal until each has an option. ShowSlot draws the popup
 * from the selection, and it runs again after a tap on a slot or an option. The confirm button
 * also leads there while something is open, and otherwise answers yes. Setup has to come before
 * any of this, since slots and choices are read by index without a check.
 */
#include "ui/screens/store/contextual/deal_slots_popup_view_controller.h"

#include "metagame/economy/items/items.h"
#include "metagame/economy/rewards/reward_enricher.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/components/items/item_list.h"
#include "ui/framework/screen.h"
#include "ui/screens/store/contextual/deal_slot_button.h"

namespace ui {

ELEMENT(DealSlotsPopupView, CanvasView, slotsButtons, options, itemName, itemDescription, confirmButton)
SCREEN(DealSlotsPopupViewController, "DealSlotsPopupView")

DealSlotsPopupViewController::DealSlotsPopupViewController(DealSlotsPopupView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    // Buttons and slots are matched by position: button 2 opens slot 2 of the deal.
    for (std::size_t slot = 0; slot < view.slotsButtons.size(); ++slot)
        OnClick(view.slotsButtons[slot], [this, slot] { ShowSlot(slot); });
    OnClick(view_->confirmButton, &DealSlotsPopupViewController::OnConfirmClicked);
}

void DealSlotsPopupViewController::Setup(std::vector<metagame::ContextualDealMetadata::Slot> slots,
                                         DealSelection selection, int activeSlot) {
    // The selection needs one entry for each slot, and activeSlot has to be a real index: -1 would
    // turn into a huge one in the cast.
    slots_ = std::move(slots);
    selection_ = std::move(selection);
    ShowSlot(static_cast<std::size_t>(activeSlot));
}

std::shared_ptr<metagame::IItem> DealSlotsPopupViewController::GetChoice(std::size_t slot) const {
    const std::int32_t option = selection_.Slots[slot];
    // Open is -1 and must not reach the index below.
    if (option == DealSelection::Open) return nullptr;
    return metagame::RewardEnricher(Provider()).ToItem(slots_[slot][static_cast<std::size_t>(option)]);
}

void DealSlotsPopupViewController::ShowSlot(std::size_t slot) {
    currentSlot_ = slot;
    for (std::size_t i = 0; i < view_->slotsButtons.size(); ++i) {
        DealSlotButton& button = *view_->slotsButtons[i];
        // The range test comes first, as the view may have more buttons than the deal has slots.
        button.SetVisible(i < slots_.size() && slots_[i].size() > 1);
        if (const auto chosen = i < slots_.size() ? GetChoice(i) : nullptr)
            button.SetStateToGear(chosen, false);
        else
            button.SetStateToAdd();
        // The present slot stands out.
        button.Owner().SetScale(i == slot ? Vec3{1.12f, 1.12f, 1} : Vec3{0.82f, 0.82f, 1});
    }

    // Options that can't be had now are left out, so a tile's place is not its option's number.
    metagame::ListedItems items;
    // Maps a tile to its option: if the second of three options is left out, tiles 0 and 1 stand
    // for options 0 and 2.
    std::vector<std::int32_t> options;
    for (std::size_t option = 0; option < slots_[slot].size(); ++option) {
        const metagame::ListedItems shown = metagame::RewardEnricher(Provider()).ToItems({slots_[slot][option]});
        if (shown.empty()) continue;
        items.push_back(shown[0]);
        options.push_back(static_cast<std::int32_t>(option));
    }
    view_->options->Show(items, Tips());
    for (std::size_t i = 0; i < items.size(); ++i) {
        view_->options->EditItemView(static_cast<int>(i), [&](ItemView& tile) {
            const bool isChosen = options[i] == selection_.Slots[slot];
            // The option's number is copied into the handler, because the list it comes from is
            // gone when the tap comes.
            tile.Setup(items[i], Guard([this, option = options[i]] { SelectOption(option); }), {},
                       ItemViewConfig::HideNewIcon | (isChosen ? ItemViewConfig::IsSelected : ItemViewConfig::None));
        });
    }

    const auto choice = GetChoice(slot);
    view_->itemName->SetKey(choice ? metagame::GetNameLocalizationKey(*choice) : "");
    view_->itemDescription->SetKey(choice ? metagame::GetDescriptionLocalizationKey(*choice) : "deal_slots_select");
    // Depends on all slots, not just the one shown: choices of 0, -1 and 2 still give the label
    // for going on.
    view_->confirmButton->SetKey(selection_.IsComplete() ? "btn_confirm" : "btn_next");
    view_->confirmButton->SetType(selection_.IsComplete() ? ButtonType::Primary : ButtonType::Secondary);
}

void DealSlotsPopupViewController::SelectOption(std::int32_t option) {
    // ShowSlot has set currentSlot_ before it filled the tiles, so the option belongs to that
    // slot.
    selection_.Slots[currentSlot_] = option;
    ShowSlot(currentSlot_);
}

void DealSlotsPopupViewController::OnConfirmClicked() {
    if (selection_.IsComplete()) return Answer(true);
    // Something is open here, so the index can't be -1. Choices of 0, -1 and -1 lead to slot 1.
    ShowSlot(static_cast<std::size_t>(selection_.FirstOpenSlot()));
}

}  // namespace ui
