/*
 * Checks the chat from its helper functions up to a conversation between two players. The
 * ChatEntries tests feed hand-made entries and texts to the functions behind the list. The ChatTab
 * tests play a game with a chat, where a second logged-in player can write through the same
 * metagame cache, and one of them hands a thousand entries straight to the scroll view.
 */
#include <fmt/core.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <ctime>
#include <nlohmann/json.hpp>

#include "engine/driver/host.h"
#include "foundation/time/local_time.h"
#include "metagame/framework/login/headless_player.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/social/chat/chat_room_wrapper.h"
#include "metagame/social/chat/metagame_chat_cache.h"
#include "tour/playtest/playtest.h"
#include "ui/screens/social/chat/chat_scroll_view.h"

namespace {

using testing::IsEmpty;
using ui::ChatEntry;

// The message and its entry get the same time, so a test cannot depend on which of the two is
// read.
ChatEntry EntryAt(std::int64_t time, const std::string& text = "hi") {
    return {std::make_shared<chat::ChatMessage>("g", "g:p", text, time), {ChatEntry::Type::UserMessage, "Zoë"}, time};
}

// Separators carry no message, so they appear in `lines` by their timestamp and messages as 0. The
// entry at next - 1 still belongs to the first day, while next + 1 opens the second, which gives
// day, 0, 0, next, 0.
TEST(ChatEntries, EachDayBeginsWithItsLine) {
    const std::int64_t day = foundation::LocalMidnight(1'700'000'000), next = day + 86'400;
    std::vector<std::int64_t> lines;
    const auto entries = ui::WithDateSeparators({EntryAt(day + 5), EntryAt(next - 1), EntryAt(next + 1)});
    for (const ChatEntry& entry : entries) lines.push_back(entry.message ? 0 : entry.timestamp);
    EXPECT_THAT(lines, testing::ElementsAre(day, 0, 0, next, 0));
}

// A word joiner after the `<` keeps markup typed by a player from acting as a tag. Text right
// behind the address, here the brace, goes into the link with it. An address one character short,
// or one on another host, yields no conversion at all.
TEST(ChatEntries, OnlyReplayAddressesBecomeTags) {
    const std::string address = "https://h/?replay=0F8FAD5B-d9cb-469f-a165-70867728950e";
    const auto link = [](const std::string& to) {
        return "<color=#4CAEFF><size=110%><u><link=" + to + ">R</link></u></size></color>";
    };
    EXPECT_EQ(ui::ConvertLink("<b>" + address + "} " + address, "https://h", "R"),
              "<\u2060b>" + link(address + "}") + " " + link(address));
    EXPECT_EQ(ui::ConvertLink(address.substr(0, address.size() - 1), "https://h", "R"), std::nullopt);
    EXPECT_EQ(ui::ConvertLink(address, "https://other", "R"), std::nullopt);
    // The limit counts characters, not bytes: these three letters take six bytes in UTF-8 and
    // still fit.
    EXPECT_EQ(ui::CutMessage("äöü", 3), "äöü");
    EXPECT_EQ(ui::CutMessage("äöüx", 3), "äöü...");
}

TEST(ChatTab, TwoPlayersTalkAndTheShownRoomIsRead) {
    tour::Playtest test;
    test.Play("with-chat; without offers; start");
    const auto mate = test.LogIn(test.Others()[0]);
    // ASSERT_TRUE returns from this lambda alone, so after a failed send the test body goes on.
    // The half second gives the message time to arrive.
    const auto mateSays = [&](const std::string& text) {
        test.Play("advance 2");
        ASSERT_TRUE(mate->Provider().ChatCache().FindGuildRoom()->SendMessage(text));
        test.Play("advance 0.5");
    };
    const auto unread = [&] { return test.Provider().ChatCache().FindGuildRoom()->UnreadCount(); };
    mateSays("one");
    EXPECT_EQ(unread(), 1);
    test.Play(
        R"(press TabBarButtonMainHub[4] chatRoomMenuButton; back; expect chat_empty; press chatRoomMenuButton ChatRoom[3]; expect "one")");
    test.Play(
        R"(press chatInputField; type "two"; press send; expect ChatOwnCell; back; press TabBarButtonMainHub[2])");
    // Read from the other player's room, so the text must have gone through the chat and not
    // merely into the sender's own list.
    EXPECT_EQ(mate->Provider().ChatCache().FindGuildRoom()->Messages().back().message->Message, "two");
    EXPECT_EQ(unread(), 0);

    test.Play("press TabBarButtonMainHub[4]");
    // This message arrives while the room is on screen, so it must not raise the unread count.
    mateSays("three");
    test.Play(R"(expect "three"; press messageBackground[2]; expect-no chatInputField; back; expect chatInputField)");
    EXPECT_EQ(unread(), 0);
    test.Play(R"(request me leaveGuild; expect roomNameLabel "Global"; expect chat_empty)");
    EXPECT_THAT(test.Problems(), IsEmpty());
}

TEST(ChatTab, HistoryOutlastsTheServerAndRetriesAreFew) {
    tour::Playtest test;
    // The second with-chat stands between the saying and the reading, so the message has to
    // outlive the chat it was sent to.
    test.Play(
        R"(with-chat; said other0 global "kept"; with-chat; fail authorizeUser; press TabBarButtonMainHub[4] btn_try_again)");
    test.Play(R"(expect chat_away; well; press btn_try_again; expect "kept")");

    test.Play("fail authorizeUser; start; press TabBarButtonMainHub[4]");
    // Five failed retries use up the allowance: the press after `well` still ends in chat_away
    // although logging in would work again.
    for (int attempt = 0; attempt < 5; ++attempt) test.Play("press btn_try_again; expect chat_away");
    test.Play("well; press btn_try_again; advance 5; expect chat_away");
}

TEST(ChatTab, AReaderOfAThousandMessagesKeepsThePlace) {
    tour::Playtest test;
    test.Play("with-chat; press TabBarButtonMainHub[4]; expect chat_empty");
    auto& view = *test.Host().Ui().Root().GetInChildren<ui::ChatScrollView>();
    engine::ListView& list = *view.chatMessageScroller;
    std::vector<ChatEntry> messages;
    // Each third message is longer, so the list has to cope with cells of different heights.
    for (int i = 0; i < 1000; ++i)
        messages.push_back(
            EntryAt(1'700'000'000 + i,
                    fmt::format("Message {}{}", i, i % 3 ? "" : ", which is long enough to need a second line")));
    view.UpdateEntireContent(messages);
    EXPECT_EQ(list.LastVisible(), list.CellCount() - 1);

    constexpr int frames = 300;
    const std::clock_t start = std::clock();
    for (int frame = 0; frame < frames; ++frame) {
        // Moves 60 units up per frame, 18,000 in all, far enough to leave the newest messages.
        list.SetPosition(list.Position() - 60);
        test.Host().Loop().RunFrame();
    }
    // clock() ticks are microseconds where CLOCKS_PER_SEC is one million, as on POSIX systems. The
    // figure is recorded and not compared, since it depends on the machine.
    RecordProperty("MicrosecondsPerFrame", static_cast<int>((std::clock() - start) / frames));
    EXPECT_LT(list.LastVisible(), 950);
    // With a thousand messages listed, fewer than twenty cells may exist, so cells must not be
    // kept for rows out of view.
    EXPECT_LT(list.Cells().size(), 20u);

    const float place = list.Position();
    // One second after the last of the thousand, so the new entry belongs at the end.
    messages.push_back(EntryAt(1'700'001'000, "newest"));
    view.UpdateEntireContent(messages);
    // Exact equality is meant: an arriving message may not move the reader at all, and is
    // announced by the label instead.
    EXPECT_EQ(list.Position(), place);
    test.Play(
        R"(expect newMessagesLabel "1"; press scrollToBottomIndicator; expect "newest"; expect-no scrollToBottomIndicator)");
}

}  // namespace
