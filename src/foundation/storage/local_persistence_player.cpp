/*
 * Keeps the marks for newly unlocked skills and clears what is stored about letters and heroes
 * that are gone. The cleanups rely on how the keys are built, so a change to a key's form has to
 * be made on both sides.
 */
#include "foundation/storage/local_persistence_player.h"

namespace foundation {
namespace {

std::string SkillKey(std::string_view heroId, std::string_view skillId) {
    return std::string("unlocked_").append(heroId).append("_").append(skillId);
}

}  // namespace

void LocalPersistencePlayer::MarkSkillUnlocked(std::string_view heroId, std::string_view skillId, bool seen) {
    const std::string key = SkillKey(heroId, skillId);
    // Seen is stored as false, not deleted: a missing key would let the next call with `seen`
    // false mark the skill as new again.
    if (seen) {
        settings_.SetBool(key, false);
    } else if (!settings_.HasKey(key)) {
        settings_.SetBool(key, true);
    }
}

bool LocalPersistencePlayer::GetSkillUnlocked(std::string_view heroId, std::string_view skillId) const {
    return settings_.GetBool(SkillKey(heroId, skillId));
}

void LocalPersistencePlayer::ForgetMail(const std::function<bool(std::string_view mailId)>& isThere) {
    constexpr std::string_view done = "done_";
    // Both "mail_7" and "mail_done_7" match. The rest is "7" or "done_7", and with "done_" cut off
    // both ask for letter 7.
    settings_.DeleteKeys("mail_", [&](std::string_view mail) {
        return !isThere(mail.substr(mail.starts_with(done) ? done.size() : 0));
    });
}

void LocalPersistencePlayer::ForgetHeroes(const std::function<bool(std::string_view heroId)>& isThere) {
    // From "unlocked_h1_s2" the rest is "h1_s2" and the hero "h1". The id ends at the first
    // underscore, so hero ids must not contain one.
    settings_.DeleteKeys("unlocked_",
                         [&](std::string_view skill) { return !isThere(skill.substr(0, skill.find('_'))); });
}

}  // namespace foundation
