/*
 * Describes the two PvP variants as plain constant data, so that screens shared by both can be
 * written once against a PvPMode. A screen is given one of the two constants and reads its text
 * keys, sprites and scene name from it. Cache, Client and Standing take the provider as an
 * argument, which leaves the constants free of any runtime state.
 */
#pragma once

#include <string>

#include "battle/simulation/data/match_type.h"
#include "metagame/social/pvp/metagame_pvp_cache.h"
#include "metagame/social/pvp/metagame_pvp_client.h"

namespace ui {

// The arena and the legends have the same screens. This is what those are told apart by.
struct PvPMode {
    // The field below has the same name as the enum, so the enum has to be written with its
    // namespace here.
    bool IsArena() const { return MatchType == battle::MatchType::PvpArena; }
    metagame::MetagamePvPCache& Cache(metagame::MetagameProvider& provider) const;
    metagame::MetagamePvPClient& Client(metagame::MetagameProvider& provider) const;
    // The player's place on the ladder, or `otherwise` while that isn't known.
    std::string Standing(metagame::MetagameProvider& provider, std::string otherwise) const;

    battle::MatchType MatchType;
    const char* Key;  // of its decks, and the stem of its texts
    const char* Ticket;
    const char* TicketIcon;
    const char* PointsIcon;
    const char* Scene;
    const char* BuyTicketsTitle;
    const char* NoTicketTip;
    const char* LoadError;
    int Explanations;  // paragraphs of its guide
};

// Designated initializers must follow the order in which the fields are declared, so moving a
// field means moving it in both constants. Being inline, each constant is one object for the whole
// program, and controllers may hold a reference to it.
inline constexpr PvPMode ArenaMode{.MatchType = battle::MatchType::PvpArena,
                                   .Key = "pvparena",
                                   .Ticket = "currency_pvp_arena_ticket",
                                   .TicketIcon = "iconPvPArenaTicket",
                                   .PointsIcon = "iconPvPArenaScore",
                                   .Scene = "sceneArena",
                                   .BuyTicketsTitle = "buy_arena_tickets_label",
                                   .NoTicketTip = "not_enough_pvp_arena_ticket",
                                   .LoadError = "error_loading_pvp_arena",
                                   .Explanations = 6};

inline constexpr PvPMode LegendsMode{.MatchType = battle::MatchType::PvpLegends,
                                     .Key = "pvplegends",
                                     .Ticket = "currency_pvp_legends_ticket",
                                     .TicketIcon = "iconPvPLegendsTicket",
                                     .PointsIcon = "iconPvPLegendsScore",
                                     .Scene = "sceneLegends",
                                     .BuyTicketsTitle = "buy_pvp_legends_tickets_label",
                                     .NoTicketTip = "not_enough_currency",
                                     .LoadError = "error_loading_pvp_legends",
                                     .Explanations = 3};

}  // namespace ui
