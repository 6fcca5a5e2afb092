// The carousel's page for an offer of packs: each that is taken unlocks the next.
#include <algorithm>
#include <stdexcept>

#include "analytics/catalogue/analytics_wrapper.h"
#include "analytics/services/observability_wrapper.h"
#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "engine/views/views.h"
#include "foundation/storage/local_persistence_player.h"
#include "metagame/economy/seasons/metagame_seasons_cache.h"
#include "metagame/economy/seasons/metagame_seasons_client.h"
#include "metagame/economy/store/metagame_pack_offer_config.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/economy/store/metagame_store_client.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/components/time/countdown.h"
#include "ui/framework/screen.h"
#include "ui/screens/store/contextual/deal_reason.h"
#include "ui/screens/store/contextual/offer_carousel_page.h"
#include "ui/screens/store/packs/pack_offer_popup_cell.h"
#include "ui/screens/store/packs/pack_steps.h"
#include "ui/screens/store/purchase/store_view_controller_helper.h"

namespace ui {

namespace {

constexpr double LongestWaitForStore = 5;

// The category of the kind decides where the reason comes from: the requirement for stages and
// towers, the text of the kind itself for spending. An unknown category throws, and ShowHeader
// catches that.
DealReason ReasonForPack(const std::string& kind, std::int64_t requirement,
                         const metagame::MetagameProvider& provider) {
    const std::string category = metagame::MetagamePackOfferConfig::GetCategory(kind);
    if (category == "campaign") return DealReason::Of("stage", requirement, provider);
    if (category == "tower") return DealReason::Of("tower", requirement, provider);
    if (category != "dolar-spend")
        throw std::invalid_argument("There is no pack offer reason data for pack category " + category);
    // Its kind ends in ".spent.5".
    const std::size_t last = kind.rfind('.'), before = kind.rfind('.', last - 1);
    // For "x.spent.5" the last dot is at 7 and the one before at 1, so the parts are "spent", 5
    // characters from position 2, and "5" from position 8.
    return {kind.substr(before + 1, last - before - 1), kind.substr(last + 1)};
}

}  // namespace

class PackOfferPopupView final : public PreloadedView {
public:
    Ref<foundation::SmartText> titleText, descriptionText;
    Ref<Countdown> timerText;
    Ref<ScrollerGrid> scroller;
};
ELEMENT(PackOfferPopupView, PreloadedView, titleText, descriptionText, timerText, scroller)

class PackOfferPopupViewController final : public ViewControllerOf<PackOfferPopupView>, public IOfferCarouselPage {
public:
    PackOfferPopupViewController(PackOfferPopupView& view, UIContext& context)
        : ViewControllerOf(view, context), helper_(AddComponent<StoreViewControllerHelper>("PackOfferPopupView")) {
        // Sold steps show in the store and prizes in the seasons, so a change of either leads to
        // UpdateView.
        AddCacheObserverCallback(Provider().StoreCache(), &PackOfferPopupViewController::UpdateView);
        AddCacheObserverCallback(Provider().SeasonsCache(), &PackOfferPopupViewController::UpdateView);
    }

    // Another kind is let through even while a step is being taken. OnStepClicked then notices
    // that seasonKind_ has changed and leaves out the closing animation.
    void ShowOffer(const std::string& seasonKind) override {
        // The carousel looks again at every change of the store; a step that is being taken shows its own outcome.
        const bool isAnother = std::exchange(seasonKind_, seasonKind) != seasonKind;
        if (!isAnother && taking_.IsLocked()) return;
        Provider().LocalPersistence().SetViewSeen(seasonKind, true);
        const metagame::SeasonRef season = Season();
        if (!season) return Finished.Raise();
        ShowHeader();
        // When the time runs out, UpdateView finds no season and finishes the page. If a step is
        // being taken just then, UpdateView does nothing, and OnStepClicked calls it again at its
        // end.
        view_->timerText->Run(Provider().SafeClock(), season->EndsAt, Guard([this] { UpdateView(); }));
        ShowSteps(*season);
        // Only another offer moves the list, so a mere refresh keeps the player's place. It jumps
        // to one before the first open step: open step 3 gives 2, and open step 0 gives 0 instead
        // of -1.
        if (isAnother && !steps_.empty()) view_->scroller->JumpTo(std::max(GetFirstOpenStep(steps_) - 1, 0));
    }

private:
    // Null once it is over.
    metagame::SeasonRef Season() const {
        const metagame::SeasonRef season = Provider().SeasonsCache().GetSeason(seasonKind_);
        // A season that ends at this very moment already counts as over.
        return season && season->EndsAt > Provider().SafeClock().Now() ? season : nullptr;
    }

