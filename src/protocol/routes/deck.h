#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(SetMultipleDecks, "metagame.deckHandler.setMultipleDecks", SetMultipleDecksArgs, DefaultResponse)
