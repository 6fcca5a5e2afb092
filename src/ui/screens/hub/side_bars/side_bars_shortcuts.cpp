/*
 * Builds the lists of shortcuts for both side bars from the state of the caches at the time of the
 * call. LeftShortcuts makes a new list from fixed rows, running events and at most one deal, and
 * puts events tied to a quest last; AddRightShortcuts adds to a list that is kept. The order of
 * the calls is the order on screen. Titles must be unique within a bar, because the bar recognises
 * its buttons by them, so AddShortcuts skips repeated ones and AddEventShortcuts numbers events of
 * the same kind.
 */
#include <algorithm>
#include <map>

#include "foundation/time/safe_clock.h"
#include "metagame/economy/premium/metagame_purchase_gift_cache.h"
#include "metagame/economy/seasons/metagame_seasons_cache.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/economy/store/store_product.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/progression/events/metagame_player_events_cache.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "ui/framework/screen.h"
#include "ui/screens/events/event_look.h"
#include "ui/screens/hub/side_bars/side_bars_view_controller.h"

// Which shortcuts there are, and in which order.

namespace ui {
namespace {

namespace EventKind = metagame::PlayerEvents::Kind;

// These are found among the offers.
constexpr std::string_view KindsWithoutShortcut[] = {EventKind::KickoffSet, EventKind::HeroGrowthBundles,
                                                     EventKind::LimitedOffers, EventKind::SeasonHeroExpPass};

// One line of the tables below. Title, Icon and BadgeKey are copied into strings, but Color
// remains a bare pointer in the Shortcut, so it must point at text that outlives the button, such
// as a literal.
struct ShortcutRow {
    bool IsThere;
    const char *Title, *Icon, *Color;
    metagame::BadgeType Badge;
    Task<> (SideBarsViewController::*Open)();
    bool Shines = false;
    const char* BadgeKey = "";
};

// The actions are bound to the bare `bars` pointer, so the shortcuts must not be run after that
// controller is gone.
void AddShortcuts(std::vector<Shortcut>& bar, SideBarsViewController* bars, std::initializer_list<ShortcutRow> rows) {
    for (const ShortcutRow& row : rows) {
        // The first row with a title wins. This also lets the same table be applied again to a
        // filled bar: what is there stays in place, and newly allowed rows go to the end.
        if (!row.IsThere || std::ranges::count(bar, row.Title, &Shortcut::Title) > 0) continue;
        bar.push_back(
            {row.Title, row.Icon, row.Badge, std::bind_front(row.Open, bars), row.Shines, row.Color, row.BadgeKey});
    }
}

// A mission that is finished but not yet collected still counts as open, so its reward stays
// within reach. A quest without missions has none open.
bool HasOpenMission(const metagame::Quest& quest) {
    return std::ranges::any_of(quest.Missions(), [](const metagame::Quest::Mission& mission) {
        return mission.State != metagame::Quest::MissionState::Collected;
    });
}

// Null when there is none, or it is over.
metagame::QuestPtr RunningQuest(const metagame::MetagameProvider& provider, std::string_view id) {
    metagame::QuestPtr quest = provider.QuestCache().GetQuestById(id);
    // The end itself is excluded: a quest that ends at 1000 runs at 999 and is over at 1000.
    return quest && provider.SafeClock().Now() < quest->UnixEndDate ? quest : nullptr;
}

}  // namespace

std::vector<Shortcut> SideBarsViewController::LeftShortcuts() {
    using Self = SideBarsViewController;
    using enum metagame::BadgeType;
    const metagame::PurchaseGift* gift = Provider().PurchaseGiftCache().FindPurchaseGift(DefaultGift);
    // There may be no gift at all, so the pointer is tested before the claim.
    const bool hasGift = gift && !gift->HasClaimed();
    const bool hasOffers = Provider().FeatureFlagCache().IsOffersSideBarButtonEnabled() && HasOffers();
    // One event of a kind that belongs on the events screen is enough for the common button.
    // AddEventShortcuts leaves out those same kinds, so none appears twice.
    const bool hasEvents =
        std::ranges::any_of(Provider().PlayerEventsCache().GetAvailableEvents(Provider().SafeClock().Now(), false),
                            metagame::PlayerEvents::AppearsOnEventView, &metagame::PlayerEvent::Kind);
    const metagame::QuestPtr assembly = RunningQuest(Provider(), "quest_assemblyofheroes");
    const bool hasAssembly = assembly && HasOpenMission(*assembly);

    // Events with a quest are gathered apart, because they go to the very end while plain events
    // stand in the middle.
    std::vector<Shortcut> bar, eventQuests;
    // clang-format off
    AddShortcuts(bar, this, {
        {hasGift,   "purchase_gift_label", "iconNavHeroes", "nature", CanClaimPurchaseGift, &Self::PurchaseGiftButtonClicked, true, DefaultGift},
        {hasOffers, "offers_label",        "iconStore",     "dark",   PendingOffer,         &Self::OffersButtonClicked,       true},
        {hasEvents, "events_label",        "iconChest",     LookOfEvent(EventKind::KingsRoad).Color, EventSideBar, &Self::EventsButtonClicked}});
    AddEventShortcuts(bar, eventQuests);
    AddShortcuts(bar, this, {
        {!HasBootcampQuestExpired(), "bootcamp_label", "iconBootcamp",   "blue", PendingBootcampQuest,        &Self::BootcampButtonClicked},
        {HasFirstDailyLoginQuest(),  "daily_login",    "iconDailyLogin", "blue", PendingFirstDailyLoginQuest, &Self::DailyLoginButtonClicked}});
    // Added by hand, since it may carry an end time, for which ShortcutRow has no field.
    if (const std::optional<Shortcut> deal = DealShortcut()) bar.push_back(*deal);
    AddShortcuts(bar, this, {
        {hasAssembly, "assembly_of_heroes", "iconQuests", "elite", PendingAssemblyOfHeroesQuest, &Self::AssemblyOfHeroesButtonClicked}});
    // clang-format on
    bar.insert(bar.end(), eventQuests.begin(), eventQuests.end());
    return bar;
}

void SideBarsViewController::AddRightShortcuts() {
    using Self = SideBarsViewController;
    using enum metagame::BadgeType;
    // Both flags can add a button here but not take one away: a row whose flag is off is skipped,
    // while a shortcut added earlier stays in rightShortcuts_.
    const bool hasRanking = Provider().FeatureFlagCache().IsLeaderboardCampaignEnabled();
    const bool canInvite = Provider().FeatureFlagCache().IsShareSideBarButtonEnabled();
    // clang-format off
    AddShortcuts(rightShortcuts_, this, {
        {true,       "quests_label",   "iconQuests",  "blue", PendingQuests,                  &Self::QuestButtonClicked},
        {true,       "bag_label",      "iconBag",     "blue", Bag,                            &Self::BagButtonClicked},
        {true,       "mailbox_label",  "iconMail",    "blue", Mailbox,                        &Self::MailboxButtonClicked},
        {true,       "friends_label",  "iconFriends", "blue", PendingFriendshipAction,        &Self::FriendsButtonClicked},
        {hasRanking, "ranking_label",  "iconRanking", "blue", HasAnyLeaderboardGoalToCollect, &Self::LeaderboardButtonClicked},
        {canInvite,  "btn_share_game", "iconShare",   "blue", NotSharedGameWithFriend,        &Self::InviteFriends, true}});
    // clang-format on
}

// Sorts the available events into the two lists, keeping the order in which the cache gives them.
void SideBarsViewController::AddEventShortcuts(std::vector<Shortcut>& plain, std::vector<Shortcut>& withQuest) {
    std::map<std::string, int> countOfKind;
    for (const auto& event : Provider().PlayerEventsCache().GetAvailableEvents(Provider().SafeClock().Now(), false)) {
        const std::string kind = event.Kind();
        // A trial whose rewards have been collected has nothing left to offer.
        if (kind == EventKind::TrialHero && event.CollectedRewards) continue;
        if (std::ranges::count(KindsWithoutShortcut, kind) || metagame::PlayerEvents::AppearsOnEventView(kind))
            continue;

        // Three events of one kind are titled by the name, the name with 2 and the name with 3.
        // The first passes on the bare key, the later ones a finished text. An event dropped by
        // the quest check below still uses up its number.
        const int number = ++countOfKind[kind];
        const std::string name = event.GetNameLocalizationKey();
        const EventLook& look = LookOfEvent(kind);
        // The look's icon is preferred, and the event's own asset fills in when the look has none.
        // The action captures a copy of the event, so it does not depend on the list being walked
        // here.
        Shortcut shortcut{.Title = number == 1 ? name : foundation::Localize(name) + " " + std::to_string(number),
                          .Icon = look.Icon.empty() ? event.GetSideBarAssetKey() : std::string(look.Icon),
                          .Badge = event.GetBadgeType(),
                          .Open = [this, event] { return GameEventButtonClicked(event); },
                          .Shines = kind != EventKind::DoubleBountyRewards && kind != EventKind::DoubleGauntletRewards,
                          .Color = look.Color,
                          .BadgeKey = event.Key};
        // A kind without an event quest is shown as it is. One that has such a quest needs it to
        // be running: if it is missing or over, the event gets no shortcut at all.
        if (!Provider().ConfigCache().QuestConfig().TryGetEventQuestInfo(kind)) {
            plain.push_back(std::move(shortcut));
        } else if (const metagame::QuestPtr quest = RunningQuest(Provider(), event.Key)) {
            // Either an uncollected prize of the event or an open mission keeps the shortcut; when
            // both are gone, it goes too.
            const bool hasPrizeLeft = !event.Rewards.empty() && !event.CollectedRewards;
            shortcut.Badge = metagame::BadgeType::GameEventQuest;
            if (hasPrizeLeft || HasOpenMission(*quest)) withQuest.push_back(std::move(shortcut));
        }
    }
}

// The deal that ends first; without any, a pack that has something to give.
std::optional<Shortcut> SideBarsViewController::DealShortcut() {
    // Deal and pack share title, icon and action, so the bar keeps the same button when one takes
    // over from the other; they differ in end time and badge key.
    Shortcut shortcut{"deal_header",
                      "iconLimitedOffers",
                      metagame::BadgeType::ContextualOffer,
                      [this] { return ContextualDealsButtonClicked(); },
                      true,
                      "mythical"};
    // The front of this list is the deal whose end is counted down, so the choice rests on the
    // order the store cache gives.
    const metagame::ProductList deals = Provider().StoreCache().GetValidContextualDeals("contextual_deals");
    if (Provider().FeatureFlagCache().IsStoreSectionContextualDealsEnabled() && !deals.empty()) {
        // A deal can still be bought in its last second.
        if (deals.front()->IsTimeLimited) shortcut.EndsAt = deals.front()->AvailabilityEnd + 1;
        return shortcut;
    }
    // Reached when there is no deal or its store section is switched off. The first season that is
    // still running and has a prize for the player's VIP level is taken.
    for (const metagame::SeasonRef& season : Provider().SeasonsCache().GetPackOfferSeasons()) {
        if (Provider().SafeClock().Now() >= season->EndsAt) continue;
        if (!season->HasPrizeToCollect(Provider().PlayerCache().VipLevel())) continue;
        shortcut.BadgeKey = season->Kind;
        shortcut.EndsAt = season->EndsAt;
        return shortcut;
    }
    return std::nullopt;
}

bool SideBarsViewController::HasOffers() const {
    const metagame::MetagameFeatureFlagCache& flags = Provider().FeatureFlagCache();
    const metagame::MetagameStoreCache& store = Provider().StoreCache();
    // A section counts when its flag is on and it holds a product; one such section is enough.
    return (flags.IsStoreSectionAdvancementRewardsEnabled() && store.HasAnyProductOnSectionId("advancement_rewards")) ||
           (flags.IsStoreSectionDailyDealsEnabled() && store.HasAnyProductOnSectionId("daily_deals")) ||
           (flags.IsStoreSectionBiweeklyDealsEnabled() && store.HasAnyProductOnSectionId("biweekly_deals"));
}

bool SideBarsViewController::HasBootcampQuestExpired() const {
    // True as well when the quest is not in the cache at all, so a player who never had it sees no
    // button either.
    return !RunningQuest(Provider(), "quest_bootcamp");
}

bool SideBarsViewController::HasFirstDailyLoginQuest() const {
    // Being in the cache is enough here; unlike for the bootcamp, no end date is compared.
    return Provider().QuestCache().HasQuestId("quest_firstdailylogin");
}

}  // namespace ui
