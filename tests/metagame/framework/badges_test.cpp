/*
 * Checks which notification badges light up for a given state of a player. The fixture keeps a
 * copy of the state a new player has on the server; a case changes a fresh copy of it, feeds it to
 * the client's caches as if the player had logged in, and asks the badge cache. The server isn't
 * told of these changes. What the player has seen or dismissed lies outside that payload and lasts
 * from one log-in to the next, which several tests rely on.
 */
#include <gtest/gtest.h>

#include <functional>
#include <string>

#include "foundation/storage/account_store.h"
#include "foundation/storage/local_persistence_player.h"
#include "foundation/time/safe_clock.h"
#include "metagame/framework/badges/metagame_notification_badge_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/local_game.h"
#include "metagame/progression/gauntlet/metagame_gauntlet_cache.h"
#include "protocol/authenticate_payload.pb.h"
#include "protocol/data_gauntlet.pb.h"

namespace {

using enum metagame::BadgeType;
using metagame::BadgeType;
using metagame::NotificationBadgeState;
using protos::AuthenticatePayload;

// A player who has come to stage 61 of the campaign, with whatever a case gives them.
class Badges : public testing::Test {
protected:
    // Starts from the new player's state on each call, so changes don't pile up between cases. The
    // stage is set before the change runs, which lets a case choose another stage.
    void LogInWith(const std::function<void(AuthenticatePayload&)>& change) {
        AuthenticatePayload payload = fresh_;
        payload.mutable_dataplayer()->set_campaignstageid(61);
        change(payload);
        provider_.UpdateCaches({payload, {provider_.PlayerCache().PublicId(), ""}});
    }
    // Only an important notification counts as lit. A soft one gives false here.
    bool IsLit(BadgeType type, const std::string& key = {}) {
        return provider_.NotificationBadgeCache().GetBadgeStatus(type, key) ==
               NotificationBadgeState::ImportantNotification;
    }
    metagame::CustomFlagsHelper& Custom() { return provider_.NotificationBadgeCache().Custom(); }

