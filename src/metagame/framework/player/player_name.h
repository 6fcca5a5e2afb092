#pragma once

#include <string>

namespace metagame {

// What others read: a club that has no name yet is called by a default.
std::string NameOrDefault(const std::string& name);

}  // namespace metagame
