#pragma once

#include "engine/driver/script.h"

namespace tour {

// Rows name texts in English. This gives a command as it reads in the game's language: `expect "Day 4"` becomes
// `expect "Tag 4"`. What is typed, and words that are no text of the game, stay as they are.
engine::Script::Words InTheGamesLanguage(engine::Script::Words command);

}  // namespace tour
