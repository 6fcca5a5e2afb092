#pragma once

#include <string_view>
#include <vector>

#include "metagame/framework/metagame_client.h"
#include "metagame/heroes/deck/deck.h"

namespace metagame {

class MetagameDeckClient final : public MetagameClient {
public:
    using MetagameClient::MetagameClient;

    // Saves the formations of a mode. Those that are saved already succeed at once.
    void SetMultipleDecks(std::string_view deckKey, const std::vector<SetDeckInfo>& infos, SuccessCallback success = {},
                          FailureCallback failure = {});
    void SetMultipleDecks(battle::MatchType matchType, const std::vector<SetDeckInfo>& infos,
                          SuccessCallback success = {}, FailureCallback failure = {}) {
        SetMultipleDecks(GetDeckKey(matchType), infos, std::move(success), std::move(failure));
    }
};

}  // namespace metagame
