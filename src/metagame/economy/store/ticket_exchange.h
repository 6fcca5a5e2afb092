#pragma once

#include <cstdint>
#include <string_view>

#include "metagame/economy/currencies/currencies.h"
#include "metagame/economy/currencies/currency.h"

// Tickets for battles against other players can be had for hard currency.
namespace metagame::TicketExchange {

inline constexpr std::int64_t HardPerTicket = 100;

constexpr bool CanExchange(std::string_view key, std::int64_t amount) {
    return (key == Currencies::PvPArenaTicket || key == Currencies::PvPLegendsTicket) && amount > 0 &&
           amount <= INT64_MAX / HardPerTicket;
}
inline Currency GetCost(std::int64_t amount) {
    return {Currencies::Hard, amount * HardPerTicket};
}

}  // namespace metagame::TicketExchange
