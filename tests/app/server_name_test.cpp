/*
 * Checks how the name is found under which a server's account and settings are stored on the
 * device. The name follows the certificate and not the address, and finding it also moves files
 * and settings kept under an older name made of host and port. The order of calls matters: each
 * call of nameAt() works on the folder as the earlier ones left it.
 */
#include "app/startup/server_name.h"

#include <gtest/gtest.h>

#include "engine/device/device.h"
#include "engine/device/files.h"
#include "server/server_key.h"

namespace {

TEST(ServerName, AnAccountFollowsTheCertificateToEveryAddress) {
    engine::TemporaryDevice device;
    const std::string folder = device->Folders().persistent;
    const std::string certificate = folder + "/server.crt", another = folder + "/another.crt";
    server::MakeServerKey(folder + "/server.key", certificate);
    server::MakeServerKey(folder + "/another.key", another);
    // The port isn't given, so the default applies, which is the 3250 in the old names.
    const auto nameAt = [&](const char* host, const std::string& certificateFile) {
        return app::NameOfServer({.Host = host, .CertificateFile = certificateFile}, folder);
    };
    const auto accountAt = [&](const std::string& name) {
        return engine::ReadFile(folder + "/" + name + "_auth.json").value_or("");
    };

    // As earlier versions have left it.
    engine::WriteFile(folder + "/family_3250_auth.json", "our club");
    // The second key begins like the first but belongs to port 32501, so it must survive the move
    // untouched.
    engine::WriteFile(folder + "/settings.json", R"({"family_3250_lang": "de", "family_32501_lang": "en"})");
    const std::string name = nameAt("family", certificate);
    EXPECT_EQ(accountAt(name), "our club");
    // Another address with the same certificate leads to the same account.
    EXPECT_EQ(nameAt("192.168.1.5", certificate), name);
    const engine::Settings settings(folder + "/settings.json");
    EXPECT_EQ(settings.Text(name + "_lang"), "de");
    EXPECT_EQ(settings.Text("family_32501_lang"), "en");

    // Another server at the same address sees nothing of it; an old club at another address stays where it is.
    EXPECT_EQ(accountAt(nameAt("family", another)), "");
    engine::WriteFile(folder + "/10.0.0.1_3250_auth.json", "a second club");
    EXPECT_EQ(accountAt(nameAt("10.0.0.1", certificate)), "a second club");
    // Without a certificate only host and port are left to make a name of.
    EXPECT_EQ(nameAt("localhost", ""), "localhost_3250");
}

}  // namespace
