/*
 * Finds players by name, or shows suggestions when there is no name, and sends them friend
 * requests. FocusIn and OnSearch lead to FetchSearch, which shows what the server returns with a
 * button to add each player. Add sends the request, and FollowFriendships copies newer statuses
 * from the friends cache into the rows. lastSearch_ tells which answer is still wanted, and
 * adding_ which players are being asked.
 */
#include "ui/screens/social/friends/management/friends_search_view_controller.h"

#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/social/friends/metagame_friends_cache.h"
#include "metagame/social/friends/metagame_friends_config.h"
#include "ui/components/club/player_row.h"
#include "ui/components/input/smart_input_field.h"
#include "ui/framework/screen.h"
#include "ui/screens/social/friends/ask_friends.h"
#include "ui/screens/social/friends/friends_list.h"
#include "ui/screens/social/profile/open_profile.h"

namespace ui {

using metagame::FriendshipStatus;

ELEMENT(FriendsSearchView, CanvasView, friendsCountLabel, headingLabel, input, searchButton, list)
SCREEN(FriendsSearchViewController, "FriendsSearchView")

FriendsSearchViewController::FriendsSearchViewController(FriendsSearchView& view, UIContext& context)
    : TabViewController(view, context) {
    view_->input->inputField->SetLimit(12);
    OnClick(view_->searchButton, &FriendsSearchViewController::OnSearch);
    // Closing the keyboard with Done does the same as the search button.
    Listen(view_->input->OnKeyboard(), [this](KeyboardStatus status) {
        if (status == KeyboardStatus::Done) OnSearch();
    });
    AddCacheObserverCallback(Provider().FriendsCache(), &FriendsSearchViewController::FollowFriendships);
}

std::string FriendsSearchViewController::Name() const {
    return foundation::Localize("friends_tab_search");
}

void FriendsSearchViewController::PresentImplementation() {
    view_->input->ClearInputText();
    UpdateCount();
}

void FriendsSearchViewController::UpdateCount() {
    view_->friendsCountLabel->SetText(
        foundation::Localize("friends_count", Provider().FriendsCache().CountByStatus(FriendshipStatus::Approved),
                             Provider().ConfigCache().FriendsConfig().MaxFriendsAllowed));
}

// Whoever was asked may say yes, at once or later.
void FriendsSearchViewController::FollowFriendships() {
    for (const metagame::FriendPtr& player : view_->list->Shown()) {
        // The list holds what the search returned, so the cache's status has to be copied over. A
        // player the cache doesn't know keeps the status from the search.
        if (const metagame::FriendPtr known = Provider().FriendsCache().GetFriend(player->PlayerId))
            player->Status = known->Status;
    }
    view_->list->Refresh();
    UpdateCount();
}

void FriendsSearchViewController::FocusIn() {
    // With text in the field the last search is repeated, not the text itself, which may be half
    // typed. With an empty field the suggestions are fetched.
    FetchSearch(IsSearching() ? lastSearch_ : std::string()).Forget();
}

bool FriendsSearchViewController::IsSearching() const {
    return !view_->input->inputField->Text().empty();
}

void FriendsSearchViewController::OnSearch() {
    // An empty field starts nothing, so clearing it doesn't bring the suggestions back until the
    // next focus.
    if (IsSearching()) FetchSearch(view_->input->InputText()).Forget();
}

Task<> FriendsSearchViewController::FetchSearch(std::string text) {
    const CancellationToken dismissed = DismissCancellationToken();
    // Remembers the new text and tells whether it differs from the one before. After "abc", a
    // search for "xyz" moves the list to its top, while "abc" again keeps the scroll position.
    const bool isAnother = std::exchange(lastSearch_, text) != text;
    view_->headingLabel->SetKey(text.empty() ? "friends_suggestions" : "friends_found");
    view_->list->ShowLoading(true);
    const auto found = co_await AskFriends<metagame::FriendList>(Provider(), &FriendsClient::SearchPlayersByName, text);
    // Stops here if the screen was dismissed during the wait, before the view is touched.
    dismissed.ThrowIfCancelled();
    // A later search has replaced this one. If "xyz" is sent while "abc" is under way, the answer
    // to "abc" finds lastSearch_ at "xyz" and is dropped, and the later call ends the loading.
    if (text != lastSearch_) co_return;
    if (!found) {
        // Brings back the rows of the search before, which are still in the list.
        view_->list->ShowLoading(false);
        co_return Tips().ShowAlertMessageTip(found.Error.Message);
    }
    view_->list->Show(found.Data, isAnother, [this](FriendsItem& item, const metagame::FriendPtr& player) {
        // The set outlasts a search, so a player found again while the request is under way still
        // shows as loading.
        item.Setup(FriendsItem::Kind::Add, *player, Provider(), adding_.contains(player->PlayerId));
        item.WhenClicked(*item.addButton, Guard([this, player] { Add(player).Forget(); }));
        item.WhenClicked(*item.row, Guard([this, player] { OpenProfile(*this, player->PlayerId).Forget(); }));
    });
    UpdateCount();
}

Task<> FriendsSearchViewController::Add(metagame::FriendPtr player) {
    // A second tap while this player is being asked sends no second request.
    if (!adding_.insert(player->PlayerId).second) co_return;
    view_->list->Refresh();
    const metagame::Result<> result =
        co_await AskFriends(Provider(), &FriendsClient::RequestFriendship, player->PlayerId);
    // Must come before the rows are filled again, or this one would go on loading.
    adding_.erase(player->PlayerId);
    if (!result) Tips().ShowAlertMessageTip(result.Error.Message);
    // Runs after a failure too, so that the row is filled again without the loading sign.
    FollowFriendships();
}

}  // namespace ui
