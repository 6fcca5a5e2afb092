/*
 * Checks how chat messages are written and read as JSON, which texts are refused, how a message's
 * metadata decides its type, and how long repeated texts are held back. Most inputs are one valid
 * message with members appended, so that a case differs from a good message in a single point.
 */
#include "chat/chat_message.h"

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "metagame/social/chat/chat_message_wrapper.h"
#include "metagame/social/chat/repeat_guard.h"

namespace {

using chat::ChatMessage;
using metagame::ChatMessageWrapper;

// The members go behind the good ones, so they must begin with a comma. They may name a key a
// second time, as the cases with a null player_id or a negative timestamp do.
std::string MessageWith(const std::string& members) {
    return R"({"id":"1","player_id":"g:p:x","timestamp":5,"message":"hi")" + members + "}";
}

TEST(ChatMessage, IsWrittenInTheFormThatOthersRead) {
    ChatMessage message("g", "g:p", "hi", 5);
    message.id = "1";
    EXPECT_EQ(
        message.ToJson(),
        R"({"id":"1","game_id":"g","player_id":"g:p","timestamp":5,"blocked":false,"should_moderate":true,"message":"hi"})");
    EXPECT_EQ(ChatMessage::Parse(MessageWith(""))->GetPlayerId(), "p");
}

TEST(ChatMessage, TextsOfAnotherShapeAreNone) {
    const std::string texts[] = {"",
                                 "null",
                                 "[]",
                                 "7",
                                 R"({"id":"1","timestamp":5,"message":"hi"})",
                                 MessageWith(R"(,"player_id":null)"),
                                 MessageWith(R"(,"message":{})"),
                                 MessageWith(R"(,"timestamp":-1)"),
                                 MessageWith(R"(,"timestamp":1e99)"),
                                 MessageWith(R"(,"timestamp":9223372036854775807)"),
                                 MessageWith(R"(,"metadata":)" + std::string(50'000, '[') + std::string(50'000, ']'))};
    // Cut to 90 characters because the nested metadata alone is 100,000 long.
    for (const std::string& text : texts) EXPECT_FALSE(ChatMessage::Parse(text)) << text.substr(0, 90);

    // Of the three entries, the number and the "null" payload are skipped and one message remains.
    // A text that isn't JSON gives no list at all, rather than an empty one.
    const nlohmann::json history{7, {{"payload", "null"}}, {{"payload", MessageWith("")}}};
    EXPECT_EQ(chat::ChatHistoryMessage::ParseList(history.dump())->size(), 1u);
    EXPECT_FALSE(chat::ChatHistoryMessage::ParseList("<html>"));
}

TEST(ChatMessage, OnlyMetadataOfTheGamesShapeIsShown) {
    using enum ChatMessageWrapper::Type;
    // A missing type counts as a user message, while a wrong one, or any wrong field beside it,
    // gives None. The largest unsigned 64-bit number is accepted as badgeInfo but must not wrap
    // round to a valid type.
    const std::pair<std::string, ChatMessageWrapper::Type> cases[] = {
        {"{}", UserMessage},
        {R"({"type":2,"badgeInfo":18446744073709551615})", UserMessage},
        {R"({"type":6})", GuildMemberJoined},
        {"null", None},
        {"[2]", None},
        {R"({"type":11})", None},
        {R"({"type":18446744073709551615})", None},
        {R"({"type":"2"})", None},
        {R"({"playerName":5})", None},
        {R"({"badgeInfo":-1})", None}};
    for (const auto& [metadata, type] : cases) {
        const auto message =
            std::make_shared<ChatMessage>(*ChatMessage::Parse(MessageWith(R"(,"metadata":)" + metadata)));
        EXPECT_EQ(ChatMessageWrapper::Message(message, false).type(), type) << metadata;
    }
}

TEST(RepeatGuard, WaitsLongerWithEachRepetition) {
    const std::tuple<const char*, int, bool> steps[] = {{"a", 0, false},  {"a", 2, false},  {"a", 5, true},
                                                        {"a", 21, false}, {"b", 21, false}, {"b", 22, true}};
    metagame::RepeatGuard guard;
    for (const auto& [text, time, isHeld] : steps) EXPECT_EQ(guard.IsSpammingMessage(text, time), isHeld) << time;
    // Trying every second doesn't help: at 23 two seconds have passed since the "b" at 21, a gap
    // that was enough for "a" at 2, but a held attempt lies in between.
    for (int time = 0; time < 10; ++time) EXPECT_TRUE(guard.IsSpammingMessage("b", 23 + time));
}

}  // namespace
