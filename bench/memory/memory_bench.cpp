// Whether memory grows, in the real game of a club that is far along. The figures are those of the whole process, the
// server's share included.
//
//     memory_bench [HOURS]    of wandering, in the game's time; 3 unless given

#include <fmt/format.h>
#include <malloc.h>

#include <cstdlib>
#include <functional>
#include <string>
#include <vector>

#include "../measure.h"
#include "app/game.h"
#include "engine/core/random.h"
#include "engine/device/system_file.h"
#include "engine/driver/host.h"
#include "live_bytes.h"
#include "tour/playtest/playtest.h"
#include "ui/framework/root/scene_wireframe.h"

namespace {

struct Club : tour::Playtest {
    explicit Club(bool pictures = false) : Playtest({.Account = "late", .Screen = {270, 480}, .Pictures = pictures}) {
        Game();
        if (!pictures) compose = Host().Loop().On(engine::Phase::EndOfFrame).Subscribe(ComposePicture);
    }
    engine::Subscription compose;
};

// The rounds before the first reading let pools and caches reach their size. What happens to be under way at a reading
// (a request, a tween) shows in one span and is gone in another; a leak shows in all three.
void MeasureRounds(const std::string& name, int rounds, const std::function<void(Club&)>& round) {
    Club club;
    const auto growth = [&](int count) {
        const std::int64_t before = LiveBytes();
        for (int i = 0; i < count; ++i) round(club);
        return LiveBytes() - before;
    };
    growth(rounds / 4);
    const std::int64_t spans[] = {growth(rounds), growth(rounds), growth(rounds)};
    fmt::print("{} {}, three times: {:+} bytes, of {} kB\n", rounds, name, fmt::join(spans, ", "), LiveBytes() / 1024);
}

void Restart(Club& club) {
    club.Play("open InventoryView");
    club.Game().Restart();
    club.Play("advance 1");
    if (!club.Player().Until([&] { return club.Game().HasStarted(); })) club.Player().Fail("it doesn't start");
    club.Play("advance 2");
}

// Presses by chance for this long in the game's time, and comes back to the hub.
void Wander(Club& club, engine::Random& random, double seconds) {
    engine::Driver& player = club.Player();
    const double end = club.Host().Loop().RealTime() + seconds;
    while (club.Host().Loop().RealTime() < end) {
        if (club.HasQuit()) club.Start();
        const std::vector<std::string> controls = player.Pressable();
        try {
            if (controls.empty() || random.Whole(0, 5) == 0)
                player.Back();
            else
                player.Press(controls[static_cast<std::size_t>(random.Whole(0, static_cast<int>(controls.size())))]);
        } catch (const engine::DriverError&) {
            // It has gone meanwhile.
        }
        player.Advance(1);
        club.Host().Picture();
    }
    if (club.HasQuit()) club.Start();
    if (player.Sees("GameplayView")) club.Play("finish-battle");
    club.Game().Screens().Presenter().ShowRoot();
    player.Advance(5);
    club.Host().Picture();
}

// A picture is drawn after every press, so that textures are made; drawn in software, they lie on the heap. The pixels
// of figures lie beside it and show in the resident memory.
void MeasureWandering(int hours) {
    Club club(true);
    engine::Random random(1);
    for (int hour = 0; hour <= hours; ++hour) {
        Wander(club, random, hour == 0 ? 0 : 3600);
        malloc_trim(0);
        fmt::print("after {} h of wandering: {} kB on the heap, {} kB resident\n", hour, LiveBytes() / 1024,
                   engine::SystemFile("/proc/self/status").Number("RssAnon:").value_or(0));
        std::fflush(stdout);
    }
}

}  // namespace

int main(int count, char** words) {
    setenv("ALSOFT_DRIVERS", "null", 0);
    fmt::print("limit: no growth\n");
    for (const std::string view : {"InventoryView", "MailboxView"})
        MeasureRounds("openings of " + view, 200, [&](Club& club) { club.Play("open " + view + "; back"); });
    MeasureRounds("restarts", 20, Restart);
    MeasureWandering(count > 1 ? std::atoi(words[1]) : 3);
}
