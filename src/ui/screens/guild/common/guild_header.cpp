/*
 * Fills one header widget in two ways: Show writes what holds for a guild in general, and ShowOwn
 * calls it first, then overwrites the id and the activity points and adds the progress bar and the
 * tips.
 */
#include "ui/screens/guild/common/guild_header.h"

#include <algorithm>

#include "engine/views/element.h"
#include "ui/framework/tips/tip_register.h"
#include "ui/screens/guild/common/guild_texts.h"

namespace ui {

ELEMENT(GuildHeader, Widget, badge, idText, levelText, membersText, activityPointsText, levelTipArea,
        activityPointsTipArea, announcementText, expProgressBar)

void GuildHeader::Show(const metagame::Guild& guild) {
    badge->Setup(guild.BadgeMask);
    idText->SetPlayerText(ShortGuildId(guild));
    levelText->SetText(foundation::Localize("level_long_indicator", guild.Level()));
    membersText->SetText(OutOf(guild.MembersCount, guild.MaxMembers()));
    // Emptied so that points from an earlier ShowOwn on the same header don't stay.
    activityPointsText->SetText("");
    if (announcementText) announcementText->SetText(AnnouncementText(guild));
}

void GuildHeader::ShowOwn(const metagame::Guild& guild, TipRegister& tips) {
    Show(guild);
    idText->SetPlayerText("#" + ShortGuildId(guild));
    activityPointsText->SetText(std::to_string(guild.ActivityPoints));
    // The highest level has no end to go beyond.
    const auto end = static_cast<std::int64_t>(guild.NextLevelExp());
    // With 1200 points and an end of 1000 the bar gets 1000 of 1000; with 300 it gets 300 of 1000.
    expProgressBar->Show(std::min(static_cast<std::int64_t>(guild.Exp), end), end);
    tips.AddMessageTip(ActivityPointsTip(guild), *activityPointsTipArea, TipPosition::Bottom, 20);
    tips.AddMessageTip(GuildLevelTip(guild), *levelTipArea, TipPosition::Bottom, -25, true);
}

}  // namespace ui
