/*
 * Lists the game's servers with the player's club on each, and moves the player to the one they
 * pick. SetFilter redraws both the filters and the servers, at the start and after each press on a
 * filter. A press on a server goes to SelectServer, which asks first, then requests the key of an
 * existing or a new account and hands it to ChangeAccount. The server cache is the one source for
 * which clubs exist and which server is the newest.
 */
#include "ui/screens/settings/server/server_settings_view_controller.h"

#include <fmt/format.h>

#include <algorithm>

#include "foundation/localization/localization_extensions.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/framework/player/metagame_server_cache.h"
#include "metagame/framework/player/metagame_server_client.h"
#include "protocol/data_server.pb.h"
#include "ui/components/buttons/select_button.h"
#include "ui/components/club/club_badge.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/framework/screen.h"
#include "ui/screens/settings/account/change_account.h"
#include "ui/screens/settings/screens.h"
#include "ui/screens/settings/server/server_list.h"

namespace ui {

ELEMENT(ServerFilterButton, Widget, button)
ELEMENT(ServerButton, Widget, button, number, usernameLabel, note, clubBadge, newFlag, noClub)
ELEMENT(ServerSettingsView, CanvasView, lists, recommendedButton, filterScroller, serverScroller)
SCREEN(ServerSettingsViewController, "ServerSettingsView")

namespace {

// The lists are as high as two servers at least, and show a part of the fifth at most.
constexpr float ServerRowHeight = 178, LowestLists = 374, HighestLists = 820;

// What the server client answers with, both for a switch and for a new account, so that
// SelectServer can treat the two alike.
struct AccountKey {
    std::string PlayerId, SecurityToken;
};

void Mark(SelectButton& button, bool isSelected) {
    if (isSelected)
        button.Select();
    else
        button.Deselect();
}

}  // namespace

// Sets the visibility of each part for both cases before it returns early, so a row that showed a
// club before can be set up for an empty server.
void ServerButton::Setup(std::int32_t server, bool isNew, bool isCurrent, const protos::Server* account) {
    Mark(*button, isCurrent);
    number->SetText(fmt::format("S{}", server));
    newFlag->SetActive(isNew);
    noClub->SetActive(!account);
    clubBadge->SetVisible(account);
    usernameLabel->SetVisible(account);
    // The note has something to say in two cases: no club here, or the club being played. For
    // another club of the player's it is hidden.
    note->SetVisible(!account || isCurrent);
    note->SetKey(account ? "settings_server_current" : "settings_server_empty");
    if (!account) return;
    clubBadge->Setup(account->club().badgeid());
    // A club without a name yet gets the default one, so the row isn't blank.
    usernameLabel->SetPlayerText(account->club().name().empty() ? foundation::Localize("default_name")
                                                                : account->club().name());
}

ServerSettingsViewController::ServerSettingsViewController(ServerSettingsView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    const auto servers = static_cast<float>(Provider().ServerCache().CurrentServer());
    // The newest number serves as the count of servers. Three give 3 * 178 + 18 = 552; one would
    // give 196 and is raised to 374, and five would give 908 and are cut to 820.
    RectTransform::Of(*view.lists)
        .SetSize(Axis::Vertical, std::clamp(servers * ServerRowHeight + 18, LowestLists, HighestLists));
    OnClick(view.recommendedButton, [this] { SetFilter(RecommendedServers); });
    SetFilter(RecommendedServers);
}

// Takes RecommendedServers or the index of a range. As that constant is -1, it matches no row
// below, and only the recommended button is marked.
void ServerSettingsViewController::SetFilter(std::int32_t filter) {
    const metagame::MetagameServerCache& cache = Provider().ServerCache();
    const std::int32_t newest = cache.CurrentServer();
    Mark(*view_->recommendedButton, filter == RecommendedServers);
    // With 23 as the newest server there are (23 + 9) / 10 = 3 ranges. Range 2 is labelled "S21 -
    // S30" and lists 23, 22 and 21.
    const auto ranges = static_cast<std::size_t>(CountServerRanges(newest));
    view_->filterScroller->Setup<ServerFilterButton>(ranges, [this, filter](ServerFilterButton& row, int range) {
        row.button->SetText(fmt::format("S{} - S{}", range * ServersInRange + 1, (range + 1) * ServersInRange));
        Mark(*row.button, range == filter);
        row.WhenClicked(*row.button, [this, range] { SetFilter(range); });
    });

    std::vector<std::int32_t> own;
    for (const protos::Server* account : cache.Servers()) own.push_back(account->server());
    const std::vector<std::int32_t> servers = ListServers(filter, newest, own);
    // The callback outlives this method's locals if rows are drawn later, so it keeps its own copy
    // of the list. Index i is a place in that list, not a server's number.
    view_->serverScroller->Setup<ServerButton>(servers.size(), true, [this, servers, newest](ServerButton& row, int i) {
        const std::int32_t server = servers[static_cast<std::size_t>(i)];
        row.Setup(server, server == newest, IsPlayed(AccountOn(server)), AccountOn(server));
        row.WhenClicked(*row.button, [this, server] { SelectServer(server).Forget(); });
    });
}

// Gives null where the player has no club; IsPlayed and ServerButton::Setup both accept that. The
// account belongs to the cache, so look it up again rather than keep it over a wait.
const protos::Server* ServerSettingsViewController::AccountOn(std::int32_t server) const {
    for (const protos::Server* account : Provider().ServerCache().Servers())
        if (account->server() == server) return account;
    return nullptr;
}

// Compares player ids and not server numbers, so it is true just for the account in use now.
bool ServerSettingsViewController::IsPlayed(const protos::Server* account) const {
    return account && account->playerid() == Provider().PlayerCache().PublicId();
}

Task<> ServerSettingsViewController::SelectServer(std::int32_t server) {
    // Held until the coroutine ends, through the question and the call, so a second press
    // meanwhile returns at the next line.
    const auto busy = BeBusy();
    if (!busy) co_return;
    if (IsPlayed(AccountOn(server))) co_return Tips().ShowAlertMessageTip("settings_server_no_action");
    const char* const question = AccountOn(server) ? "settings_server_swap_confirm" : "settings_server_new_confirm";
    const auto asking = Popups().ShowConfirmationPopup("settings_server", foundation::Localize(question, server),
                                                       "btn_cancel", "btn_confirm", DismissCancellationToken());
    const bool isConfirmed = co_await asking;
    if (!isConfirmed) co_return;

    const Reply<AccountKey> reply;
    // The account is looked up anew, as the cache may have changed while the popup was open.
    if (const protos::Server* account = AccountOn(server))
        Provider().ServerClient().SwitchAccount(account->playerid(), reply.Success(), reply.Failure());
    else
        Provider().ServerClient().CreateAdditionalAccount(server, reply.Success(), reply.Failure());
    const AccountKey key = co_await Call(reply.Task());
    // Reached only after the call has answered with a key; until then the player stays on the
    // present account.
    ChangeAccount(Context(), key.PlayerId, key.SecurityToken);
}

}  // namespace ui
