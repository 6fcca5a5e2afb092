#include "metagame/framework/player/metagame_player_client.h"

#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "protocol/base.pb.h"
#include "protocol/change_club_badge.pb.h"
#include "protocol/change_name.pb.h"
#include "protocol/update_onboarding_step.pb.h"

namespace metagame {

namespace {

void Call(const SuccessCallback& callback) {
    if (callback) callback();
}

}  // namespace

void MetagamePlayerClient::ChangeName(const std::string& newName, SuccessCallback success, FailureCallback failure) {
    MetagamePlayerCache& player = Provider().PlayerCache();
    const std::string oldName = player.IsServerNameSet() ? player.Name() : std::string();
    if (!oldName.empty() && oldName == newName) return Call(success);

    if (renames_++ == 0) confirmedName_ = oldName;
    player.SetName(newName);
    protos::ChangeNameArgs args;
    args.set_name(newName);
    RequestOffQueue<routes::PlayerChangeName>(
        args,
        [this, success](const protos::ChangeNameResponse& answer) {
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

void MetagamePlayerClient::ChangeClubBadge(const ClubBadgeInfo& badge, RandomBadgeParts, SuccessCallback success,
                                           FailureCallback failure) {
    MetagamePlayerCache& player = Provider().PlayerCache();
    if (player.IsServerClubBadgeSet() && badge == player.ClubBadgeInfo()) return Call(success);

    player.SetClubBadgeInfo(badge);
    protos::ChangeClubBadgeArgs args;
    args.set_clubbadgemask(badge.ToMask());
    RequestOffQueue<routes::ChangeClubBadge>(args, success, failure);
}

void MetagamePlayerClient::CompleteOnboardingStep(std::uint64_t step, SuccessCallback success,
                                                  FailureCallback failure) {
    SetOnboardingState(step | Provider().PlayerCache().OnboardingStep(), std::move(success), std::move(failure));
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
