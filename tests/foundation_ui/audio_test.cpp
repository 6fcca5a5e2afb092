/*
 * Plays music and effects through the audio manager and judges them by what comes out. The fixture
 * writes small sound recipes and banks into a temporary folder, then drives a hand clock and a
 * frame loop. Since sounds are made by workers, tests first wait in real time for a number of
 * sources to play and only then let game time pass. A silent output still renders samples, whose
 * loudness shows muting, ducking and standing still. The last test leaves the fixture aside and
 * checks the banks and recipes that the game ships.
 */
#include <gmock/gmock.h>

#include <chrono>
#include <cmath>
#include <map>
#include <nlohmann/json.hpp>
#include <set>
#include <thread>

#include "engine/assets/assets.h"
#include "engine/audio/audio_output.h"
#include "engine/audio/audio_source.h"
#include "engine/audio/sound_recipe.h"
#include "engine/core/frame_loop.h"
#include "engine/device/device.h"
#include "engine/device/files.h"
#include "engine/scene/scene.h"
#include "foundation/audio/audio_bank.h"
#include "foundation/audio/audio_engine.h"
#include "foundation/audio/audio_manager.h"
#include "foundation/audio/audio_player.h"
#include "foundation/storage/local_persistence_device.h"

namespace foundation {
namespace {

// A game with three small banks: even tones, whose loudness tells what plays.
struct AudioTest : testing::Test {
    // The members exist before this body runs, so the manager is there earlier than the files.
    // Refresh comes last, when all of them are written.
    AudioTest() {
        Write("sounds/tone", R"({"loop": true, "instruments": {"a": {"sustain": 1, "attack": 0, "release": 0}},
                                 "tracks": [{"play": "a", "notes": "A4"}]})");
        Write("sounds/short", R"({"instruments": {"a": {"sustain": 1, "release": 0.01}},
                                  "tracks": [{"play": "a", "notes": "A3*0.2"}]})");
        Write("banks/common",
              R"({"sounds": {"tap": {"clips": "short", "max": 2}, "fanfare": {"clips": "short", "lowerMusic": true}},
            "events": {"PLAY_SFX_UI_MAIN_TAP": "play tap", "PLAY_SFX_TAB_TAP": "play fanfare",
                       "SET_MUSIC_OFF": "mute-music", "SET_MUSIC_ON": "unmute-music", "SET_SFX_OFF": "mute-sfx",
                       "SET_SFX_ON": "unmute-sfx", "SET_AUDIO_OFF": "mute-all", "SET_AUDIO_ON": "unmute-all",
                       "STOP_ALL_MUSIC": "stop-music"}})");
        Write(
            "banks/metagame",
            R"({"sounds": {"menu": {"clips": "tone", "type": "music", "loop": true, "max": 1}, "stinger": {"clips": "short", "type": "music"}},
            "events": {"PLAY_MX_UI_MENU": "play menu", "STOP_MX_UI_MENU": "stop menu", "PLAY_MX_INITIAL_STINGER": "play stinger"}})");
        Write("banks/gameplay", R"({"sounds": {"battle": {"clips": "tone", "type": "music", "loop": true}},
            "events": {"PLAY_MX_GAMEPLAY": "play battle", "STOP_MX_GAMEPLAY": "stop battle"}})");
        assets.Refresh();
    }
    void Write(const std::string& name, const std::string& json) {
        const std::string path = device->Folders().persistent + "/" + name;
        engine::MakeFolder(path.substr(0, path.rfind('/')));
        engine::WriteFile(path + ".json", json);
    }
    void Pass(double seconds) {
        // Counts down in frames of 0.02 seconds. The small bound absorbs rounding, without which
        // 0.1 could take a sixth frame; a shorter time, such as 0.01, still takes one whole frame.
        for (; seconds > 1e-6; seconds -= 0.02) {
            clock.Advance(0.02);
            loop.RunFrame();
        }
    }
    // Lets workers finish what the game waits for; hardly any game time passes.
    template <class Condition>
    void WaitFor(Condition condition) {
        // Each round sleeps for a real millisecond but moves the clock by only 0.00001 seconds, so
        // all 60,000 rounds together pass at most 0.6 seconds of game time. A condition that is
        // never met ends the loop and fails below.
        for (int i = 0; i < 60'000 && !condition(); ++i) {
            clock.Advance(0.00001);
            loop.RunFrame();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        EXPECT_TRUE(condition());
    }
    void WaitForSounds(int count) {
        WaitFor([&] { return Playing() == count; });
    }
    void WaitFor(const engine::Task<>& task) {
        // A task that failed is done as well, so its success is checked separately.
        WaitFor([&] { return task.IsDone(); });
        EXPECT_TRUE(task.Succeeded());
    }
    double Loudness() {
        double sum = 0;
        // The root mean square of the next 0.05 seconds of sound. Rendering moves the output on,
        // so two calls in a row measure two different stretches.
        const std::vector<float> samples = output.Render(0.05);
        for (const float sample : samples) sum += sample * sample;
        return std::sqrt(sum / static_cast<double>(samples.size()));
    }
    int Playing() {
        std::vector<engine::AudioSource*> sources;
        manager.Owner().CollectInChildren(sources);
        // Counts sources, not what can be heard: music that fades out and effects that were muted
        // while playing are still included.
        return static_cast<int>(std::ranges::count_if(sources, [](auto* source) { return source->IsPlaying(); }));
    }

    // The order matters: the loop takes the clock's address, the assets take the device's folder,
    // and the manager is a component in the scene, held here only by reference.
    engine::HandClock clock;
    engine::FrameLoop loop{&clock};
    engine::TemporaryDevice device;
    engine::Assets assets{{device->Folders().persistent}};
    engine::AudioOutput output{engine::AudioOutput::Kind::Silent};
    engine::Scene scene;
    AudioManager& manager = scene.AddNode().Add<AudioManager>();
};

