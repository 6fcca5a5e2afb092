#pragma once

#include <cstdint>
#include <vector>

// Packs premultiplied RGBA pixels into blocks that phones' graphics chips read as they are (ETC2 with EAC alpha): a
// byte for each pixel instead of four. Width and height have to be multiples of 4; the first row stays first.
std::vector<std::uint8_t> CompressBlocks(const std::vector<std::uint8_t>& pixels, int width, int height);
