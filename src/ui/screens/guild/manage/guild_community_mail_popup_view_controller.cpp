// A leader writes a letter to every member.

#include "engine/core/utf8.h"
#include "metagame/social/guild/metagame_guild_client.h"
#include "ui/components/input/smart_input_field.h"
#include "ui/framework/screen.h"
#include "ui/screens/guild/common/guild_components.h"

namespace ui {

namespace {

// Empty when the text will do.
std::string FindFaultOfLength(const std::string& text, const char* whenBlank, const char* whenShort) {
    // Characters are counted, not bytes: "né" takes three bytes in UTF-8 but has two characters,
    // so it is too short. Exactly three characters pass. An empty text is caught first and gets a
    // message of its own.
    constexpr std::size_t Shortest = 3;
    if (text.empty()) return foundation::Localize(whenBlank);
    return CharacterCount(text) < Shortest ? foundation::Localize(whenShort, Shortest) : "";
}

}  // namespace

class GuildCommunityMailPopupView final : public CanvasView {
public:
    Ref<SmartInputField> titleInput, messageInput;
    Ref<Button> confirmButton;
};
ELEMENT(GuildCommunityMailPopupView, CanvasView, titleInput, messageInput, confirmButton)

class GuildCommunityMailPopupViewController final : public ViewControllerOf<GuildCommunityMailPopupView> {
public:
    GuildCommunityMailPopupViewController(GuildCommunityMailPopupView& view, UIContext& context)
        : ViewControllerOf(view, context) {
        AddComponent<CheckHasGuildComponent>(context);
        // The title starts out filled with the localized default, so a player can write just the
        // message and send it.
        view.titleInput->Setup({.Text = foundation::Localize("guild_community_mail"),
                                .Placeholder = "guild_community_mail",
                                .MaxCharactersMessage = "maximum_of_n_characters",
                                .MaxCharacters = 20,
                                .EnableSpecialCharacters = false,
                                .ShowClearButton = false});
        view.messageInput->Setup({.Placeholder = "type_message_here",
                                  .MaxCharactersMessage = "maximum_of_n_characters",
                                  .MaxCharacters = 200,
                                  .ShowClearButton = false});
        OnClick(view.confirmButton, &GuildCommunityMailPopupViewController::OnConfirmClicked);
    }

private:
    Task<> OnConfirmClicked() {
        // Not const, because an untouched default is replaced by its key before sending. A title
        // changed by even one character goes out as typed.
        std::string title = view_->titleInput->InputText();
        const std::string message = view_->messageInput->InputText();
        std::string fault = FindFaultOfLength(title, "subject_cannot_be_blank", "subject_min_characters_is_x");
        // The message is checked only when the title has passed, so the player is told of one
        // fault at a time, the title's first.
        if (fault.empty()) fault = FindFaultOfLength(message, "body_cannot_be_blank", "body_min_characters_is_x");
        // Nothing has been sent at this point, and the popup stays open with both texts for the
        // player to correct.
        if (!fault.empty()) co_return Tips().ShowAlertMessageTip(fault);
        // Everybody reads the title that was offered in their own language.
        if (title == foundation::Localize("guild_community_mail")) title = "guild_community_mail";
        const Task<> sent =
            Call(Provider().GuildClient().SendGuildCommunityMail(title, message, DismissCancellationToken()));
        // Awaited first, so that the tip doesn't speak of success and the popup doesn't close
        // while the letter is still on its way.
        co_await sent;
        Tips().ShowAlertMessageTip("message_sent_successfully");
        Close();
    }
};
SCREEN(GuildCommunityMailPopupViewController, "GuildCommunityMailPopupView")

}  // namespace ui
