#pragma once

#include "ui/components/buttons/price_button.h"
#include "ui/components/club/player_row.h"
#include "ui/framework/view_controller_component.h"
#include "ui/screens/competition/pvp/pvp_mode.h"

namespace ui {

// Somebody to fight, in the list of opponents or of past battles.
class PvPOpponentRow final : public Widget, public ListRow {
public:
    Ref<PlayerRow> row;
    Ref<Picture> pointsIcon;
    Ref<Label> pvpScoreText;
    Ref<PriceButton> playButton;
};

// A screen that leads to battles against other clubs.
class IPvPBattles {
public:
    virtual ~IPvPBattles() = default;
    // True after any visit to the match setup.
    virtual bool HasPlayedMatch() const = 0;
};

// The part of a screen that leads from a challenge to the match setup, which takes the ticket.
class PvPChallenge final : public ViewControllerComponent {
public:
    struct Rules {
        bool ChecksSeason;
        std::string NoTicketTip, LoadError;
    };

    PvPChallenge(const PvPMode& mode, Rules rules) : mode_(mode), rules_(std::move(rules)) {}

    // Gives the row its price, and its ways to the profile and to the battle.
    void Bind(PvPOpponentRow& item, const std::string& opponentId);
    bool HasSeasonFinished() const;
    bool HasPlayedMatch() const { return hasPlayedMatch_; }

    // The player is back from the match setup, with or without a battle.
    Event<> Returned;

private:
    Task<> Challenge(std::string opponentId);

    const PvPMode& mode_;
    Rules rules_;
    bool hasPlayedMatch_ = false;
};

// No battle begins between two seasons; the player is told how long that lasts.
bool RefuseFrozenSeason(Controller& screen, const PvPMode& mode);
// A free one or a bought one.
bool HasPvPTicket(metagame::MetagameProvider& provider, const PvPMode& mode);

}  // namespace ui
