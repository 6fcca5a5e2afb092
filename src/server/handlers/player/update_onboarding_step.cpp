#include "protocol/routes/player.h"
#include "protocol/update_onboarding_step.pb.h"
#include "server/route.h"

namespace server {

// The client sends all finished steps. None of them is ever taken back.
const Serve<routes::UpdateOnboardingStep> updateOnboardingStep([](RouteContext& context,
                                                                  const protos::UpdateOnboardingStepArgs& args) {
    context.Player().set_onboardingstep(context.Player().onboardingstep() | args.step());
});

}  // namespace server
