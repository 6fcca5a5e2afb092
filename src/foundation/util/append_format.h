#pragma once

#include <string>
#include <string_view>

#include "foundation/util/composite_format.h"

namespace foundation {

// TryFormat for a caller who keeps its string and so needs no new memory. After a failure `out` has a part of the text.
bool AppendFormat(std::string& out, std::string_view format, FormatArgs args);

}  // namespace foundation
