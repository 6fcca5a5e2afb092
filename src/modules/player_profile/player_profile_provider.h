/*
 * Reads profiles from a cache or the server, changes them, and sends events for log-ins and for
 * the player's own updates. The player's own profile has a slot apart from the map of seen ones,
 * and the two aren't kept in step: public reads fill the map, GetProfile and UpdateProfile the
 * slot. Server reads put new objects into the cache, so pointers handed out earlier keep the old
 * data. Changes store the caller's object itself and build their arguments from it later.
 */
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/logging/logger.h"
#include "modules/events.h"
#include "modules/module_client.h"
#include "modules/player_profile/player_profile.h"
#include "modules/player_profile/profile_cache.h"
#include "protocol/catalog/modules/playerprofile/login.pb.h"
#include "protocol/catalog/modules/playerprofile/update.pb.h"
#include "protocol/player-profile/create_profile.pb.h"
#include "protocol/player-profile/get_profile.pb.h"
#include "protocol/player-profile/get_profiles.pb.h"
#include "protocol/player-profile/update_profile.pb.h"
#include "protocol/routes/player_profile.h"
#include "protocol/routes/player_profile_cheats.h"

namespace modules::player_profile {

// Use falls back to the server when the cache has no full answer. Skip passes over the cache for
// reading only: a successful answer is still stored there.
enum class CacheOptions { Skip = 1, Use = 2 };

// Reads and changes profiles. What the cache can answer is there at once: the task is done when it is returned. Changes
// show at once, too, and stay when the server refuses them; reading with Skip brings its version back.
template <class T>
class PlayerProfileProvider final : public ModuleClient {
public:
    using Ref = std::shared_ptr<T>;
    using Outcome = engine::Task<session::Answer<Ref>>;
    using ListOutcome = engine::Task<session::Answer<std::vector<Ref>>>;

    explicit PlayerProfileProvider(session::IMetagameRequestHandler& queue) : ModuleClient(queue) {}

    const ProfileCache<T>& Cache() const { return cache_; }

    // The player's own profile, with each log-in.
    void OnAuthenticateOrCreate(const protos::PlayerProfile& profile) {
        // Has to come before the event, which is built from the cached object. Read never returns
        // null, so the slot can be dereferenced below.
        cache_.SetProfile(Read(profile));
        catalog::modules::playerprofile::Login event;
        *event.mutable_player_profile() = ToEvent(*cache_.Profile());
        SendEventLater(event);
    }

    Outcome GetProfile(CacheOptions options) {
        // Use without a cached profile goes on to the server, as Skip does.
        if (options == CacheOptions::Use && cache_.Profile()) co_return Found(cache_.Profile());
        auto request = RequestOffQueue<routes::GetProfile>(google::protobuf::Empty());
        const auto answer = co_await request;
        if (!answer) co_return Failed<Ref>("get player profile", *answer.Error);
        // Replaces the pointer and leaves the old object alone. After a failure the slot keeps
        // what it had.
        cache_.SetProfile(Read(answer.Value->profile()));
        co_return Found(cache_.Profile());
    }

    // Also of the player, if somebody asks for it this way.
    Outcome GetPublicProfile(std::string accountId, CacheOptions options) {
        // Looks in the map and not in the own slot, so the player's own id is missed here until
        // something has put it into the map.
        const Ref known = cache_.Get(accountId);
        if (options == CacheOptions::Use && known) co_return Found(known);
        protos::GetProfileArgs args;
        args.set_account_id(accountId);
        auto request = RequestOffQueue<routes::GetPublicProfile>(args);
        const auto answer = co_await request;
        if (!answer) co_return Failed<Ref>("get player profile", *answer.Error);
        const Ref profile = Read(answer.Value->profile());
        // The key is the account id in the answer, not the one that was asked for.
        cache_.Upsert(profile);
        co_return Found(profile);
    }

    // In the server's order, without those that it doesn't know; in the order of the ids when the cache holds them all.
    ListOutcome GetPublicProfiles(std::vector<std::string> accountIds, CacheOptions options) {
        return GetList<routes::GetPublicProfiles>(std::move(accountIds), options);
    }

    // Changes the player's own profile.
    Outcome UpdateProfile(Ref profile) {
        // Has to be read before the slot is overwritten. It is a pointer, not a copy, so the event
        // shows a difference only if the caller passes a new object and doesn't edit the cached
        // one.
        const Ref previous = cache_.Profile();
        cache_.SetProfile(profile);
        auto request = Request<routes::UpdateProfile>(Argument<protos::UpdateProfileArgs>(profile));
        const auto answer = co_await request;
        if (!answer) co_return Failed<Ref>("update player profile", *answer.Error);
        foundation::Logger::Default()->LogDebug("PlayerProfile Updated, code: " + answer.Value->code());
        catalog::modules::playerprofile::Update event;
        // Without an earlier profile the field stays unset.
        if (previous) *event.mutable_current_player_profile() = ToEvent(*previous);
        *event.mutable_new_player_profile() = ToEvent(*profile);
        SendEventLater(event);
        co_return Found(profile);
    }

