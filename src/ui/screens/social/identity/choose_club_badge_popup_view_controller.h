#pragma once

#include "ui/framework/view_controller.h"

namespace ui {

class BadgeEditor;

class ChooseClubBadgePopupView final : public CanvasView {
public:
    Ref<BadgeEditor> editor;
    Ref<Button> confirmButton;
};

// Makes or changes the club's badge, and saves it. It needs no set-up, and answers yes when the player has confirmed.
class ChooseClubBadgePopupViewController final : public ViewControllerOf<ChooseClubBadgePopupView> {
public:
    ChooseClubBadgePopupViewController(ChooseClubBadgePopupView& view, UIContext& context);

private:
    void Confirm();
};

}  // namespace ui
