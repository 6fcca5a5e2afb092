/*
 * Keeps the hub's wallet strip in step with the player, currency and hero caches. A change in one
 * of them leads to OnCacheUpdate, which gathers a whole new snapshot and hands it to the view
 * instead of patching single labels. Clicks and tips are wired once in the constructor, whereas
 * the targets for flying rewards are registered on presentation.
 */
#include "ui/screens/hub/wallet_view_controller.h"

#include <algorithm>

#include "metagame/economy/currencies/currency.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/items/items.h"
#include "metagame/economy/store/metagame_store_config.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/config/metagame_player_level_config.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/hero/hero.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "ui/framework/root/i_reward_animator.h"
#include "ui/framework/screen.h"
#include "ui/framework/tips/tip_register.h"
#include "ui/screens/hub/screens.h"
#include "ui/screens/settings/screens.h"
#include "ui/screens/store/screens.h"

namespace ui {
namespace {

// The highest level has nothing left to earn: its bar is full.
float ClubLevelProgress(const metagame::MetagamePlayerLevelConfig& levels, std::int64_t exp) {
    // Level n runs from GetUpgradeExp(n - 1) to GetUpgradeExp(n). With bounds of 100 and 300, an
    // exp of 150 gives 50 / 200, a quarter of the bar.
    const std::int32_t level = levels.GetLevel(exp);
    const std::int64_t from = levels.GetUpgradeExp(level - 1), to = levels.GetUpgradeExp(level);
    // Also keeps a zero or negative span out of the division below.
    if (to <= from) return 1;
    // The differences are taken as integers before the cast, so large totals don't lose precision
    // as floats. The clamp covers an exp outside the level's bounds.
    return std::clamp(static_cast<float>(exp - from) / static_cast<float>(to - from), 0.0f, 1.0f);
}

}  // namespace

SCREEN(WalletViewController, "WalletView")

WalletViewController::WalletViewController(WalletView& view, UIContext& context) : ViewControllerOf(view, context) {
    // Read once at construction; OnCacheUpdate doesn't look at this setting again.
    view.buttonStore->SetVisible(Provider().ConfigCache().StoreConfig().Enabled);
    OnClick(view.buttonStore, &WalletViewController::OpenStore);
    OnClick(view.buttonProfile, &WalletViewController::OpenProfile);
    SetupTips();
    AddCacheObserverCallback(Provider().PlayerCache(), &WalletViewController::OnCacheUpdate);
    AddCacheObserverCallback(Provider().CurrenciesCache(), &WalletViewController::OnCacheUpdate);
    AddCacheObserverCallback(Provider().HeroCache(), &WalletViewController::OnCacheUpdate);
}

void WalletViewController::ShowWidget() {
    // A repeated call stops here, so the controller isn't presented twice for one showing.
    if (view_->IsActive()) return;
    view_->SetActive(true);
    PresentController();
}

void WalletViewController::HideWidget() {
    if (!view_->IsActive()) return;
    view_->SetActive(false);
    DismissController();
}

void WalletViewController::PresentImplementation() {
    // Answers with the node for each reward type when asked; experience goes to the badge, not to
    // the bar.
    Keep(Rewards().GetMapItemTypeToDestiny.Subscribe([this] {
        return IRewardAnimator::Destinies{
            {"soft", view_->imageSoft}, {"hard", view_->imageHard}, {"exp", view_->imageBadge}};
    }));
    // Fills the strip at once, without waiting for a cache to change.
    OnCacheUpdate();
}

void WalletViewController::SetupTips() {
    const auto description = [](const char* currency) {
        // The amount is 0 because only the currency's description key is wanted.
        return metagame::GetDescriptionLocalizationKey(metagame::Currency(currency, 0));
    };
    TipRegister().AddMessageTip(description("soft"), *view_->buttonIconSoft, TipPosition::Bottom);
    TipRegister().AddMessageTip(description("hard"), *view_->buttonIconHard, TipPosition::Bottom);
    TipRegister().AddMessageTip("exp_description", *view_->buttonLevel, TipPosition::Bottom, 0, true);
    TipRegister().AddMessageTip("power_description", *view_->buttonPower, TipPosition::Bottom, 0, true);
}

void WalletViewController::OnCacheUpdate() {
    const metagame::MetagamePlayerCache& player = Provider().PlayerCache();
    const metagame::MetagamePlayerLevelConfig& levels = Provider().ConfigCache().PlayerLevelConfig();
    std::int64_t power = 0;
    // Club power is the sum over all heroes, and stays 0 when there are none.
    for (const auto& hero : Provider().HeroCache().GetAllHeroes()) power += hero->Power();
    view_->Setup({.Name = player.Name(),
                  .PublicId = player.PublicId(),
                  .BadgeMask = player.ClubBadgeMask(),
                  .Soft = Provider().CurrenciesCache().Soft(),
                  .Hard = Provider().CurrenciesCache().Hard(),
                  .Power = power,
                  .Level = levels.GetLevel(player.Exp()),
                  .LevelProgress = ClubLevelProgress(levels, player.Exp())});
}

// The diamond shop, with the VIP levels that diamonds earn behind it.
Task<> WalletViewController::OpenStore() {
    const ScreenPtr<> offers = co_await CreateOffersViewController(Factory());
    co_await PresentStackFullScreen(offers);
    // The cast gives nothing if the screen lacks this interface; the player then stays on the
    // offers screen without the popup.
    const auto screen = offers.As<IOffersScreen>();
    if (!screen) co_return;
    // Chosen before the popup opens, so that this tab is the one behind it.
    screen->ShowVIPTab();
    co_await PresentStackPopup(CreateDiamondShopPopupViewController(Factory()));
}

Task<> WalletViewController::OpenProfile() {
    return PresentStackPopup(CreateSettingsViewController(Factory()));
}

}  // namespace ui
