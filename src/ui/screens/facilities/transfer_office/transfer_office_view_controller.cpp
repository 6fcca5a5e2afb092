/*
 * Runs the transfer office tab: a row of summon cards, dots that follow it, and the token bar. The
 * constructor decides which summons get a card, and UpdateView fills the cards through
 * SetupTransferCard whenever the tab is presented or an observed cache changes. The faction card
 * also has a countdown that starts RefreshFactionSummon at its end; that loop stores its state in
 * factionRefresh_ and reloads the cards to show it. Button presses lead to the summon flow, the
 * odds popup or the faction popup.
 */
#include "ui/screens/facilities/transfer_office/transfer_office_view_controller.h"

#include "foundation/localization/game_localization_extensions.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/items/items.h"
#include "metagame/framework/badges/metagame_notification_badge_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/summon/metagame_faction_summon_cache.h"
#include "metagame/heroes/summon/metagame_faction_summon_client.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/framework/screen.h"
#include "ui/screens/facilities/screens.h"
#include "ui/screens/facilities/transfer_office/transfer_office_odds_view_controller.h"
#include "ui/screens/facilities/transfer_office/transfer_themes.h"
#include "ui/screens/summon/summon_helper.h"

namespace ui {

using foundation::Localize;

ELEMENT(TransferOfficeView, CanvasView, transferCardScroll, indicatorsPanel, tavernTokenBar)
SCREEN(TransferOfficeViewController, "TransferOfficeView")

TransferOfficeViewController::TransferOfficeViewController(TransferOfficeView& view, UIContext& context)
    : TabViewController(view, context), helper_(AddComponent<SummonHelper>()) {
    // The order here is the order of the cards. A type without a summon is left out, which is why
    // later code can dereference FindSummon for anything in summonTypes_.
    for (const char* type : {"basic", "faction", "friend"}) {
        if (helper_.FindSummon(type)) summonTypes_.emplace_back(type);
    }
    // Dots and row are tied both ways: a tap on a dot moves the row, and scrolling moves the
    // selected dot.
    view.indicatorsPanel->Setup(static_cast<int>(summonTypes_.size()), true,
                                Guard([this](int index) { view_->transferCardScroll->GoToTransferCard(index); }));
    Listen(view.transferCardScroll->OnScrolled(),
           [this] { view_->indicatorsPanel->SetSelectedIndex(view_->transferCardScroll->CenteredCardIndex()); });
    TipRegister().AddMessageTip("tavern_token_bar_explanation", *view.tavernTokenBar->infoButton);
    AddCacheObserverCallback(Provider().CurrenciesCache(), &TransferOfficeViewController::UpdateView);
    AddCacheObserverCallback(Provider().FactionSummonCache(), &TransferOfficeViewController::UpdateView);
}

std::string TransferOfficeViewController::Name() const {
    return Localize("btn_map_transfer_office");
}

std::vector<std::string> TransferOfficeViewController::SimpleWalletItemTypes() const {
    std::vector<std::string> types{"hard"};
    // A currency shared by two summons is listed once for each.
    for (const std::string& type : summonTypes_) types.push_back(helper_.FindSummon(type)->Cost.Currency);
    return types;
}

void TransferOfficeViewController::PresentImplementation() {
    Provider().NotificationBadgeCache().Custom().ClearTransferOfficeButtonNotification();
    // Leaving the tab has ended the tries; the card's countdown begins them anew if they are still needed.
    factionRefresh_ = Refresh::Idle;
    UpdateView();
}

void TransferOfficeViewController::UpdateView() {
    view_->transferCardScroll->Show<TransferCard>(
        summonTypes_.size(), Guard([this](TransferCard& card, int index) { SetupTransferCard(card, index); }));
    const std::int32_t tokens = Provider().PlayerCache().TavernTokens();
    view_->tavernTokenBar->SetTavernTokenPrize(
        tokens, Provider().ConfigCache().HeroConfig().TavernToken.GetTavernTokenPrize(tokens), Context());
}

void TransferOfficeViewController::SetupTransferCard(TransferCard& card, int index) {
    const std::string type = summonTypes_.at(static_cast<std::size_t>(index));
    const std::string& currency = helper_.FindSummon(type)->Cost.Currency;
    // Comes before everything else on the card, since it clears what the cell showed for another
    // summon.
    card.Setup("transfer_card_message_summon_type_" + type);
    const metagame::Currency balance = Provider().CurrenciesCache().GetCurrencyByType(currency);
    card.currencyInfo->Setup(balance, TipRegister());
    card.emblem->SetSprite(metagame::GetUIAssetKey(balance));
    helper_.ShowOffer(*card.summonButtonLeft, 1, type);
    helper_.ShowOffer(*card.summonButtonRight, 10, type);
    card.summonButtonRight->SetNotificationBadgeType(metagame::BadgeType::ItemAccumulatedButton, currency);
    // The handlers keep their own copy of the type, because they run long after this method has
    // returned.
    WhenPressed(card, *card.summonButtonLeft, [this, type] { SummonNHeroes(1, type).Forget(); });
    WhenPressed(card, *card.summonButtonRight, [this, type] { SummonNHeroes(10, type).Forget(); });
    WhenPressed(card, *card.infoButton, [this, type] { ShowOddsView(type).Forget(); });
    // A tap on the card itself just centres it, so it needs no check of what is visible.
    card.WhenClicked(*card.selfButton, Guard([this, index] { view_->transferCardScroll->GoToTransferCard(index); }));

    // The faction card has its own theme and title, so the rest is skipped; its emblem replaces
    // the currency's set above.
    if (type == "faction") return SetupFactionCard(card);
    card.SetTheme(type == "friend" ? "friend" : "default");
    // As long as the player has made no summon of ten here, the card advertises the first one.
    if (type == "basic" && Provider().PlayerCache().GetTenSummonCountForType(type) == 0) {
        card.SetDividedTitle(Localize("transfer_card_message_summon_type_basic_first_ten_summon_top"),
                             Localize("transfer_card_message_summon_type_basic_first_ten_summon_middle"),
                             Localize("transfer_card_message_summon_type_basic_first_ten_summon_bottom"));
    }
}

void TransferOfficeViewController::SetupFactionCard(TransferCard& card) {
    const metagame::MetagameFactionSummonCache& summon = Provider().FactionSummonCache();
    const std::string& faction = summon.SelectedFaction();
    // SetTheme ignores unknown keys, so a faction without a theme is given the default one here.
    card.SetTheme(FindTransferTheme(faction) ? faction : "default");
    card.emblem->SetSprite(GetFactionAssetKey(faction));
    card.SetDividedTitle(Localize("greater_chances_to_get"),
                         Localize("a_star_from_x", foundation::ToLocalizedFactionName(faction)), {});
    card.changeButton->SetVisible(true);
    WhenPressed(card, *card.changeButton, [this] {
        PresentStackPopup(CreateTransferOfficeSelectFactionPopupViewController(Factory(), DismissCancellationToken()))
            .Forget();
    });
    card.loadingContainer->SetActive(factionRefresh_ == Refresh::Running);
    // A failed request disables the summon buttons until the next try begins, while a running one
    // shows just the loading sign.
    card.SetSummonEnabled(factionRefresh_ != Refresh::Failed);
    card.refreshesIn->SetVisible(true);
    // When the time is up the countdown asks for the new faction. If it had already run out when
    // the card was set up, this is also how the tries begin.
    card.refreshesIn->Run(Provider().SafeClock(), summon.UnixRefreshAt(),
                          Guard([this] { return RefreshFactionSummon(); }));
}

// Of the cards beside the one in the middle a narrow screen shows a strip, and buttons without their labels and prices.
void TransferOfficeViewController::WhenPressed(TransferCard& card, Button& button, std::function<void()> handler) {
    card.WhenClicked(button, Guard([this, &card, &button, handler = std::move(handler)] {
                         TransferCardScroll& scroll = *view_->transferCardScroll;
                         // Tested at the moment of the press, since the row may have moved since
                         // the handler was set. A press on a partly hidden button brings its card
                         // to the middle, and the next press acts.
                         if (scroll.ShowsWhole(button)) return handler();
                         scroll.GoToTransferCard(scroll.IndexOf(card.Owner()));
                     }));
}

// Asks until the next faction's turn has come.
Task<> TransferOfficeViewController::RefreshFactionSummon() {
    constexpr double Pause = 5;
    // The card is set up again on every update and may start its countdown anew, so this can be
    // called while a loop is running. The lock is held to the end of the coroutine and turns such
    // calls away.
    const Locker::Unlocker only = factionRefreshing_.LockIfAvailable();
    if (!only) co_return;
    const auto isOver = [this] {
        return Provider().FactionSummonCache().UnixRefreshAt() <= Provider().SafeClock().Now();
    };
    const CancellationToken token = DismissCancellationToken();
    // The refresh time in the cache decides, not the reply: an answer that still carries the old
    // time leads to another request.
    while (isOver()) {
        const Reply<> reply;
        Provider().FactionSummonClient().GetFactionSummon(reply.Success(), reply.Failure());
        // This reloads the cards, and so may call this method again; the lock has been taken by
        // then.
        ShowFactionRefresh(Refresh::Running);
        const metagame::Result<> result = co_await reply.Task();
        // After a failure the buttons stay disabled for the pause, and then the loop tries again.
        ShowFactionRefresh(result ? Refresh::Idle : Refresh::Failed);
        // Dismissing the tab cancels this wait, and the line after the loop isn't reached;
        // PresentImplementation resets the state instead.
        co_await Delay(Pause, token);
    }
    ShowFactionRefresh(Refresh::Idle);
}

void TransferOfficeViewController::ShowFactionRefresh(Refresh state) {
    // Reloads just on a real change. After a success the state is already Idle, so the last call
    // in RefreshFactionSummon costs nothing.
    if (std::exchange(factionRefresh_, state) != state) view_->transferCardScroll->ReloadInPlace();
}

Task<> TransferOfficeViewController::ShowOddsView(std::string summonType) {
    const auto popup = co_await Factory().Create<TransferOfficeOddsViewController>("TransferOfficeOddsView",
                                                                                   DismissCancellationToken());
    const bool isFaction = summonType == "faction";
    // The faction summon takes its pool from its own cache, as it depends on the current faction;
    // the others come from the helper.
    popup->Setup(isFaction ? Provider().FactionSummonCache().SummonConfig() : *helper_.FindSummon(summonType));
    // This also sets the title to the faction's name, while a basic summon keeps the title the
    // view came with.
    if (isFaction) popup->SetFactionSummonInfo();
    if (summonType == "friend") popup->SetTitle(Localize("transfer_card_friend_title"));
    co_await PresentStackPopup(popup);
}

void TransferOfficeViewController::HandleOnboardingStep(OnboardingStep step, const Guide& guide) {
    // A running summon counts as busy, and the guide would then be over at once.
    if (step != OnboardingStep::FirstSummon || summonTypes_.empty() || IsBusy()) return;
    // The guide would hold a player who can't pay in front of the button.
    if (!helper_.HasEnoughCurrencyToSummon(helper_.GetSummonCost(1, summonTypes_.front()))) return;
    // The row jumps before it is locked, so the first card is centred and its button wholly
    // visible; otherwise the tap would just move the row.
    view_->transferCardScroll->JumpTo(0, {.view = 0.5f, .cell = 0.5f});
    // This stops the wheel as well, since OnWheel asks CanDrag.
    view_->transferCardScroll->SetCanDrag(false);
    // Looks the button up each time it is asked, because the cell may be reused or not there yet;
    // null means there is no button at the moment.
    const auto summonOne = [this] {
        const TransferCard* card = view_->transferCardScroll->FindCell<TransferCard>(0);
        return card ? card->summonButtonLeft.Get() : nullptr;
    };
    // A tap on the button starts SummonNHeroes, whose busy guard makes Until true. The closing
    // callback then gives the player the row back.
    guide.Run({{.Lock = 0.05f},
               {.At = summonOne,
                .Dark = Dark::Block,
                .Hand = Hand::Tap,
                .Say = "onboarding_first_summon_message_3",
                .Speaker = 1,
                .Report = "Summon",
                .Until = [this] { return IsBusy(); }}},
              [this] { view_->transferCardScroll->SetCanDrag(true); });
}

}  // namespace ui
