#pragma once

#include "metagame/social/guild/guild.h"
#include "ui/components/amounts/progress_bar_view.h"
#include "ui/components/club/club_badge.h"

namespace ui {

class TipRegister;

// A guild at a glance. <GuildHeader id="header" own="true" announcement="true"/>
class GuildHeader final : public Widget {
public:
    Ref<ClubBadge> badge;
    Ref<Label> idText, levelText, membersText, activityPointsText;
    Ref<Widget> levelTipArea, activityPointsTipArea;
    OptionalRef<Label> announcementText;
    OptionalRef<ProgressBarView> expProgressBar;

    // Leaves the activity points out: those of another guild are its members'.
    void Show(const metagame::Guild& guild);
    void ShowOwn(const metagame::Guild& guild, TipRegister& tips);
};

}  // namespace ui
