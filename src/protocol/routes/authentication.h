#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(Authenticate, "metagame.authenticationHandler.authenticate", AuthenticateArgs, AuthenticateResponse)
HC_REQUEST(CreateAccount, "metagame.authenticationHandler.createAccount", CreateAccountArgs, CreateAccountResponse)
