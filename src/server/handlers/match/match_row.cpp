/*
 * Collects the scores of a stage's battles in one stored record that each MatchRow refers to, so a
 * row goes on from one request to the next. Battles still to be fought stand in the list with
 * isnull set, and the first of them is where the next score goes. Once none is left, Add settles
 * the stage and empties the record.
 */
#include "server/handlers/match/match_row.h"

#include <algorithm>

#include "protocol/report_match.pb.h"
#include "server/route_context.h"

namespace server {

namespace {

protos::DataMatchScore ToProto(const metagame::MatchResult::MatchScore& score) {
    protos::DataMatchScore message;
    message.set_homewon(score.Won);
    // Without the cap, 3,000,000,000 would turn negative in the 32-bit field; it is sent as
    // 2,147,483,647.
    message.set_scorehome(static_cast<std::int32_t>(std::min<std::int64_t>(score.TotalDamageHome, INT32_MAX)));
    message.set_scorevisitor(static_cast<std::int32_t>(std::min<std::int64_t>(score.TotalDamageVisitor, INT32_MAX)));
    message.set_waveindex(score.WaveIndex);
    message.set_totaldamageonboss(score.TotalDamageOnBoss);
    message.set_heroescount(score.HeroesCount);
    return message;
}

}  // namespace

MatchRow::MatchRow(RouteContext& context, battle::MatchType matchType)
    : matchType_(matchType), kept_(context.Own<protos::DataMatchResult>()) {}

bool MatchRow::IsUnderWay() const {
    return kept_.matchtype() == static_cast<std::uint64_t>(matchType_);
}

bool MatchRow::ComesNext(std::int32_t matchIndex) const {
    if (matchIndex == 0) return true;
    const auto& scores = kept_.allmatchesscores();
    // With entry 0 played and 1 and 2 null, index 1 passes and 2 doesn't. In a full list the
    // search ends at the size, which the range check turns down.
    return IsUnderWay() && matchIndex < scores.size() &&
           matchIndex == std::ranges::find_if(scores, &protos::DataMatchScore::isnull) - scores.begin();
}

protos::DataMatchResult MatchRow::Add(std::int32_t matchIndex, const metagame::MatchResult::MatchScore& score,
                                      const metagame::MetagameStagesConfig::StageConfig& stage) {
    if (matchIndex == 0) {
        kept_.Clear();
        for (std::int32_t i = 0; i < stage.GetNumberOfMatches(); ++i) kept_.add_allmatchesscores()->set_isnull(true);
    }
    Require(ComesNext(matchIndex), "Not the battle that comes next");
    *kept_.mutable_allmatchesscores(matchIndex) = ToProto(score);
    kept_.set_matchtype(static_cast<std::uint64_t>(matchType_));
    kept_.set_matchindex(matchIndex);

    const auto& scores = kept_.allmatchesscores();
    const bool isOver = std::ranges::none_of(scores, &protos::DataMatchScore::isnull);
    const auto won = std::ranges::count_if(scores, &protos::DataMatchScore::homewon);
    // Two wins of three make 4 > 3, but one of two makes 2 > 2, so a tie is lost. Until the row is
    // over this is the single battle's outcome.
    kept_.set_homewon(isOver ? 2 * won > scores.size() : score.Won);
    // Has to be a copy, since kept_ is cleared before the return.
    protos::DataMatchResult result = kept_;
    if (isOver) kept_.Clear();
    return result;
}

void MatchRow::Drop() {
    if (IsUnderWay()) kept_.Clear();
}

}  // namespace server
