#pragma once

#include "engine/ui/widget.h"

namespace ui {

// Lets the rows of the list or group on its node come in one after the other whenever that appears. A list that is
// filled later, from the server's answer, does so then. <ListView with="RowsComeIn" …/>
class RowsComeIn final : public engine::Widget {
public:
    // Once more, for new contents.
    void Play() { waiting_ = true; }

    void OnEnabled() override { Play(); }
    void OnLateUpdate() override;

private:
    std::vector<engine::Node*> Rows() const;

    bool waiting_ = false;
};

}  // namespace ui
