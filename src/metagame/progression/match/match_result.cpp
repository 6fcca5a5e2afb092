/*
 * Builds a battle's result either from the score that the game saw itself or from the server's
 * message, and finds the next match to play in a stage of several. Both ways fill
 * AllMatchesScores, on which the questions about remaining matches rest.
 */
#include "metagame/progression/match/match_result.h"

#include <algorithm>

#include "metagame/economy/rewards/rewards_output.h"
#include "protocol/data_match.pb.h"

namespace metagame {

// The single score goes into the list as well, so the result counts as one match, fully played.
// Rewards stay empty, as the game's own view of a battle names none.
MatchResult::MatchResult(battle::MatchType matchType, std::int32_t matchIndex, const MatchScore& score,
                         std::vector<BuffInfo> buffInfos)
    : MatchType(matchType),
      MatchIndex(matchIndex),
      Won(score.Won),
      WaveIndex(score.WaveIndex),
      AllMatchesScores{score},
      BuffInfos(std::move(buffInfos)) {}

// WaveIndex and BuffInfos keep their defaults here; waves are found only in the scores of the
// single matches.
MatchResult::MatchResult(const protos::DataMatchResult& message)
    : MatchType(static_cast<battle::MatchType>(message.matchtype())),
      MatchIndex(message.matchindex()),
      Won(message.homewon()),
      Rewards(ToRewards(message.rewards())) {
    if (message.has_dataleaderboardscore()) {
        const auto& score = message.dataleaderboardscore();
        LeaderboardScore = {score.leaderboardkey(), score.playerposition(),   score.playerscore(),
                            score.enemyscore(),     score.playerscoredelta(), score.enemyscoredelta()};
    }
    for (const protos::DataMatchScore& score : message.allmatchesscores()) {
        // The entry is added before the check, so that a match still to be played holds its place
        // and positions in the list remain match indices.
        auto& played = AllMatchesScores.emplace_back();
        if (score.isnull()) continue;
        played = MatchScore{score.homewon(),      score.waveindex(),         score.scorehome(),
                            score.scorevisitor(), score.totaldamageonboss(), score.heroescount()};
    }
}

// Finds the first entry without a score: played, open, open gives 1. An empty list gives -1 just
// like a fully played one, so HasPlayedAllMatches is true for it.
std::int32_t MatchResult::GetNextMatchIndex() const {
    const auto next = std::ranges::find_if(AllMatchesScores, [](const auto& score) { return !score; });
    return next == AllMatchesScores.end() ? -1 : static_cast<std::int32_t>(next - AllMatchesScores.begin());
}

}  // namespace metagame
