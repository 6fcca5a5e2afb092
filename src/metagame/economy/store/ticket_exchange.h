#pragma once

#include <cstdint>
#include <string_view>

#include "metagame/economy/currencies/currencies.h"
#include "metagame/economy/currencies/currency.h"

// Tickets for battles against other players can be had for hard currency.
namespace metagame::TicketExchange {

inline constexpr std::int64_t kHardPerTicket = 100;

constexpr bool CanExchange(std::string_view key, std::int64_t amount) {
    return (key == Currencies::kPvPArenaTicket || key == Currencies::kPvPLegendsTicket) && amount > 0 &&
           amount <= INT64_MAX / kHardPerTicket;
}
inline Currency GetCost(std::int64_t amount) {
    return {std::string(Currencies::kHard), amount * kHardPerTicket};
}

}  // namespace metagame::TicketExchange
