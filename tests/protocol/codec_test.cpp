/*
 * Checks the codec that turns protobuf messages into bytes and JSON and back. A table of examples
 * pins both forms for many message types, and further tests cover unusual but valid input, unknown
 * fields, the order of entries and broken input. The global allocation functions are replaced for
 * the whole program, so the last test can measure how much memory a decode asks for. Bytes and Hex
 * translate between raw bytes and the spaced hex text that the tests are written in.
 */
#include "protocol/codec.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <memory>
#include <new>
#include <string>

#include "protocol/all_messages.h"

// The largest block that anything in this program asked for, to see that a length in bad bytes is not believed.
static std::size_t largestAllocation = 0;

#pragma GCC diagnostic ignored "-Wmismatched-new-delete"  // inlined, these two look like strangers
// Replaces the global operator for strings and messages alike, so a test has to reset the maximum
// right before the call it measures. The maximum is about single blocks, not their sum.
void* operator new(std::size_t size) {
    largestAllocation = std::max(largestAllocation, size);
    if (void* block = std::malloc(size)) return block;
    throw std::bad_alloc();
}
// Blocks come from malloc above, so they have to go back through free. Without this pair the
// library's own delete might not match.
void operator delete(void* block) noexcept {
    std::free(block);
}
// Compilers may call this form when they know the size. free doesn't need it.
void operator delete(void* block, std::size_t) noexcept {
    std::free(block);
}

namespace {

using google::protobuf::Message;
using protocol::Decode;
using protocol::Encode;
using protocol::Equal;
using protocol::Format;

// Reads two digits and steps over the space after them, so "12 04" is read at positions 0 and 3.
// Bytes must be separated by exactly one character. Empty text gives no bytes.
std::string Bytes(std::string_view hex) {
    std::string bytes;
    for (std::size_t i = 0; i + 1 < hex.size(); i += 3) {
        bytes += static_cast<char>(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16));
    }
    return bytes;
}

// The reverse of Bytes, in capitals and without a space at the end, so results can be compared
// with the table as text. The bytes are taken as unsigned, since a negative char would print as
// FFFFFFFF instead of FF. The buffer just holds a space, two digits and the closing zero.
std::string Hex(std::string_view bytes) {
    std::string hex;
    for (unsigned char byte : bytes) {
        char text[4];
        std::snprintf(text, sizeof text, hex.empty() ? "%02X" : " %02X", byte);
        hex += text;
    }
    return hex;
}

// What peers send and expect, byte for byte.
struct Example {
    // The default instance stands for the type: the test calls New on it to get empty messages of
    // the same kind.
    const Message& Type;
    // Numbers of 64 bits are written as strings here, as is usual for protobuf's JSON.
    const char* Json;
    // What the encoder must write for Json, and what must decode to the same message.
    const char* Hex;
};

