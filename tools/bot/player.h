#pragma once

#include <fmt/format.h>

#include <cstdint>
#include <functional>
#include <iterator>
#include <memory>
#include <optional>
#include <random>
#include <string>
#include <utility>
#include <vector>

#include "battle/simulation/data/match_type.h"
#include "engine/core/task.h"
#include "metagame/framework/callback.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/result.h"
#include "metagame/progression/stages/metagame_stages_config.h"

namespace metagame {
struct MatchReport;
}

namespace bot {

// The player as actions see it: the game's clients and caches, and chance. Whatever is left to chance goes through
// here, so that a seed always plays the same game.
class Player {
public:
    explicit Player(std::uint64_t seed) : random_(seed) {}

    // The game may have begun anew since the last step.
    void SetProvider(metagame::MetagameProvider& provider) { provider_ = &provider; }
    metagame::MetagameProvider* operator->() const { return provider_; }
    metagame::MetagameProvider& Provider() const { return *provider_; }

    // Both ends included.
    template <class Number>
    Number Between(Number from, Number to) {
        // Unlike the distributions of the standard library, the same everywhere.
        return from + static_cast<Number>(random_() % static_cast<std::uint64_t>(to - from + 1));
    }
    bool Chance(int percent) { return Between(1, 100) <= percent; }
    // One of those that fulfil the condition.
    template <class Range, class Condition>
    auto Pick(const Range& range, Condition&& condition) {
        std::vector<std::decay_t<decltype(*std::begin(range))>> candidates;
        for (const auto& item : range) {
            if (condition(item)) candidates.push_back(item);
        }
        using Item = typename decltype(candidates)::value_type;
        return candidates.empty() ? std::optional<Item>()
                                  : std::optional<Item>(candidates[Between<std::size_t>(0, candidates.size() - 1)]);
    }
    template <class Range>
    auto Pick(const Range& range) {
        return Pick(range, [](const auto&) { return true; });
    }

    // What the step is about, for the log.
    template <class... Args>
    void Note(fmt::format_string<Args...> format, Args&&... args) {
        notes_ += " " + fmt::format(format, std::forward<Args>(args)...);
    }
    std::string TakeNotes() { return std::exchange(notes_, {}); }

    // For clients that tell how a call ended; what fails is noted.
    metagame::FailureCallback Failure() {
        return metagame::Unguarded([this](const std::string& code) { Note("(refused: {})", code); });
    }
    // The same for those that are awaited. The step lasts until they are done.
    template <class T>
    void Follow(engine::Task<metagame::Result<T>> task) {
        task.Then([this, task] {
            if (task.Succeeded() && !task.Result()) Failure()(task.Result().Error.Message);
        });
        Await([task] { return task.IsDone(); });
    }
    void Await(std::function<bool()> isDone) { awaited_.push_back(std::move(isDone)); }
    bool IsWaiting() {
        std::erase_if(awaited_, [](const auto& isDone) { return isDone(); });
        return !awaited_.empty();
    }
    void StopWaiting() { awaited_.clear(); }

    // Asks for what screens ask for when they open.
    void OpenScreens();

    // Whether somebody stands ready for each battle of a row.
    bool HasTeams(battle::MatchType mode, std::int32_t battles = 1) const;
    // Plays the battles of the player's decks on a stage and reports them. Some modes have a stage for each battle.
    using Stages = std::vector<metagame::MetagameStagesConfig::StageConfig>;
    void Fight(battle::MatchType mode, const Stages& stages);
    void Fight(battle::MatchType mode, const metagame::MetagameStagesConfig::StageConfig& stage) {
        Fight(mode, Stages{stage});
    }
    // In all battles so far, at their own speed.
    double SecondsFought() const { return secondsFought_; }

private:
    metagame::MatchReport RunThroughForest(std::int32_t number);
    engine::Task<> FightAll(battle::MatchType mode, Stages stages);

    metagame::MetagameProvider* provider_ = nullptr;
    std::mt19937_64 random_;
    std::string notes_;
    double secondsFought_ = 0;
    std::vector<std::function<bool()>> awaited_;
};

}  // namespace bot
