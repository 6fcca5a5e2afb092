#pragma once

#include <string>

#include "protocol/authenticate_payload.pb.h"
#include "protocol/data_mailbox.pb.h"
#include "protocol/data_quest.pb.h"
#include "protocol/get_guild_bosses.pb.h"

// Clubs that were last played on an earlier server still have their data as it was stored then. Each of these takes over
// one kind of it, and leaves nothing behind. The date is the last day on which servers stored it so: a function can go
// when no folder is left in use that was last served by then. What lies deeper, or with the game, is marked with its date
// in the same way.
namespace server {

class Document;
class RouteContext;
class Scoreboard;

// 2026-12-26: a ladder was one document.
void TakeOverLadder(RouteContext& context, const std::string& name, Scoreboard& scores);

// 2026-12-27: mail lay in the player's state.
void TakeOverMail(Document& account, google::protobuf::RepeatedPtrField<protos::DataMailbox>& mails);

// 2026-12-27: what had found no room was let go of after a while, too.
void KeepExcessMail(google::protobuf::RepeatedPtrField<protos::DataMailbox>& mails);

// 2026-12-27: tries against a guild boss were counted until the end of the boss's own day.
void TakeOverBossDay(std::int64_t& countedUntil, const protos::DataGuildBoss& tries);

// 2026-12-27: heroes stood in teams where they can't be; whoever changed such a team would be refused.
void TakeOverTeams(protos::AuthenticatePayload& state);

// 2026-12-27: players weren't told which last stages they had won.
void TakeOverFinalStages(RouteContext& context);

// 2026-12-28: ended quests lay in the message that answers with the present ones.
void TakeOverEndedQuests(Document& account, google::protobuf::RepeatedPtrField<protos::DataQuest>& quests);

}  // namespace server
