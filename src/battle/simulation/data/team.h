/*
 * Numbers the teams; Home is 0, so a zero-initialized Team means Home, not None.
 */
#pragma once

#include "base/named_enum.h"

namespace battle {

NAMED_ENUM(Team, int32_t, Home = 0, Visitor = 1, Both = 2, None = 3)

}  // namespace battle
