/*
 * Changes the player's name, badge and tutorial steps in the local player cache first and then
 * asks the server, so readers of the cache needn't wait for an answer. For name and badge, a
 * counter tells how many requests are under way and a confirmed value holds what the cache falls
 * back to. The first change of a run records that value, an accepted one replaces it, and the last
 * answer, good or bad, settles the cache on it. Profiles of other players go straight to the
 * caller.
 */
#include "metagame/framework/player/metagame_player_client.h"

#include <optional>
#include <stdexcept>

#include "analytics/catalogue/analytics_wrapper.h"
#include "engine/core/log.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "protocol/base.pb.h"
#include "protocol/change_club_badge.pb.h"
#include "protocol/change_name.pb.h"
#include "protocol/get_public_player_profile.pb.h"
#include "protocol/routes/player.h"
#include "protocol/update_onboarding_step.pb.h"

namespace metagame {

using analytics::AnalyticsWrapper;

namespace {

void Call(const SuccessCallback& callback) {
    if (callback) callback();
}

}  // namespace

void MetagamePlayerClient::ChangeName(const std::string& newName, SuccessCallback success, FailureCallback failure) {
    MetagamePlayerCache& player = Provider().PlayerCache();
    const std::string oldName = player.IsServerNameSet() ? player.Name() : std::string();
    // Success is reported before this method returns, and nothing is sent. An empty old name
    // doesn't count as equal, so a first name goes to the server.
    if (!oldName.empty() && oldName == newName) return Call(success);

    // Overlapping renames don't record again, since the cache then holds an unconfirmed name. From
    // "A" to "B" and on to "C": if "B" is accepted and then "C" refused, the count goes 2, 1, 0
    // and the cache ends with "B".
    if (renames_++ == 0) confirmedName_ = oldName;
    player.SetName(newName);
    AnalyticsWrapper::PlayerChangeName(oldName, newName);
    protos::ChangeNameArgs args;
    args.set_name(newName);
    RequestOffQueue<routes::PlayerChangeName>(
        args,
        [this, success](const protos::ChangeNameResponse& answer) {
            // Taken from the answer, not from what was sent, so the server has the last word on
            // the name.
            confirmedName_ = answer.name();
            EndRename();
            Call(success);
        },
        [this, failure](const std::string& code) {
            EndRename();
            Fail(failure, code);
        });
}

// The name of a later change, if one is still under way, stays.
void MetagamePlayerClient::EndRename() {
    if (--renames_ == 0) Provider().PlayerCache().SetName(confirmedName_);
}

void MetagamePlayerClient::ChangeClubBadge(const ClubBadgeInfo& badge, RandomBadgeParts random, SuccessCallback success,
                                           FailureCallback failure) {
    MetagamePlayerCache& player = Provider().PlayerCache();
    const ClubBadgeInfo old = player.ClubBadgeInfo();
    if (player.IsServerClubBadgeSet() && badge == old) return Call(success);

    // Has to be read before SetClubBadgeInfo() overwrites the badge to go back to.
    if (badgeChanges_++ == 0) confirmedBadgeMask_ = player.ClubBadgeMask();
    player.SetClubBadgeInfo(badge);
    AnalyticsWrapper::PlayerChangeClubBadge(old.ToMask(), badge.ToMask(), old.ShapeId, old.PatternId, old.SymbolId,
                                            badge.ShapeId, badge.PatternId, badge.SymbolId, random.Shape,
                                            random.Pattern, random.Symbol);
    protos::ChangeClubBadgeArgs args;
    args.set_clubbadgemask(badge.ToMask());
    RequestOffQueue<routes::ChangeClubBadge>(
        args,
        [this, mask = badge.ToMask(), success] {
            confirmedBadgeMask_ = mask;
            EndBadgeChange();
            Call(success);
        },
        [this, failure](const std::string& code) {
            EndBadgeChange();
            Fail(failure, code);
        });
}

void MetagamePlayerClient::EndBadgeChange() {
    MetagamePlayerCache& player = Provider().PlayerCache();
    // The comparison spares the cache a second write of the same badge when the last change was
    // accepted.
    if (--badgeChanges_ == 0 && player.ClubBadgeMask() != confirmedBadgeMask_)
        player.SetClubBadgeInfo(ClubBadgeInfo::FromMask(confirmedBadgeMask_));
}

void MetagamePlayerClient::GetPublicPlayerProfile(const std::string& publicPlayerId,
                                                  const std::vector<std::string>& deckKeys,
                                                  Callback<const PublicPlayerProfile&> success,
                                                  FailureCallback failure) {
    protos::GetPublicPlayerProfileArgs args;
    args.set_publicid(publicPlayerId);
    for (const std::string& key : deckKeys) args.add_deckkeys(key);
    RequestOffQueue<routes::GetPublicPlayerProfile>(
        args,
        [this, success = std::move(success), failure](const protos::GetPublicPlayerProfileResponse& answer) {
            const MetagameConfigCache& configs = Provider().ConfigCache();
            // Lets the profile be built inside the try and handed over outside it, so an
            // std::out_of_range from the caller's own callback isn't taken for an unknown item.
            std::optional<PublicPlayerProfile> profile;
            try {
                profile.emplace(answer, configs.HeroConfig(), configs.GearConfig());
            } catch (const std::out_of_range& error) {
                // The other player may know of more than this client since its log-in.
                engine::LogError("The profile of another player can't be shown: {}", error.what());
                return Fail(failure, "unknown-item");
            }
            if (success) success(*profile);
        },
        failure);
}

void MetagamePlayerClient::CompleteOnboardingStep(Onboarding::Step step, SuccessCallback success,
                                                  FailureCallback failure) {
    const std::uint64_t finished = Provider().PlayerCache().OnboardingStep();
    // Steps are bits: with 5 finished, step 2 gives 7. A step that is already in the set leaves
    // the state equal, and SetOnboardingState() then succeeds without a request.
    SetOnboardingState(finished | static_cast<std::uint64_t>(step), std::move(success), std::move(failure));
}

void MetagamePlayerClient::SetOnboardingState(std::uint64_t state, SuccessCallback success, FailureCallback failure) {
    MetagamePlayerCache& player = Provider().PlayerCache();
    if (state == player.OnboardingStep()) return Call(success);

    player.OptUpdateOnboardingStep(state);
    protos::UpdateOnboardingStepArgs args;
    args.set_step(state);
    RequestOffQueue<routes::UpdateOnboardingStep>(args, success, failure);
}

}  // namespace metagame
