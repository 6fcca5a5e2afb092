// Where a player finds a guild or founds one. The hall of the new guild takes this screen's place.

#include <algorithm>

#include "analytics/catalogue/analytics_wrapper.h"
#include "foundation/util/text_utils.h"
#include "metagame/social/guild/metagame_guild_cache.h"
#include "ui/components/wallet/simple_wallet_view_controller.h"
#include "ui/framework/keep_drawn.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/framework/screen.h"
#include "ui/screens/guild/manage/guild_name_input.h"
#include "ui/screens/guild/screens.h"
#include "ui/screens/guild/search/guild_popup_view_controller.h"
#include "ui/screens/guild/search/search_guild_view.h"

namespace ui {

// Recommended guilds are stored here, while search results go straight to the view and are not
// kept. The hall is reached in three ways: from a guild's popup, after founding, and when the
// guild cache reports that the player has been let in.
class SearchGuildViewController final : public ViewControllerOf<SearchGuildView> {
public:
    SearchGuildViewController(SearchGuildView& view, UIContext& context);

private:
    void PresentImplementation() override { Begin().Forget(); }

    Task<> Begin();
    Task<> ShowFirstPage();
    Task<> GetRecommendedGuilds();
    std::vector<std::string> RecommendedIds() const;
    Task<> OnRefreshClicked();
    Task<> OnSearchClicked();
    Task<> OnGuildClicked(metagame::GuildPtr guild);
    Task<> OnCreateGuildClicked();
    Task<> WelcomeNewMember();
    Task<> EnterHall();

