#include "tour/wander.h"

#include <fmt/format.h>

#include <algorithm>
#include <deque>
#include <iterator>
#include <map>
#include <utility>

#include "app/game.h"
#include "engine/core/random.h"
#include "engine/driver/host.h"
#include "tour/tour.h"

namespace tour {

namespace {

// A screen that takes no input for longer has hung.
constexpr double LongestDeafness = 10;

// The sandbox's hundred matches take as long as a whole wander.
constexpr const char* TooSlow = "run100";

constexpr std::string_view WaysOut[] = {"back", "close", "shade"};
constexpr std::size_t LongestWay = 6;  // in presses, from the hub to a deep screen

constexpr const char* Accounts[] = {"new", "day", "week", "late"};
constexpr const char* Typed[] = {"Zoë", "a", "12345", "<size=120>{0}", "WWWWWWWWWWWWWWWWWWWWWWWW", "北極星 🏆", "  "};
constexpr const char* Pauses[] = {"advance 1", "advance 3", "advance 20", "skip 10m",
                                  "skip 3h",   "skip 1d",   "away 5m",    "away 9h"};

struct Trouble {
    const char* Begin;
    const char* End = nullptr;  // of one that lasts for a few steps
    int MostSteps = 6;
};
constexpr Trouble Troubles[] = {
    {"drop * 1"},
    {"forget * 1"},
    {"cut"},
    {"stall *", "well; advance 0.2"},
    {"lag 1 8", "well; advance 0.2", 30},
    {"lag 1 8", "well; advance 0.2", 30},
    // What was refused stays on show until the next log-in.
    {"fail *", "well; cut; advance 5"},
};

class Wanderer {
public:
    Wanderer(Playtest& test, const WanderOptions& options)
        : test_(test), random_(options.Seed), faults_(options.Faults) {}

    // What to do next. It depends on nothing but the seed and the screens so far.
    std::string Choose() {
        if (test_.HasQuit()) return EndTrouble() + "; launch";
        if (trouble_.End && --troubledSteps_ == 0) return EndTrouble();
        if (test_.Host().Ui().Keys().IsVisible() && Chance(70)) {
            return fmt::format("type \"{}\"{}", Pick(Typed), Chance(60) ? "; key enter" : "");
        }
        if (faults_ && !trouble_.End && Chance(10)) {
            trouble_ = Pick(Troubles);
            troubledSteps_ = random_.Whole(2, trouble_.MostSteps);
            return trouble_.Begin;
        }
        // Not only at the end: each log-in wipes out what has drifted apart.
        if (!trouble_.End && Chance(2) && IsPlaying()) return "well; expect-in-sync";
        std::vector<std::string> controls = test_.Player().Pressable();
        std::erase(controls, TooSlow);
        if (controls.empty()) {
            return trouble_.End ? "advance 1" : fmt::format("wait-for-input {}", LongestDeafness);
        }
        // It may ask for a drag, which chance would never find.
        if (!trouble_.End && test_.Player().Sees("OnboardingView/hand") && Chance(30)) return "follow-hand";
        // Else nearly every battle would be given up.
        if (test_.Player().Sees("GameplayView") && Chance(30)) return "advance 45";
        return Act(controls);
    }

    std::string End() { return EndTrouble() + (IsPlaying() ? "" : "; launch") + "; expect-in-sync"; }

private:
    // A start that has failed waits for the player; only later does the game mend its connection by itself.
    bool IsPlaying() { return !test_.HasQuit() && (test_.Game().HasStarted() || test_.Game().IsLoggedIn()); }

    std::string Act(const std::vector<std::string>& controls) {
        const int chance = random_.Whole(0, 100);
        if (chance < 4) return "back";
        if (chance < 10) return Chance(3) ? "launch" : Pick(Pauses);
        if (chance < 18) {
            const int x = random_.Whole(-400, 400), y = random_.Whole(-700, 700), way = random_.Whole(-700, 700);
            return Chance(70) ? fmt::format("swipe {} {} 0 {}", x, y, way) : fmt::format("swipe {} {} {} 0", x, y, way);
        }
        const std::string& control = PickNovel(controls);
        if (chance < 21) return fmt::format("hold \"{}\" 1", control);
        if (chance < 30) return fmt::format("press-twice \"{}\"", control);
        return fmt::format("press \"{}\"", control);
    }

