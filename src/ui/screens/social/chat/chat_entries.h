#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "metagame/social/chat/chat_message_wrapper.h"

// What a chat list shows of a room's messages, and how it words them.
namespace ui {

using ChatEntry = metagame::ChatMessageWrapper;

// The messages, which are in the order of their times, with a line before each local day.
std::vector<ChatEntry> WithDateSeparators(const std::vector<ChatEntry>& messages);

// On one line, so that nobody can fill the screen with nothing.
std::string ToOneLine(std::string_view text);
// At most so many characters, and "..." for the rest.
std::string CutMessage(std::string_view text, std::size_t characters);
// A text with tags in which the host's replay addresses are links, and nothing else is a tag. Nothing without any.
std::optional<std::string> ConvertLink(std::string_view message, std::string_view webHost, std::string_view label);

std::string ToChatTime(std::int64_t timestamp);
std::string ToChatDate(std::int64_t timestamp);

}  // namespace ui