TEST_F(AudioTest, MusicFollowsThePlayer) {
    WaitForSounds(1);  // the stinger
    manager.PlayCampaignMusic();
    // Asking again for the same piece must not start it a second time.
    manager.PlayCampaignMusic();
    for (int i = 0; i < 30; ++i) {
        Pass(0.02);
        EXPECT_LE(Playing(), 1) << "one piece after the other";
    }
    WaitForSounds(1);
    EXPECT_GT(Loudness(), 0.1);

    WaitFor(manager.SetGameplayContext());
    manager.TriggerSoundEvent(EVENTS::PLAY_MX_UI_MENU);  // its bank is gone
    // Long enough for the old music to fade and for a wrongly started piece to show up in the
    // count.
    Pass(0.5);
    WaitForSounds(1);

    WaitFor(manager.SetMetagameContext());
    Pass(0.5);
    WaitForSounds(1);
    manager.StopCurrentMusic();
    Pass(0.1);
    EXPECT_EQ(Playing(), 1);  // on its way out
    // The fade is still running after 0.1 seconds and must be over after 0.4.
    Pass(0.3);
    EXPECT_EQ(Playing(), 0);

    // Music that still fades out doesn't keep the same piece from beginning again.
    manager.ResumeCurrentMusic();
    WaitForSounds(1);
    manager.StopCurrentMusic();
    manager.ResumeCurrentMusic();
    // By now the stopped piece has faded out, so the one source left is the piece that was begun
    // again.
    Pass(0.5);
    EXPECT_EQ(Playing(), 1);
}

// A single battle is chosen while the manager still loads what is always there.
TEST_F(AudioTest, TheFirstPlaceMayBeABattle) {
    WaitFor(manager.SetGameplayContext());
    WaitForSounds(1);
    Pass(0.5);
    EXPECT_EQ(Playing(), 1) << "no jingle that ends";
    manager.TriggerSoundEvent(EVENTS::STOP_MX_GAMEPLAY);
    Pass(0.3);
    EXPECT_EQ(Playing(), 0);
}

TEST_F(AudioTest, SwitchesAndDuckingAreHeard) {
    WaitForSounds(1);
    // Lets the opening jingle end, so that the loudness measured below is that of the campaign
    // music alone.
    Pass(0.5);
    manager.PlayCampaignMusic();
    WaitForSounds(1);
    Pass(0.2);
    const double normal = Loudness();
    ASSERT_GT(normal, 0.1);

    manager.EnableMusic(false);
    Pass(0.02);
    // Switching music off works within one frame and, unlike a stop, without a fade. The choice is
    // stored as well.
    EXPECT_LT(Loudness(), 0.001);
    EXPECT_FALSE(LocalPersistenceDevice::Music());
    manager.EnableMusic(true);
    Pass(0.02);
    EXPECT_NEAR(Loudness(), normal, 0.02);

    // The fanfares are switched off, but the music makes room for them all the same: eight decibels, once.
    manager.TriggerSoundEvent(EVENTS::PLAY_SFX_TAB_TAP);
    Pass(0.02);
    manager.TriggerSoundEvent(EVENTS::PLAY_SFX_TAB_TAP);
    manager.TriggerSoundEvent(EVENTS::SET_SFX_OFF);
    // The music and two fanfares. Muting the effects doesn't end those that already play, and it
    // leaves the music alone to be measured.
    WaitForSounds(3);
    Pass(0.1);
    // Eight decibels less is a factor of about 0.4. If both fanfares lowered the music it would be
    // sixteen, a factor of about 0.16.
    EXPECT_NEAR(Loudness(), normal * std::pow(10, -8.0 / 20), 0.02);
    Pass(0.6);
    EXPECT_NEAR(Loudness(), normal, 0.02);

    manager.TriggerSoundEvent(EVENTS::PLAY_SFX_UI_MAIN_TAP);
    // While effects are off a new one isn't even started, so only the music is counted.
    EXPECT_EQ(Playing(), 1);
    manager.TriggerSoundEvent(EVENTS::SET_AUDIO_ON);
    for (int i = 0; i < 5; ++i) manager.TriggerSoundEvent(EVENTS::PLAY_SFX_UI_MAIN_TAP);
    // Five taps without a frame between them start a single sound, which makes two with the music.
    EXPECT_EQ(Playing(), 2) << "one more in each moment";
    for (int i = 0; i < 5; ++i) {
        Pass(0.01);
        manager.TriggerSoundEvent(EVENTS::PLAY_SFX_UI_MAIN_TAP);
    }
    // Now a frame passes before each tap, and the bank's limit of two taps at once holds: two taps
    // and the music.
    EXPECT_EQ(Playing(), 3);
}

