#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include "engine/core/task.h"
#include "engine/render/sprite.h"
#include "engine/ui/rect_transform.h"

namespace ui {

class ViewController;

// A screen that is shown as one tab of another.
class ITabViewController {
public:
    virtual ~ITabViewController() = default;

    virtual ViewController& GetViewController() = 0;
    // Told once, when the tab is added: who holds it, and where its view belongs.
    virtual void SetParent(ViewController& parent, engine::RectTransform& holder) = 0;
    virtual engine::Task<> PresentTab() = 0;
    virtual engine::Task<> DismissTab() = 0;
    // True when the tab has used the back key.
    virtual bool HandleBackButton() = 0;

    // What its button says, in the player's language.
    virtual std::string Name() const = 0;
    virtual engine::SpriteRef Icon() const = 0;
    virtual std::optional<std::uint32_t> Audio() const = 0;
};

}  // namespace ui
