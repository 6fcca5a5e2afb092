/*
 * Shows a list of players in a scroller, or a loading or empty state in its place. Show keeps the
 * players and the caller's fill function, and the scroller calls back for the rows it needs.
 */
#include "ui/screens/social/friends/friends_list.h"

#include "engine/motion/ui_tweens.h"
#include "engine/ui/canvas.h"
#include "engine/views/element.h"
#include "ui/components/display/state_view.h"
#include "ui/components/lists/scroller_grid.h"

namespace ui {

ELEMENT(FriendsList, Widget, scroller, state, players)

void FriendsList::Show(metagame::FriendList shown, bool resetScroll, Fill fill) {
    shown_ = std::move(shown);
    ShowLoading(false);
    scroller->Setup<FriendsItem>(shown_.size(), resetScroll,
                                 [this, fill = std::move(fill)](FriendsItem& item, int index) {
                                     // Show replaces shown_ before the scroller is set up again,
                                     // so a callback from the former setup could still hold an
                                     // index past the end of a shorter list.
                                     if (index < std::ssize(shown_))
                                         fill(item, shown_[static_cast<std::size_t>(index)]);
                                 });
}

void FriendsList::ShowLoading(bool show) {
    // This has to be tested before SetActive below. Rows that are already in sight don't fade, so
    // showing a new list over them causes no flicker.
    if (!show && !players->ActiveSelf()) {
        CanvasGroup& group = *players->Get<CanvasGroup>();
        group.SetAlpha(0);
        FadeTo(group, 1, 0.3f);
    }
    players->SetActive(!show);
    if (show)
        state->ShowLoading();
    else
        state->ShowIfEmpty(shown_.empty());
}

void FriendsList::Refresh() {
    scroller->RecalculateData();
}

}  // namespace ui
