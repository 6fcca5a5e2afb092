/*
 * Binds the player to one logged-in session and turns requests into steps that are over before the
 * next begins. Do and the constructor rely on Settle, which also refreshes the notes that callers
 * read results from.
 */
#include "visit.h"

#include <algorithm>
#include <stdexcept>

#include "../action.h"
#include "metagame/heroes/hero/metagame_hero_client.h"

namespace bot {

Visit::Visit(testing::LocalGame& local, Player& player) : local_(local), player_(player), game_(local.LogIn()) {
    player_.SetProvider(game_->Provider());
    Settle();
    player_.OpenScreens();
    Settle();
}

Visit::~Visit() {
    // Runs before the session in game_ is destroyed.
    player_.StopWaiting();
}

std::string Visit::Settle() {
    const bool isCalm = local_.Settle(*game_, [this] {
        // Pushes out level-ups that the client still holds back.
        if (game_->IsLoggedIn()) game_->Provider().HeroClient().ForceRequestLevelUpIfNeeded();
        return player_.IsWaiting();
    });
    notes_ = player_.TakeNotes();
    if (!isCalm) throw std::runtime_error("The game still waits for the server:" + notes_);
    // A sensible player asks for nothing that can't be had.
    if (notes_.find("(refused") != std::string::npos) fmt::print(stderr, "{}\n", notes_);
    return notes_;
}

bool Visit::Do(std::string_view name) {
    static const std::vector<Action> actions = Actions::All();
    const auto action = std::ranges::find(actions, name, &Action::Name);
    if (action == actions.end()) throw std::logic_error("There is no action " + std::string(name));
    player_.Note("{}:", name);
    const bool isDone = action->Do(player_);
    // Without a wait the notes are still taken, so they don't mix with the next action's.
    notes_ = isDone ? Settle() : player_.TakeNotes();
    return isDone;
}

void Visit::Repeat(std::string_view action, int most) {
    while (most-- > 0 && Do(action)) {
    }
}

}  // namespace bot