    // Cheats.
    Outcome CheatCreateProfile(Ref profile) {
        // Goes into the map; the player's own slot stays as it is.
        cache_.Upsert(profile);
        auto request = Request<routes::CheatCreateProfile>(Argument<protos::CreateProfileArgs>(profile));
        const auto answer = co_await request;
        if (!answer) co_return Failed<Ref>("update player profile", *answer.Error, Cheats);
        foundation::Logger::Default()->LogDebug("New Profile created, code: " + answer.Value->code());
        co_return Found(profile);
    }
    ListOutcome CheatGetProfiles(std::vector<std::string> accountIds, CacheOptions options) {
        return GetList<routes::CheatGetProfiles>(std::move(accountIds), options, Cheats);
    }
    Outcome CheatUpdateProfile(Ref profile) {
        // The comparison of PlayerProfile looks at account ids alone. If the slot holds a1 named
        // Ann and a1 named Bob comes in, they are equal and the slot is replaced. Another id, or
        // an empty slot, leads to the map.
        if (cache_.Profile() && *cache_.Profile() == *profile) {
            cache_.SetProfile(profile);
        } else {
            cache_.Upsert(profile);
        }
        auto request = Request<routes::CheatUpdateProfile>(Argument<protos::UpdateProfileArgs>(profile));
        const auto answer = co_await request;
        if (!answer) co_return Failed<Ref>("update player profile", *answer.Error, Cheats);
        foundation::Logger::Default()->LogDebug("PlayerProfile Updated, code: " + answer.Value->code());
        co_return Found(profile);
    }

private:
    // Who speaks in the log.
    static constexpr std::string_view Profiles = "PlayerProfileProvider";
    static constexpr std::string_view Cheats = "PlayerProfileCheatsProvider";

    static Ref Read(const protos::PlayerProfile& profile) { return std::make_shared<T>(FromProto<T>(profile)); }

    // Goes through ToProto so that the fields a game adds are written in their stored form. The
    // event has its own message type, hence the copy field by field.
    static catalog::modules::playerprofile::PlayerProfile ToEvent(const T& profile) {
        const protos::PlayerProfile proto = ToProto(profile);
        catalog::modules::playerprofile::PlayerProfile event;
        event.set_account_id(proto.account_id());
        event.set_username(proto.username());
        event.set_custom_fields(proto.custom_fields());
        return event;
    }

    // The profile as it will be when the request leaves.
    template <class Args>
    static auto Argument(Ref profile) {
        // Holds the shared pointer, which also keeps the object alive while the request waits. If
        // a profile has 3 wins when the update is asked for and 4 when this runs, 4 is sent.
        return [profile] {
            Args args;
            *args.mutable_profile() = ToProto(*profile);
            return args;
        };
    }

    static session::Answer<Ref> Found(Ref profile) { return {std::move(profile), std::nullopt}; }

    template <class Result>
    static session::Answer<Result> Failed(std::string_view what, const session::MetagameError& error,
                                          std::string_view name = Profiles) {
        // The log is extra: the caller gets the error unchanged.
        foundation::Logger::Default()->LogError("{name}: Failed to {what}. {error}", name, what, error.Msg);
        return {std::nullopt, error};
    }

    // Serves the public and the cheat list, which differ in route and log name. The ids come by
    // value because the coroutine can outlive the call.
    template <class Route>
    ListOutcome GetList(std::vector<std::string> accountIds, CacheOptions options, std::string_view name = Profiles) {
        // One unknown id empties the whole result: with a and c cached but not b, all three are
        // requested. An empty list counts as known, so Use answers it without a request.
        std::optional<std::vector<Ref>> known = cache_.Get(accountIds);
        if (options == CacheOptions::Use && known) co_return session::Answer<std::vector<Ref>>{known, std::nullopt};
        protos::GetProfilesArgs args;
        for (const std::string& id : accountIds) args.add_account_ids(id);
        auto request = RequestOffQueue<Route>(args);
        const auto answer = co_await request;
        if (!answer) co_return Failed<std::vector<Ref>>("get player profiles", *answer.Error, name);
        std::vector<Ref> profiles;
        for (const protos::PlayerProfile& profile : answer.Value->profiles()) {
            profiles.push_back(Read(profile));
            // The list and the cache share this object. If an account comes twice, the list keeps
            // both and the cache the later one.
            cache_.Upsert(profiles.back());
        }
        co_return session::Answer<std::vector<Ref>>{profiles, std::nullopt};
    }

    ProfileCache<T> cache_;
};

}  // namespace modules::player_profile
