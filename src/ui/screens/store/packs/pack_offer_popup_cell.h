/*
 * Declares the list row for one step of a pack offer, which Setup fills and gives its click
 * handler, and whose two Play methods animate the sold mark and the card.
 */
#pragma once

#include "foundation/ui/smart_text.h"
#include "ui/components/lists/list_row.h"
#include "ui/framework/forward.h"

namespace ui {

class ItemList;
class PriceButton;
struct PackStep;

class PackOfferPopupCell final : public Widget, public ListRow {
public:
    Ref<ItemList> itemList;
    Ref<PriceButton> takeButton;
    Ref<foundation::SmartText> discountText;
    Ref<Node> card, arrowImage, discountContainer, openGround, soldMark, lockMark;

    void Setup(const PackStep& step, bool isFirst, UIContext& context, std::function<void()> onClicked);
    void PlaySoldOut();
    void PlayUnlocking();
};

}  // namespace ui
