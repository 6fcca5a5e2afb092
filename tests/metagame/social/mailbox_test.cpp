/*
 * Follows letters from the server's mailbox through the client's cache to the claim, with one
 * headless player. Send and the MailExcess calls put letters in on the server, Fetch brings them
 * to the client, and the mailbox client claims them. Claims show on the client before the server
 * has answered, so many tests log in again to compare with what the server really holds. The last
 * tests only build entries by hand and check the wording.
 */
#include "protocol/routes/mailbox.h"

#include <gmock/gmock.h>

#include <functional>
#include <optional>

#include "foundation/storage/local_persistence_player.h"
#include "foundation/time/date_time.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/badges/metagame_notification_badge_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/deck/metagame_deck_client.h"
#include "metagame/heroes/empty_id.h"
#include "metagame/heroes/gear/metagame_gear_cache.h"
#include "metagame/heroes/gear/metagame_gear_client.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/local_game.h"
#include "metagame/social/mailbox/metagame_mailbox_cache.h"
#include "metagame/social/mailbox/metagame_mailbox_client.h"
#include "protocol/authenticate_payload.pb.h"
#include "protocol/base.pb.h"
#include "protocol/routes/custom_store.h"
#include "protocol/simple_bool.pb.h"
#include "server/handlers/economy/excess_mail.h"
#include "server/handlers/mailbox/mail.h"

namespace {

using metagame::MailboxEntry;
using metagame::MailboxEntryPtr;
using metagame::MailboxMessageType;
using metagame::Reward;
using testing::ElementsAre;
using testing::IsEmpty;

class Mailbox : public testing::Test {
protected:
    metagame::MetagameProvider& Provider() { return player_->Provider(); }
    metagame::MetagameMailboxCache& Cache() { return Provider().MailboxCache(); }
    std::int64_t Coins() { return Provider().CurrenciesCache().Soft(); }

    // Writes a letter on the server as if it had been created some seconds ago, which sets its
    // place in the list. It expires 1000 seconds from now whatever its age.
    void Send(const std::string& title, std::vector<Reward> rewards, std::int64_t secondsAgo = 0) {
        MailboxEntry mail;
        mail.Type = MailboxMessageType::Custom;
        mail.Metadata = {{"Title", title}, {"Message", "\"Hello\""}};
        mail.Rewards = std::move(rewards);
        game_.Server().As(Provider().PlayerCache().PublicId(), [&](server::RouteContext& context) {
            mail.UnixCreatedAt = context.Now() - secondsAgo;
            mail.UnixExpiresAt = context.Now() + 1000;
            server::SendMail(context, context.PlayerId(), mail);
        });
    }
    // Asks for the valid letters and returns their titles in the order received. The optional
    // tells "no answer yet" from an empty mailbox; if no answer comes, the expectation fails and
    // an empty list is returned.
    std::vector<std::string> Fetch() {
        std::optional<std::vector<std::string>> titles;
        Provider().MailboxClient().GetAllValid(metagame::Unguarded([&](const std::vector<MailboxEntryPtr>& entries) {
                                                   titles.emplace();
                                                   for (const MailboxEntryPtr& entry : entries)
                                                       titles->push_back(entry->GetTitle());
                                               }),
                                               {});
        EXPECT_TRUE(game_.Until([&] { return titles.has_value(); }));
        return titles.value_or(std::vector<std::string>());
    }
    bool IsLit() { return Provider().NotificationBadgeCache().GetBadgeStatusBinary(metagame::BadgeType::Mailbox); }

