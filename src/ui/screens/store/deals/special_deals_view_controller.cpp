/*
 * Runs the page of the special deals: single deals in a list, and beside them the two sets with a
 * featured hero. The list is left to DealsPartialViewController, which is given only the products
 * that are no set, while ShowSets draws the rest on presentation and on each change of the store
 * cache. Swapping the hero sends the choice to the store client, and buying a set happens in a
 * popup whose answer decides whether the store is refreshed. Nothing about the sets or the hero is
 * stored here; both are worked out from the cache when needed.
 */
#include <algorithm>

#include "foundation/localization/game_localization_extensions.h"
#include "metagame/economy/rewards/reward_enricher.h"
#include "metagame/economy/store/metagame_store_client.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/player/metagame_player_client.h"
#include "metagame/heroes/hero/hero.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/assets/sprite_handlers.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/framework/parts/popup_buttons.h"
#include "ui/framework/screen.h"
#include "ui/screens/gear/screens.h"
#include "ui/screens/gear/select_hero/select_hero_popup_view_controller.h"
#include "ui/screens/onboarding/guide.h"
#include "ui/screens/store/deals/deals_partial_view_controller.h"
#include "ui/screens/store/deals/special_deal_sets.h"
#include "ui/screens/store/offers/offer_page.h"
#include "ui/screens/store/screens.h"

namespace ui {

class SpecialDealsView final : public CanvasView {
public:
    Ref<DealsPartialView> dealsPartialView;
    Ref<Node> setsContainer;
    Ref<SmartButton> infoButton, swapHeroButton, bundleButton;
    Ref<foundation::SmartText> currentSelectionText;
    Ref<AssetSpriteHandler> heroImage;
};
ELEMENT(SpecialDealsView, CanvasView, dealsPartialView, setsContainer, infoButton, swapHeroButton, bundleButton,
        currentSelectionText, heroImage)

// The week's deals, and two sets, of which the greater holds a hero of the player's choice.
class SpecialDealsViewController final : public OfferPage<SpecialDealsView>, public IOnboardingViewController {
public:
    SpecialDealsViewController(SpecialDealsView& view, UIContext& context);

    void HandleOnboardingStep(OnboardingStep step, const Guide& guide) override;

private:
    using HeroPtr = std::shared_ptr<metagame::Hero>;
    static constexpr const char* Section = "special_deals";

    void PresentImplementation() override { ShowSets(); }

    // Sorts the section anew at each call, so no result outlives a change of the catalogue.
    SpecialDealSets GetSets() const { return SpecialDealSets(Provider().StoreCache().GetProductsBySectionId(Section)); }
    HeroPtr ToHero(const metagame::Reward& reward) const;
    // Null when the complete set is missing, or holds none.
    HeroPtr GetFeaturedHero() const;
    void ShowSets();
    Task<> OnSwapHeroClicked();
    Task<> SelectHero(HeroPtr hero, std::weak_ptr<ViewController> popup);
    Task<> OnBundleClicked();

