/*
 * Sends the same requests to two local servers, the first without AllowCheats in its settings and
 * the second with it, and expects each cheat to succeed on the second alone. Every round writes
 * its own content folder, starts a session on it and logs in two players. The requests build on
 * each other: what is earned first is spent or changed later. The last ones read back through
 * other routes whether the cheats have left a trace.
 */
#include <filesystem>
#include <fstream>

#include "protocol/authentication/create_account.pb.h"
#include "protocol/inventory/earn_items.pb.h"
#include "protocol/inventory/mark_as_seen.pb.h"
#include "protocol/inventory/update_items.pb.h"
#include "protocol/player-profile/create_profile.pb.h"
#include "protocol/player-profile/get_profiles.pb.h"
#include "protocol/player-profile/update_profile.pb.h"
#include "protocol/routes/authentication.h"
#include "protocol/routes/inventory.h"
#include "protocol/routes/inventory_cheats.h"
#include "protocol/routes/player_profile.h"
#include "protocol/routes/player_profile_cheats.h"
#include "protocol/routes/wallet.h"
#include "protocol/routes/wallet_cheats.h"
#include "protocol/wallet/convert_currency.pb.h"
#include "protocol/wallet/earn_currency.pb.h"
#include "server/local_session.h"

namespace {

// The game's content on a server with settings of its own.
class ContentWithSettings {
public:
    explicit ContentWithSettings(const std::string& settings) {
        namespace fs = std::filesystem;
        fs::copy(HC_SOURCE_DIR "/content", folder_.Path(), fs::copy_options::recursive);
        // Opening the stream empties the copied settings, so nothing of them mixes with the given
        // ones. The stream is gone at the end of the statement, which puts the text on disk before
        // a server can read it.
        std::ofstream(folder_.Path() + "/server/settings.json") << settings;
    }
    const std::string& Path() const { return folder_.Path(); }

private:
    testing::TemporaryFolder folder_;
};

// Holds the session by reference, so it must end before that does. The account is made in the
// constructor, and `id` is ready when that returns.
struct LoggedIn {
    explicit LoggedIn(testing::LocalSession& local) : session(local), client(local.Builder().Build()) {
        client->Connect();
        EXPECT_TRUE(session.Until([&] { return client->IsConnected(); }));
        id = Send<routes::CreateAccount>({}).Value->id();
    }
    template <class Route>
    session::Answer<typename Route::Answer> Send(const typename Route::Args& args) {
        return session.Wait(client->template Request<Route>(args));
    }

    testing::LocalSession& session;
    std::unique_ptr<session::IMetagameClient> client;
    std::string id;
};

TEST(ModuleRoutesTest, CheatsAreForDevelopmentAlone) {
    protos::EarnItemsArgs items;
    items.add_items()->set_id("x");
    protos::UpdateItemsArgs changed;
    *changed.add_items() = items.items(0);
    // Marked as new, so that there is something to see at the end.
    changed.mutable_items(0)->set_is_new(true);

    for (const bool isAllowed : {false, true}) {
        SCOPED_TRACE(isAllowed);
        const ContentWithSettings content(isAllowed ? R"({"CurrentServer": 1, "AllowCheats": true})"
                                                    : R"({"CurrentServer": 1})");
        // Declared after the content, so that the server ends before its folder does.
        testing::LocalSession local({.ContentFolder = content.Path()});
        // Both are on one server, which makes `other.id` an account that `player` doesn't own.
        LoggedIn other(local), player(local);
        protos::UpdateProfileArgs theirs;
        theirs.mutable_profile()->set_account_id(other.id);
        theirs.mutable_profile()->set_username("Mallory");
        protos::CreateProfileArgs created;
        *created.mutable_profile() = theirs.profile();
        protos::GetProfilesArgs ids;
        ids.add_account_ids(other.id);

        protos::EarnCurrencyArgs money;
        money.set_currency_type("hard");
        money.set_amount(1'000'000);
        protos::ConvertCurrencyArgs conversion;
        conversion.set_source_currency_type("hard");
        conversion.set_destination_currency_type("soft");
        // At 100 soft for one hard, this takes the whole 1'000'000 earned above.
        conversion.set_destination_amount(100'000'000);

        EXPECT_EQ(bool(player.Send<routes::EarnCurrency>(money)), isAllowed);
        EXPECT_EQ(bool(player.Send<routes::ConvertCurrency>(conversion)), isAllowed) << "costs all that was earned";
        EXPECT_EQ(bool(player.Send<routes::EarnItems>(items)), isAllowed);
        EXPECT_EQ(bool(player.Send<routes::UpdateItems>(changed)), isAllowed);
        EXPECT_EQ(bool(player.Send<routes::CheatGetProfiles>(ids)), isAllowed);
        EXPECT_EQ(bool(player.Send<routes::CheatCreateProfile>(created)), isAllowed);
        EXPECT_EQ(bool(player.Send<routes::CheatUpdateProfile>(theirs)), isAllowed);

        const auto seen = player.Send<routes::GetPublicProfiles>(ids);
        // Asked in both rounds: a refused cheat must also have left the name alone.
        EXPECT_EQ(seen.Value->profiles(0).username() == "Mallory", isAllowed);
        protos::MarkAsSeenArgs item;
        item.set_item_id("x");
        EXPECT_EQ(bool(player.Send<routes::InventoryMarkAsSeen>(item)), isAllowed);
    }
}

}  // namespace