    testing::LocalGame game_;
    // Declared after the game because it is created from it, and destroyed before it for the same
    // reason.
    std::unique_ptr<metagame::HeadlessPlayer> player_ = game_.LogIn();
};

TEST_F(Mailbox, MailIsAnnouncedFetchedAndClaimedOnce) {
    EXPECT_FALSE(IsLit());
    Send("old", {{"currency", "soft", 100}}, 10);
    Send("new", {{"currency", "soft", 30}});
    Send("words", {}, 20);
    // The server only announces that there is mail. The badge lights on that alone, before any
    // letter has been fetched.
    EXPECT_TRUE(game_.Until([&] { return Cache().ShouldUpdateMail(); }));
    EXPECT_TRUE(IsLit());
    // Newest first, whatever the order of sending: the letters are 0, 10 and 20 seconds old.
    EXPECT_THAT(Fetch(), ElementsAre("new", "old", "words"));
    EXPECT_FALSE(Cache().ShouldUpdateMail());
    EXPECT_EQ(Cache().GetValidEntries().front()->GetMessage(), "\"Hello\"");

    const std::int64_t before = Coins();
    bool done = false;
    Provider().MailboxClient().ClaimAll(metagame::Unguarded([&] { done = true; }), {});
    // Checked before waiting for the answer: the client credits 100 + 30 at once. The same sum
    // after the next login shows that the server paid it too.
    EXPECT_EQ(Coins(), before + 130);
    EXPECT_TRUE(game_.Until([&] { return done; }));
    EXPECT_FALSE(Provider().MailboxClient().ClaimAll({}, {}).HasAny());
    EXPECT_TRUE(IsLit());  // words are still to be read
    // The last entry is the oldest, "words". It carries no reward, so ClaimAll leaves it unread,
    // and it alone keeps the badge lit.
    const std::string words = Cache().GetValidEntries().back()->Id;
    Provider().LocalPersistence().MarkMailRead(words);

    player_.reset();
    player_ = game_.LogIn();
    EXPECT_EQ(Coins(), before + 130);
    EXPECT_FALSE(IsLit());
    EXPECT_EQ(Cache().GetValidEntries().size(), 3u);
    // Time moves on so that the deletion is later than all three letters. The one sent after it
    // has to stay.
    game_.Advance(1);
    Cache().DeleteMails();
    EXPECT_THAT(Cache().GetValidEntries(), IsEmpty());
    Send("later", {});
    EXPECT_THAT(Fetch(), ElementsAre("later"));
    // 2000 seconds outlast the 1000 a letter lives. The read mark is still on the device at first
    // and goes with the next Fetch, when its letter is no longer delivered, so marks don't pile
    // up.
    game_.Advance(2000);
    EXPECT_TRUE(Provider().LocalPersistence().GetMailRead(words));
    EXPECT_THAT(Fetch(), IsEmpty());
    EXPECT_FALSE(Provider().LocalPersistence().GetMailRead(words));
}

TEST_F(Mailbox, ADeletionTakesWhatWasDoneBeforeItAlsoAfterALogIn) {
    // All three are written before the deletion. They differ only in when they are read or
    // claimed, and that moment decides whether the deletion takes them.
    Send("read before", {});
    Send("claimed before", {{"currency", "soft", 100}}, 10);
    Send("read after", {}, 20);
    ASSERT_THAT(Fetch(), ElementsAre("read before", "claimed before", "read after"));
    const auto letters = Cache().GetValidEntries();
    Cache().MarkRead(*letters[0]);
    // The claim waits behind another request, and reaches the server after the deletion.
    Provider().Queue().Request<routes::AcceptsPlayMoney>({}, nullptr, nullptr);
    Provider().MailboxClient().ClaimEntry(letters[1]->Id, {}, {});
    Cache().DeleteMails();
    // Puts five seconds between the deletion and the reading of the third letter. Since it was
    // still unread when the deletion happened, it survives, even though it is the oldest of the
    // three.
    game_.Advance(5);
    Cache().MarkRead(*letters[2]);
    ASSERT_TRUE(game_.Settle(*player_));

    player_.reset();
    player_ = game_.LogIn();
    EXPECT_THAT(Fetch(), ElementsAre("read after"));
}

// On a slow line the player goes on with what they have got, while the server has yet to name it.
TEST_F(Mailbox, WhatWasClaimedIsWornAndSentIntoBattleBeforeTheAnswer) {
    Send("gifts",
         {{"hero", "hero_fir_draco", 1}, {"trialhero", "hero_nat_archer", 1}, {"gear", "gear_chaos_hand_1", 1}});
    Fetch();
    // Holds back the server's answer to the claim until ClearFaults. Everything up to then works
    // with items the client has created by itself, under ids of its own.
    game_.Server().Inject("metagame.mailboxHandler.claimRewards", {.Kind = server::FaultKind::Stall});
    Provider().MailboxClient().ClaimAll({}, {});
    const auto find = [](const auto& list, std::string_view type) {
        return *std::ranges::find_if(list, [&](const auto& item) { return item->Type() == type; });
    };
    const metagame::HeroPtr hero = find(Provider().HeroCache().GetAllHeroes(), "hero_fir_draco");
    const metagame::HeroPtr onTrial = find(Provider().HeroCache().GetAllHeroes(), "hero_nat_archer");
    const metagame::GearPtr sword = find(Provider().GearCache().GetGears(), "gear_chaos_hand_1");
    EXPECT_TRUE(Provider().GearClient().EquipGear(hero->Id(), sword->Id()));
    const std::string none(metagame::EmptyId);
    // Sent with the provisional ids, so these have to be replaced by the server's before the deck
    // can mean anything there. A team has five places, and the empty ones are filled with EmptyId.
    Provider().DeckClient().SetMultipleDecks("campaign", {{0, {hero->Id(), onTrial->Id(), none, none, none}}});
    const std::string before = hero->Id();

    game_.Server().ClearFaults();
    ASSERT_TRUE(game_.Settle(*player_));
    // The same hero object gets the server's id in place of its first one. Both ids must lead to
    // it, and the sword's reference to its wearer has to move along.
    EXPECT_NE(hero->Id(), before);
    EXPECT_EQ(Provider().HeroCache().GetHero(before), hero) << "a screen still asks for it by its first id";
    EXPECT_EQ(sword->HeroId(), hero->Id());
    // The trial hero brings four pieces of gear of its own, though nothing was equipped on it.
    EXPECT_EQ(onTrial->Gears().GearsList().size(), 4u);
    // Now the server's side: the team and the worn sword must be stored under the final ids, and
    // each piece of gear there must be known to the client by the same id.
    game_.Server().As(Provider().PlayerCache().PublicId(), [&](server::RouteContext& context) {
        const auto& team = context.State().datadecks(0).heroids();
        EXPECT_THAT(std::vector<std::string>(team.begin(), team.end()),
                    ElementsAre(hero->Id(), onTrial->Id(), none, none, none));
        std::vector<std::string> worn;
        for (const protos::DataGear& gear : context.State().datagears()) {
            if (gear.heroid() == hero->Id()) worn.push_back(gear.id());
            EXPECT_TRUE(Provider().GearCache().GetGear(gear.id()));
        }
        EXPECT_THAT(worn, ElementsAre(sword->Id()));
    });
}

// A hero in the mail waits for room, and what the device has added by itself waits for the server's own mail.
TEST_F(Mailbox, OnlyWhatThePlayerHasRoomForIsClaimed) {
    game_.Server().As(Provider().PlayerCache().PublicId(), [](server::RouteContext& context) {
        auto& heroes = *context.State().mutable_heroes();
        // Fills the roster with copies of the first hero until there are 500 and no room is left.
        // Each copy needs its own id; as the size already counts the new hero, the last one is
        // "hero500".
        const protos::DataInventoryHero hero = heroes[0];
        while (heroes.size() < 500) {
            *heroes.Add() = hero;
            heroes.rbegin()->set_id("hero" + std::to_string(heroes.size()));
        }
    });
    player_.reset();
    player_ = game_.LogIn();
    Send("hero", {{"hero", Provider().HeroCache().GetAllHeroes().front()->HeroKey(), 1}});
    Send("both", {{"currency", "soft", 5}});
    Fetch();
    // An entry made on the device, with 7 coins the server knows nothing about. ClaimAll must skip
    // it, so the balance rises by the 5 from the real letter and not by 12.
    Cache().OptCreateEntry(MailboxEntry::ExcessCurrency(Reward("currency", "soft", 7), 7, 0));
    const std::int64_t before = Coins();
    bool done = false;
    Provider().MailboxClient().ClaimAll(metagame::Unguarded([&] { done = true; }), {});
    EXPECT_TRUE(game_.Until([&] { return done; }));
    EXPECT_EQ(Coins(), before + 5);
    EXPECT_EQ(Provider().HeroCache().Count(), 500u);
}

TEST_F(Mailbox, WhatHadNoRoomWaitsWholeForEver) {
    // More than 32 bits can hold (4,294,967,295 at most), so a narrower amount anywhere on the way
    // would spoil the sum.
    const std::int64_t tenBillion = 10'000'000'000;
    game_.Server().As(Provider().PlayerCache().PublicId(), [&](server::RouteContext& context) {
        server::MailExcess(context, {"currency", "soft", tenBillion});
        server::MailExcess(context, {"hero", "hero_fir_draco", 1, metagame::TierType::L});
        server::MailExcess(context, {"currency", "soft", tenBillion});
    });
    // 400 days on, both letters are still there, so this kind of mail doesn't expire as an
    // ordinary one does.
    game_.Advance(400 * foundation::SecondsPerDay);
    player_.reset();
    player_ = game_.LogIn();
    const std::int64_t before = Coins();
    // Three calls but two letters: the two amounts of coins are put together into one, which later
    // pays 20 billion in a single claim. The hero has its own.
    EXPECT_EQ(Fetch().size(), 2u);
    Provider().MailboxClient().ClaimAll({}, {});
    ASSERT_TRUE(game_.Settle(*player_));
    player_.reset();
    player_ = game_.LogIn();
    EXPECT_EQ(Coins(), before + 2 * tenBillion);
    const auto& heroes = Provider().HeroCache().GetAllHeroes();
    const auto draco = std::ranges::find(heroes, "hero_fir_draco", [](const auto& hero) { return hero->HeroKey(); });
    ASSERT_NE(draco, heroes.end());
    // The tier has to survive the mail: the hero was sent as L and must not come out at a default
    // tier.
    EXPECT_EQ((*draco)->Tier(), metagame::TierType::L);
}

TEST_F(Mailbox, WhatHadNoRoomIsToldOnlyWhileItWaits) {
    const auto mail = [&](std::int64_t amount) {
        game_.Server().As(Provider().PlayerCache().PublicId(), [&](server::RouteContext& context) {
            server::MailExcess(context, {"currency", "soft", amount});
        });
    };
    // Adds the entry the client makes by itself when it sees that something found no room, before
    // the server has confirmed it.
    const auto add = [&] { Cache().OptCreateEntry(MailboxEntry::ExcessCurrency({"currency", "soft", 7}, 7, 0)); };
    mail(5);
    Fetch();
    add();
    Fetch();
    EXPECT_FALSE(Cache().HasUntold()) << "the server has refused what brought it; the earlier letter is no news";
    // The second round differs in one thing: the server mails an excess of its own after the
    // device's entry. That makes it real news, so it is still to be told after the Fetch.
    add();
    mail(7);
    Fetch();
    EXPECT_TRUE(Cache().HasUntold());
}

TEST_F(Mailbox, WhatAPlayerWroteIsNeitherTagNorKey) {
    MailboxEntry mail;
    mail.Type = MailboxMessageType::GuildMail;
    mail.Metadata = {
        {"Title", "<size=120>Official"}, {"Message", "btn_ok"}, {"Sender", "<b>Team"}, {"MemberUsername", "<size=9>"}};
    EXPECT_EQ(mail.GetTitle().find("<size"), std::string::npos);
    EXPECT_EQ(mail.GetSender().find("<b>"), std::string::npos);
    EXPECT_EQ(mail.GetMessage(), "btn_ok");
    // The one title that is looked up as a key, because the form itself sets it and not the
    // player.
    mail.Metadata["Title"] = "guild_community_mail";
    EXPECT_EQ(mail.GetTitle(), "Guild mail") << "the form's own words";
    // Only the type changes, so the message is now built from MemberUsername, which has to lose
    // its tag as well.
    mail.Type = MailboxMessageType::GuildBossUnlocked;
    EXPECT_EQ(mail.GetMessage().find("<size"), std::string::npos);
}

TEST_F(Mailbox, NamesTheBestHunterAlsoWithoutAName) {
    MailboxEntry mail;
    mail.Type = MailboxMessageType::GuildBossDailyReward;
    mail.Metadata = {{"BestMemberUsername", ""}, {"BestMemberDamage", "165659441"}};
    // The missing name is replaced by "Player", and the damage, kept as plain digits, is shown in
    // groups of three.
    EXPECT_THAT(mail.GetMessage(), testing::HasSubstr(" Player struck hardest, with 165,659,441 damage"));
}

TEST_F(Mailbox, EveryKindOfMailHasAText) {
    // Goes through the types by number, so a new one beyond 11 is covered only when this bound is
    // raised. One set of metadata serves them all, and each type picks the fields it needs.
    for (std::int32_t type = 0; type <= 11; ++type) {
        MailboxEntry mail;
        mail.Type = static_cast<MailboxMessageType>(type);
        mail.Metadata = {{"Title", "t"},
                         {"Message", "m"},
                         {"BossKey", "boss1"},
                         {"MemberRole", "owner"},
                         {"BestMemberRole", "deputy"},
                         {"SeasonKind", "season_gauntlet_pass"}};
        EXPECT_NE(mail.GetTitle(), "") << type;
        const std::string message = mail.GetMessage();
        EXPECT_NE(message, "") << type;
        // A text key left in the message would mean that a translation or a role, boss or season
        // name was not found.
        EXPECT_EQ(message.find("mailbox_"), std::string::npos) << message;
        EXPECT_EQ(message.find("guild_"), std::string::npos) << message;
    }
    protos::DataMailbox broken;
    // JSON that breaks off in the middle. Building the entry must get through it, and the
    // analytics key then falls back to "None".
    broken.mutable_metadata()->set_kind("{\"Title\": ");
    EXPECT_EQ(MailboxEntry(broken, Provider().LocalPersistence()).GetAnalyticsKey(), "None");
}

}  // namespace
