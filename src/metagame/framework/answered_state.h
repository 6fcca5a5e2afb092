#pragma once

namespace metagame {

class MetagameProvider;

// The state that comes along with the answer to an action. It doesn't know of what the player did since the request, so
// it may replace what is shown only if that was nothing. A mere question for state is a refresh instead.
class AnsweredState {
public:
    // Made just before the request.
    explicit AnsweredState(const MetagameProvider& provider);

    bool IsLatest() const;

private:
    int CountChanges() const;

    const MetagameProvider* provider_;
    int changesMade_;
};

}  // namespace metagame