    void PresentImplementation() override { analytics::AnalyticsWrapper::OpenView("PackOfferPopupView"); }

    void UpdateView() {
        // Taking a step changes the caches halfway, and a redraw then would spoil its animation,
        // so changes are ignored until the lock is released.
        if (seasonKind_.empty() || taking_.IsLocked()) return;
        const metagame::SeasonRef season = Season();
        if (season && season->HasPrizeToCollect(Provider().PlayerCache().VipLevel())) return ShowSteps(*season);
        // Emptying the kind makes later cache changes return at the test above, so Finished isn't
        // raised again for the same offer.
        seasonKind_.clear();
        Finished.Raise();
    }

    void ShowHeader() {
        try {
            const auto& pack = Provider().ConfigCache().PackOfferConfig().GetPackItemFromSeasonKind(seasonKind_);
            view_->titleText->SetKey(pack.TitleKey);
            view_->descriptionText->SetText(
                ReasonForPack(seasonKind_, pack.RequirementValue, Provider()).Description());
        } catch (const std::invalid_argument& unknown) {
            // The title may already be set when ReasonForPack throws, so both texts are replaced
            // here. Exceptions of other types pass through.
            LogError("{}", unknown.what());
            view_->titleText->SetKey("limited_offers");
            view_->descriptionText->SetText("");
        }
    }

    void ShowSteps(const metagame::PlayerSeason& season) {
        // The cells read steps_ by index when they are filled, so the steps must be replaced
        // before the scroller gets their new count.
        steps_ = GetPackSteps(season, Provider().StoreCache().GetAllProducts());
        view_->scroller->Setup<PackOfferPopupCell>(
            steps_.size(), Guard([this](PackOfferPopupCell& cell, int index) { Fill(cell, index); }));
    }

    void Fill(PackOfferPopupCell& cell, int index) {
        // The handler keeps the index and not the step, so a click reads what steps_ holds at that
        // time.
        cell.Setup(steps_[static_cast<std::size_t>(index)], index == 0, Context(),
                   Guard([this, index] { return OnStepClicked(index); }));
    }

    Task<> OnStepClicked(int index) {
        const PackStep step = steps_[static_cast<std::size_t>(index)];
        if (step.IsLocked) co_return Tips().ShowAlertMessageTip("buy_prerequisite_packs_to_unlock");
        // A second click while a step is being taken finds the lock held and ends without a word.
        // The same lock holds back UpdateView, and ShowOffer for the same kind.
        Locker::Unlocker taking = taking_.LockIfAvailable();
        if (!taking) co_return;
        // The season may have ended since the list was drawn. Nothing is taken then, and
        // UpdateView below finishes the page.
        if (const metagame::SeasonRef season = Season()) {
            const Task<bool> took = step.IsPaid ? BuyStep(season, index) : CollectStep(season, index);
            const bool isTaken = co_await took;
            // ShowOffer may have switched to another offer during the wait, and the index would
            // then point to one of that offer's steps.
            if (isTaken && seasonKind_ == season->Kind) co_await PostProcessPackOfferCollected(index);
        }
        // Released before UpdateView, which would otherwise return at its own test of the lock.
        // The page may also have gone during the waits, hence the test for being presented.
        taking.Dispose();
        if (IsPresented()) UpdateView();
    }

    // The request names the season, not the step: the index goes only into the report. Without
    // rewards the answer is false, and OnStepClicked then skips the sold animation.
    Task<bool> CollectStep(metagame::SeasonRef season, int index) {
        metagame::RewardsOutput rewards = Provider().SeasonsClient().CollectRewards(season->Kind, {}, {});
        if (!rewards.HasAny()) co_return false;
        analytics::AnalyticsWrapper::PackOfferCollected(season->Kind, index, "", "", false,
                                                        metagame::ToAnalytics(rewards.GetAll()));
        co_await Rewards().ShowPopup(rewards);
        co_return true;
    }

