#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(AssociateAccountToPlayer, "metagame.accountRecoveryHandler.associateAccountToPlayer", AssociateAccountToPlayerArgs, AssociateAccountResponse)
HC_REQUEST(DissociateAccountFromPlayer, "metagame.accountRecoveryHandler.dissociateAccountFromPlayer", DissociateAccountFromPlayerArgs, SimpleResponse)
HC_REQUEST(GetGameCenterAccounts, "metagame.accountRecoveryHandler.getGameCenterAccounts", GetGameCenterAccountsArgs, GameCenterAccounts)
HC_REQUEST(GetPlayerByProvider, "metagame.accountRecoveryHandler.getPlayerByProvider", GetPlayerByProviderArgs, PlayerInfoResponse)
HC_REQUEST_OF_NOTHING(GetPlayerProviders, "metagame.accountRecoveryHandler.getPlayerProviders", GetPlayerProvidersResponse)
