// A leader accepts or ignores those who want to join.

#include <fmt/format.h>

#include "metagame/social/guild/metagame_guild_cache.h"
#include "metagame/social/guild/metagame_guild_client.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/components/club/player_row.h"
#include "ui/components/display/state_view.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/framework/screen.h"
#include "ui/screens/guild/common/guild_components.h"
#include "ui/screens/social/profile/open_profile.h"

namespace ui {

// Only holds the widgets. UpdateView fills them and ties the clicks, since these need the
// controller.
class GuildApplicationsPopupItem final : public Widget, public ListRow {
public:
    Ref<PlayerRow> player;
    Ref<Button> ignoreButton, acceptButton;
};
ELEMENT(GuildApplicationsPopupItem, Widget, player, ignoreButton, acceptButton)

class GuildApplicationsPopupView final : public CanvasView {
public:
    Ref<Label> guildMembersCountText, applicationsCountText;
    Ref<SmartButton> ignoreAllButton, acceptAllButton;
    Ref<ScrollerGrid> scroller;
    Ref<StateView> state;
};
ELEMENT(GuildApplicationsPopupView, CanvasView, guildMembersCountText, applicationsCountText, ignoreAllButton,
        acceptAllButton, scroller, state)

class GuildApplicationsPopupViewController final : public ViewControllerOf<GuildApplicationsPopupView> {
public:
    GuildApplicationsPopupViewController(GuildApplicationsPopupView& view, UIContext& context)
        : ViewControllerOf(view, context) {
        AddComponent<CheckHasGuildComponent>(context);
        // Manage doesn't redraw anything itself. Rows, counters and buttons change when the guild
        // cache does, through this observer.
        AddCacheObserverCallback(Provider().GuildCache(), &GuildApplicationsPopupViewController::UpdateView);
        OnClick(view.ignoreAllButton, [this] { return Manage(false, AllApplicants()); });
        OnClick(view.acceptAllButton, &GuildApplicationsPopupViewController::AcceptAll);
    }

private:
    // The first drawing uses what the cache already holds; no request is made for it.
    void PresentImplementation() override { UpdateView(); }

    void UpdateView() {
        const metagame::GuildPtr guild = Provider().GuildCache().Guild();
        if (!guild) return;
        const auto applications = Provider().GuildCache().Applications();
        view_->guildMembersCountText->SetText(fmt::format("{} / {}", guild->MembersCount, guild->MaxMembers()));
        view_->applicationsCountText->SetText(fmt::format("{} / {}", applications.size(), guild->MaxApplications()));
        view_->ignoreAllButton->SetType(applications.empty() ? ButtonType::Disabled : ButtonType::Danger);
        view_->acceptAllButton->SetType(applications.empty() ? ButtonType::Disabled : ButtonType::Primary);
        view_->state->ShowIfEmpty(applications.empty());
        // The callback holds its own copy of the applications. A row bound later thus finds its
        // index within the size given here, even if the cache has changed since.
        view_->scroller->Setup<GuildApplicationsPopupItem>(
            applications.size(), [this, applications](GuildApplicationsPopupItem& row, int index) {
                const metagame::GuildApplication& application = applications[static_cast<std::size_t>(index)];
                // The click handlers capture the id and not the index, which could stand for
                // another applicant once the list has changed.
                const std::string id = application.PlayerId;
                row.player->Show({.Id = id, .Name = application.Username, .BadgeMask = application.ClubBadgeMask});
                row.WhenClicked(*row.player, [this, id] { OpenProfile(*this, id).Forget(); });
                row.WhenClicked(*row.ignoreButton, [this, id] { Manage(false, {id}).Forget(); });
                row.WhenClicked(*row.acceptButton, [this, id] { Manage(true, {id}).Forget(); });
            });
    }

    // Reads the cache at the moment of the press, not the list as it was last drawn. The order is
    // that of the cache, which decides who comes first in AcceptAll.
    std::vector<std::string> AllApplicants() const {
        std::vector<std::string> ids;
        for (const auto& application : Provider().GuildCache().Applications()) ids.push_back(application.PlayerId);
        return ids;
    }

    // As many as there are seats for. In a full guild the server says what is wrong.
    Task<> AcceptAll() {
        const metagame::GuildPtr guild = Provider().GuildCache().Guild();
        if (!guild) co_return;
        std::vector<std::string> ids = AllApplicants();
        const std::int32_t seats = guild->MaxMembers() - guild->MembersCount;
        // With 18 of 20 members and 5 applicants there are 2 seats: the first 2 ids are sent and 3
        // applicants wait. With 20 of 20 there are 0 seats, so nothing is cut and all 5 ids are
        // sent. Testing for more than zero seats also keeps a negative number away from the cast
        // below.
        const bool mustWait = seats > 0 && std::ssize(ids) > seats;
        if (mustWait) ids.resize(static_cast<std::size_t>(seats));
        const Task<> answered = Manage(true, ids);
        co_await answered;
        // Comes after the answer has been awaited, and only when the list was cut.
        if (mustWait) Tips().ShowAlertMessageTip("guild_full_others_wait");
    }

    // The two buttons for all and the two in each row end up here. The busy guard is held until
    // the request is done, and a press that doesn't get it does nothing. An empty list isn't sent
    // either.
    Task<> Manage(bool accept, std::vector<std::string> playerIds) {
        const auto busy = BeBusy();
        if (!busy || playerIds.empty()) co_return;
        const Task<> answered =
            Call(Provider().GuildClient().ManageApplications(accept, playerIds, DismissCancellationToken()));
        co_await answered;
    }
};
SCREEN(GuildApplicationsPopupViewController, "GuildApplicationsPopupView")

}  // namespace ui