TEST_F(AudioTest, BanksAreCountedAndNeverKeepAnybodyWaiting) {
    WaitForSounds(1);
    Pass(0.5);
    // This bank names a sound and an event that the common bank has too, to show that taking it
    // away leaves the first bank's own in place.
    Write("banks/extra", R"({"sounds": {"tap": {"clips": "tone"}, "birds": {"clips": "tone", "loop": true}},
        "events": {"PLAY_SFX_UI_MAIN_TAP": "play birds", "PLAY_SFX_AMB_CLUB_BIRDS": "play birds", "STOP_SFX_AMB_CLUB_BIRDS": "stop birds"}})");
    Write("banks/broken", "{");
    assets.Refresh();
    // A bank that is missing or unreadable must still finish with success, or whoever waits for it
    // would be stuck. The last one is loaded twice, so it takes two unloads to remove it.
    for (const char* name : {"missing", "broken", "extra", "extra"}) WaitFor(manager.LoadBank(name));

    manager.UnloadBank("extra");
    // After one unload the bank still has one user, so its event must work.
    manager.TriggerSoundEvent(EVENTS::PLAY_SFX_AMB_CLUB_BIRDS);
    WaitForSounds(1);
    // What lasts stands still with the game.
    for (const int speed : {0, 1}) {
        loop.SetTimeScale(static_cast<float>(speed));
        Pass(0.04);
        // The first stretch after a change of speed is rendered and dropped, and only the next one
        // is judged.
        Loudness();
        EXPECT_EQ(Loudness() > 0.1, speed > 0);
    }
    manager.UnloadBank("extra");
    // The last unload stops the bank's sounds at once, even a looping one and without a fade.
    EXPECT_EQ(Playing(), 0);
    manager.TriggerSoundEvent(EVENTS::PLAY_SFX_AMB_CLUB_BIRDS);
    manager.TriggerSoundEvent(EVENTS::PLAY_SFX_UI_MAIN_TAP);  // still the first bank's
    // The event of the removed bank does nothing, and the tap is played from the common bank.
    WaitForSounds(1);
}

TEST(SoundBanksTest, GiveEveryEventASound) {
    const std::string root = HC_SOURCE_DIR "/assets";
    std::map<std::uint32_t, std::string> events;
    std::set<std::string> clips;
    for (const char* name : {"common", "metagame", "gameplay"}) {
        const auto bank = AudioBank::Parse(engine::ReadFile(root + "/banks/" + name + ".json").value());
        for (const AudioEvent& event : bank->Events) {
            // An event may stand in only one of the three banks, as emplace refuses an id it
            // already has. The message names the event.
            EXPECT_TRUE(events.emplace(event.EventId, name).second) << EVENTS::NameOf(event.EventId);
        }
        for (const AudioInfo& sound : bank->AudioCollection) clips.insert(sound.Clips.begin(), sound.Clips.end());
    }
    // The total over the three banks, to be changed along with them when an event is added or
    // removed.
    EXPECT_EQ(events.size(), 180u);
    // A recipe that doesn't exist is read as empty text, which the parser refuses with an
    // exception, so a clip without a file fails the test. Comments within a recipe are allowed.
    for (const std::string& clip : clips) {
        // Played very fast, every recipe is made in no time.
        auto recipe = nlohmann::json::parse(engine::ReadFile(root + "/sounds/" + clip + ".json").value_or(""), nullptr,
                                            true, true);
        recipe["tempo"] = 10'000;
        recipe["room"] = 0;
        EXPECT_NO_THROW(engine::CookSound(recipe.dump(), clip)) << clip;
    }
}

}  // namespace
}  // namespace foundation