    // Buys in a fixed order: get a product id, make sure the store knows the product, buy it, wait
    // for the store, then report. The answer is true only if the purchase succeeded.
    Task<bool> BuyStep(metagame::SeasonRef season, int index) {
        std::string productId =
            season->Config.Rewards.BasicRewards.FreeLane.Entries().at(static_cast<std::size_t>(index)).ProductId;
        // An empty id means that the product for this step hasn't been made yet, so it is asked
        // for now and its id used from here on.
        if (productId.empty()) {
            const auto making = Call(Provider().SeasonsClient().TryCreateSeasonStoreProduct(
                season->Kind, false, index, DismissCancellationToken()));
            productId = co_await making;
        }
        // Also when an earlier try made the product, and then lost the connection.
        if (!Provider().StoreCache().GetProduct(productId)) {
            const Task<> refreshed = Call(Provider().StoreClient().RefreshStore(true));
            co_await refreshed;
        }
        // Fetched before the purchase and held through it, because the reports below still need it
        // when the store's contents may have changed.
        const modules::store::ProductRef product = Provider().StoreCache().GetProduct(productId);
        const Task<PurchaseResult> purchase = helper_.BuyProduct(productId);
        const PurchaseResult bought = co_await purchase;
        // Waits after a failed purchase too, since the caller redraws from the store either way.
        // If the wait times out it throws, and neither of the reports below is written.
        co_await WaitForStore();
        if (bought) {
            analytics::AnalyticsWrapper::PackOfferCollected(season->Kind, index, productId, product->Price.SKU, true,
                                                            metagame::ToAnalytics(metagame::GetRewards(*product)));
        } else {
            analytics::ObservabilityWrapper::Log(
                fmt::format("[PackOffer] Buy product failed: [hasProductOnStore: {0}] [productId: {1}] [error: {2}]",
                            product != nullptr, productId, bought.Error));
        }
        co_return bought.Success;
    }

    // Without the store nobody can tell which steps are sold: the carousel then closes.
    Task<> WaitForStore() {
        const metagame::MetagameStoreCache& store = Provider().StoreCache();
        // Both tests are needed: a refresh that is due but hasn't started isn't loading yet, and
        // would pass for a settled store.
        const auto isSettled = [&store] { return !store.ShouldRefresh() && !store.IsLoading(); };
        const double giveUpAt = FrameLoop::Current().Time() + LongestWaitForStore;
        while (!isSettled() && FrameLoop::Current().Time() < giveUpAt) co_await NextFrame(DismissCancellationToken());
        // The loop also ends when the time is up, so the state is asked once more. A store that
        // settles at the last moment still counts.
        if (isSettled()) co_return;
        analytics::ObservabilityWrapper::Log("[PackOffer] Time out waiting store refresh");
        const Task<> told = Popups().ShowErrorPopup("error_generic_desc", DismissCancellationToken());
        co_await told;
        Close();
        // Close alone wouldn't stop the callers. The exception ends BuyStep and OnStepClicked as
        // well, so they don't go on to animate or redraw a page that is closing.
        throw TaskCancelled();
    }

    Task<> PostProcessPackOfferCollected(int index) {
        // Read anew, because taking the step may have changed which prizes are left.
        const metagame::SeasonRef season = Season();
        if (!season) co_return;
        // Lives until the method ends, so input stays blocked through all the delays, whichever
        // way it returns.
        const InputBlock block;
        const CancellationToken dismissed = DismissCancellationToken();
        // The next step keeps its old look until the eye is on it.
        steps_.at(static_cast<std::size_t>(index)).IsSold = true;
        // Without a cell for this step there is nothing to animate, so the pause is left out too.
        if (auto* cell = view_->scroller->GetView<PackOfferPopupCell>(index)) {
            Fill(*cell, index);
            cell->PlaySoldOut();
            // A little longer than the 0.5 that the sold mark takes to settle.
            co_await Delay(0.7, dismissed);
        }
        // After the last step there is nothing to unlock. The caller's UpdateView then finishes
        // the page.
        if (!season->HasPrizeToCollect(Provider().PlayerCache().VipLevel())) co_return;

        view_->scroller->GlideTo(index, 0.5f).Ease(Ease::InOutBack);
        // As long as the glide, so the list has stopped before ShowSteps redraws it with the next
        // step open.
        co_await Delay(0.5, dismissed);
        ShowSteps(*season);
        // There may be no cell after this one, and the page then goes on without the animation.
        if (auto* next = view_->scroller->GetView<PackOfferPopupCell>(index + 1)) {
            next->PlayUnlocking();
            // Covers the 0.8 of PlayUnlocking, so that the caller's redraw doesn't cut into it.
            co_await Delay(1, dismissed);
        }
    }

    StoreViewControllerHelper& helper_;
    std::string seasonKind_;
    std::vector<PackStep> steps_;
    Locker taking_;
};

ScreenPtr<> CreatePackOfferPage(UIContext& context, Node& parent) {
    auto& view = Views::Current().Create<PackOfferPopupView>(parent);
    // Switched off at once, because the view has nothing to show until ShowOffer gives it an
    // offer.
    view.SetActive(false);
    return ScreenPtr<>(std::make_shared<PackOfferPopupViewController>(view, context));
}

}  // namespace ui
