/*
 * Keeps the player's accomplishment counts by type, replaced in full at login and raised one at a
 * time in between, with observers told after either change.
 */
#include "metagame/progression/bounties/metagame_accomplishment_cache.h"

#include "protocol/authenticate_payload.pb.h"

namespace metagame {

void MetagameAccomplishmentCache::OnLogin(const LoginData& login) {
    accomplishments_.clear();
    for (const auto& accomplishment : login.Payload.dataaccomplishment()) {
        accomplishments_[accomplishment.type()] = accomplishment.count();
    }
    NotifyObservers();
}

void MetagameAccomplishmentCache::OptIncrementAccomplishment(const std::string& name) {
    // A name not seen before starts from zero, so this makes it 1.
    ++accomplishments_[name];
    NotifyObservers();
}

}  // namespace metagame