    // Fixed when the screen is made. WelcomeNewMember does nothing for a player who came as a
    // member, or looking around would end in their own hall.
    bool hadGuild_;  // members may look around, too
    // Counts from 1; a refresh moves it on by one and ShowFirstPage sets it back.
    std::uint32_t recommendedGuildsPage_ = 1;
    // The last page that arrived. A failed request leaves it untouched, so it can always be shown
    // again.
    std::vector<metagame::GuildPtr> recommendedGuilds_;
};
SCREEN(SearchGuildViewController, "SearchGuildView")

SearchGuildViewController::SearchGuildViewController(SearchGuildView& view, UIContext& context)
    : ViewControllerOf(view, context), hadGuild_(Provider().GuildCache().HasGuild()) {
    AddComponent<SimpleWalletViewController>(*view.simpleWalletView, *this)
        .SetCurrencyItems({"soft", "hard", "currency_guild_coin"});
    // Given as a callback and not set once, because the player may gain a guild while the screen
    // is open.
    KeepDrawn(*this, [this] { view_->createGuildButton->SetVisible(!Provider().GuildCache().HasGuild()); });
    AddCacheObserverCallback(Provider().GuildCache(), &SearchGuildViewController::WelcomeNewMember,
                             ObserverType::Focus);
    // Starts from the field options used for naming a guild and changes just what a search needs
    // differently.
    SmartInputField::Options search = GuildNameInput("");
    search.Placeholder = "guild_name_or_id";
    search.MaxCharactersMessage = "";
    search.ShowClearButton = true;
    // Brings the recommended guilds back from memory, without asking the server again.
    search.OnClearClicked = Guard([this] { view_->ShowGuilds(recommendedGuilds_); });
    view.searchInputField->Setup(std::move(search));

    OnClick(view.createGuildButton, &SearchGuildViewController::OnCreateGuildClicked);
    OnClick(view.refreshButton, &SearchGuildViewController::OnRefreshClicked);
    OnClick(view.searchButton, &SearchGuildViewController::OnSearchClicked);
    Listen(view.searchInputField->OnKeyboard(), [this](KeyboardStatus status) {
        if (status == KeyboardStatus::Done) OnSearchClicked().Forget();
    });
    Listen(view.GuildClicked, [this](metagame::GuildPtr guild) { OnGuildClicked(guild).Forget(); });
}

// The analytics event waits for the first page, because it carries the ids of the recommended
// guilds.
Task<> SearchGuildViewController::Begin() {
    co_await ShowFirstPage();
    analytics::AnalyticsWrapper::OpenSearchGuildView(RecommendedIds());
}

// ShowGuilds runs even when the request has failed: after the error popup the list held so far
// replaces the ball, which would otherwise go on rolling.
Task<> SearchGuildViewController::ShowFirstPage() {
    recommendedGuildsPage_ = 1;
    view_->HideScrollItems();
    co_await GetRecommendedGuilds();
    view_->ShowGuilds(recommendedGuilds_);
}

// Tells the player about an error itself, so callers need no check of their own. They continue
// after the popup with the old list still in place.
Task<> SearchGuildViewController::GetRecommendedGuilds() {
    const auto asking =
        Provider().GuildClient().GetRecommendedGuilds(recommendedGuildsPage_, DismissCancellationToken());
    const auto found = co_await asking;
    if (!found) co_return co_await Popups().ShowErrorPopup(found.Error.Message, DismissCancellationToken());
    recommendedGuilds_ = found.Data;
}

std::vector<std::string> SearchGuildViewController::RecommendedIds() const {
    std::vector<std::string> ids;
    for (const metagame::GuildPtr& guild : recommendedGuilds_) ids.push_back(guild->Id);
    return ids;
}

Task<> SearchGuildViewController::OnRefreshClicked() {
    view_->searchInputField->SetInputText("");
    // The ids have to be taken before the request, which overwrites the list.
    const std::vector<std::string> before = RecommendedIds();
    ++recommendedGuildsPage_;
    co_await GetRecommendedGuilds();
    // Beyond its last page the server sends that one again.
    if (RecommendedIds() == before) co_return co_await ShowFirstPage();
    view_->ShowGuilds(recommendedGuilds_);
}

Task<> SearchGuildViewController::OnSearchClicked() {
    if (!view_->searchInputField->IsInputValid()) co_return;
    view_->HideScrollItems();
    const auto asking =
        Provider().GuildClient().SearchGuild(view_->searchInputField->InputText(), DismissCancellationToken());
    const auto found = co_await asking;
    // The results are not written to recommendedGuilds_, so clearing the field can still return to
    // the recommendations.
    if (found) co_return view_->ShowGuilds(found.Data);
    // Meanwhile the player may have gone back to the others.
    if (!view_->scroller->IsVisible()) view_->state->ShowFailed();
    co_await Popups().ShowErrorPopup(found.Error.Message, DismissCancellationToken());
}

Task<> SearchGuildViewController::OnGuildClicked(metagame::GuildPtr guild) {
    // The mark is held until this coroutine ends, so a second tap in the meantime finds the screen
    // busy and does nothing.
    const auto busy = BeBusy();
    if (!busy) co_return;
    const auto popup = co_await CreateGuildPopupViewController(Factory(), FocusOutCancellationToken());
    // The closing callback goes to the very popup that it closes, so it captures the plain
    // pointer; an owning one could keep the popup alive through itself.
    popup->Setup(guild, Guard([this] { EnterHall().Forget(); }), [card = popup.Get()] { card->Close(); });
    co_await PresentStackPopup(popup);
}

Task<> SearchGuildViewController::OnCreateGuildClicked() {
    const auto busy = BeBusy();
    if (!busy) co_return;
    const ScreenTask<> making = CreateCreateGuildPopupViewController(Factory(), FocusOutCancellationToken());
    const ScreenPtr<> popup = co_await making;
    const bool isFounded = co_await Ask(popup);
    if (isFounded) co_await EnterHall();
}

// A guild to which the player has applied may accept them at any time.
Task<> SearchGuildViewController::WelcomeNewMember() {
    metagame::MetagameGuildCache& cache = Provider().GuildCache();
    // The cache may report other changes than an entry, so a player who is still without a guild
    // is turned away here, too.
    if (hadGuild_ || !cache.HasGuild()) co_return;
    // Who has founded one is about to enter its hall.
    co_await NextFrame(FocusOutCancellationToken());
    // A founder's OnCreateGuildClicked still holds the busy mark at this point, so this call gives
    // way and the hall is opened once. The guild is checked again because a frame has passed.
    const auto busy = BeBusy();
    if (!busy || !cache.HasGuild()) co_return;
    if (cache.TakeNewsOfEntry()) {
        const std::string welcome =
            foundation::Localize("guild_accepted_you", foundation::TextUtils::PlayerText(cache.Guild()->Name));
        const Task<> told = Popups().ShowInfoPopup(welcome, "btn_ok", DismissCancellationToken());
        co_await told;
    }
    // The player may have lost the guild while the welcome was open, so the cache is asked once
    // more.
    if (cache.HasGuild()) co_await EnterHall();
}

Task<> SearchGuildViewController::EnterHall() {
    // The mark is not tested, because OnCreateGuildClicked and WelcomeNewMember hold their own
    // while they wait for this; stopping on a refusal would keep them from the hall.
    const auto busy = BeBusy();
    const ScreenTask<> making = CreateGuildHallViewController(Factory(), false, DismissCancellationToken());
    const ScreenPtr<> hall = co_await making;
    // Comes after the hall is made, since the making hangs on this screen's dismiss token and
    // closing first could cancel it.
    Close();
    co_await Wireframe().Presenter().PushFullScreen(hall);
}

}  // namespace ui
