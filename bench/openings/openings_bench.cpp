// What it costs to open each screen, and to leave it alone: the tour's rows are played with a meter on the frames.
// Every row has a new game, which has read no screen's files yet; every family a new process, which has drawn no
// letters.
//
//     openings_bench [FAMILY|ROW…]

#include <fmt/format.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <string>
#include <vector>

#include "app/program/heap.h"
#include "engine/driver/host.h"
#include "opening_meter.h"
#include "tour/playtest/playtest.h"
#include "tour/playtest/tree.h"
#include "tour/rows.h"

namespace {

constexpr double OpeningLimit = 8;  // ms
// A screen at rest allocates nothing for ten seconds. It has a few such spans to end what the row has begun: a film,
// a celebration.
constexpr int FramesAtRest = 600, SpansToComeToRest = 3;
// A busy machine only ever adds time: a row that is over a limit is played again, and its best time counts.
constexpr int Tries = 3;

// By view: the dearest opening in ms. By `AtRest`: the frames that allocate at the row's end.
using Figures = std::map<std::string, double>;
const std::string AtRest = "-";
// Before the name of a view that comes up while the game starts.
const std::string Starting = "start:";

bool IsOver(const Figures::value_type& figure) {
    if (figure.first.starts_with(Starting)) return false;
    return figure.first == AtRest ? figure.second > 0 : figure.second >= OpeningLimit;
}

// A second game would be this program again.
bool CanBeMeasured(const tour::Row& row) {
    return row.Account != "none" &&
           std::ranges::none_of(row.Steps, [](const tour::Row::Step& step) { return step.Command[0] == "as"; });
}

Figures Play(const tour::Row& row) {
    tour::Playtest test({.Account = row.Account});
    OpeningMeter meter(test.Host());
    test.Script().Add({"shot", "NAME", [](const auto&) {}});
    for (const tour::Row::Step& step : row.Steps) {
        if (step.Command[0] == "open") test.Game();
        meter.CountsBetweenFrames = step.Command[0] == "open";
        test.Run(step.Command);
    }
    meter.CountsBetweenFrames = false;
    test.Play("advance 5");

    Figures figures;
    for (const auto& [view, time, isPartOfStart] : meter.Openings) {
        double& dearest = figures[isPartOfStart ? Starting + view : view];
        dearest = std::max(dearest, time);
    }
    for (int span = 0; span < SpansToComeToRest && !test.Player().Sees("GameplayView"); ++span) {
        int allocating = 0;
        for (int frame = 0; frame < FramesAtRest; ++frame) {
            test.Host().RunFrame();
            allocating += meter.HasAllocated();
        }
        figures[AtRest] = allocating;
        if (allocating == 0) break;
    }
    return figures;
}

// Adds to the figures of each row, or lowers them. A row that fails has none.
void PlayInProcessOfTheirOwn(const std::vector<tour::Row>& rows, std::map<std::string, Figures>& best) {
    std::FILE* const results = std::tmpfile();
    std::fflush(stdout);
    const pid_t child = fork();
    if (child == 0) {
        app::PrepareHeap();
        for (const tour::Row& row : rows) {
            try {
                for (const auto& [name, figure] : Play(row)) fmt::print(results, "{} {} {}\n", row.Name, name, figure);
            } catch (const engine::DriverError&) {
                fmt::print(stderr, "{}/{} fails; the tour tells why\n", row.Family, row.Name);
            }
            std::fflush(results);
        }
        std::_Exit(0);
    }
    waitpid(child, nullptr, 0);
    std::rewind(results);
    char row[100], name[100];
    for (double figure; std::fscanf(results, "%99s %99s %lf", row, name, &figure) == 3;) {
        double& known = best[row].emplace(name, figure).first->second;
        known = std::min(known, figure);
    }
    std::fclose(results);
}

// By row.
std::map<std::string, Figures> MeasureFamily(std::vector<tour::Row> rows) {
    std::map<std::string, Figures> best;
    const auto isSlow = [](const auto& figure) { return figure.first != AtRest && IsOver(figure); };
    for (int tries = 0; tries < Tries && !rows.empty(); ++tries) {
        PlayInProcessOfTheirOwn(rows, best);
        std::erase_if(rows, [&](const tour::Row& row) { return std::ranges::none_of(best[row.Name], isSlow); });
    }
    return best;
}

}  // namespace

int main(int count, char** words) {
    setenv("ALSOFT_DRIVERS", "null", 0);
    std::map<std::string, std::vector<tour::Row>> families;
    for (const tour::Row& row : tour::ChooseRows(tour::TreeFolder("tools/tour") / "rows", {words + 1, words + count})) {
        if (CanBeMeasured(row)) families[row.Family].push_back(row);
    }

    std::map<std::string, std::pair<double, std::string>> dearest;  // by view, with its row
    int played = 0, restless = 0;
    for (const auto& [family, rows] : families) {
        for (const auto& [row, figures] : MeasureFamily(rows)) {
            const std::string place = family + "/" + row;
            played += !figures.empty();
            for (const auto& figure : figures) {
                if (figure.first != AtRest) {
                    dearest[figure.first] = std::max(dearest[figure.first], {figure.second, place});
                } else if (IsOver(figure)) {
                    fmt::print("{} allocates in {} of {} frames at its end\n", place, figure.second, FramesAtRest);
                    ++restless;
                }
            }
        }
    }

    std::multimap<double, std::string, std::greater<>> lines;
    int slow = 0;
    for (const auto& [view, worst] : dearest) {
        lines.emplace(worst.first, fmt::format("{:40} {}", view, worst.second));
        slow += IsOver({view, worst.first});
    }
    for (const auto& [time, line] : lines) fmt::print("{:6.1f} ms  {}\n", time, line);
    fmt::print("{} rows; {} of {} views take the limit of {} ms or more; {} rows end on a screen that allocates\n",
               played, slow, lines.size(), OpeningLimit, restless);
}
