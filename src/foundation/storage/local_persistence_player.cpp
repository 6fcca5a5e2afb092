#include "foundation/storage/local_persistence_player.h"

namespace foundation {
namespace {

std::string SkillKey(std::string_view heroId, std::string_view skillId) {
    return std::string("unlocked_").append(heroId).append("_").append(skillId);
}

}  // namespace

PreferencesWrapper& LocalPersistencePlayer::Raw() {
    static PreferencesWrapper settings;
    return settings;
}

void LocalPersistencePlayer::MarkSkillUnlocked(std::string_view heroId, std::string_view skillId, bool seen) {
    const std::string key = SkillKey(heroId, skillId);
    if (seen) {
        Raw().SetBool(key, false);
    } else if (!Raw().HasKey(key)) {
        Raw().SetBool(key, true);
    }
}

bool LocalPersistencePlayer::GetSkillUnlocked(std::string_view heroId, std::string_view skillId) {
    return Raw().GetBool(SkillKey(heroId, skillId));
}

}  // namespace foundation
