/*
 * Serves the profile module, whose data is spread over two records of an account: the custom
 * fields in a record of their own, and the name in the main state. ProfileOf joins them for
 * reading, and Overwrite splits them again for the cheat routes. Players read their own profile or
 * those of others, but write to their own alone.
 */
#include <google/protobuf/empty.pb.h>

#include "protocol/player-profile/create_profile.pb.h"
#include "protocol/player-profile/get_profile.pb.h"
#include "protocol/player-profile/get_profiles.pb.h"
#include "protocol/player-profile/update_profile.pb.h"
#include "protocol/routes/player_profile.h"
#include "protocol/routes/player_profile_cheats.h"
#include "server/handlers/cheats/cheats.h"
#include "server/route.h"

namespace server {
namespace {

// What the profile module keeps of a player beside the name, which is the club's.
protos::PlayerProfile ProfileOf(RouteContext& context, const std::string& playerId) {
    Document& account = context.Account(playerId);
    // A copy, so the values filled in below reach the answer and not the stored record.
    protos::PlayerProfile profile = account.Get<protos::PlayerProfile>();
    profile.set_account_id(playerId);
    // The name comes from the main state each time, so a change of the club's name shows here
    // without a second write.
    profile.set_username(account.Get<protos::AuthenticatePayload>().dataplayer().username());
    // Empty fields are answered as the text "null", and the record itself stays empty.
    if (profile.custom_fields().empty()) profile.set_custom_fields("null");
    return profile;
}

protos::GetProfilesResponse ProfilesOf(RouteContext& context, const protos::GetProfilesArgs& args) {
    protos::GetProfilesResponse answer;
    for (const std::string& id : args.account_ids()) {
        // Ids without an account are left out, so the answer can be shorter than the request:
        // three ids, one of them unknown, give two profiles. Callers should match by account id
        // and not by position.
        if (context.HasAccount(id)) *answer.add_profiles() = ProfileOf(context, id);
    }
    return answer;
}

// Of any account, with its name.
void Overwrite(RouteContext& context, const protos::PlayerProfile& profile) {
    // Stands before the account is touched, and covers both cheat routes that write through here.
    RequireCheats(context);
    Document& account = context.Account(profile.account_id());
    // The account id isn't stored, as ProfileOf sets it from the account that is read.
    account.Get<protos::PlayerProfile>().set_custom_fields(profile.custom_fields());
    account.Get<protos::AuthenticatePayload>().mutable_dataplayer()->set_username(profile.username());
}

}  // namespace

const Serve<routes::GetProfile> getProfile([](RouteContext& context, const google::protobuf::Empty&) {
    protos::GetProfileResponse answer;
    *answer.mutable_profile() = ProfileOf(context, context.PlayerId());
    return answer;
});

// Takes the account from the request, unlike the route above, which uses the player who asks.
const Serve<routes::GetPublicProfile> getPublicProfile([](RouteContext& context, const protos::GetProfileArgs& args) {
    protos::GetProfileResponse answer;
    *answer.mutable_profile() = ProfileOf(context, args.account_id());
    return answer;
});

const Serve<routes::GetPublicProfiles> getPublicProfiles(ProfilesOf);

// Only the player's own, whatever account the profile names.
const Serve<routes::UpdateProfile> updateProfile([](RouteContext& context, const protos::UpdateProfileArgs& args) {
    // A name sent along is ignored; it changes through the route for the club's name.
    context.Own<protos::PlayerProfile>().set_custom_fields(args.profile().custom_fields());
    protos::UpdateProfileResponse answer;
    answer.set_code("200");
    return answer;
});

const Serve<routes::CheatCreateProfile> cheatCreateProfile([](RouteContext& context,
                                                              const protos::CreateProfileArgs& args) {
    // Creating does the same as updating: it writes to the account that the profile names.
    Overwrite(context, args.profile());
    protos::CreateProfileResponse answer;
    answer.set_code("200");
    return answer;
});

const Serve<routes::CheatGetProfiles> cheatGetProfiles([](RouteContext& context, const protos::GetProfilesArgs& args) {
    // The lookup is the same as for the public route, but this one is refused unless cheats are
    // allowed.
    RequireCheats(context);
    return ProfilesOf(context, args);
});

const Serve<routes::CheatUpdateProfile> cheatUpdateProfile([](RouteContext& context,
                                                              const protos::UpdateProfileArgs& args) {
    // Unlike updateProfile, this follows the account id in the profile and also sets the name.
    Overwrite(context, args.profile());
    protos::UpdateProfileResponse answer;
    answer.set_code("200");
    return answer;
});

}  // namespace server
