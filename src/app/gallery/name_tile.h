#pragma once

#include "engine/ui/label.h"

namespace app {

// A cell with a word, to be pressed.
class NameTile : public engine::Widget {
public:
    engine::Ref<engine::Label> name;
};

}  // namespace app
