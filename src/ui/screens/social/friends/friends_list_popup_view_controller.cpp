/*
 * Lists the approved friends whose campaign progress lies in one chapter, each with the code of
 * their stage. Setup filters the friends into plain lines first, then sets the heading, the empty
 * state and the scroller from them. A click on a row opens that player's profile.
 */
#include "ui/screens/social/friends/friends_list_popup_view_controller.h"

#include "battle/simulation/data/match_type.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "ui/components/club/player_row.h"
#include "ui/components/display/state_view.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/framework/screen.h"
#include "ui/screens/social/friends/friend_rules.h"
#include "ui/screens/social/profile/open_profile.h"

namespace ui {

ELEMENT(FriendsListPopupView, CanvasView, chapterLabel, scroller, state)
SCREEN(FriendsListPopupViewController, "FriendsListPopupView")

void FriendsListPopupViewController::Setup(int chapter, const metagame::FriendList& friendsProgress) {
    std::vector<PlayerLine> lines;
    for (const metagame::FriendPtr& each : WithStatus(friendsProgress, metagame::FriendshipStatus::Approved)) {
        const auto* stage =
            Provider().ConfigCache().StagesConfig().GetStageConfig(battle::MatchType::Campaign, each->Progress);
        // A friend whose progress matches no stage in the config is left out. With chapter 3, a
        // friend stays if the stage found for them has Chapter 3.
        if (stage && stage->Chapter == chapter)
            lines.push_back({.Id = each->PlayerId,
                             .Name = each->Username,
                             .BadgeMask = each->ClubBadgeMask,
                             .Value = stage->StageCode()});
    }
    view_->chapterLabel->SetText(foundation::Localize("friends_in_chapter", chapter));
    view_->state->ShowIfEmpty(lines.empty());
    // The lines are copied into the callback, because the local vector is gone when Setup returns
    // while the scroller may still ask for rows.
    view_->scroller->Setup<PlayerRow>(lines.size(), true, [this, lines](PlayerRow& row, int index) {
        const PlayerLine& line = lines[static_cast<std::size_t>(index)];
        row.Show(line);
        row.WhenClicked(row, Guard([this, id = line.Id] { OpenProfile(*this, id).Forget(); }));
    });
}

}  // namespace ui
