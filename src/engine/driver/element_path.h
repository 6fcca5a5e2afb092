#pragma once

#include <cstddef>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/scene/node.h"

namespace engine {

// The active elements that a name stands for, in the order of the tree; driver.h tells how they are named.
struct NamedElements {
    NamedElements(Node& root, std::string_view element);

    std::vector<Node*> nodes;
    std::optional<std::size_t> index;  // of "cell[2]"
};

}  // namespace engine
