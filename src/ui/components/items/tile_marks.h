#pragma once

#include <string>
#include <string_view>

#include "engine/views/views.h"

namespace ui {

// Shows or hides a small view on a tile, and makes it when it is first shown: most tiles never have one. Gives its node
// if it is shown.
inline engine::Node* ShowMark(engine::Node& parent, engine::Ref<engine::Node>& mark, std::string_view viewName,
                              bool shown) {
    if (shown && !mark) {
        mark = &engine::Views::Current().Create(viewName, parent);
        mark->SetName(std::string(viewName));
    }
    if (mark) mark->SetActive(shown);
    return shown ? mark.Get() : nullptr;
}

}  // namespace ui
