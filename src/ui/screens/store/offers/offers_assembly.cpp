// Which groups and pages the offers screen has for a player at this moment.
#include <algorithm>

#include "foundation/time/safe_clock.h"
#include "metagame/economy/premium/metagame_purchase_gift_cache.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/framework/badges/metagame_notification_badge_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/progression/events/metagame_player_events_cache.h"
#include "ui/framework/factory/assembly.h"
#include "ui/framework/screen.h"
#include "ui/screens/store/offers/offer_tab_view_controller.h"
#include "ui/screens/store/offers/offers_view_controller.h"
#include "ui/screens/store/screens.h"
#include "ui/screens/summon/screens.h"

namespace ui {

namespace {

using metagame::BadgeType;
using Pages = std::vector<TabInfo>;

// Collects the groups in groups_, with one method for each group that may be left out. Those
// methods check their own flags, events or products and add nothing when these are missing. An
// object serves for one list only, as MakeGroups moves the result out.
class OffersAssembly {
public:
    OffersAssembly(ViewControllerFactory& factory, CancellationToken token)
        : factory_(factory), provider_(factory.UIContext().Provider()), token_(std::move(token)) {}

    // The order of these calls is the order of the groups in the list. VIP is added without a
    // condition, so the list is never empty. The && lets it be called only on an object that is
    // being given up, since groups_ is moved from at the end.
    std::vector<TabInfo> MakeGroups() && {
        AddKickoffSet();
        AddEventDeals();
        AddLimitedOffers();
        AddHeroGrowthBundles();
        AddMerchantShip();
        AddAdvancementRewards();
        AddMonthlyCards();
        AddPasses();
        AddGroup(Name(OffersTab::VIP), FreeProductOn("vip_shop", CreateVIPViewController(factory_, token_)));
        AddDiamondShop();
        return std::move(groups_);
    }

private:
    static std::string Name(OffersTab tab) { return OffersViewController::GetTabName(tab); }
    // The badge looks at a section for free products. That need not be the page's own section:
    // AddDiamondShop passes "daily_deals".
    static TabInfo FreeProductOn(const char* sectionId, ScreenTask<> page) {
        return {std::move(page), BadgeType::HasFreeStoreProductOnSection, sectionId};
    }
    const metagame::MetagameFeatureFlagCache& Flags() const { return provider_.FeatureFlagCache(); }
    bool Sells(const char* sectionId) const { return provider_.StoreCache().HasAnyProductOnSectionId(sectionId); }
    std::int64_t Now() const { return provider_.SafeClock().Now(); }

    // For groups whose own badge differs from those of their pages. mainPage is an index into
    // pages.
    void AddGroup(std::string name, BadgeType badgeType, Pages pages, std::size_t mainPage = 0) {
        // Tested before the group is created, so callers can pass whatever pages are left after
        // their checks, even none.
        if (pages.empty()) return;
        auto group = CreateOfferTabViewController(factory_, std::move(name), {"hard"}, token_);
        groups_.push_back({AssembleTabs(std::move(group), std::move(pages), mainPage), badgeType});
    }
    // A group of one page, with that page's dot.
    void AddGroup(std::string name, TabInfo page, std::vector<std::string> wallet = {"hard"}) {
        auto group = CreateOfferTabViewController(factory_, std::move(name), std::move(wallet), token_);
        // The page is copied into the list, not moved, because its badge type and key are still
        // read for the group later in this line.
        groups_.push_back({AssembleTabs(std::move(group), {page}), page.BadgeType, page.BadgeKey});
    }

    void AddKickoffSet() {
        const auto* event = provider_.PlayerEventsCache().TryGetPlayerEventByKind("kickoff_set");
        // The event may be null, so that test has to come before IsAvailable.
        if (!event || !Flags().IsStoreSectionKickoffSetEnabled() || !event->IsAvailable(Now())) return;
        if (!Sells("kickoff_set")) return;
        AddGroup(Name(OffersTab::KickoffSet),
                 FreeProductOn("kickoff_set", CreateKickoffSetViewController(factory_, token_)));
    }

    void AddEventDeals() {
        // No flag is asked here: the group exists as long as its section sells something.
        if (!Sells("kings_road")) return;
        AddGroup(Name(OffersTab::KingsRoadEventDeals),
                 FreeProductOn("kings_road", CreateEventKingsRoadDealsViewController(factory_, token_)),
                 {"hard", "currency_kings_road_coin"});
    }

    void AddLimitedOffers() {
        if (!Flags().IsStoreSectionLimitedOffersEnabled() || !Sells("limited_offers")) return;
        // OffersTab has no value for this group, so its name is written here and ShowTab can't
        // open it. The same goes for the hero growth bundles.
        AddGroup(metagame::GetSectionName("limited_offers"),
                 {CreateLimitedOffersViewController(factory_, token_), BadgeType::HasLimitedOffersNotification});
    }

