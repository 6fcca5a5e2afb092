#pragma once

#include <string>
#include <string_view>

#include "foundation/localization/localization_extensions.h"

namespace foundation {

// LocalizeWith for what is written again and again, like a clock: it replaces `text` and uses the room that this has.
// Neither the key nor an argument may lie in `text`.
void LocalizeInto(std::string& text, std::string_view key, LocalizationPreprocess preprocess, FormatArgs args);

}  // namespace foundation
