#pragma once

#include <cstddef>

// How the broker's plugin and the server talk: in packets, over two sockets that the broker is started with.
namespace server::broker_link {

// The plugin sends one of Question, then user, subject and payload with a zero between them. The answer is one byte.
inline constexpr int QuestionSocket = 3;
// The server sends what it wants published: topic, a zero, payload. When this socket closes, the broker ends.
inline constexpr int NewsSocket = 4;
inline constexpr std::size_t LongestPacket = 16 << 10;

enum class Question : char {
    MayConnect = 'c',  // the subject is the password
    MayRead = 'r',     // the subject is the topic
    // Whether it is published as it is, which it never is: the server publishes what users may say by itself, under the
    // name that they really have.
    MayPublish = 'p',
};

}  // namespace server::broker_link
