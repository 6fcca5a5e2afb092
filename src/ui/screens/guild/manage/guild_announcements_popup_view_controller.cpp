// A leader writes what stands at the top of the guild's page.

#include "metagame/social/guild/metagame_guild_cache.h"
#include "metagame/social/guild/metagame_guild_client.h"
#include "ui/components/input/smart_input_field.h"
#include "ui/framework/screen.h"
#include "ui/screens/guild/common/guild_components.h"

namespace ui {

class GuildAnnouncementsPopupView final : public CanvasView {
public:
    Ref<SmartInputField> announcementInput;
    Ref<Button> confirmButton;
};
ELEMENT(GuildAnnouncementsPopupView, CanvasView, announcementInput, confirmButton)

class GuildAnnouncementsPopupViewController final : public ViewControllerOf<GuildAnnouncementsPopupView> {
public:
    GuildAnnouncementsPopupViewController(GuildAnnouncementsPopupView& view, UIContext& context)
        : ViewControllerOf(view, context) {
        AddComponent<CheckHasGuildComponent>(context);
        // This can be null even though the check has been added: the check acts on focus or on a
        // change in the cache, and not before a frame has passed. The field then starts empty.
        const metagame::GuildPtr guild = Provider().GuildCache().Guild();
        // Takes the raw text and not Announcement(), which stands for a localized default when
        // nobody has written anything. Such a default must not appear as the player's own words.
        view.announcementInput->Setup({.Text = guild ? guild->RawAnnouncement() : "",
                                       .Placeholder = "enter_guild_details",
                                       .MaxCharactersMessage = "",
                                       .MaxCharacters = 200,
                                       .ShowClearButton = false});
        OnClick(view.confirmButton, &GuildAnnouncementsPopupViewController::OnConfirmClicked);
    }

private:
    // An empty text is sent like any other; AnnouncementText shows a localized text for a guild
    // whose announcement is empty. The tip and the closing wait for the request.
    Task<> OnConfirmClicked() {
        const Task<> saved =
            Call(Provider().GuildClient().EditGuildAnnouncement(view_->announcementInput->InputText()));
        co_await saved;
        Tips().ShowAlertMessageTip("successfully_modified");
        Close();
    }
};
SCREEN(GuildAnnouncementsPopupViewController, "GuildAnnouncementsPopupView")

}  // namespace ui
