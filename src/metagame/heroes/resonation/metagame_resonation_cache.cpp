/*
 * Holds the shared level and the slot capacity. The server's data replaces both at login and in
 * UpdateCache; in between, UpdateResonatedLevel derives the level from the heroes and
 * OptUnlockSlot adds slots, and observers are told after each change.
 */
#include "metagame/heroes/resonation/metagame_resonation_cache.h"

#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "protocol/authenticate_payload.pb.h"

namespace metagame {

void MetagameResonationCache::OnLogin(const LoginData& login) {
    UpdateCache(login.Payload.dataresonation());
}

void MetagameResonationCache::UpdateCache(const protos::DataResonation& resonation) {
    level_ = resonation.level();
    capacity_ = resonation.capacity();
    NotifyObservers();
}

bool MetagameResonationCache::UpdateResonatedLevel() {
    const auto change =
        Provider().ConfigCache().ResonationConfig().GetChange(Provider().HeroCache().GetAllHeroes(), level_);
    if (!change) return false;
    // Heroes and level both change before this cache notifies, so its observers find them in step.
    for (const HeroPtr& hero : change->Released) hero->SetIsResonated(false);
    level_ = change->Level;
    NotifyObservers();
    return true;
}

void MetagameResonationCache::OptUnlockSlot(std::int32_t numberOfSlots) {
    capacity_ += numberOfSlots;
    NotifyObservers();
}

}  // namespace metagame
