#pragma once

#include <memory>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

namespace modules::player_profile {

// Profiles that were seen, and the player's own, which is kept apart. They are shared: whoever changes one changes what
// all others see.
template <class T>
class ProfileCache {
public:
    using Ref = std::shared_ptr<T>;

    // Null until there is one.
    const Ref& Profile() const { return own_; }
    void SetProfile(Ref profile) { own_ = std::move(profile); }

    // Null when there is none.
    Ref Get(const std::string& accountId) const {
        const auto profile = profiles_.find(accountId);
        return profile == profiles_.end() ? nullptr : profile->second;
    }
    // All of them or nothing.
    std::optional<std::vector<Ref>> Get(const std::vector<std::string>& accountIds) const {
        std::vector<Ref> found;
        for (const std::string& id : accountIds) {
            found.push_back(Get(id));
            if (!found.back()) return std::nullopt;
        }
        return found;
    }
    void Upsert(Ref profile) { profiles_[profile->AccountId] = std::move(profile); }

private:
    Ref own_;
    std::unordered_map<std::string, Ref> profiles_;
};

}  // namespace modules::player_profile
