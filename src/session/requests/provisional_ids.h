#pragma once

#include <map>
#include <string>
#include <string_view>

namespace google::protobuf {
class Message;
}

namespace session {

// What the player is given before the server has named it bears an id of the game's own making. Whoever gets the
// server's answer settles it; a request that was made meanwhile has the server's id by the time it leaves.
class ProvisionalIds {
public:
    // As long as the server's. The prefix says what it is for, and begins like all of them.
    std::string Next(std::string_view prefix);
    static bool IsProvisional(std::string_view id) { return id.starts_with(Mark); }
    void Settle(std::string_view provisional, std::string id);

    // The server's id for this one, or the same where there is nothing to put in its place.
    std::string Current(std::string_view id) const;
    // Puts the server's ids into all texts of a message, those that hold an id among other things too.
    void Translate(google::protobuf::Message& message) const;
    // Whether a translated message still names something that the server hasn't.
    static bool AreIn(const google::protobuf::Message& message);

private:
    static constexpr std::string_view Mark = "99999999-9999-";

    void Translate(std::string& text) const;

    std::map<std::string, std::string, std::less<>> settled_;
    int count_ = 0;
};

}  // namespace session
