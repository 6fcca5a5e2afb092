#pragma once

#include <functional>

#include "metagame/heroes/hero/hero.h"

namespace ui {

// What the hero's screen asks of the popup that takes a hero back to level 1. Its controller derives from this.
class IResetPopup {
public:
    virtual ~IResetPopup() = default;
    virtual void Setup(metagame::HeroPtr hero, std::function<void()> onReset) = 0;
};

}  // namespace ui
