#pragma once

#include <cstdint>

// What the process has asked the heap for and not given back, to the byte: every thread and every library.
std::int64_t LiveBytes();
