#pragma once

#include <cstdint>
#include <string>

#include "ui/components/club/club_badge.h"
#include "ui/components/input/smart_input_field.h"
#include "ui/framework/view.h"
#include "ui/framework/view_controller_component.h"

namespace ui {

// A popup in which a guild gets its name and its badge.
class GuildIdentityView : public CanvasView {
public:
    Ref<ClubBadge> badge;
    Ref<SmartInputField> nameInput;
    Ref<Button> changeBadgeButton, confirmButton;
};

// Works the name and the badge of such a popup.
class GuildIdentityForm final : public ViewControllerComponent {
public:
    GuildIdentityForm(UIContext& context, GuildIdentityView& view);

    void Setup(std::string name, const metagame::ClubBadgeInfo& badge);
    bool IsValid() const { return view_->nameInput->IsInputValid(); }
    std::string GuildName() const { return view_->nameInput->InputText(); }
    std::uint64_t BadgeMask() const { return guildBadgeInfo_.ToMask(); }

private:
    Task<> OnChangeBadgeClicked();

    Ref<GuildIdentityView> view_;
    metagame::ClubBadgeInfo guildBadgeInfo_;
};

}  // namespace ui