    testing::LocalGame game_;
    std::unique_ptr<metagame::HeadlessPlayer> player_ = game_.LogIn();
    metagame::MetagameProvider& provider_ = player_->Provider();
    // Must stay the last member, because its initialiser uses game_ and provider_. The state is
    // copied inside the call, as the context is only handed in for that long.
    AuthenticatePayload fresh_ = [this] {
        AuthenticatePayload state;
        game_.Server().As(provider_.PlayerCache().PublicId(),
                          [&](server::RouteContext& context) { state = context.State(); });
        return state;
    }();
};

// Sets the amount rather than adding to it, so 0 takes a currency away. An entry that is missing
// is appended, which keeps one entry for each type.
void Give(AuthenticatePayload& payload, const std::string& type, std::int64_t amount) {
    for (protos::DataCurrency& currency : *payload.mutable_datacurrencies()) {
        if (currency.type() == type) return currency.set_amount(amount);
    }
    protos::DataCurrency& currency = *payload.add_datacurrencies();
    currency.set_type(type);
    currency.set_amount(amount);
}

TEST_F(Badges, CurrenciesCallWhenTheySufficeForASummon) {
    struct Case {
        BadgeType Type;
        const char* Currency;
        std::int64_t Enough;
    };
    for (const Case& each : {Case{ItemButton, "currency_shard_rare", 60},
                             {ItemButton, "currency_summon_card_elite_fire", 1},
                             {ItemAccumulatedButton, "currency_scroll_hero_common", 10},
                             {ItemAccumulatedButton, "currency_friendship", 100}}) {
        // Tries one less than enough and then exactly enough: 59 shards leave the badge dark and
        // 60 light it. Where one card suffices, the first try is an empty purse.
        for (const std::int64_t missing : {1, 0}) {
            LogInWith([&](AuthenticatePayload& payload) { Give(payload, each.Currency, each.Enough - missing); });
            EXPECT_EQ(IsLit(each.Type, each.Currency), missing == 0) << each.Currency;
        }
    }
}

TEST_F(Badges, TheBagCallsOnceInARun) {
    LogInWith([](AuthenticatePayload& payload) { Give(payload, "currency_shard_rare", 60); });
    EXPECT_TRUE(IsLit(Bag));
    int changes = 0;
    const auto subscription = provider_.NotificationBadgeCache().AddCacheObserverCallback([&] { ++changes; });
    // Dismissing the bag's badge has to tell the observers exactly once.
    Custom().ClearBagNotification();
    EXPECT_EQ(changes, 1);
    // Ten times as many shards would be a reason to light the bag again, but the dismissal
    // outlasts the new log-in. The badge of the inventory has the same reason and isn't held back
    // by it.
    LogInWith([](AuthenticatePayload& payload) { Give(payload, "currency_shard_rare", 600); });
    EXPECT_FALSE(IsLit(Bag));
    EXPECT_TRUE(IsLit(InventoryAll));
}

// All that points can bring is collected; only some quests still have something to give then.
TEST_F(Badges, QuestsCallUntilTheirPointsAreSpent) {
    // Puts the same points on all quests and marks one prize as collected for every 20 points,
    // five at most: 80 points take prizes 0 to 3, and 100 take all five. The first mission is
    // always finished and waiting.
    const auto finish = [](AuthenticatePayload& payload, std::int32_t points) {
        for (protos::DataQuest& quest : *payload.mutable_dataquests()) {
            quest.set_prizeprogress(points);
            for (std::int32_t prize = 0; prize < points / 20 && prize < 5; ++prize)
                quest.add_collectedprizeindices(prize);
            quest.mutable_missions(0)->set_state("complete");
            quest.mutable_missions(0)->set_progress(1000);
        }
    };
    // At 80 points one prize is still open, so the finished mission is worth a call.
    LogInWith([&](AuthenticatePayload& payload) { finish(payload, 80); });
    EXPECT_TRUE(IsLit(PendingDailyQuests));
    LogInWith([&](AuthenticatePayload& payload) { finish(payload, 100); });
    // With all five prizes taken, the finished mission brings nothing more for daily and weekly
    // quests. The campaign quest still calls, and so does the badge that stands for quests as a
    // whole.
    EXPECT_FALSE(IsLit(PendingDailyQuests));
    EXPECT_FALSE(IsLit(PendingWeeklyQuests));
    EXPECT_TRUE(IsLit(PendingCampaignQuest));
    EXPECT_TRUE(IsLit(PendingQuests));
}

TEST_F(Badges, GearIsEnhancedWithOtherPiecesAndCoins) {
    // Replaces all gear with equal pieces named gear0, gear1 and so on. The tokens are set to 0 so
    // that only other pieces can serve as material.
    const auto own = [](AuthenticatePayload& payload, int pieces, std::int64_t coins) {
        payload.clear_datagears();
        for (int i = 0; i < pieces; ++i) {
            protos::DataGear& gear = *payload.add_datagears();
            gear.set_id("gear" + std::to_string(i));
            gear.set_iteminfoid("gear_chaos_hand_3");  // 80 points to the next level, 40 as material
        }
        Give(payload, "currency_common_enhancement_token", 0);
        Give(payload, "currency_rare_enhancement_token", 0);
        Give(payload, "soft", coins);
    };
    // The piece itself isn't material. Of two pieces one is left, which gives 40 of the 80 points
    // needed; three pieces leave two and give exactly 80.
    LogInWith([&](AuthenticatePayload& payload) { own(payload, 2, 800); });
    EXPECT_FALSE(IsLit(CanEnhanceGear, "gear0"));
    LogInWith([&](AuthenticatePayload& payload) { own(payload, 3, 800); });
    EXPECT_TRUE(IsLit(CanEnhanceGear, "gear0"));
    EXPECT_FALSE(IsLit(CanEnhanceGearOnSlot, "gear0"));
    // The material is enough again, so it's the one missing coin that keeps the badge dark.
    LogInWith([&](AuthenticatePayload& payload) { own(payload, 3, 799); });
    EXPECT_FALSE(IsLit(CanEnhanceGear, "gear0"));
    // One of the two spare pieces is now of a higher kind and no longer counts, which leaves 40
    // points. The many coins rule out money as the reason.
    LogInWith([&](AuthenticatePayload& payload) {
        own(payload, 3, 100'000);
        payload.mutable_datagears(2)->set_iteminfoid("gear_chaos_hand_4");
    });
    EXPECT_FALSE(IsLit(CanEnhanceGear, "gear0")) << "Nobody is told to use up a better piece";
}

TEST_F(Badges, TheCrystalCallsWhenASlotCanBePaid) {
    // Both currencies are far more than enough, so the capacity alone decides. With 1 the training
    // pitch calls and passes its call on to the club's tab; with 0 it stays dark.
    const auto own = [](AuthenticatePayload& payload, std::int32_t capacity) {
        payload.mutable_dataresonation()->set_capacity(capacity);
        Give(payload, "currency_resonating_crystal_coin", 1'000'000);
        Give(payload, "hard", 1'000'000);
    };
    LogInWith([&](AuthenticatePayload& payload) { own(payload, 1); });
    EXPECT_TRUE(IsLit(ClubMenuTrainingPitchButton));
    EXPECT_TRUE(IsLit(ClubTabButton));
    LogInWith([&](AuthenticatePayload& payload) { own(payload, 0); });
    EXPECT_FALSE(IsLit(ClubMenuTrainingPitchButton));
}

TEST_F(Badges, NothingCallsToWhatIsNotOpenYet) {
    // Gives a reason to light up for the badges listed below, so that only the stage can keep them
    // dark. It overrides the stage set by the fixture.
    const auto own = [](AuthenticatePayload& payload, std::int32_t stage) {
        payload.mutable_dataplayer()->set_campaignstageid(stage);
        payload.mutable_dataresonation()->set_capacity(1);
        Give(payload, "currency_resonating_crystal_coin", 1'000'000);
        Give(payload, "currency_scroll_hero_common", 100);
        payload.mutable_datafriendspending()->set_pendinggifts(1);
        // Their stories can be read in the album.
        for (const protos::DataInventoryHero& hero : payload.heroes()) {
            protos::DataPortrait& portrait = *payload.add_dataportrait();
            portrait.set_iteminfoid(hero.iteminfoid());
            // The two enums are separate types, and the cast carries the tier over by its number.
            portrait.set_maxtier(protos::TierType(metagame::TierType::M));
        }
    };
    // Pairs each badge with the first stage at which it may light. The stage before it is tried as
    // well: the transfer office is dark at 10 and lit at 11.
    const std::pair<BadgeType, std::int32_t> opensAt[] = {
        {PortraitTabButton, 17},          {MainHeroesTabButton, 17},  {PendingFriendshipAction, 16},
        {AnyPortraitProgression, 27},     {TransferOfficeButton, 11}, {ClubTabButton, 11},
        {ClubMenuTrainingPitchButton, 25}};
    for (const auto& [type, stage] : opensAt) {
        SCOPED_TRACE(base::ToText(type));
        for (const bool isOpen : {false, true}) {
            LogInWith([&](AuthenticatePayload& payload) { own(payload, stage - (isOpen ? 0 : 1)); });
            // All cases run on one player, so the custom flags are worked out anew for the new
            // state before they are read.
            Custom().RefreshAll();
            EXPECT_EQ(IsLit(type), isOpen);
        }
    }
}

// Two clubs on one device, as in a program that plays both.
TEST_F(Badges, EachPlayerHasTheirOwn) {
    // Asks the given player's own cache, not the fixture's, so that the two clubs can be compared.
    const auto isLitFor = [](metagame::HeadlessPlayer& player) {
        return player.Provider().NotificationBadgeCache().GetBadgeStatusBinary(NotSharedNewHeroWithFriend);
    };
    const auto other = game_.LogIn("other");
    int changes = 0, changesOfOther = 0;
    const auto own = provider_.NotificationBadgeCache().AddCacheObserverCallback([&] { ++changes; });
    const auto others = other->Provider().NotificationBadgeCache().AddCacheObserverCallback([&] { ++changesOfOther; });
    // Marks it for the first player only. Their observers are told once, the other player's not at
    // all, and the other badge stays lit.
    provider_.LocalPersistence().MarkSharedNewHeroWithFriend();
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(changesOfOther, 0);
    EXPECT_FALSE(isLitFor(*player_));
    EXPECT_TRUE(isLitFor(*other));
    // A second log-in of the first club gets new caches but finds the mark already made, so it
    // belongs to the player and not to one session.
    EXPECT_FALSE(isLitFor(*game_.LogIn()));
}

TEST_F(Badges, WhatIsNewCallsUntilItIsSeenOnTheSameDay) {
    const std::int64_t now = provider_.SafeClock().Now();
    // Gives the sponsor badge something new that dates from today. The gauntlet run below does the
    // same for the other badge.
    LogInWith([&](AuthenticatePayload& payload) { payload.add_databountyslot()->set_lastupdatetime(now); });
    protos::DataGauntlet run;
    run.set_currentphase(1);
    run.set_currentwave(1);
    run.set_currentstate("started");
    provider_.GauntletCache().UpdateCache(&run);
    const std::int64_t nextMonth = now + 40 * foundation::SecondsPerDay;  // by a clock that ran ahead
    // Never seen lights the badge and seen today darkens it. A time 40 days ahead lights it too: a
    // check for "seen later than now" would keep it dark until that day, so the days have to be
    // equal.
    for (const auto& [seen, isLit] : {std::pair(std::int64_t{0}, true), {now, false}, {nextMonth, true}}) {
        provider_.LocalPersistence().SetUnixSeen("GauntletView", seen);
        EXPECT_EQ(IsLit(HasNewGauntlet), isLit) << seen;
        provider_.LocalPersistence().MarkBountyLastSeen(foundation::FromEpoch(seen));
        EXPECT_EQ(IsLit(HasSponsorQuestToCollect), isLit) << seen;
    }
}

// Whatever the type and whatever the key: an answer, and none of them lit by mistake.
TEST_F(Badges, KeysThatNobodyKnowsLightNothing) {
    // This type is soft by definition, which also shows that the cache tells soft from important.
    EXPECT_EQ(provider_.NotificationBadgeCache().GetBadgeStatus(ForceEnabledSoft),
              NotificationBadgeState::SoftNotification);
    // Types that go by a key get one that belongs to nothing, and the others have no reason to
    // light for this player. An unknown key has to mean dark, not an error.
    for (const BadgeType type :
         {None, ForceDisabled, SideBarRight, VIP, GymHeroButton, HeroHasAnyUnlockedSkill, HasPortraitOrStoryNotSeen,
          HasGearToEquip, CanEnhanceGear, CanClaimPurchaseGift, IsFreeStoreProduct, HasFreeStoreProductOnSection,
          HasMonthlyCardDailyRewards, GameEvent, GameEventQuest, GameEventSeason, KingsRoadView,
          KingsRoadHailToTheKingView}) {
        EXPECT_FALSE(IsLit(type, "nobody")) << base::ToText(type);
    }
    // Goes through the types by number with an empty key and asks only that none of them throws. A
    // type added after the one named here isn't reached until the bound is moved.
    for (int type = 0; type <= static_cast<int>(HasSeasonHeroExpPassToCollect); ++type) {
        EXPECT_NO_THROW(IsLit(static_cast<BadgeType>(type)));
    }
}

}  // namespace
