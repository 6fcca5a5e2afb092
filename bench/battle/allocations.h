#pragma once

#include <cstdint>

/// How often the program has asked the heap for memory.
int64_t AllocationsCount();
