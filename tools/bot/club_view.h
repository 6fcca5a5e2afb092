#pragma once

#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>

namespace metagame {
class MetagameProvider;
}

namespace bot {

// What the screens can see of the club: the fields of each cache as text. Two log-ins of the same player have to see
// the same; club_view.cpp has a row for each cache.
class ClubView {
public:
    explicit ClubView(metagame::MetagameProvider& provider);

    // The first one, as "HeroCache, hero_fir_draco 12 level: shown 3, known 4".
    static std::optional<std::string> FindDifference(const ClubView& shown, const ClubView& known);

    // A field that has changed although its cache has told nobody, as "MailboxCache, mail 7 claimed: …".
    static std::optional<std::string> FindSilentChange(const ClubView& before, const ClubView& now,
                                                       const std::set<std::string_view>& told);

    using Fields = std::map<std::string, std::string>;

private:
    std::map<std::string, Fields> caches_;
};

}  // namespace bot
