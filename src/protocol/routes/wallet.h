#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(ConvertCurrency, "metagame.walletHandler.convertCurrency", ConvertCurrencyArgs, ConvertCurrencyResponse)
HC_REQUEST_OF_NOTHING(CurrencyTypes, "metagame.walletHandler.currencyTypes", CurrencyTypesResponse)
