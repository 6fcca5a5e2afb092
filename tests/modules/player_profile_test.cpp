/*
 * Checks a provider for a profile type with fields of its own: how those fields travel as JSON,
 * when the cache may answer, and what an update sends. The fixture gives the base class's queue to
 * the provider, so requests move on while Wait runs frames. Routes that a test leaves unscripted
 * fail with "404", which tells a real request from a cached answer.
 */
#include "protocol/routes/player_profile.h"

#include <google/protobuf/empty.pb.h>

#include "modules/player_profile/player_profile_provider.h"
#include "scripted_server.h"

namespace modules::player_profile {
namespace {

using testing::ElementsAre;

// Wins starts at 1, so a kept default can be told from a field that was set to zero.
struct ClubProfile : PlayerProfile {
    std::int32_t Wins = 1;
    std::vector<std::string> Colours;
    FIELDS(Wins, Colours)
};

std::shared_ptr<ClubProfile> MakeProfile(const std::string& id, int wins) {
    auto profile = std::make_shared<ClubProfile>();
    profile->AccountId = id;
    profile->Username = "Ann";
    profile->Wins = wins;
    return profile;
}

class PlayerProfileTest : public testing::ModuleTest {
protected:
    PlayerProfileProvider<ClubProfile> profiles{queue};
};

TEST_F(PlayerProfileTest, CustomFieldsComeBackOrGiveTheDefaults) {
    EXPECT_EQ(ToProto(*MakeProfile("a", 5)).custom_fields(), R"({"Wins":5,"Colours":[]})");
    EXPECT_EQ(ToProto(PlayerProfile()).custom_fields(), "{}");
    // Keys match whatever their case, so "wins" fills Wins, and the unknown "Old" is skipped. An
    // AccountId in the JSON doesn't replace the one in the message. One value of the wrong type
    // spoils the whole object: Colours as 3 takes the valid 9 with it and leaves Wins at 1.
    const struct {
        const char* fields;
        int wins;
    } cases[] = {{R"({"wins": 9, "AccountId": "b", "Old": 1})", 9},
                 {"null", 1},
                 {"", 1},
                 {R"({"Wins": 9, "Colours": 3})", 1},
                 {"{", 1}};
    for (const auto& each : cases) {
        protos::PlayerProfile proto;
        proto.set_account_id("a");
        proto.set_custom_fields(each.fields);
        const auto profile = FromProto<ClubProfile>(proto);
        EXPECT_EQ(profile.Wins, each.wins) << each.fields;
        EXPECT_EQ(profile.AccountId, "a");
    }
}

TEST_F(PlayerProfileTest, TheCacheAnswersAtOnceAndOnlyWhole) {
    std::vector<std::string> asked;
    client.MockRoute<routes::GetPublicProfiles>([&](const protos::GetProfilesArgs& args) {
        protos::GetProfilesResponse answer;
        for (const std::string& id : args.account_ids()) {
            asked.push_back(id);
            *answer.add_profiles() = ToProto(*MakeProfile(id, 2));
        }
        return answer;
    });
    Wait(profiles.GetPublicProfiles({"a"}, CacheOptions::Use));
    Wait(profiles.GetPublicProfiles({"b", "a"}, CacheOptions::Use));
    // The second call had "a" in the cache but not "b", and asked for both again.
    EXPECT_THAT(asked, ElementsAre("a", "b", "a"));
    const auto cached = profiles.GetPublicProfiles({"a", "b"}, CacheOptions::Use);
    ASSERT_TRUE(cached.IsDone());
    EXPECT_EQ(cached.Result().Value->at(1)->AccountId, "b");
    EXPECT_TRUE(profiles.GetPublicProfile("a", CacheOptions::Use).IsDone());
    EXPECT_EQ(Wait(profiles.GetPublicProfile("a", CacheOptions::Skip)).Error->Code, "404");
    EXPECT_EQ(Wait(profiles.GetProfile(CacheOptions::Use)).Error->Code, "404");
}

TEST_F(PlayerProfileTest, ChangesAreSentAsTheyAreWhenTheirTurnComes) {
    std::vector<int> sent;
    client.MockRoute<routes::UpdateProfile>([&](const protos::UpdateProfileArgs& args) {
        sent.push_back(FromProto<ClubProfile>(args.profile()).Wins);
        return protos::UpdateProfileResponse();
    });
    // Offline, the update waits in the queue, which leaves time to change the profile before it
    // goes out.
    client.Disconnect();
    const auto profile = MakeProfile("a", 2);
    const auto updating = profiles.UpdateProfile(profile);
    // The cache already holds the very object that was passed in, before any answer.
    EXPECT_EQ(profiles.GetProfile(CacheOptions::Use).Result().Value, profile);
    // The message is built when the request is sent, so the server gets 3 and not the 2 from the
    // time of the call.
    profile->Wins = 3;
    client.Connect();
    queue.ResumeRequests();
    EXPECT_EQ(Wait(updating).Value, profile);
    EXPECT_THAT(sent, ElementsAre(3));
    EXPECT_THAT(events, testing::SizeIs(1)) << "also without an earlier profile";
}

}  // namespace
}  // namespace modules::player_profile
