#pragma once

#include <string>

namespace engine {

// The full path of a font file in the font folders, or an empty text.
std::string FindFontFile(const std::string& name);

}  // namespace engine
