/*
 * Builds playtest accounts out of the server's own parts, so that they hold what real play could
 * have stored. MakeAccount looks up a row of Clubs, makes the player's club and the others, and
 * then ties them together by friendships, guilds and mail, which need the ids of finished clubs.
 * Stages, levels and items are worked out from the content's configs, so accounts follow it when
 * it changes. The other public functions change one account through its RouteContext.
 */
#include "tour/playtest/accounts.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "metagame/economy/currencies/metagame_currencies_config.h"
#include "metagame/framework/config/metagame_feature_flag_config.h"
#include "metagame/framework/config/metagame_player_level_config.h"
#include "metagame/heroes/gear/metagame_gear_config.h"
#include "metagame/heroes/hero/metagame_hero_config.h"
#include "metagame/social/guild/guild.h"
#include "metagame/social/guild/guild_member.h"
#include "metagame/social/mailbox/mailbox_entry.h"
#include "server/accounts.h"
#include "server/handlers/economy/grant_rewards.h"
#include "server/handlers/friends/friendships.h"
#include "server/handlers/guild/guild.h"
#include "server/handlers/hero/roster.h"
#include "server/handlers/mailbox/mail.h"
#include "server/handlers/player/progress.h"
#include "server/handlers/portrait/portraits.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace tour {

namespace Categories = metagame::Categories;
using metagame::FeatureFlag;
using metagame::MetagameHeroConfig;
using metagame::TierType;
using server::Config;
using server::RouteContext;

