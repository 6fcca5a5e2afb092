#pragma once

#include <concepts>
#include <string>

#include "modules/custom_fields.h"
#include "protocol/player-profile/player_profile.pb.h"

// What players show of themselves. A game derives its own profile and names the fields that it adds:
//
//     struct ClubProfile : modules::player_profile::PlayerProfile {
//         std::int32_t Wins = 0;
//         FIELDS(Wins)
//     };
//
// Include this in source files only.
namespace modules::player_profile {

struct PlayerProfile {
    std::string AccountId;
    std::string Username;

    // An account has one profile, whatever it says.
    bool operator==(const PlayerProfile& other) const { return AccountId == other.AccountId; }
};

template <std::derived_from<PlayerProfile> T>
protos::PlayerProfile ToProto(const T& profile) {
    protos::PlayerProfile proto;
    proto.set_account_id(profile.AccountId);
    proto.set_username(profile.Username);
    proto.set_custom_fields(WriteCustomFields(profile));
    return proto;
}

template <std::derived_from<PlayerProfile> T>
T FromProto(const protos::PlayerProfile& proto) {
    T profile = ReadCustomFields<T>(proto.custom_fields());
    profile.AccountId = proto.account_id();
    profile.Username = proto.username();
    return profile;
}

}  // namespace modules::player_profile
