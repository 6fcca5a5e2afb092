/*
 * Runs the configuration client against a fake server and a store in a temporary folder. Download
 * passes one prepared answer through the client and records the hashes it sent and the
 * configurations it delivered. What one Download stores decides which hashes the next one sends,
 * so the order of calls within a test matters.
 */
#include <gmock/gmock.h>

#include "engine/core/main_thread.h"
#include "engine/device/device.h"
#include "engine/device/files.h"
#include "engine/device/gzip.h"
#include "engine/run_frames.h"
#include "foundation/config/metagame_configuration_client.h"

namespace foundation {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct ConfigurationTest : testing::Test {
    // The answer of the next request; the hashes that came with it end in `sent`.
    std::optional<std::string> Download(GetConfigsAnswer<std::string> answer) {
        // Both lists describe the latest request only.
        sent.clear();
        delivered.clear();
        // The answer is captured by reference, which works because WaitFor finishes the task
        // before this function returns.
        auto task = client.RequestConfigs<std::string>("id", "token", [this, &answer](GetConfigsQuery query) {
            for (const ConfigSpec& spec : query.Configs) sent.push_back(spec.Hash);
            return engine::DoneTask(answer);
        });
        return testing::WaitFor(loop, task);
    }
    // Reading happens in two steps: the outer function parses off the main thread and may throw,
    // and the function it returns does the delivery. Text that equals bad stands for a
    // configuration that cannot be parsed.
    ConfigInfo Info(const std::string& name) {
        return {name, [this, name](const std::string& json) -> std::function<void()> {
                    EXPECT_FALSE(engine::IsMainThread());
                    if (json == "bad") throw std::runtime_error("no such hero");
                    return [this, name, json] { delivered.push_back(name + json); };
                }};
    }

    engine::FrameLoop loop;
    engine::TemporaryDevice device;
    std::string folder = device->Folders().persistent + "/configs";
    std::shared_ptr<const ConfigurationStore> store = std::make_shared<ConfigurationStore>(folder);
    std::vector<std::string> sent, delivered;
    // Declared last because it needs the store, which needs the folder, which needs the device.
    MetagameConfigurationClient client{{Info("heroes"), Info("stages")}, store};
};

TEST_F(ConfigurationTest, FetchesOnlyWhatChanged) {
    const std::string heroes = engine::Gzip("{\"a\":1}"), other = engine::Gzip("{}");
    EXPECT_EQ(Download({{{"heroes", heroes, "h1"}, {"unknown", "", ""}, {"extra", other, "h2"}}, {}}), std::nullopt);
    // Nothing is stored yet, so both known configurations are requested with an empty hash.
    EXPECT_THAT(sent, ElementsAre("", ""));
    EXPECT_THAT(delivered, ElementsAre("heroes{\"a\":1}"));
    // Nobody had asked for the other two.
    EXPECT_FALSE(engine::FileExists(folder + "/extra"));
    EXPECT_FALSE(engine::FileExists(folder + "/unknown"));

    // Nothing new: what is held is delivered again.
    EXPECT_EQ(Download({}), std::nullopt);
    // The hash is computed from the compressed bytes as received; the h1 that came with the answer
    // is not sent back.
    EXPECT_THAT(sent, ElementsAre(GenerateHash(heroes), ""));
    EXPECT_EQ(sent[0].size(), 40u);
    EXPECT_THAT(delivered, ElementsAre("heroes{\"a\":1}"));

    // An answer with an error is not used at all, even though it carries a configuration: nothing
    // is delivered and the store keeps the old text.
    EXPECT_EQ(Download({{{"heroes", other, ""}}, "OXI-503"}), "OXI-503");
    EXPECT_THAT(delivered, IsEmpty());
    EXPECT_EQ(store->ReadJson("heroes"), "{\"a\":1}");
}

TEST_F(ConfigurationTest, FetchesDamagedConfigurationsAnew) {
    Download({{{"heroes", engine::Gzip("{}"), ""}, {"stages", engine::Gzip("bad"), ""}}, {}});
    EXPECT_THAT(delivered, ElementsAre("heroes{}"));
    engine::WriteFile(folder + "/heroes", "overwritten by something else");
    Download({{{"stages", "no gzip", ""}}, {}});
    // Both are asked for from scratch: heroes because its file was overwritten, stages because its
    // text could not be parsed.
    EXPECT_THAT(sent, ElementsAre("", ""));
    Download({});
    // The stages answer that was no gzip has not been kept either, so its hash is still empty.
    EXPECT_THAT(sent, ElementsAre("", ""));
}

TEST_F(ConfigurationTest, NamesCannotLeaveTheFolder) {
    Download({{{"../escaped", "x", ""}, {"/tmp/x", "x", ""}, {"heroes", engine::Gzip("{}"), ""}}, {}});
    // The client ignores names it does not know, so the store is also asked directly to show that
    // it refuses such a path itself.
    EXPECT_FALSE(store->Save("../escaped", "x"));
    EXPECT_FALSE(engine::FileExists(device->Folders().persistent + "/escaped"));
    EXPECT_THAT(delivered, ElementsAre("heroes{}"));
}

}  // namespace
}  // namespace foundation
