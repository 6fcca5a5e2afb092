#pragma once

#include "base/record.h"
#include "foundation/localization/localization_extensions.h"

namespace metagame {

// The texts for named fills, such as {coin_name}.
struct LocalizationFillsConfig : foundation::LocalizationFills {
    FIELDS(Keys)
};

}  // namespace metagame
