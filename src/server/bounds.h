#pragma once

#include <cstddef>
#include <string_view>

namespace google::protobuf {
class Message;
}

// How much a client may send and make the server hold. All of it is far above what the game itself needs.
namespace server::Bounds {

// Connections. Strangers are those who haven't logged in. One address can have all of them beside as many players.
inline constexpr std::size_t MostConnections = 256;
inline constexpr std::size_t MostConnectionsOfAddress = 128;
inline constexpr std::size_t MostStrangers = 64;
inline constexpr std::size_t MostWebConnections = 32;  // on each port
inline constexpr int SecondsToGreet = 20;              // three ways to and fro on a slow line
inline constexpr int SecondsToLogIn = 120;
inline constexpr int NewAccountsPerHour = 30;     // from one address
inline constexpr int WrongSignInsPerMinute = 10;  // from one address
inline constexpr int BattlesPerMinute = 60;       // begun and reported by one player; the server plays each again
inline constexpr int RefusalsToldPerMinute = 20;  // of one player, each in a line of the log; the rest is counted

// Accounts with which nobody has played.
inline constexpr int DaysUnplayedAccountsStay = 7;

// Bytes.
inline constexpr std::size_t LongestFrameOfStranger = 16 << 10;
inline constexpr std::size_t LongestFrameOfPlayer = 1 << 20;
inline constexpr std::size_t MostUnread = 4 << 20;       // of answers that wait behind the one that is being sent
inline constexpr std::size_t LongestWebHead = 16 << 10;  // the request's line and its headers
inline constexpr std::size_t LongestWebBody = 1 << 20;   // unpacked
inline constexpr std::size_t LongestErrorText = 200;     // in characters; it may quote the request

// The arguments of requests.
inline constexpr std::size_t LongestText = 4 << 10;
inline constexpr std::size_t LongestList = 1000;
inline constexpr std::size_t MostEntries = 5000;  // of all lists of a request together

// Fields with a bound of their own: the bytes of a text, or the entries of a list.
struct OfField {
    std::string_view Field;
    std::size_t Most;
};
inline constexpr OfField Fields[] = {
    {"protos.AuthorizeChatArgs.language", 16},
    {"protos.CreateGuildArgs.guildLanguage", 16},
    {"protos.EnhanceGearInfo.gearIds", 2000},  // the least ones for the best
    {"protos.GetLeaderboardsTop1PlayersArgs.leaderboardKeys", 20},
    {"protos.GetProfilesArgs.account_ids", 100},
    {"protos.GetPublicPlayerProfileArgs.deckKeys", 20},
    {"protos.NotifyQuestStepsFromClientArgs.steps", 10},
    {"protos.PlayerProfile.custom_fields", 16 << 10},
    {"protos.ReportMatchArgs.matchData", LongestFrameOfPlayer},
};

// Mail in one box that holds nothing to claim.
inline constexpr std::size_t MostLetters = 100;
// Mail that holds something. It is never thrown away; beyond this, players get no more of it by their own doing.
inline constexpr std::size_t MostRewardLetters = 200;
// What a guild's leaders write to all members in a day: each letter pushes an old one out of many boxes.
inline constexpr int CommunityMailPerDay = 10;
// Players whom one has asked for friendship, and those whom one has blocked: so many of each.
inline constexpr int MostAskedOrBlocked = 200;
// Purchases that are paid for and not delivered, and payments that are remembered: for refunds, and for what players
// get who have paid some dollars.
inline constexpr int MostOpenOrders = 100;
inline constexpr int MostPayments = 1000;

// The chat.
inline constexpr std::size_t LongestChatMessage = 2 << 10;  // bytes, with all that travels beside the text
inline constexpr std::size_t LongestChatText = 200;         // characters, as many as the game lets players type
inline constexpr int MostChatHistory = 100;                 // messages kept of a room
inline constexpr int ChatMessagesPerMinute = 30;            // of one player
inline constexpr int SecondsToRegisterForChat = 60;         // after asking for the rooms
inline constexpr int SecondsOfChatClockError = 300;

// Refuses a request whose arguments go beyond these bounds.
void RequireWithin(const google::protobuf::Message& args);

}  // namespace server::Bounds
