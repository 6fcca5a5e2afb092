#include "metagame/framework/answered_state.h"

#include "metagame/framework/metagame_provider.h"
#include "session/requests/imetagame_request_handler.h"

namespace metagame {

AnsweredState::AnsweredState(const MetagameProvider& provider)
    : provider_(&provider), changesMade_(CountChanges() + 1) {}

bool AnsweredState::IsLatest() const {
    return CountChanges() == changesMade_;
}

// Changes that are held back count too: they go out now.
int AnsweredState::CountChanges() const {
    provider_->BeforeRequest.Raise();
    return provider_->Queue().ChangesMade();
}

}  // namespace metagame
