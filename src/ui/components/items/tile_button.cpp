/*
 * Keeps up the parts that tiles have in common: pictures, faction, listeners and the optional
 * marks. The marks go through ShowMark, which creates each one under `marks` on first use and
 * afterwards only switches it on or off. The setters are independent of each other, except that
 * selected and locked push each other out.
 */
#include "ui/components/items/tile_button.h"

#include "engine/views/element.h"
#include "ui/components/badges/notification_badge.h"

namespace ui {

void TileButton::ShowText(Ref<Node>& mark, std::string_view viewName, std::string_view content) {
    if (Node* shown = ShowMark(*marks, mark, viewName, !content.empty()))
        shown->GetInChildren<Label>(true)->SetText(content);
}

void TileButton::ShowPips(int count) {
    Node* row = ShowMark(*marks, pips_, "TileStars", count > 0);
    // With a count of 3, children 0 to 2 are lit and the others are off. A count above the number
    // of children lights them all; zero or less hides the row.
    for (std::size_t i = 0; row && i < row->ChildCount(); ++i) row->Child(i).SetActive(static_cast<int>(i) < count);
}

void TileButton::ShowFaction(std::string_view factionAssetKey, Color rim) {
    factionBg->SetVisible(!factionAssetKey.empty());
    factionBg->SetColor(rim);
    factionImage->SetSprite(factionAssetKey);
}

void TileButton::SetSelected(bool isSelected) {
    ShowMark(*marks, selected_, "TileSelected", isSelected);
    // This can't go round in circles, since SetLocked calls back only when it is given true.
    // Deselecting doesn't bring back an earlier lock.
    if (isSelected) SetLocked(false);
}

void TileButton::SetLocked(bool isLocked) {
    ShowMark(*marks, locked_, "TileLocked", isLocked);
    if (isLocked) SetSelected(false);
}

void TileButton::SetGrayscale(bool isGrayscale) {
    const MaterialRef material = isGrayscale ? Material::Named("greyscale") : nullptr;
    for (const auto* image : {&bgImage, &itemImage, &heroImage, &foregroundImage, &borderImage, &factionImage}) {
        (*image)->Image().SetMaterial(material);
    }
    factionBg->SetMaterial(material);
}

void TileButton::SetNotificationBadge(metagame::BadgeType badgeType, std::string key) {
    if (Node* shown = ShowMark(*marks, badge_, "TileBadge", badgeType != metagame::BadgeType::None)) {
        shown->GetInChildren<NotificationBadge>(true)->SetNotificationBadgeType(badgeType, std::move(key));
    }
}

void TileButton::SetInteractable(bool interactable) {
    BasicButton::SetInteractable(interactable);
    // The base class handles the button's state; this handles whether the tile's own graphic
    // catches touches.
    if (auto* area = Owner().Get<Graphic>()) area->SetTouchable(interactable);
}

void TileButton::OnCreated() {
    BasicButton::OnCreated();
    // Brings the graphic in line with the state that the button starts in.
    SetInteractable(IsInteractable());
}

void TileButton::Listen(std::function<void()> click, std::function<void(BasicButtonHoldState)> hold) {
    // An empty function drops the earlier listener, so a reused tile doesn't call its former
    // owner.
    click_ = click ? OnClick().Subscribe(std::move(click)) : Subscription();
    hold_ = hold ? OnHold().Subscribe(std::move(hold)) : Subscription();
}

ELEMENT(TileButton, BasicButton, bgImage, itemImage, heroImage, foregroundImage, borderImage, factionImage, factionBg,
        amountText, marks)

}  // namespace ui
