/*
 * Draws one step of a pack offer as a row of a list. Setup turns the step's sold, locked and paid
 * flags into a price, a button style and marks, and may run again on the same cell when the step
 * changes. PlaySoldOut and PlayUnlocking only animate, so Setup has to bring the cell to its new
 * state first.
 */
#include "ui/screens/store/packs/pack_offer_popup_cell.h"

#include <cmath>

#include "engine/motion/node_tweens.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "ui/components/buttons/price_button.h"
#include "ui/components/items/item_list.h"
#include "ui/framework/screen.h"
#include "ui/screens/store/packs/pack_steps.h"
#include "ui/screens/store/purchase/price.h"

namespace ui {

ELEMENT(PackOfferPopupCell, Widget, itemList, takeButton, discountText, card, arrowImage, discountContainer, openGround,
        soldMark, lockMark)

void PackOfferPopupCell::Setup(const PackStep& step, bool isFirst, UIContext& context,
                               std::function<void()> onClicked) {
    itemList->ShowPrizes(step.Rewards, context, step.IsSold);
    // A product that the server has yet to make doesn't know the text of its price.
    if (step.Product && step.Product->IsIap())
        takeButton->SetPriceText(context.Provider().StoreCache().GetPriceForSku(step.Product->Price.SKU));
    else if (step.Product)
        ShowPrice(*takeButton, *step.Product, context.Provider());
    else
        takeButton->SetPriceText(step.IsPaid ? "" : "price_free");
    // Locked is asked before paid, so a paid step that can't be taken yet looks disabled.
    takeButton->SetType(step.IsLocked ? ButtonType::Disabled
                        : step.IsPaid ? ButtonType::Primary
                                      : ButtonType::Secondary);
    takeButton->SetVisible(!step.IsSold);

    // Zero means no discount to show, which is also the answer for a sold step and for one without
    // a product.
    const float ratio = step.Product && !step.IsSold ? step.Product->DiscountRatio : 0;
    discountContainer->SetActive(ratio > 0);
    // The ratio is turned around: 0.4 gives 250% and 0.8 gives 125%. The test for more than 0 also
    // keeps the division from zero.
    if (ratio > 0) discountText->SetText(std::to_string(std::lround(100 / ratio)) + "%");
    arrowImage->SetActive(!isFirst);
    // Exactly one of the ground, the sold mark and the lock is on. Sold goes before locked, so a
    // step that is both shows just the sold mark.
    openGround->SetActive(!step.IsSold && !step.IsLocked);
    soldMark->SetActive(step.IsSold);
    lockMark->SetActive(step.IsLocked && !step.IsSold);
    // The cell may have served another step before, so it is recycled first and gets this step's
    // handler after that.
    Recycle();
    WhenClicked(*takeButton, std::move(onClicked));
}

void PackOfferPopupCell::PlaySoldOut() {
    soldMark->SetScale({2.2f, 2.2f, 1});
    ScaleTo(*soldMark, 1, 0.5f).Ease(Ease::OutBounce);
}

void PackOfferPopupCell::PlayUnlocking() {
    // It fills the list's width: anything wider would be cut off.
    card->SetScale({0.8f, 0.8f, 1});
    ScaleTo(*card, 1, 0.8f).Ease(Ease::OutBounce);
}

}  // namespace ui
