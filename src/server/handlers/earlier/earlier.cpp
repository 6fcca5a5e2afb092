/*
 * Moves data from the places and forms of earlier servers to where it is kept now. Whatever is
 * moved is removed from its old place, so a repeated call finds nothing to move. The remaining
 * functions correct values where they lie, and a second run leaves them as they are.
 */
#include "server/handlers/earlier/earlier.h"

#include <set>

#include "metagame/progression/stages/final_stage.h"
#include "protocol/refresh_quests.pb.h"
#include "server/document.h"
#include "server/handlers/deck/misplaced.h"
#include "server/handlers/player/accomplishments.h"
#include "server/records/competition.pb.h"
#include "server/records/progression.pb.h"
#include "server/route.h"
#include "server/scoreboard.h"

namespace server {

namespace {

// What lay elsewhere comes first.
template <class List>
void PutBefore(List& present, List& earlier) {
    // With c in present and a, b in earlier, the merge makes earlier a, b, c. The swap hands that
    // to present and leaves c in earlier, which must be cleared or it would be taken over again
    // next time.
    earlier.MergeFrom(present);
    present.Swap(&earlier);
    earlier.Clear();
}

}  // namespace

void TakeOverLadder(RouteContext& context, const std::string& name, Scoreboard& scores) {
    Document* earlier = context.Documents().Find(name);
    if (!earlier) return;
    for (const auto& [id, score] : earlier->Read<records::LadderScores>().scores()) scores.Set({id, score});
    context.Documents().Delete(name);
}

void TakeOverMail(Document& account, google::protobuf::RepeatedPtrField<protos::DataMailbox>& mails) {
    if (account.Read<protos::AuthenticatePayload>().datamailbox().empty()) return;
    PutBefore(mails, *account.Get<protos::AuthenticatePayload>().mutable_datamailbox());
}

void KeepExcessMail(google::protobuf::RepeatedPtrField<protos::DataMailbox>& mails) {
    for (protos::DataMailbox& mail : mails) {
        if (mail.kind() == protos::ExcessItem) mail.set_expiresat(0);
    }
}

void TakeOverBossDay(std::int64_t& countedUntil, const protos::DataGuildBoss& tries) {
    // Zero means that no end has been kept yet; one that is already there stays.
    if (countedUntil == 0) countedUntil = tries.unixendsat();
}

void TakeOverTeams(protos::AuthenticatePayload& state) {
    // The keys are gathered first, so a mode with several teams is put in order once, and as a
    // whole.
    std::set<std::string> deckKeys;
    for (const protos::DataDeck& deck : state.datadecks()) deckKeys.insert(deck.deckkey());
    for (const std::string& deckKey : deckKeys) SendMisplacedAway(state, deckKey);
}

void TakeOverFinalStages(RouteContext& context) {
    auto& kept = context.Own<records::FinalStages>();
    const auto tell = [&](battle::MatchType matchType, std::int32_t stageId) {
        // Zero, the value of a field that was never set, is no stage and isn't told.
        if (stageId > 0) CountAccomplishment(context, metagame::GetFinalStageAccomplishment(matchType, stageId));
    };
    tell(battle::MatchType::Campaign, kept.campaign());
    tell(battle::MatchType::WorldTower, kept.world_tower());
    // Without this the same stages would be counted again at the next call.
    kept.Clear();
}

void TakeOverEndedQuests(Document& account, google::protobuf::RepeatedPtrField<protos::DataQuest>& quests) {
    if (account.Read<protos::RefreshQuestsResponse>().dataquests().empty()) return;
    PutBefore(quests, *account.Get<protos::RefreshQuestsResponse>().mutable_dataquests());
}

}  // namespace server