// A tag is the field number times 8 plus the wire type: 08 is field 1 as a number, 0A is field 1
// with a length. Numbers carry seven bits per byte, lowest first, so 96 01 is 22 + 128 = 150, and
// -1 takes ten bytes. Fields from 16 on need two tag bytes, as in 80 01. Fields are written by
// number, not in the order of the JSON. A plain 0 or false is left out, but an empty nested
// message is kept as 0A 00, and so are zeros inside a list.
const Example Examples[] = {
    {protos::DefaultArgs::default_instance(), "{}", ""},
    {protos::DefaultPush::default_instance(), R"({"Value": 2})", "08 02"},
    {protos::DefaultPush::default_instance(), R"({"Value": -1})", "08 FF FF FF FF FF FF FF FF FF 01"},
    {protos::OnlineStatusPush::default_instance(), R"({"playerId": "p1", "status": "online"})", "0A 02 70 31 50 01"},
    {protos::OnlineStatusPush::default_instance(), R"({"status": 7})", "50 07"},
    {protos::Reward::default_instance(), R"({"type": "soft", "amount": 0})", "12 04 73 6F 66 74"},
    {protos::GetConfigsArgs::default_instance(), R"({"securityToken": "t"})", "12 01 74"},

    {protos::DataPlayer::default_instance(), R"({"shooterStageId": 3, "tavernTokens": 1})", "60 01 80 01 03"},
    {protos::DataPlayer::default_instance(), R"({"numberOfTriesPerMatchType": {"Gauntlet": 2}})",
     "7A 0C 0A 08 47 61 75 6E 74 6C 65 74 10 02"},
    {protos::DataServer::default_instance(), R"({"Servers": [{"server": 3}]})", "0A 02 18 03"},
    {protos::CreateAccountArgs::default_instance(), R"({"payload": {}, "id": "g"})", "0A 00 22 01 67"},
    {protos::CreateAccountArgs::default_instance(), R"({"payload": {}, "server": 3})", "0A 00 10 03"},
    {protos::AuthenticatePayload::default_instance(), R"({"createdAt": "1", "store": {}, "hasLogs": true})",
     "80 01 01 AA 01 00 B8 01 01"},
    {protos::DissociateAccountFromPlayerArgs::default_instance(), R"({"providerName": "n", "playerId": "p"})",
     "0A 01 70 12 01 6E"},
    {protos::GameCenterAccounts::default_instance(), R"({"fromTeamId": {}})", "12 00"},
    {protos::AdvanceHoursArgs::default_instance(), R"({"hours": 1.5})", "0D 00 00 C0 3F"},
    {protos::GetPublicPlayerProfileArgs::default_instance(), R"({"publicId": "p", "deckKeys": ["campaign"]})",
     "0A 01 70 12 08 63 61 6D 70 61 69 67 6E"},

    {protos::Product::default_instance(), R"({"price": {}})", "1A 00"},
    {protos::Order::default_instance(), R"({"metagameOrder": {}})", "2A 00"},
    {protos::WalletPocket::default_instance(), R"({"currencyType": "soft", "amount": "150"})",
     "0A 04 73 6F 66 74 10 96 01"},
    {protos::WalletPocket::default_instance(), R"({"currencyType": "soft", "amount": "-1"})",
     "0A 04 73 6F 66 74 10 FF FF FF FF FF FF FF FF FF 01"},
    {protos::WalletAuthenticateOrCreateHookResponse::default_instance(),
     R"({"wallet": {"currencies": [{"currencyType": "soft", "amount": "150"}]}, "currencyTypes": ["soft"]})",
     "0A 0B 0A 09 0A 04 73 6F 66 74 10 96 01 12 04 73 6F 66 74"},
    {protos::CurrencyTypesResponse::default_instance(), R"({"currencyTypes": ["soft", "hard"]})",
     "12 04 73 6F 66 74 12 04 68 61 72 64"},
    {protos::ConvertCurrencyArgs::default_instance(),
     R"({"sourceCurrencyType": "hard", "destinationCurrencyType": "soft", "destinationAmount": "500"})",
     "0A 04 68 61 72 64 12 04 73 6F 66 74 18 F4 03"},
    {protos::InventoryProto::default_instance(),
     R"({"items": [{"id": "a1", "itemInfoId": "gem", "isNew": true, "customFields": "eyJBbW91bnQiOjV9"}]})",
     "0A 19 0A 02 61 31 12 03 67 65 6D 18 01 22 0C 7B 22 41 6D 6F 75 6E 74 22 3A 35 7D"},
    {protos::CustomizeBundleArgs::default_instance(), R"({"selectedSlots": [0, 2, 1]})", "12 03 00 02 01"},
    {protos::ConsumeMultipleTimeConsumableItemsArgs::default_instance(),
     R"({"itemTypes": ["a", "b"], "itemAmounts": ["3", "1"]})", "0A 01 61 0A 01 62 12 02 03 01"},

    {protos::DataSetDeckInfo::default_instance(), R"({"deckId": 1, "heroIds": ["a"]})", "08 01 1A 01 61"},
    {protos::DataHero::default_instance(), R"({"tier": "RX", "Gears": [{}]})", "10 03 2A 00"},
    {protos::DataResonation::default_instance(), R"({"level": 1, "capacity": 2})", "08 01 10 02"},
    {protos::SimpleSummonArgs::default_instance(),
     R"({"summonType": "basic", "summonAmount": 10, "currencyHash": "0"})", "0A 05 62 61 73 69 63 10 0A"},
    {protos::DataPlayerSummon::default_instance(), R"({"pityCounterByType": {"basic": 3}})",
     "0A 09 0A 05 62 61 73 69 63 10 03"},
    {protos::GetFactionSummonResponse::default_instance(), R"({"dataFactionSummon": {}})", "52 00"},
    {protos::DataFactionSummon::default_instance(),
     R"({"selectedFaction": "fire", "unlockedFactions": ["fire", "ice"], "unixRefreshAt": "0"})",
     "0A 04 66 69 72 65 12 04 66 69 72 65 12 03 69 63 65"},
    {protos::DataPortrait::default_instance(),
     R"({"itemInfoID": "hero_ele_bolt", "seenHero": true, "seenStory": false, "maxTier": "E", "collectedTier": "X"})",
     "0A 0D 68 65 72 6F 5F 65 6C 65 5F 62 6F 6C 74 10 01 20 04"},
    {protos::DataStageConfig::default_instance(), R"({"EnemyPlayerID": "e", "TimerRewards": [{}]})", "52 00 6A 01 65"},
    {protos::DataShooterStage::default_instance(), R"({"stars": 3})", "18 03"},

    {protos::GetGuildForPlayerResponse::default_instance(), R"({"hasGuild": true})", "08 01"},
    {protos::GetRecommendedGuildsArgs::default_instance(), R"({"page": 300})", "08 AC 02"},
    {protos::PromoteGuildMemberArgs::default_instance(), R"({"MemberId": "m", "Role": "r"})", "0A 01 6D 12 01 72"},
    {protos::DataGuildBoss::default_instance(), R"({"key": "b", "trials": 2})", "0A 01 62 10 02"},
    {protos::DataMailbox::default_instance(), R"({"kind": "PvPArenaDailyRewards"})", "10 08"},
    {protos::GetLeaderboardGoalResponse::default_instance(), R"({"dataPlayereaderboardGoal": {}})", "12 00"},
    {protos::DataPvPArenaMatchRecord::default_instance(), R"({"playerScoreDelta": "-5"})",
     "30 FB FF FF FF FF FF FF FF FF 01"},
    {protos::DataPvPArenaMatchRecord::default_instance(), R"({"opponentBadgeMask": "9223372036854775808"})",
     "50 80 80 80 80 80 80 80 80 80 01"},

    {protos::PlayerSeason::default_instance(), R"({"kind": "a", "score": 300, "hasPremium": true})",
     "0A 01 61 10 AC 02 28 01"},
    {protos::LaneReward::default_instance(),
     R"({"Progress": "1", "productId": "p", "Rewards": [{}], "NewProduct": {}})", "0A 01 31 12 00 1A 01 70 22 00"},
    {protos::DataQuest::default_instance(), R"({"questId": "q", "collectedPrizeIndices": [0, 2]})",
     "0A 01 71 2A 02 00 02"},

    {catalog::modules::store::StoreContentUpdated::default_instance(), R"({"productIds": ["p"]})", "1A 01 70"},
    {catalog::modules::store::BuyProductSucceeded::default_instance(), R"({"convertedCurrencies": true})", "28 01"},
    {catalog::technicalperformance::TrackingSummary::default_instance(), R"({"metadata": {"a": "b"}})",
     "12 06 0A 01 61 12 01 62"},
};

