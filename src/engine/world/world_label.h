#pragma once

#include <string>
#include <string_view>

#include "engine/text/text_layout.h"
#include "engine/world/world_graphic.h"

namespace engine {

// A text in the world, centred on its node. Its style's size is the height of its letters in units of the world.
class WorldLabel final : public WorldGraphic {
public:
    const std::string& Text() const { return text_; }
    void SetText(std::string_view text);
    const TextStyle& Style() const { return style_; }
    void SetStyle(const TextStyle& style);

    void Draw(DrawList& list, const Camera& camera) override;

private:
    std::string text_;
    TextStyle style_;
    TextMesh mesh_;
    bool stale_ = true;
};

}  // namespace engine
