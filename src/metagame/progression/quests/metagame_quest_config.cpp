/*
 * Looks up quests and event templates by id and turns live events into quests. AddEventQuests
 * finds the template whose Id equals the event's kind and appends a copy under the event's own
 * key, so later lookups by that key find it like a configured quest.
 */
#include "metagame/progression/quests/metagame_quest_config.h"

#include <algorithm>

#include "metagame/framework/config/configuration.h"

namespace metagame {

using QuestItemInfo = MetagameQuestConfig::QuestItemInfo;

namespace {

const QuestItemInfo* Find(const std::vector<QuestItemInfo>& quests, std::string_view id) {
    const auto quest = std::ranges::find(quests, id, &QuestItemInfo::Id);
    return quest == quests.end() ? nullptr : &*quest;
}

}  // namespace

QuestItemInfo QuestItemInfo::CloneForEvent(const metagame::PlayerEvent& playerEvent) const {
    QuestItemInfo quest = *this;
    quest.Id = playerEvent.Key;
    quest.Period = "time_after_event_creation";
    quest.Duration = playerEvent.EventEnd - playerEvent.EventStart;
    quest.PlayerEvent = playerEvent;
    return quest;
}

const QuestItemInfo* MetagameQuestConfig::TryGetQuestInfo(std::string_view questId) const {
    return Find(Quests, questId);
}

const QuestItemInfo* MetagameQuestConfig::TryGetEventQuestInfo(std::string_view eventKind) const {
    return Find(EventQuests, eventKind);
}

void MetagameQuestConfig::AddEventQuests(const std::vector<metagame::PlayerEvent>& events) {
    for (const metagame::PlayerEvent& event : events) {
        const QuestItemInfo* quest = TryGetEventQuestInfo(event.Kind());
        // The second check keeps a repeated call from adding the same event twice. Adding may move
        // Quests in memory, so pointers got earlier from TryGetQuestInfo must not be used
        // afterwards.
        if (quest && !TryGetQuestInfo(event.Key)) Quests.push_back(quest->CloneForEvent(event));
    }
}

}  // namespace metagame

template struct metagame::Configuration<metagame::MetagameQuestConfig>;
