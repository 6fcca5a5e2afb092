/*
 * Declares the card of a guild and the controller behind it. One of the two Setup calls must come
 * before the screen is presented, because presenting runs UpdateView, which closes the screen if
 * it has no guild. The view only draws what it is handed; the controller keeps the guild, its
 * members and the callbacks.
 */
#pragma once

#include <functional>
#include <optional>

#include "engine/ui/canvas.h"
#include "metagame/social/guild/metagame_guild_client.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/components/display/state_view.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/guild/common/guild_header.h"
#include "ui/screens/guild/common/guild_members_scroll.h"

namespace ui {

class GuildPopupView final : public CanvasView {
public:
    Ref<ClubBadge> bannerBadge;
    Ref<GuildHeader> header;
    Ref<Label> nameText, requirementPlayerLevelText, requirementLanguageText, requirementTypeText;
    Ref<ScrollerGrid> membersScroll;
    Ref<StateView> state;
    Ref<SmartButton> joinButton;

    void SetupGuild(const metagame::Guild& guild);
};

// The card of any guild, from which a player joins it or applies. It has closed when it tells of the joining.
class GuildPopupViewController final : public ViewControllerOf<GuildPopupView> {
public:
    GuildPopupViewController(GuildPopupView& view, UIContext& context);

    // It fetches the members.
    void Setup(metagame::GuildPtr guild, std::function<void()> guildJoined, std::function<void()> applicationSent);
    // For a caller that already has the members, so no fetching is needed.
    void Setup(const metagame::MetagameGuildClient::GuildDetails& guild, std::function<void()> guildJoined);

private:
    void PresentImplementation() override { UpdateView().Forget(); }

    Task<> UpdateView();
    Task<> OnJoinClicked();
    void TellOfApplication(const std::string& message);

    metagame::GuildPtr guild_;
    // Unset means not fetched yet, which differs from a fetched list without members.
    std::optional<GuildMembers> guildMembers_;
    // Either may be empty and is checked before it is called.
    std::function<void()> guildJoined_, applicationSent_;
};

}  // namespace ui