    // Pure chance would stay among the fifty tiles of one list, or leave each screen before it is seen. So what was
    // pressed less often on this screen is more likely; a way out, or one of many namesakes, is less so.
    const std::string& PickNovel(const std::vector<std::string>& controls) {
        const auto [screen, isNew] = presses_.try_emplace(test_.SeenViews());
        // The way that has led to something new is worth going again.
        if (isNew) {
            for (int* count : std::exchange(lastPresses_, {})) --*count;
        }
        std::map<std::string, int>& presses = screen->second;
        const auto stem = [](std::string_view name) { return name.substr(0, name.find('[')); };
        std::vector<float> sums;
        for (const std::string& control : controls) {
            const auto namesakes = static_cast<float>(std::ranges::count(controls, stem(control), stem));
            const float dullness = std::ranges::count(WaysOut, stem(control)) ? 2 : std::max(1.0f, namesakes / 5);
            const float wear = static_cast<float>(1 + presses[control]) * dullness;
            sums.push_back((sums.empty() ? 0 : sums.back()) + 1 / (wear * wear));
        }
        const auto index = std::ranges::lower_bound(sums, random_.Range(0, sums.back())) - sums.begin();
        const std::string& control = controls[std::min(static_cast<std::size_t>(index), controls.size() - 1)];
        lastPresses_.push_back(&++presses[control]);
        if (lastPresses_.size() > LongestWay) lastPresses_.pop_front();
        return control;
    }

    std::string EndTrouble() {
        const char* end = std::exchange(trouble_.End, nullptr);
        return end ? end : "well";
    }

    bool Chance(int percent) { return random_.Whole(0, 100) < percent; }
    template <class T, std::size_t Size>
    const T& Pick(const T (&list)[Size]) {
        return list[random_.Whole(0, Size)];
    }

    Playtest& test_;
    engine::Random random_;
    const bool faults_;
    Trouble trouble_{};
    int troubledSteps_ = 0;
    std::map<std::vector<std::string>, std::map<std::string, int>> presses_;  // by the views seen, and the control
    std::deque<int*> lastPresses_;                                            // in presses_
};

}  // namespace

void Wander(Tour& tour, PlaytestOptions playtest, const WanderOptions& options) {
    if (playtest.Account.empty()) playtest.Account = Accounts[options.Seed % std::size(Accounts)];
    playtest.Pictures = !options.Shots.empty();
    std::string row = fmt::format("wander-{} {}:\n", options.Seed, playtest.Account);
    std::string place;
    int step = 0;
    Playtest test(playtest);
    const auto shoot = [&] {
        if (playtest.Pictures) test.Shot(options.Shots / fmt::format("wander-{}-{}.png", options.Seed, step));
    };
    // As a row is played, so that the row repeats it.
    const auto play = [&](const std::string& line) {
        row += fmt::format("    {}  # {}\n", line, step);
        NoteForCrash("at the last step of\n" + row + "    expect-in-sync");
        const std::size_t known = tour.ProblemCount();
        for (const auto& command : engine::Script::Split(line)) {
            place = fmt::format("step {}, at `{}`", step, fmt::join(command, " "));
            test.Run(command);
            tour.Inspect(test, place);
        }
        if (tour.ProblemCount() > known) shoot();
        ++step;
    };
    try {
        Wanderer wanderer(test, options);
        play(options.Chat ? "with-chat; start" : "start");
        while (step <= options.Steps) play(wanderer.Choose());
        play(wanderer.End());
    } catch (const std::exception& error) {
        tour.Report(place, error.what());
        shoot();
    }
    if (options.Tells || tour.ProblemCount() > 0) {
        fmt::print("To repeat it, put this into FILE.txt and run `tour FILE.txt`:\n{}    expect-in-sync\n", row);
    }
}

}  // namespace tour