namespace {

constexpr int TeamSize = 5;
// The first four others become friends, the fifth just asks, and the sixth has a guild of its own:
// OtherClubs needs at least FriendCount + 2 names.
constexpr int FriendCount = 4;
constexpr const char* OtherClubs[] = {"Red Foxes", "Zoë & Co.",  "WWWWWWWWWWWW", "北極星",
                                      "Iron Owls", "Sea Wolves", "FC 7"};

std::int32_t CountStages(const RouteContext& context, const char* mode) {
    return static_cast<std::int32_t>(context.Config("stages").at(mode).size());
}

// One past the last of these four to open: if they open at 3, 5, 9 and 12, the club stands at 13.
std::int32_t FirstDayStage(const RouteContext& context) {
    const auto& flags = Config<metagame::MetagameFeatureFlagConfig>(context);
    return 1 + std::max({flags.GetEnabledStageId(FeatureFlag::ClubScreen), flags.GetEnabledStageId(FeatureFlag::Summon),
                         flags.GetEnabledStageId(FeatureFlag::CompeteScreen),
                         flags.GetEnabledStageId(FeatureFlag::Friends)});
}

// The first at which everything is open.
std::int32_t FirstWeekStage(const RouteContext& context) {
    std::int32_t last = 0;
    for (const auto& [feature, stage] : Config<metagame::MetagameFeatureFlagConfig>(context).StageIds) {
        // Features set to open at or after the campaign's end are left out, or they would push the
        // stage past it. If none is left, the result is 1.
        if (stage < CountStages(context, "CampaignStages")) last = std::max(last, stage);
    }
    return last + 1;
}

std::int32_t LateStage(const RouteContext& context) {
    // With 1000 stages this is 801, unless the last feature opens even later.
    return std::max(FirstWeekStage(context), CountStages(context, "CampaignStages") * 4 / 5 + 1);
}

// How far a made club has come. Stage is a function as the answer depends on the content. The two
// OfHundred fields are percentages; ClubLevelOfHundred must stay below 100, as it picks an entry
// of the level table and 100 would point past its end.
struct Club {
    std::string_view Account, Name;
    std::int32_t (*Stage)(const RouteContext&);
    int Heroes, GearsOfHundred, ClubLevelOfHundred, DaysOld;
    std::int64_t Coins, Gems, Tokens;  // tokens: of every other currency
    bool LeadsGuild;
};
constexpr Club Clubs[] = {
    {"day", "Rookies", FirstDayStage, 8, 8, 10, 0, 12'500, 600, 0, false},
    {"week", "Blue Comets", FirstWeekStage, 24, 30, 35, 7, 850'000, 4'200, 60, false},
    {"late", "Mammoth Town", LateStage, 60, 100, 85, 120, 987'654'321, 123'456, 9'000, true},
};

// Three groups of seven bits, none of them 0.
std::uint64_t BadgeOf(std::size_t number) {
    // Number 4 gives 2, 5 and 1, so 2 + 5 * 128 + 1 * 16384 = 17026. The badges repeat after 60
    // numbers.
    return (number % 3 + 1) | (number % 5 + 1) << 7 | (number % 4 + 1) << 14;
}

// Starts again from the tier the hero's rarity begins with, whatever tier it had, and so can lower
// a hero as well as raise it.
void SetLevel(const MetagameHeroConfig& config, protos::DataInventoryHero& hero, std::int32_t level) {
    const auto& info = config.FindHero(hero.iteminfoid())->Metadata;
    const auto& rarity = *config.GetRarityConfig(info.Rarity);
    TierType tier = rarity.InitialTier;
    // Goes up while the level fills the tier. If tiers end at 40, 60 and 80, level 50 lands in the
    // second, and level 40 does too, as a full tier is left behind.
    while (tier < rarity.LastTier && config.GetMaxLevel(tier, info.Faction) <= level) {
        tier = static_cast<TierType>(static_cast<int>(tier) + 1);
    }
    hero.set_tier(static_cast<protos::TierType>(tier));
    // In the last tier a level beyond its end is cut down to it.
    hero.set_baselevel(std::clamp(level, 1, config.GetMaxLevel(tier, info.Faction)));
}

// The rarest kinds make the team, one of each faction in turn. Those who come after them have copies to ascend with.
void AddHeroes(RouteContext& context, int count, std::size_t firstKind) {
    const auto& config = Config<MetagameHeroConfig>(context);
    auto kinds = config.GetCollectableHeroes({context.Now(), context.Player().campaignstageid(), 0});
    std::map<std::string, int> ofFaction;
    std::map<const void*, int> turns;
    // Stable, so heroes of equal rarity keep the config's order and an account comes out the same
    // each time.
    std::ranges::stable_sort(kinds, std::greater(), [](const auto* kind) { return kind->Metadata.Rarity; });
    // Gives each kind its place within its faction. Sorted by that place, A1, A2, B1 with places
    // 0, 1, 0 become A1, B1, A2.
    for (const auto* kind : kinds) turns[kind] = ofFaction[kind->Metadata.Faction]++;
    std::ranges::stable_sort(kinds, {}, [&](const auto* kind) { return turns[kind]; });

    protos::AuthenticatePayload& state = context.State();
    state.clear_heroes();
    // The account must already have its first deck: this call changes one but doesn't add it.
    protos::DataDeck& team = *state.mutable_datadecks(0);
    team.clear_heroids();
    for (int i = 0; i < count; ++i) {
        // The last quarter are copies, but never within the team: a count of 5 would otherwise
        // begin copying at the fourth hero.
        const bool isCopy = i >= count * 3 / 4 && i >= TeamSize;
        // Counts back from the end in threes. Of 24 heroes, 0 to 17 are of different places in the
        // list, 18 to 20 repeat 16, and 21 to 23 repeat 17.
        const auto kind = static_cast<std::size_t>(isCopy ? count * 3 / 4 - 1 - (count - 1 - i) / 3 : i);
        protos::DataInventoryHero& hero = *state.add_heroes();
        hero.set_id(fmt::format("00000000-0000-4000-8000-{:06}{:06}", firstKind, i + 1));
        // Starting at the club's number gives the clubs different teams; the remainder wraps round
        // when the list is shorter than needed.
        hero.set_iteminfoid(kinds[(firstKind + kind) % kinds.size()]->Id);
        hero.set_createdat(state.createdat());
        SetLevel(config, hero, 1);
        if (i < TeamSize) team.add_heroids(hero.id());
    }
}

// Gives one of each kind, lowest tiers first, up to the percentage. Rounded down: 8 of a hundred
// among 60 kinds makes 4.
void AddGear(RouteContext& context, int ofHundred) {
    const auto& all = Config<metagame::MetagameGearConfig>(context).Gears;
    std::vector<const metagame::MetagameGearConfig::GearItemInfo*> kinds;
    for (const auto& kind : all) kinds.push_back(&kind);
    std::ranges::stable_sort(kinds, {}, [](const auto* kind) { return kind->Metadata.Tier; });
    for (std::size_t i = 0; i < kinds.size() * static_cast<std::size_t>(ofHundred) / 100; ++i) {
        protos::DataGear& gear = *context.State().add_datagears();
        gear.set_id(fmt::format("00000000-0000-4000-9000-{:012}", i + 1));
        gear.set_iteminfoid(kinds[i]->Id);
    }
}

void AddMoney(RouteContext& context, const Club& club) {
    const auto& config = Config<metagame::MetagameCurrenciesConfig>(context);
    for (const auto& currency : config.Currencies) {
        const bool isOfEvent = std::ranges::any_of(config.EventsCurrencies,
                                                   [&](const auto& other) { return other.Type == currency.Type; });
        // Without tokens the loop sets nothing, so such a club keeps what its account was created
        // with, apart from the four balances below.
        if (isOfEvent || currency.Type == "extra_hero_slots" || currency.Type == "exp" || club.Tokens == 0) continue;
        // Half the limit at most leaves room to earn more: 9,000 tokens under a limit of 1,000
        // become 500. A limit of 0 counts as none.
        SetBalance(context, currency.Type,
                   currency.Limit > 0 ? std::min(club.Tokens, currency.Limit / 2) : club.Tokens);
    }
    // After the loop, which may have put tokens into these currencies too: the later value stays.
    SetBalance(context, "soft", club.Coins);
    SetBalance(context, "hero-exp", club.Coins / 2);
    SetBalance(context, "currency_dust", club.Coins / 200);
    SetBalance(context, "hard", club.Gems);
}

// The club of number 0 is the player's; the others have come about as far, and have only their team.
std::string MakeClub(RouteContext& world, const Club& club, std::size_t number) {
    RouteContext context = world.For(server::CreateAccount(world, server::CurrentServer(world)));
    // Others are 0 to 2 stages further than the row says, so that they aren't all level.
    const std::int32_t stage = club.Stage(context) + static_cast<std::int32_t>(number % 3);
    const auto& levels = Config<metagame::MetagamePlayerLevelConfig>(context).UpgradeExps;
    protos::DataPlayer& player = context.Player();
    player.set_username(std::string(number == 0 ? club.Name : OtherClubs[number - 1]));
    player.set_clubbadgemask(BadgeOf(number));
    // Sets all bits but the highest.
    player.set_onboardingstep(~std::uint64_t{0} >> 1);
    // Needed as the added stages could lead past the last one.
    player.set_campaignstageid(std::min(stage, CountStages(context, "CampaignStages")));
    player.set_worldtowerstageid(std::clamp(stage / 2, 1, CountStages(context, "WorldTowerStages")));
    // The percentage picks the entry: 35 of a hundred among 200 levels is entry 70. The 10 on top
    // puts the club a little beyond it.
    player.set_exp(levels[levels.size() * static_cast<std::size_t>(club.ClubLevelOfHundred) / 100] + 10);
    // Even a club of 0 days is an hour old, so it isn't younger than the last collection set
    // below.
    context.State().set_createdat(context.Now() - 3600 - club.DaysOld * std::int64_t{86400});
    context.State().mutable_datatimer()->set_lastcollect(context.Now() - 3600);
    context.State().mutable_datatimer()->set_lastrefresh(context.Now() - 3600);
    // Must follow the stage and the creation time above: the first decides which heroes can be
    // collected, the second is copied into each hero.
    AddHeroes(context, number == 0 ? club.Heroes : TeamSize, number);
    // About nine tenths of the stage: 47 - 4 = 43. It needs the deck that AddHeroes has just
    // filled.
    SetTeamLevel(context, stage - stage / 10);
    if (number == 0) {
        AddGear(context, club.GearsOfHundred);
        AddMoney(context, club);
    }
    // Last, when the state is complete, so that the log-in's steps see the finished club.
    server::AtLogin::RunAll(context);
    return context.PlayerId();
}

// All five ask the player. The first four are approved, the first two of them also send a gift,
// and the fifth request stays open. The request has to come before its approval, and the gift
// after it.
void MakeFriends(RouteContext& context, const std::vector<std::string>& others) {
    for (std::size_t i = 0; i <= FriendCount; ++i) {
        RouteContext other = context.For(others[i]);
        server::Friendships(other).Request(context.PlayerId());
        if (i < FriendCount) server::Friendships(context).Approve(others[i]);
        if (i < FriendCount / 2) server::Friendships(other).SendGift(context.PlayerId());
    }
}

// The first member owns it.
void MakeGuild(RouteContext& world, const std::string& name, const std::vector<std::string>& members) {
    RouteContext context = world.For(members.front());
    server::Guild guild = server::Guild::Create(context);
    guild.Data().set_name(name);
    // The number of members picks the badge, so guilds of 5 and 1 look different.
    guild.Data().set_badgemask(BadgeOf(members.size()));
    guild.Data().set_language("en");
    guild.Data().set_type(std::string(metagame::Guild::TypeOpen));
    for (const std::string& id : members) {
        guild.AddMember(id,
                        id == members.front() ? metagame::GuildMember::RoleOwner : metagame::GuildMember::RoleMember);
    }
}

// Finds out what a name stands for. "gear:x" is split at its first colon and taken at its word; a
// bare name is looked up among heroes, then gear, then currencies, and the first hit counts.
metagame::Reward RewardOf(const RouteContext& context, const std::string& thing, std::int64_t amount) {
    if (const std::size_t colon = thing.find(':'); colon != std::string::npos) {
        return {thing.substr(0, colon), thing.substr(colon + 1), amount};
    }
    const auto& heroes = Config<MetagameHeroConfig>(context);
    if (const auto* hero = heroes.FindHero(thing)) {
        // A hero needs a tier: it gets the one its rarity starts with.
        return {Categories::Hero, thing, amount, heroes.GetInitialTierByRarity(hero->Metadata.Rarity)};
    }
    if (Config<metagame::MetagameGearConfig>(context).FindGearInfo(thing)) return {Categories::Gear, thing, amount};
    if (Config<metagame::MetagameCurrenciesConfig>(context).FindCurrencyConfig(thing))
        return {Categories::Currency, thing, amount};
    throw std::invalid_argument(fmt::format("the content has no currency, hero or gear '{}'", thing));
}

}  // namespace

MadeAccount MakeAccount(RouteContext& world, std::string_view name) {
    const auto club = std::ranges::find(Clubs, name, &Club::Account);
    if (club == std::end(Clubs)) {
        throw std::invalid_argument(fmt::format("there is no account '{}', only none, new, day, week and late", name));
    }
    MadeAccount made;
    made.Id = MakeClub(world, *club, 0);
    // Counts from 1, as 0 marks the player's club. Club i ends up at Others[i - 1].
    for (std::size_t i = 1; i <= std::size(OtherClubs); ++i) made.Others.push_back(MakeClub(world, *club, i));

    RouteContext context = world.For(made.Id);
    MakeFriends(context, made.Others);
    // Asked for the player, whose stage decides; a club that hasn't come that far gets no guilds
    // at all.
    if (server::IsFeatureOpen(context, FeatureFlag::Guild)) {
        std::vector members(made.Others.begin(), made.Others.begin() + FriendCount);
        // MakeGuild makes the first member the owner: at the front the player leads, at the end
        // the first friend does.
        members.insert(club->LeadsGuild ? members.begin() : members.end(), made.Id);
        MakeGuild(world, "Night League", members);
        // Led by the sixth club, which is neither a friend nor the one still asking, so there is a
        // guild of strangers.
        MakeGuild(world, "Early Birds", {made.Others[FriendCount + 1]});
    }
    Mail(context, "Welcome to the league", "", 0);
    Mail(context, "A gift for your club", "hard", 100);
    // All of them have seen what was due.
    for (const std::string& id : made.Others) {
        RouteContext other = world.For(id);
        server::WhilePlaying::RunAll(other);
    }
    // The player comes last, after the friendships, guilds and mail are there to be noticed.
    server::WhilePlaying::RunAll(context);
    return made;
}

// Hands the thing out through GrantRewards, whereas SetBalance overwrites an amount directly. An
// empty tier leaves the one RewardOf chose; an unknown tier throws before anything is granted.
void Give(RouteContext& context, const std::string& thing, std::int64_t amount, std::string_view tier) {
    metagame::Reward reward = RewardOf(context, thing, amount);
    if (!tier.empty()) {
        protos::TierType parsed{};
        if (!protos::TierType_Parse(std::string(tier), &parsed)) {
            throw std::invalid_argument(fmt::format("there is no tier '{}'; they are C, R, RX, E, EX, L, …", tier));
        }
        reward.Tier = static_cast<TierType>(parsed);
    }
    server::GrantRewards(context, {reward});
}

void SetBalance(RouteContext& context, const std::string& currency, std::int64_t amount) {
    // RewardOf already throws for an unknown name; this refuses heroes and gear.
    if (RewardOf(context, currency, amount).Category != Categories::Currency) {
        throw std::invalid_argument(currency + " is no currency");
    }
    auto& all = *context.State().mutable_datacurrencies();
    // Reuses the entry there is, so a currency isn't listed twice; a new one needs its type set as
    // well.
    const auto held = std::ranges::find(all, currency, &protos::DataCurrency::type);
    protos::DataCurrency& entry = held == all.end() ? *all.Add() : *held;
    entry.set_type(currency);
    entry.set_amount(amount);
}

void SetTeamLevel(RouteContext& context, std::int32_t level) {
    const auto& team = context.State().datadecks(0).heroids();
    // Heroes outside the first deck aren't given the level here.
    for (protos::DataInventoryHero& hero : *context.State().mutable_heroes()) {
        if (std::ranges::count(team, hero.id())) SetLevel(Config<MetagameHeroConfig>(context), hero, level);
    }
    // Made after the levels are set, as the resonated level is to follow from them. Changes made
    // through the roster are kept by Save at the end.
    server::Roster roster(context);
    roster.UpdateResonatedLevel();
    for (const auto& hero : roster.Heroes()) server::RaisePortrait(context, *hero);
    roster.Save();
}

void Mail(RouteContext& context, const std::string& title, const std::string& thing, std::int64_t amount) {
    metagame::MailboxEntry entry = server::WriteMail(context, metagame::MailboxMessageType::Custom);
    entry.Metadata = {{"Title", title}, {"Message", "The whole stadium is talking about your club. Keep it up!"}};
    // With an empty thing the letter carries no rewards and the amount isn't used.
    if (!thing.empty()) entry.Rewards = {RewardOf(context, thing, amount)};
    server::SendMail(context, context.PlayerId(), entry);
}

void TakeAway(RouteContext& context, std::string_view what) {
    if (what == "mail") {
        server::GetMailbox(context, context.PlayerId()).Clear();
    } else if (what == "gear") {
        context.State().clear_datagears();
    } else if (what == "portraits") {
        context.State().clear_dataportrait();
    } else if (what == "name") {
        context.Player().clear_username();
        // The badge goes along with the name, so the club loses both marks that MakeClub gave it.
        context.Player().clear_clubbadgemask();
    } else if (what == "guild") {
        // Ends the guild for all its members, not just for this player; without a guild nothing
        // happens.
        if (auto guild = server::Guild::Find(context, context.PlayerId())) guild->Disband();
    } else if (what == "friends") {
        context.Own<protos::DataFriends>().Clear();
    } else {
        throw std::invalid_argument(fmt::format("'{}' is none of name, guild, friends, mail, gear", what));
    }
}

}  // namespace tour