TEST(Codec, BothFormsAreWhatPeersSend) {
    for (const auto& [type, json, hex] : Examples) {
        SCOPED_TRACE(type.GetDescriptor()->full_name() + " " + json);
        // One message is read from the JSON, one from the bytes, and the third from JSON that the
        // codec wrote itself.
        const std::unique_ptr<Message> fromJson(type.New()), fromBytes(type.New()), again(type.New());
        // DecodeInto returns the error as text, so an empty string means success.
        EXPECT_EQ(protocol::DecodeInto(*fromJson, json, Format::Json), "");
        EXPECT_EQ(Hex(Encode(*fromJson)), hex);
        EXPECT_EQ(protocol::DecodeInto(*fromBytes, Bytes(hex)), "");
        EXPECT_TRUE(Equal(*fromBytes, *fromJson));
        // The JSON that is written may differ from the one in the table, for example in fields
        // left at their defaults. So it is read back and the messages are compared, not the texts.
        EXPECT_EQ(protocol::DecodeInto(*again, Encode(*fromBytes, Format::Json), Format::Json), "");
        EXPECT_TRUE(Equal(*again, *fromBytes));
    }
}

// In the first check, 10 00 and 10 02 bring the numbers 0 and 2 one at a time, and 12 01 01 adds a
// packed list with just 1. The result must equal the packed list 0, 2, 1.
TEST(Codec, ReadsWhatOtherWritersMaySend) {
    // Lists of numbers one by one, a field twice, a nested message in two pieces, a map's key twice.
    EXPECT_TRUE(Equal(*Decode<protos::CustomizeBundleArgs>(Bytes("10 00 10 02 12 01 01")),
                      *Decode<protos::CustomizeBundleArgs>(Bytes("12 03 00 02 01"))));
    // Field 1 comes in three pieces, with the player id "a", the token "b" and the player id "c".
    // The pieces are merged: the later id replaces the earlier one, while the token from the
    // middle piece stays.
    const auto recovered = Decode<protos::GameCenterAccounts>(Bytes("0A 03 0A 01 61 0A 03 12 01 62 0A 03 0A 01 63"));
    EXPECT_EQ(recovered->from_gcid().player_id(), "c");
    EXPECT_EQ(recovered->from_gcid().player_access_token(), "b");
    // Both entries have the key "a", with the values 1 and 2, and the later one wins.
    const auto timer = Decode<protos::DataTimer>(Bytes("12 05 0A 01 61 10 01 12 05 0A 01 61 10 02"));
    EXPECT_EQ(timer->carryover().at("a"), 2);
}

