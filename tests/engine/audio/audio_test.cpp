/*
 * Cooks sound recipes written as JSON and checks the samples, then plays clips through a source
 * and listens to the mix. In the fixture, Pass() moves a hand-driven clock and runs one frame,
 * while Loudness() draws 0.05 seconds of samples from the output. The two are independent, so a
 * test that changes a level often renders one block to throw away before the one it measures.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <cmath>

#include "engine/assets/assets.h"
#include "engine/audio/audio_output.h"
#include "engine/audio/audio_source.h"
#include "engine/audio/sound_recipe.h"
#include "engine/core/frame_loop.h"
#include "engine/device/device.h"
#include "engine/device/files.h"
#include "engine/run_frames.h"
#include "engine/scene/scene.h"

namespace engine {
namespace {

// An even tone of one second.
constexpr const char* Tone = R"({"instruments": {"tone": {"wave": "sine", "sustain": 1, "release": 0.001}},
                                 "tracks": [{"play": "tone", "notes": "A4"}]})";

TEST(SoundRecipeTest, PlaysTheNotesThatAreWritten) {
    const auto clip = CookSound(Tone, "tone");
    EXPECT_NEAR(clip->Length(), 1, 0.01);
    // A4 is 440 Hz, and a sine changes sign twice per period, so one second holds about 880
    // changes. The margin of 4 covers the start and the end.
    int crossings = 0;
    for (std::size_t i = 1; i < clip->samples.size(); ++i) {
        crossings += (clip->samples[i - 1] < 0) != (clip->samples[i] < 0) ? 1 : 0;
    }
    EXPECT_NEAR(crossings, 880, 4);

    const auto loop = CookSound(R"({"tempo": 120, "stereo": true, "loop": true, "room": 0.5,
        "instruments": {"bell": {"wave": "triangle", "release": 1, "filter": "4000 500", "vibrato": "5 0.2", "detune": 0.1}},
        "tracks": [{"play": "bell", "step": 0.5, "notes": "C4+E4 - | Bb4*2", "repeat": 2}, {"play": "bell", "at": 1, "notes": "F#5"}]})",
                                "loop");
    EXPECT_EQ(loop->channels, 2);
    // At tempo 120 a beat takes 0.5 seconds and a step of half a beat 0.25. The chord, the rest
    // and the Bb4 of two steps make 4 steps, or 1 second, and the repeat makes it 2. The release
    // of the last notes must not lengthen a loop, or it would stumble at the seam.
    EXPECT_NEAR(loop->Length(), 2, 0.001);
}

TEST(SoundRecipeTest, RefusesWhatMakesNoSense) {
    // In order: nothing at all, no content, no tracks, an instrument that isn't defined, a note
    // name that doesn't exist, a note far too long, a note of no length, an unknown wave and a
    // tempo of zero.
    for (const char* recipe : {"", "{}", R"({"instruments": {}, "tracks": []})",
                               R"({"instruments": {}, "tracks": [{"play": "x", "notes": "A4"}]})",
                               R"({"instruments": {"x": {}}, "tracks": [{"play": "x", "notes": "H4"}]})",
                               R"({"instruments": {"x": {}}, "tracks": [{"play": "x", "notes": "A4*9999999"}]})",
                               R"({"instruments": {"x": {}}, "tracks": [{"play": "x", "notes": "A4*0"}]})",
                               R"({"instruments": {"x": {"wave": "fish"}}, "tracks": [{"play": "x", "notes": "A4"}]})",
                               R"({"tempo": 0, "instruments": {"x": {}}, "tracks": [{"play": "x", "notes": "A4"}]})"}) {
        EXPECT_ANY_THROW(CookSound(recipe, "x")) << recipe;
    }
}

struct AudioTest : testing::Test {
    // The order of declaration matters: the loop keeps the clock's address, and the source is a
    // reference into the scene, which owns it.
    HandClock clock;
    FrameLoop loop{&clock};
    AudioOutput output{AudioOutput::Kind::Silent};
    Scene scene;
    AudioSource& source = scene.AddNode().Add<AudioSource>();

    void SetUp() override { source.SetClip(CookSound(Tone, "tone")); }
    void Pass(double seconds) {
        clock.Advance(seconds);
        loop.RunFrame();
    }
    // The highest sample of the block. The tone swings equally to both sides, and 0.05 seconds
    // hold 22 of its periods, so a peak is sure to be among them.
    float Loudness() {
        const std::vector<float> samples = output.Render(0.05);
        return std::abs(*std::max_element(samples.begin(), samples.end()));
    }
};

TEST_F(AudioTest, SoundsTakeTheirTime) {
    source.Play();
    EXPECT_TRUE(source.IsPlaying());
    Pass(0.9);
    EXPECT_TRUE(source.IsPlaying());
    EXPECT_NEAR(source.Time(), 0.9, 0.03);
    // 0.9 and 0.2 make 1.1 seconds, past the end of the tone. The frame of no time after it leaves
    // room for an end that is noticed one frame late.
    Pass(0.2);
    Pass(0);
    EXPECT_FALSE(source.IsPlaying());

    source.SetLoop(true);
    source.Play();
    Pass(5.5);
    EXPECT_TRUE(source.IsPlaying());
    // No frame runs in between: an inactive node silences its source at once.
    source.Owner().SetActive(false);
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(AudioTest, GroupsFadesAndMutesSetTheLoudness) {
    source.SetLoop(true);
    source.SetGroup("Music");
    source.Play();
    const float full = Loudness();
    EXPECT_GT(full, 0.1f);
    // A name the mixer doesn't know is reported by the result and changes nothing here.
    EXPECT_FALSE(output.Mixer().SetParameter("VoiceVolume", -8));
    EXPECT_TRUE(output.Mixer().SetParameter("MusicVolume", -20));
    Pass(0.1);
    // The first block after a change may still carry some of the old level. The next one is
    // compared: -20 decibels are a factor of 10^(-20/20) = 0.1.
    Loudness();
    EXPECT_NEAR(Loudness() / full, 0.1f, 0.02f);
    output.Mixer().SetParameter("MusicVolume", 0);
    source.SetMuted(true);
    Loudness();
    EXPECT_LT(Loudness(), 0.001f);
    source.SetMuted(false);
    // Halfway through the fade the volume is 0.5. After 0.25 seconds it has arrived at 0, which
    // also stops the source, although it loops.
    source.FadeTo(0, 0.2f);
    Pass(0.1);
    EXPECT_NEAR(source.Volume(), 0.5f, 0.01f);
    Pass(0.15);
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(AudioTest, DistanceCountsAsMuchAsTheSoundHasAPlace) {
    source.SetLoop(true);
    source.SetRolloff(Rolloff::Linear);
    source.SetDistances(1, 10);
    // Twice as far as the greatest distance of 10, where linear rolloff has reached silence. With
    // the blend still untouched the distance doesn't count; with a blend of 1 it counts in full.
    source.Owner().SetPosition({0, 0, 20});
    source.Play();
    EXPECT_GT(Loudness(), 0.1f);
    source.SetSpatialBlend(1);
    Pass(0.1);
    Loudness();
    EXPECT_LT(Loudness(), 0.001f);
}

TEST_F(AudioTest, BrokenFilesAreSilent) {
    TemporaryDevice device;
    const std::string file = device->Folders().persistent + "/noise.wav";
    WriteFile(file, "RIFF\x10\x00\x00\x00WAVEfmt no sound at all");
    EXPECT_ANY_THROW(AudioClip::ReadFile(file, "noise"));
    Assets assets;
    source.SetClipKey("no such sound");
    source.Play();
    // A key that leads to no clip must not leave the source playing forever; it gives up within
    // two frames.
    Pass(0.1);
    Pass(0.1);
    EXPECT_FALSE(source.IsPlaying());
    // One that has to be made first begins when it is there.
    source.SetClipKey("ui_tab");
    source.Play();
    // The source counts as playing while its clip is still being made, so callers needn't wait for
    // the clip before Play().
    EXPECT_TRUE(source.IsPlaying());
    testing::RunFramesUntil(loop, [&] { return source.Clip(); });
    EXPECT_TRUE(source.IsPlaying());
    Pass(0.5);
    EXPECT_FALSE(source.IsPlaying());
}

// Every sound that ships can be made and is to be heard.
TEST(SoundsTest, EverySoundIsSound) {
    Assets assets;
    for (const AssetLocation* location : assets.List("sounds")) {
        const auto clip = assets.Get<AudioClip>(location->key);
        // The span from the lowest to the highest sample is measured, so a clip that rests at a
        // constant value other than zero still counts as silent.
        const auto [low, high] = std::minmax_element(clip->samples.begin(), clip->samples.end());
        EXPECT_GT(*high - *low, 4000) << location->key;
    }
}

}  // namespace
}  // namespace engine