    // The latest event comes first; the group opens on the first that has something to collect.
    void AddHeroGrowthBundles() {
        if (!Flags().IsHeroGrowthBundlesEnabled()) return;
        // A local copy, so that the filter and the sort below leave the cache as it is.
        auto events = provider_.PlayerEventsCache().GetAvailableEvents(Now(), false);
        std::erase_if(events, [](const auto& event) { return event.Kind() != "hero_growth_bundles"; });
        // Starts of 100, 300 and 200 become 300, 200, 100. The sort is stable, so events that
        // start together keep the order in which the cache gave them.
        std::ranges::stable_sort(events, std::greater(), &metagame::PlayerEvent::EventStart);
        Pages pages;
        for (const metagame::PlayerEvent& event : events) {
            pages.push_back({CreateHeroGrowthBundlesViewController(factory_, event, token_), BadgeType::GameEventSeason,
                             event.Key});
        }
        const auto lit = std::ranges::find_if(pages, [this](const TabInfo& page) {
            return provider_.NotificationBadgeCache().GetBadgeStatus(page.BadgeType, page.BadgeKey) !=
                   metagame::NotificationBadgeState::Disabled;
        });
        // With three pages of which just the last is lit, this gives 2, and with none lit 0. An
        // empty list gives 0 as well, but AddGroup returns before using it. The index must be
        // taken before pages is moved, as lit points into it.
        const auto mainPage = static_cast<std::size_t>(lit == pages.end() ? 0 : lit - pages.begin());
        AddGroup("event_name_hero_growth_bundles", BadgeType::AdvancedShips, std::move(pages), mainPage);
    }

    // Special deals need both their flag and something to sell, while the daily and biweekly pages
    // need just their flags. With no page at all, AddGroup leaves the group out.
    void AddMerchantShip() {
        Pages pages;
        if (Flags().IsStoreSectionSpecialDealsEnabled() && Sells("special_deals"))
            pages.push_back(FreeProductOn("special_deals", CreateSpecialDealsViewController(factory_, token_)));
        if (Flags().IsStoreSectionDailyDealsEnabled())
            pages.push_back(FreeProductOn("daily_deals", CreateDailyDealsViewController(factory_, token_)));
        if (Flags().IsStoreSectionBiweeklyDealsEnabled())
            pages.push_back(FreeProductOn("biweekly_deals", CreateBiweeklyDealsViewController(factory_, token_)));
        for (const metagame::PurchaseGift& gift : provider_.PurchaseGiftCache().PurchaseGifts()) {
            // The gift under "default" never gets a page, nor does one that was claimed. The
            // others get a page each, and the gift's key also tells the badge which gift it is
            // about.
            if (gift.HasClaimed() || gift.Key == "default") continue;
            pages.push_back({CreatePurchaseGiftTabViewController(factory_, gift.Key, token_),
                             BadgeType::CanClaimPurchaseGift, gift.Key});
        }
        AddGroup(Name(OffersTab::MerchantShip), BadgeType::MerchantShip, std::move(pages));
    }

    void AddAdvancementRewards() {
        if (!Flags().IsStoreSectionAdvancementRewardsEnabled() || !Sells("advancement_rewards")) return;
        // There is one page, yet it goes through the overload for several, because group and page
        // have different badges here. The overload for one page would give the page's badge to
        // both.
        AddGroup(Name(OffersTab::VisitingMerchants), BadgeType::VisitingMerchants,
                 {{CreateAdvancementRewardViewController(factory_, token_), BadgeType::HasAdvancementRewardToCollect}});
    }

    void AddMonthlyCards() {
        // Products aren't checked: a card that runs still pays its daily rewards when it can't be
        // bought, and the banner copes with a missing product.
        if (!Flags().IsMonthlyCardEnabled()) return;
        AddGroup(Name(OffersTab::MonthlyCard),
                 {CreateMonthlyCardTabViewController(factory_, token_), BadgeType::HasAnyMonthlyCardDailyRewards});
    }

    // The name depends on which passes there are: "gauntlet_pass" or "season_heroexp_pass" for one
    // alone, "season_passes_tab" for both. OffersViewController::GetTabIndex searches for the
    // first and the last of these, so they must be changed together.
    void AddPasses() {
        Pages pages;
        std::string name;
        if (Flags().IsStoreSectionGauntletPassEnabled() && Sells("gauntlet_pass")) {
            pages.push_back({CreateGauntletPassViewController(factory_, token_), BadgeType::HasGauntletPassToCollect});
            name = "gauntlet_pass";
        }
        if (Flags().IsStoreSectionHeroExpPassEnabled() && Sells("season_heroexp_pass")) {
            pages.push_back(
                {CreateSeasonHeroExpPassViewController(factory_, token_), BadgeType::HasSeasonHeroExpPassToCollect});
            name = name.empty() ? "season_heroexp_pass" : "season_passes_tab";
        }
        // The name is empty only when there are no pages, and AddGroup then returns without using
        // it.
        AddGroup(name, BadgeType::NobleSociety, std::move(pages));
    }

    // It opens together with the daily deals, and its page carries their dot.
    void AddDiamondShop() {
        if (!Flags().IsStoreSectionDailyDealsEnabled() || !Sells("diamond_shop")) return;
        AddGroup(Name(OffersTab::DiamondShop), BadgeType::DiamondDeals,
                 {FreeProductOn("daily_deals", CreateDiamondDealsViewController(factory_, token_))});
    }

    ViewControllerFactory& factory_;
    metagame::MetagameProvider& provider_;
    CancellationToken token_;
    std::vector<TabInfo> groups_;
};

}  // namespace

// The token is copied, not moved, into the holder, since the same token also goes to each group
// and page.
ScreenTask<OffersViewController> CreateOffersViewController(ViewControllerFactory& factory, CancellationToken token) {
    auto holder = factory.Create<OffersViewController>("OffersView", token);
    return AssembleTabs(std::move(holder), OffersAssembly(factory, token).MakeGroups());
}
LIST_SCREEN(CreateOffersViewController, "OffersView")

}  // namespace ui
