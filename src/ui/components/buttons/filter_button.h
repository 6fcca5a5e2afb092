#pragma once

#include <functional>
#include <string>

#include "engine/ui/picture.h"
#include "ui/components/buttons/basic_button.h"

namespace ui {

// One emblem in a row of filters. The chosen one has the row's glow behind it.
class FilterButton final : public BasicButton {
public:
    engine::Ref<engine::Picture> image;

    // The callback may refuse the choice; it learns whether the player made it. Without a sprite the button says "All".
    void Setup(std::string key, std::string_view spriteName, engine::Node& selectableGlow,
               std::function<bool(bool notify)> callback);
    const std::string& Key() const { return key_; }
    void SetAlpha(float alpha);
    void SetGrayScale(bool isGrayScale);
    void ForceClick(bool notify);

private:
    std::string key_;
    std::function<bool(bool)> callback_;
    engine::Ref<engine::Node> selectableGlow_;
};

}  // namespace ui