TEST(Codec, PassesOnWhatANewerServerSent) {
    // Field 99, and field 1 of a type that the schema does not expect.
    const std::string sent = Bytes("08 05 50 01 9A 06 01 7A");
    // 08 05 is field 1 as a number, while the schema has text there, so it is treated like an
    // unknown field and the player id stays empty. The tag 9A 06 is 26 + 6 * 128 = 794, which is
    // field 99 with a length.
    const auto push = Decode<protos::OnlineStatusPush>(sent);
    ASSERT_TRUE(push);
    EXPECT_EQ(push->playerid(), "");
    EXPECT_EQ(push->status(), protos::online);

    const protos::OnlineStatusPush copy = *push;
    // Unknown fields survive the copy and are written after the known ones, in the order they
    // arrived. That is why 08 05 moves behind 50 01.
    EXPECT_EQ(Hex(Encode(copy)), "50 01 08 05 9A 06 01 7A");
    protos::OnlineStatusPush without;
    without.set_status(protos::online);
    // Equal counts unknown fields too, so the same status alone isn't enough.
    EXPECT_FALSE(Equal(copy, without));
}

TEST(Codec, KeepsTheOrderOfAPrice) {
    // The keys are deliberately not in alphabetical order, so sorting them anywhere on the way
    // would show.
    const std::string json = R"({"currencies":{"soft":"300","hard":"2","arena":"1"},"sku":""})";
    const auto price = Decode<protos::DataStorePrice>(json, Format::Json);
    ASSERT_TRUE(price);
    EXPECT_EQ(price->currencies(0).key(), "soft");
    // The first 32 characters are 11 bytes, the whole entry for soft. AC 02 is 44 + 2 * 128 = 300.
    EXPECT_EQ(Hex(Encode(*price)).substr(0, 32), "0A 09 0A 04 73 6F 66 74 10 AC 02");
    // The text has to come back exactly after a trip through the bytes, with the amounts as
    // strings and the empty sku still there.
    EXPECT_EQ(Encode(*Decode<protos::DataStorePrice>(Encode(*price)), Format::Json), json);
}

TEST(Codec, BadBytesGiveNoMessage) {
    for (const char* hex : {
             "0A",                                // breaks off after a tag
             "0A 05 61",                          // a length past the end
             "10 FF",                             // a number that does not end
             "10 FF FF FF FF FF FF FF FF FF FF",  // nor here
             "0A 01 FF",                          // text that is not UTF-8
             "0C",                                // the end of a group that never began
             "00",                                // field 0
         }) {
        // The amount of 7 is there beforehand and 10 05 is a valid start that sets it to 5. After
        // the failure neither may be left: the message must be empty, not half filled.
        protos::WalletPocket pocket;
        pocket.set_amount(7);
        EXPECT_NE(protocol::DecodeInto(pocket, Bytes("10 05 " + std::string(hex))), "") << hex;
        EXPECT_TRUE(Equal(pocket, protos::WalletPocket())) << hex;
    }
    // Besides broken syntax this has whole values that aren't objects, text after the closing
    // bracket and text in place of a number. The last number is 2^32, one more than 32 bits can
    // hold.
    for (const char* json : {"", "null", "[]", "{", "{} x", R"({"exp": "x"})", R"({"exp": 1, "level": 2})", "{exp: 1}",
                             R"({"campaignStageId": 4294967296})"}) {
        const auto player = Decode<protos::DataPlayer>(json, Format::Json);
        ASSERT_FALSE(player) << json;
        // A failed decode converts to false and has to say why.
        EXPECT_NE(player.Error(), "") << json;
    }
}

TEST(Codec, DoesNotBelieveALength) {
    // 100 MB of text, of a nested message, of packed numbers and of an unknown field, none of which follows.
    for (const char* hex : {"0A 80 C2 D7 2F 61", "32 80 C2 D7 2F 61", "2A 80 C2 D7 2F 01", "9A 06 80 C2 D7 2F 61"}) {
        const std::string bytes = Bytes(hex);
        // Reset after the input was built, so the decode is what gets measured. The length 80 C2
        // D7 2F means 100,000,000, and a reader that reserved it up front would break the limit of
        // one million below.
        largestAllocation = 0;
        EXPECT_FALSE(Decode<protos::DataQuest>(bytes)) << hex;
        EXPECT_LT(largestAllocation, 1000000u) << hex;
    }
    // The opposite check: text that really has two million bytes must show up in the maximum.
    // Otherwise the small numbers above could just mean that the replaced operator isn't called.
    protos::DataQuest real;
    real.set_questid(std::string(2000000, 'q'));
    const std::string bytes = Encode(real);
    // Encoding has already asked for large blocks, so without this reset the check would pass
    // whatever the decode does.
    largestAllocation = 0;
    EXPECT_TRUE(Decode<protos::DataQuest>(bytes));
    EXPECT_GE(largestAllocation, 2000000u) << "the measure itself";
}

}  // namespace
