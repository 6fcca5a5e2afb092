// The player's guild in detail, and where it is run: members and their roles, and the ways to manage and to leave it.

#include "foundation/storage/local_persistence_player.h"
#include "foundation/time/safe_clock.h"
#include "foundation/util/text_utils.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/social/guild/metagame_guild_cache.h"
#include "metagame/social/guild/metagame_guild_client.h"
#include "metagame/social/guild/metagame_guild_config.h"
#include "ui/framework/parts/each_minute.h"
#include "ui/framework/screen.h"
#include "ui/screens/guild/common/guild_members_scroll.h"
#include "ui/screens/guild/members/guild_view.h"
#include "ui/screens/guild/members/member_rules.h"
#include "ui/screens/guild/screens.h"
#include "ui/screens/social/profile/public_player_profile_view_controller.h"
#include "ui/screens/social/screens.h"

namespace ui {

using foundation::Localize;
using foundation::TextUtils::PlayerText;

// UpdateView draws everything from the guild cache and the stored sort order. The handlers don't
// edit the list themselves: they send requests or store the order.
class GuildViewController final : public ViewControllerOf<GuildView> {
public:
    GuildViewController(GuildView& view, UIContext& context, bool refreshGuild);

private:
    void BackButtonImplementation() override;

    void UpdateView();
    void OnSorterButtonPressed(int index);
    Task<> OnMemberClicked(metagame::GuildMemberPtr member);
    // False when the player has backed out.
    Task<bool> Act(MemberAction action, metagame::GuildMemberPtr member, std::weak_ptr<ViewController> profile);
    Task<> OnLeaveGuildClicked();
};

ScreenTask<GuildViewController> CreateGuildViewController(ViewControllerFactory& factory, bool refreshGuild,
                                                          CancellationToken token) {
    // What follows the token goes to the constructor, after the view and the context.
    return factory.Create<GuildViewController>("GuildView", token, refreshGuild);
}
LIST_SCREEN(CreateGuildViewController, "GuildView")

GuildViewController::GuildViewController(GuildView& view, UIContext& context, bool refreshGuild)
    : ViewControllerOf(view, context) {
    TipRegister();
    // GuildPage decides when UpdateView runs, so the constructor doesn't draw the members itself.
    AddComponent<GuildPage>(context, view, refreshGuild, [this] { UpdateView(); });
    Listen(view.SortByClicked, &GuildViewController::OnSorterButtonPressed);
    // The rows are recalculated in place, without UpdateView, so the members aren't sorted anew
    // each minute.
    EachMinute(*this, view, [this] { view_->membersScroll->RecalculateData(); });

    // Wires a button of the management area. The area is hidden before the action starts, so it
    // isn't still open when the player comes back. The token is asked for at the click, not at the
    // wiring.
    const auto manage = [this](const Ref<Button>& button, auto action) {
        OnClick(button, [this, action] {
            view_->HideManageArea();
            return action(DismissCancellationToken());
        });
    };
    manage(view.applicationsButton, [this](auto token) {
        return PresentStackPopup(CreateGuildApplicationsPopupViewController(Factory(), token));
    });
    manage(view.announcementsButton, [this](auto token) {
        return PresentStackPopup(CreateGuildAnnouncementsPopupViewController(Factory(), token));
    });
    manage(view.settingsButton,
           [this](auto token) { return PresentStackPopup(CreateGuildSettingsPopupViewController(Factory(), token)); });
    manage(view.mailButton, [this](auto token) {
        return PresentStackPopup(CreateGuildCommunityMailPopupViewController(Factory(), token));
    });
    manage(view.searchGuildButton,
           [this](auto token) { return PresentStackFullScreen(CreateSearchGuildViewController(Factory(), token)); });
    // The token is left unused, as OnLeaveGuildClicked gets its own.
    manage(view.leaveGuildButton, [this](auto) { return OnLeaveGuildClicked(); });
}

void GuildViewController::BackButtonImplementation() {
    // While the management area is open, going back closes just that; the next press leaves the
    // screen.
    if (view_->manageArea->ActiveSelf()) return view_->HideManageArea();
    ViewController::BackButtonImplementation();
}

void GuildViewController::UpdateView() {
    const metagame::MetagameGuildCache& cache = Provider().GuildCache();
    // The order comes from the device and may be outside the enum, so it is clamped before the
    // cast: 7 becomes 2 (LastOnline) and -1 becomes 0 (ActivityPoints). This needs LastOnline to
    // remain the last of the enum.
    const int order =
        std::clamp(Provider().LocalPersistence().GuildSortOption(), 0, static_cast<int>(MemberOrder::LastOnline));
    view_->sortOptions->SetActiveOption(order);
    view_->leaderActions->SetActive(cache.CanManageGuild());
    // SortMembers works on its own vector, so the order of the cache's list isn't touched.
    ShowGuildMembers(*view_->membersScroll, SortMembers(cache.Members(), static_cast<MemberOrder>(order)), *this,
                     &TipRegister(),
                     Guard([this](metagame::GuildMemberPtr member) { OnMemberClicked(member).Forget(); }));
}

void GuildViewController::OnSorterButtonPressed(int index) {
    // Stored first, because UpdateView takes the order from the storage and not from an argument.
    Provider().LocalPersistence().SetGuildSortOption(index);
    UpdateView();
    // The scroll position is reset just for a new order; UpdateView doesn't ask for it, so that
    // other updates needn't throw the player back to the top.
    view_->membersScroll->ResetScrollPosition();
}

Task<> GuildViewController::OnMemberClicked(metagame::GuildMemberPtr member) {
    // A local of the coroutine, so it is held across the waits below and let go when the coroutine
    // ends.
    const auto busy = BeBusy();
    // The viewer's own entry tells the role on which the actions depend. It is null when the
    // player isn't among the cached members, and then no profile opens.
    const metagame::GuildMemberPtr viewer = Provider().GuildCache().GetMemberById(Provider().PlayerCache().PublicId());
    if (!busy || !viewer) co_return;
    const auto making =
        CreatePlayerProfilePopupViewController(Factory(), member->PlayerId, "campaign", FocusOutCancellationToken());
    const auto profile = co_await making;
    std::vector<PublicPlayerProfileViewController::ButtonInfo> options;
    for (const MemberAction& action : GetMemberActions(*viewer, *member)) {
        // An empty NewRole means removal from the guild, which gets the tertiary button. The
        // callback holds the profile weakly: the profile receives these options, and a strong
        // pointer back could keep it alive through itself.
        options.push_back({std::string(action.Button),
                           action.NewRole.empty() ? ButtonType::Tertiary : ButtonType::Secondary,
                           [this, action, member, opened = std::weak_ptr<ViewController>(profile.Shared())] {
                               return Act(action, member, opened);
                           }});
    }
    // There are no options for the player's own entry, for the owner's, or when the viewer is a
    // plain member. The profile then opens without the extra button.
    if (!options.empty()) profile->ShowMoreOptionsButton(std::move(options));
    co_await PresentStackPopup(profile);
}

// The parameters are taken by value, so the coroutine has its own copies across the waits.
Task<bool> GuildViewController::Act(MemberAction action, metagame::GuildMemberPtr member,
                                    std::weak_ptr<ViewController> profile) {
    const CancellationToken dismissed = DismissCancellationToken();
    const std::int64_t longestAbsence = Provider().ConfigCache().GuildConfig().OwnershipTransferTime;
    // Only handing over the ownership is barred by absence. With a limit of 100 and a member last
    // online at 1000, it is still allowed at 1100 and denied from 1101 on.
    if (action.NewRole == metagame::GuildMember::RoleOwner &&
        member->UnixLastOnlineAt + longestAbsence < Provider().SafeClock().Now()) {
        const Task<> told = Popups().ShowInfoPopup(
            Localize("deny_owner_promotion", foundation::ToTimerShort(longestAbsence)), "btn_ok", dismissed);
        co_await told;
        co_return false;
    }
    const Task<bool> asking =
        Popups().ShowConfirmationPopup(Localize(action.Question, PlayerText(member->Username)), dismissed);
    const bool isConfirmed = co_await asking;
    if (!isConfirmed) co_return false;

    metagame::MetagameGuildClient& client = Provider().GuildClient();
    // An empty role kicks the member; otherwise the same call serves for promotion and demotion,
    // as both just set a new role.
    const auto done = TryCall(
        action.NewRole.empty() ? client.KickMember(member->PlayerId, dismissed)
                               : client.PromoteGuildMember(member->PlayerId, std::string(action.NewRole), dismissed));
    co_await done;
    // The profile may have gone during the waits, and then there is nothing to close.
    if (const auto opened = profile.lock()) opened->Close();
    co_return true;
}

Task<> GuildViewController::OnLeaveGuildClicked() {
    const metagame::MetagameGuildCache& cache = Provider().GuildCache();
    if (!cache.HasGuild()) co_return;
    // An owner can only leave an empty guild, and that is its end.
    const bool disbands = cache.IsOwner();
    // The owner counts as a member, so a size of 1 is the owner alone, who may go on to disband;
    // with 2 or more just the tip appears.
    if (disbands && cache.Members().size() > 1) co_return Tips().ShowAlertMessageTip("guild_master_cant_leave_guild");

    const CancellationToken dismissed = DismissCancellationToken();
    const Task<bool> asking = Popups().ShowConfirmationPopup(
        disbands ? "disband_guild_confirmation_title" : "leave_guild_confirmation_title",
        Localize(disbands ? "disband_guild_confirmation_message" : "leave_guild_confirmation_message",
                 PlayerText(cache.Guild()->Name), cache.Guild()->HourTimeToRejoin()),
        "btn_cancel", disbands ? "btn_disband_guild" : "btn_leave_guild", dismissed);
    const bool isConfirmed = co_await asking;
    // The guild is checked again, as the player may have lost it while the question was open.
    // disbands keeps its value from before, so the request matches the question that was answered.
    if (!isConfirmed || !cache.HasGuild()) co_return;
    const Task<> left = Call(disbands ? Provider().GuildClient().DisbandGuild(dismissed)
                                      : Provider().GuildClient().LeaveGuild(dismissed));
    co_await left;
    Close();
}

}  // namespace ui
