#include "ui/screens/guild/members/guild_view.h"

#include "engine/motion/node_tweens.h"
#include "engine/views/element.h"

namespace ui {

ELEMENT(GuildView, GuildPageView, membersScroll, sortOptions, manageArea, manageContainer, leaderActions,
        applicationsButton, announcementsButton, settingsButton, mailButton, searchGuildButton, leaveGuildButton,
        ShowManageArea, HideManageArea, OnSortByClicked)

void GuildView::ShowManageArea() {
    manageArea->SetActive(true);
    Sequence(*this).Append(ScaleTo(*manageContainer, 1.1f, 0.1f)).Append(ScaleTo(*manageContainer, 1, 0.1f));
}

}  // namespace ui