    // Kept so that OnBundleClicked can have the store refreshed through it.
    DealsPartialViewController& deals_;
};

SCREEN(SpecialDealsViewController, "SpecialDealsView")

SpecialDealsViewController::SpecialDealsViewController(SpecialDealsView& view, UIContext& context)
    : OfferPage(view, context, {metagame::GetSectionName(Section), "SpecialDeals", Section}),
      deals_(AddComponent<DealsPartialViewController>(
          *view.dealsPartialView, context,
          DealsPartialViewController::Options{.ViewName = "SpecialDealsView",
                                              .SectionId = Section,
                                              .RefreshStoreAfterPurchaseIAP = true,
                                              .GetStoreProducts = [this] { return GetSets().Deals; }})) {
    AddComponent<InfoButtonVcComponent>(
        *view_->infoButton, metagame::GetSectionName(Section),
        InfoButtonVcComponent::Keys{"special_deals_explanation_1", "special_deals_explanation_2",
                                    "special_deals_explanation_3", "special_deals_explanation_4"});
    OnClick(view_->swapHeroButton, &SpecialDealsViewController::OnSwapHeroClicked);
    OnClick(view_->bundleButton, &SpecialDealsViewController::OnBundleClicked);
    // This is also how a newly chosen hero gets onto the page: SelectHero draws nothing itself.
    AddCacheObserverCallback(Provider().StoreCache(), &SpecialDealsViewController::ShowSets);
}

SpecialDealsViewController::HeroPtr SpecialDealsViewController::ToHero(const metagame::Reward& reward) const {
    // The cast gives null when the reward turns out to be something other than a hero, so callers
    // have to check.
    return std::dynamic_pointer_cast<metagame::Hero>(metagame::RewardEnricher(Provider()).ToItem(reward));
}

SpecialDealsViewController::HeroPtr SpecialDealsViewController::GetFeaturedHero() const {
    const auto set = GetSets().CompleteSet;
    if (!set) return nullptr;
    const std::vector<metagame::Reward> rewards = metagame::GetRewards(*set);
    // Compares the category of each reward and stops at the first hero.
    const auto hero = std::ranges::find(rewards, metagame::Categories::Hero, &metagame::Reward::Category);
    return hero == rewards.end() ? nullptr : ToHero(*hero);
}

void SpecialDealsViewController::ShowSets() {
    const SpecialDealSets sets = GetSets();
    // Without either set the whole container is hidden, and the rest of the method has nothing to
    // draw.
    view_->setsContainer->SetActive(sets.DailySet || sets.CompleteSet);
    if (!sets.DailySet && !sets.CompleteSet) return;
    const bool sellsDaily = sets.DailySet && metagame::HasSupplies(*sets.DailySet);
    const bool sellsComplete = sets.CompleteSet && metagame::HasSupplies(*sets.CompleteSet);
    // The daily set's price comes first, and the complete set's is used only when the daily one
    // can't be bought. With neither on sale this is the key of the sold-out text.
    const std::string price = sellsDaily      ? metagame::GetPriceIap(*sets.DailySet)
                              : sellsComplete ? metagame::GetPriceIap(*sets.CompleteSet)
                                              : "shop_card_sold_out";
    const std::string shown = foundation::Localize(price);
    // Two sets on sale, with the daily one at 4.99, show 4.99 wrapped in from_x. If only one is
    // left, its price stands alone, and so does price_buy in either case.
    const bool hasChoice = sellsDaily && sellsComplete && price != "price_buy";
    view_->bundleButton->SetText(hasChoice ? foundation::Localize("from_x", shown) : shown);

    const HeroPtr hero = GetFeaturedHero();
    // No hero means nothing to swap. The picture then falls back to a chest and the line about the
    // selection is emptied.
    view_->swapHeroButton->SetVisible(hero != nullptr);
    view_->heroImage->SetSprite(hero ? GetUIPortraitAssetKey(*hero) : "offerChestRoyal");
    view_->currentSelectionText->SetText(
        hero ? foundation::Localize("current_selection_x", foundation::ToLocalizedHeroName(hero->HeroKey())) : "");
}

Task<> SpecialDealsViewController::OnSwapHeroClicked() {
    const auto popup = co_await CreateSelectHeroPopupViewController(Factory(), DismissCancellationToken());
    const auto* offer = Provider().ConfigCache().StoreConfig().GetOfferConfig(Section);
    // Without a configuration for the section there are no heroes to offer, so the popup is never
    // presented.
    if (!offer) co_return;
    const HeroPtr featured = GetFeaturedHero();
    metagame::HeroList heroes;
    std::size_t selected = 0;
    for (const std::string& key : offer->SelectableHeroKeys) {
        // Taken before the hero is added, this is the index that the hero is about to get. Keys
        // that yield no hero are skipped, so the position in the configuration wouldn't do: with
        // keys a, b, c, where a yields none and c is featured, the index is 1 and not 2. If the
        // featured hero isn't among the keys, the first one is selected.
        if (featured && featured->HeroKey() == key) selected = heroes.size();
        if (HeroPtr hero = ToHero({metagame::Categories::Hero, key, 1, metagame::TierType::E, key}))
            heroes.push_back(std::move(hero));
    }
    // The callback holds the popup weakly, because a popup that held a strong pointer to itself
    // through its own callback would stay alive.
    popup->Setup(heroes, selected, Guard([this, asking = std::weak_ptr(popup.Shared())](HeroPtr hero) {
                     return SelectHero(std::move(hero), asking);
                 }));
    co_await PresentStackPopup(popup);
    // Reached once the presentation has finished, whether or not a hero was chosen, so looking at
    // the choice is enough to complete the step.
    Provider().PlayerClient().CompleteOnboardingStep(OnboardingStep::SpecialDealChangeHero);
}

Task<> SpecialDealsViewController::SelectHero(HeroPtr hero, std::weak_ptr<ViewController> popup) {
    // Held until the method ends, so a second choice made while the first is still being sent is
    // dropped.
    const auto busy = BeBusy();
    if (!busy || !hero) co_return;
    const auto selecting =
        TryCall(Provider().StoreClient().SelectStoreSpecialDealHero(hero->HeroKey()), "error_generic_desc");
    co_await selecting;
    // The popup may be gone by the time the call returns, so it is closed only if it still exists.
    if (const auto asking = popup.lock()) asking->Close();
}

Task<> SpecialDealsViewController::OnBundleClicked() {
    const ScreenPtr<> popup =
        co_await CreateSpecialDealsBundlePopupViewController(Factory(), DismissCancellationToken());
    const Task<bool> asking = Ask(popup);
    const bool hasBought = co_await asking;
    // The purchase was made in the popup and not by the list of deals, so the list is told to
    // force a refresh. Nothing is done if the popup was left without buying, or if this page is no
    // longer presented.
    if (hasBought && IsPresented()) deals_.UpdateView(true).Forget();
}

void SpecialDealsViewController::HandleOnboardingStep(OnboardingStep step, const Guide& guide) {
    // The step points at the swap button, which ShowSets hides when there is no featured hero.
    if (step != OnboardingStep::SpecialDealChangeHero || !GetFeaturedHero()) return;
    guide.Run(
        {{.At = view_->swapHeroButton, .Dark = Dark::Block, .Hand = Hand::Tap, .Say = "onboarding_special_deals_1"}});
}

}  // namespace ui
