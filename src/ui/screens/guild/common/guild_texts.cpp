/*
 * Turns a guild's figures into the strings that screens show. The two tips join localized
 * sentences with blank lines and end in indented lines in the theme's "good" colour, which
 * GreenTipLine makes.
 */
#include "ui/screens/guild/common/guild_texts.h"

#include <fmt/format.h>

#include "foundation/util/text_utils.h"
#include "metagame/social/guild/metagame_guild_config.h"
#include "ui/components/theme_color.h"

namespace ui {

using foundation::Localize;

namespace {

std::string GreenTipLine(const std::string& text) {
    return "\n\n  " + foundation::TextUtils::ApplyColor(text, ThemeColor("good"));
}

}  // namespace

std::string ShortGuildId(const metagame::Guild& guild) {
    // An id shorter than eight characters comes back whole, and an empty one stays empty.
    return guild.Id.substr(0, 8);
}

std::string OutOf(std::int64_t amount, std::int64_t limit) {
    return fmt::format("{}/{}", amount, limit);
}

std::string WithSeparators(std::int64_t number) {
    // Passes a format pattern where other calls pass a key, and leaves the grouping of digits to
    // Localize.
    return foundation::Localize("{0:N0}", number);
}

std::string ActivityPointsTip(const metagame::Guild& guild) {
    return Localize("guild_activity_points_tip_1", guild.Config->ActivityPoints.DailyCap) + "\n\n" +
           Localize("guild_activity_points_tip_2") +
           GreenTipLine(Localize("guild_activity_points_label") + " " +
                        OutOf(guild.ActivityPoints, guild.MaxActivityPoints()));
}

std::string GuildLevelTip(const metagame::Guild& guild) {
    const std::string intro = Localize("guild_level_tip") + "\n\n" + Localize("next_level_allows");
    // Returns before the lookups below, which ask the config about the level after this one.
    if (guild.IsOnMaxLevel()) return intro + GreenTipLine(Localize("already_reached_max_level"));
    const auto gain = [](const char* key, std::int64_t more) {
        return GreenTipLine(fmt::format("{} +{}", Localize(key), more));
    };
    const std::int32_t next = guild.Level() + 1;
    // Each line shows the gain, not the new limit: if the next level raises the member limit from
    // 20 to 25, the line ends in "+5".
    return intro + gain("guild_member_limit", guild.Config->GetMaxMembers(next) - guild.MaxMembers()) +
           gain("max_guild_activity_points", guild.Config->GetMaxActivityPoints(next) - guild.MaxActivityPoints());
}

std::string AnnouncementText(const metagame::Guild& guild) {
    const std::string& written = guild.RawAnnouncement();
    // Announcement() serves as a localization key here, and only when nobody has written a text.
    return written.empty() ? Localize(guild.Announcement()) : foundation::TextUtils::PlayerText(written);
}

std::string UnlockCostText(std::int64_t points, std::int64_t cost, foundation::NumberType whenEnough) {
    // Equal is enough: 20000 points for a cost of 20000 take this branch, 19999 take the red one
    // below.
    if (points >= cost)
        return foundation::ToNumber(points, whenEnough) + " / " + foundation::ToNumber(cost, whenEnough);
    return foundation::TextUtils::ApplyColor(foundation::ToShortNumber(points), ThemeColor("bad")) + " / " +
           foundation::ToShortNumber(cost);
}

}  // namespace ui
