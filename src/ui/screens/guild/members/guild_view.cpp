/*
 * Registers the parts of the guild page and shows its management area with a small bounce, in
 * which the panel grows to 1.05 of its size and then settles back at 1.
 */
#include "ui/screens/guild/members/guild_view.h"

#include "engine/motion/node_tweens.h"
#include "engine/views/element.h"

namespace ui {

ELEMENT(GuildView, GuildPageView, membersScroll, sortOptions, manageArea, managePopup, leaderActions,
        applicationsButton, announcementsButton, settingsButton, mailButton, searchGuildButton, leaveGuildButton,
        ShowManageArea, OnSortByClicked)

void GuildView::ShowManageArea() {
    manageArea->SetActive(true);
    Sequence(*this).Append(ScaleTo(*managePopup->panel, 1.05f, 0.1f)).Append(ScaleTo(*managePopup->panel, 1, 0.1f));
}

}  // namespace ui
