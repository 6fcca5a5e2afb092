#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "metagame/framework/constants/onboarding.h"
#include "metagame/framework/metagame_client.h"
#include "metagame/framework/player/club_badge_info.h"
#include "metagame/framework/player/public_player_profile.h"

namespace metagame {

// Which parts of a badge the player left to chance.
struct RandomBadgeParts {
    bool Shape = false;
    bool Symbol = false;
    bool Pattern = false;
};

// Name, badge and tutorial of the player. All of it goes beside the line of requests, so that a failure concerns
// nothing else.
class MetagamePlayerClient final : public MetagameClient {
public:
    using MetagameClient::MetagameClient;

    // A refused name gives way to the old one.
    void ChangeName(const std::string& newName, SuccessCallback success = {}, FailureCallback failure = {});

    void ChangeClubBadge(const ClubBadgeInfo& badge, RandomBadgeParts random = {}, SuccessCallback success = {},
                         FailureCallback failure = {});

    // Another player, with the decks asked for.
    void GetPublicPlayerProfile(const std::string& publicPlayerId, const std::vector<std::string>& deckKeys,
                                Callback<const PublicPlayerProfile&> success, FailureCallback failure = {});

    // A finished step of the tutorial, or several; and the whole set at once.
    void CompleteOnboardingStep(Onboarding::Step step, SuccessCallback success = {}, FailureCallback failure = {});
    void SetOnboardingState(std::uint64_t state, SuccessCallback success = {}, FailureCallback failure = {});

private:
    void EndRename();
    void EndBadgeChange();

    int renames_ = 0, badgeChanges_ = 0;  // under way
    std::string confirmedName_;
    std::uint64_t confirmedBadgeMask_ = 0;
};

}  // namespace metagame
