/*
 * Binds guild members to the rows of a scrolling list. ShowGuildMembers gives the grid a count and
 * a callback; the callback finds the member by index, combines it with the provider into the
 * enriched form, has the row fill its widgets and ties the click to that member.
 */
#include "ui/screens/guild/common/guild_members_scroll.h"

#include "foundation/localization/game_localization_extensions.h"
#include "foundation/time/safe_clock.h"
#include "ui/components/club/player_row.h"
#include "ui/framework/screen.h"
#include "ui/screens/social/friends/friend_rules.h"

namespace ui {

class GuildMemberItem final : public Widget, public ListRow {
public:
    Ref<PlayerRow> player;
    Ref<Widget> ownerIcon, deputyIcon, activityPointsTipArea;
    Ref<Label> activityPointsText;

    void Setup(const metagame::EnrichedGuildMember& member, std::int64_t now, TipRegister* tips) {
        // The local player counts as online whatever the stored status says. The detail text and
        // the online flag both use this value, so they can't disagree.
        const auto status = member.IsLocalPlayer ? metagame::OnlineStatus::Online : member.OnlineStatus;
        player->Show({.Id = member.PlayerId,
                      .Name = member.Username,
                      .BadgeMask = member.ClubBadgeMask,
                      .Detail = foundation::ToServerNumberText(member.ServerNumber) + " · " +
                                LastOnlineText(status, now - member.UnixLastOnlineAt),
                      .IsOnline = status == metagame::OnlineStatus::Online,
                      .IsSelf = member.IsLocalPlayer});
        activityPointsText->SetText(std::to_string(member.ActivityPoints));
        ownerIcon->SetVisible(member.IsRoleOwner());
        deputyIcon->SetVisible(member.IsRoleDeputy());
        if (!tips) return;
        tips->AddMessageTip(foundation::Localize("guild_member_accumulated_activity_points", member.ActivityPoints),
                            *activityPointsTipArea, TipPosition::Top, 8);
        // A role other than owner takes the deputy icon as its tip area. That includes an ordinary
        // member, for whom the icon has been hidden above.
        tips->AddTitledMessageTip(member.GetRoleLocalizationKey(), member.GetRoleDescriptionLocalizationKey(),
                                  member.IsRoleOwner() ? *ownerIcon : *deputyIcon, TipPosition::Top, 8);
    }
};
ELEMENT(GuildMemberItem, Widget, player, ownerIcon, deputyIcon, activityPointsTipArea, activityPointsText)

void ShowGuildMembers(ScrollerGrid& list, GuildMembers members, Controller& screen, TipRegister* tips,
                      std::function<void(metagame::GuildMemberPtr)> memberClicked) {
    // The callback holds its own copies of the list and of memberClicked, so rows can be bound
    // after this function has returned. The screen and the register are not copied and must live
    // as long as the callback is used.
    list.Setup<GuildMemberItem>(members.size(),
                                [members, &screen, tips, memberClicked](GuildMemberItem& row, int index) {
                                    const metagame::GuildMemberPtr member = members[static_cast<std::size_t>(index)];
                                    row.Setup({*member, screen.Provider()}, screen.Provider().SafeClock().Now(), tips);
                                    row.WhenClicked(*row.player, [member, memberClicked] { memberClicked(member); });
                                });
}

}  // namespace ui
