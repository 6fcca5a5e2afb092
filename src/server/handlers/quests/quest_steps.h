#pragma once

#include <cstdint>
#include <string_view>

#include "metagame/progression/quests/quest_book.h"
#include "metagame/progression/quests/quest_utils.h"

namespace server {

class RouteContext;

// Counts what the player has done in their quests, as the game does at once:
//     NotifyQuestStep(context, "level_up_hero");
void NotifyQuestStep(RouteContext& context, std::string_view stepId, std::int64_t amount = 1);
void NotifyQuestSteps(RouteContext& context, const metagame::QuestUtils::Steps& steps);

// The player's quests, while a request changes them.
class Quests {
public:
    explicit Quests(RouteContext& context);
    // As they were at an earlier moment: those that have ended since are there, in place of what has followed them.
    Quests(RouteContext& context, std::int64_t at);
    metagame::QuestBook& Book() { return book_; }
    void Save();

private:
    RouteContext& context_;
    metagame::QuestBook book_;
};

}  // namespace server
