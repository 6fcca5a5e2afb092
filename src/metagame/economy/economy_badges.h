#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace metagame {

class CustomFlagsHelper;
class MetagameProvider;
struct PlayerSeason;

// When the bag, the store and its offers, and seasons call for attention. Whether they are open is asked before.
class EconomyBadges {
public:
    EconomyBadges(const MetagameProvider& provider, const CustomFlagsHelper& custom)
        : provider_(provider), custom_(custom) {}

    // There is enough of a currency to turn it into a hero.
    bool GetItemBadgeStatus(std::string_view currency) const;
    static bool HasImportantStuffInBag(const MetagameProvider& provider);
    bool HasBagNotification() const;

    bool IsFreeStoreProduct(std::string_view productId) const;
    // A section that the player has not looked at counts too.
    bool HasFreeStoreProductOnSection(const std::string& sectionId) const;
    bool HasAnyFreeProduct(const std::string& sectionId) const;
    bool CanClaimPurchaseGift(std::string_view key) const;
    // Beside the default one.
    bool HasOtherGiftToClaim() const;
    bool HasAdvancementRewardsToCollect() const;
    bool HasLimitedOffersNotification() const;
    bool HasContextualDeal() const;
    bool HasMonthlyCardDailyRewards(std::string_view cardKey) const;
    bool HasAnyMonthlyCardDailyRewards() const;

    // A season calls whenever there is a prize; else once a day, in its last days and while its premium rewards are all
    // that is left.
    bool HasSeasonPendingDot(const std::string& kind, std::int32_t lastDays) const;
    bool HasGauntletPassPendingDot() const;
    bool HasSeasonHeroExpPassPendingDot() const;
    // Without a kind: of any pack.
    bool HasPackOfferSeasonNotification(std::string_view kind) const;

    // Live events with seasons of their own.
    bool HasGameEventSeasonNotification(const std::string& eventKey) const;
    bool AdvancedShips() const;
    bool HasEventSideBarNotification() const;
    bool HasKingsRoadViewNotification(const std::string& eventKey) const;
    bool HasKingsRoadHailToTheKingViewNotification(const std::string& eventKey) const;

private:
    bool HasPrize(const PlayerSeason& season) const;
    bool WasSeenToday(std::string_view id) const;

    const MetagameProvider& provider_;
    const CustomFlagsHelper& custom_;
};

}  // namespace metagame
