/*
 * Changes the club's name and badge and marks tutorial steps as completed, with random values.
 * Nothing is checked beforehand, so these actions return true each time and a refusal shows up
 * only in player.Failure().
 */
#include "../action.h"
#include "metagame/framework/constants/club_badge_parts.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/framework/player/club_badge_info.h"
#include "metagame/framework/player/metagame_player_client.h"

namespace bot {

const Actions club({
    {"rename the club",
     [](Player& player) {
         // The string is one letter repeated: a length of 4 and the letter K give KKKK.
         const std::string name(player.Between<std::size_t>(3, 12), player.Between('A', 'Z'));
         player.Note("{}", name);
         player->PlayerClient().ChangeName(name, {}, player.Failure());
         return true;
     }},
    {"change the badge",
     [](Player& player) {
         // The picks are dereferenced untested, so each of the three lists needs at least one
         // part.
         const metagame::ClubBadgeInfo badge{player.Pick(metagame::ClubBadgeShapes().All())->Id,
                                             player.Pick(metagame::ClubBadgeSymbols().All())->Id,
                                             player.Pick(metagame::ClubBadgePatterns().All())->Id};
         player->PlayerClient().ChangeClubBadge(badge, {}, {}, player.Failure());
         return true;
     }},
    {"go on in the tutorial",
     [](Player& player) {
         // A step is a single bit, so drawing 3 gives 8. The one must be 64 bits wide, or shifts
         // past 31 would be undefined.
         const metagame::Onboarding::Step step{std::uint64_t{1} << player.Between(0, 62)};
         player->PlayerClient().CompleteOnboardingStep(step, {}, player.Failure());
         return true;
     }},
});

}  // namespace bot
