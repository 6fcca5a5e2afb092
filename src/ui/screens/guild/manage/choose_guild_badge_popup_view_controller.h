#pragma once

#include "metagame/framework/player/club_badge_info.h"
#include "ui/framework/view_controller.h"

namespace ui {

class BadgeEditor;

class ChooseGuildBadgePopupView final : public CanvasView {
public:
    Ref<BadgeEditor> editor;
    Ref<Button> confirmButton;
};

// Composes a guild's badge. It answers yes when the player has confirmed, and saves nothing.
class ChooseGuildBadgePopupViewController final : public ViewControllerOf<ChooseGuildBadgePopupView> {
public:
    ChooseGuildBadgePopupViewController(ChooseGuildBadgePopupView& view, UIContext& context);

    void Setup(const metagame::ClubBadgeInfo& badge);
    // Always without a pattern.
    metagame::ClubBadgeInfo Chosen() const;
};

}  // namespace ui
