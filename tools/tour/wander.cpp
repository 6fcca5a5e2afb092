#include "tour/wander.h"

#include <fmt/format.h>

#include <iterator>

#include "engine/core/random.h"
#include "engine/driver/host.h"
#include "tour/tour.h"

namespace tour {

namespace {

// A screen that takes no input for longer has hung.
constexpr double LongestDeafness = 10;

// The sandbox's hundred matches take as long as a whole wander.
constexpr const char* TooSlow = "run100";

constexpr const char* Accounts[] = {"new", "day", "week", "late"};
constexpr const char* Typed[] = {"Zoë", "a", "12345", "<size=120>{0}", "WWWWWWWWWWWWWWWWWWWWWWWW", "北極星 🏆", "  "};
constexpr const char* Pauses[] = {"advance 1", "advance 3", "advance 20", "skip 10m", "skip 3h", "skip 1d"};
constexpr const char* Troubles[] = {"drop * 1", "forget * 1", "cut", "fail *"};

class Wanderer {
public:
    Wanderer(Playtest& test, const WanderOptions& options)
        : test_(test), random_(options.Seed), faults_(options.Faults) {}

    // What to do next. It depends on nothing but the seed and the screen.
    std::string Choose() {
        engine::Driver& player = test_.Player();
        if (test_.HasQuit()) return "well; start";
        if (failing_ > 0 && --failing_ == 0) return Recover();
        if (test_.Host().Ui().Keys().IsVisible() && Chance(70)) {
            return fmt::format("type \"{}\"{}", Pick(Typed), Chance(60) ? "; key enter" : "");
        }
        if (faults_ && failing_ == 0 && Chance(10)) {
            const std::string trouble = Pick(Troubles);
            if (trouble.starts_with("fail")) failing_ = 3;
            return trouble;
        }
        std::vector<std::string> controls = player.Pressable();
        std::erase(controls, TooSlow);
        if (controls.empty()) return fmt::format("wait-for-input {}", LongestDeafness);
        const int chance = random_.Whole(0, 100);
        if (chance < 10) return "back";
        if (chance < 17) return Pick(Pauses);
        if (chance < 25) {
            const int x = random_.Whole(-400, 400), y = random_.Whole(-700, 700), way = random_.Whole(-700, 700);
            return Chance(70) ? fmt::format("swipe {} {} 0 {}", x, y, way) : fmt::format("swipe {} {} {} 0", x, y, way);
        }
        const std::string control = Pick(controls);
        if (chance < 28) return fmt::format("hold \"{}\" 1", control);
        if (chance < 36) return fmt::format("press-twice \"{}\"", control);
        return fmt::format("press \"{}\"", control);
    }

    std::string End() {
        return (test_.HasQuit() ? "well; start" : failing_ > 0 ? Recover() : "well") + "; expect-in-sync";
    }

private:
    // What was refused stays on show until the next log-in.
    static std::string Recover() { return "well; cut; advance 5"; }

    bool Chance(int percent) { return random_.Whole(0, 100) < percent; }
    template <class List>
    std::string Pick(const List& list) {
        return list[static_cast<std::size_t>(random_.Whole(0, static_cast<int>(std::size(list))))];
    }

    Playtest& test_;
    engine::Random random_;
    const bool faults_;
    int failing_ = 0;  // steps until requests are served again
};

}  // namespace

void Wander(Tour& tour, PlaytestOptions playtest, const WanderOptions& options) {
    if (playtest.Account.empty()) playtest.Account = Accounts[options.Seed % std::size(Accounts)];
    std::string row = fmt::format("wander-{} {}:\n", options.Seed, playtest.Account);
    std::string place;
    Playtest test(playtest);
    // As a row is played, so that the row repeats it.
    const auto play = [&](const std::string& line) {
        row += "    " + line + "\n";
        NoteForCrash("at the last step of\n" + row + "    expect-in-sync");
        for (const auto& command : engine::Script::Split(line)) {
            place = fmt::format("at `{}`", fmt::join(command, " "));
            test.Run(command);
            tour.Inspect(test, place);
        }
    };
    try {
        Wanderer wanderer(test, options);
        play("start");
        for (int step = 0; step < options.Steps && !tour.HasProblems(); ++step) play(wanderer.Choose());
        if (!tour.HasProblems()) play(wanderer.End());
    } catch (const std::exception& error) {
        tour.Report(place, error.what());
    }
    if (tour.HasProblems())
        fmt::print("To repeat it, put this into FILE.txt and run `tour FILE.txt`:\n{}    expect-in-sync\n", row);
}

}  // namespace tour
