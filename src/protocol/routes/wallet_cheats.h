#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(EarnCurrency, "metagame.walletCheatsHandler.earnCurrency", EarnCurrencyArgs, EarnCurrencyResponse)
