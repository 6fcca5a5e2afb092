#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "ui/framework/view_controller.h"

namespace ui {

// A screen within another, as a tab bar sees it.
class ITabViewController {
public:
    virtual ~ITabViewController() = default;

    virtual ui::ViewController& GetViewController() = 0;
    // Its view moves into the holder's tab area, and fills it.
    void SetParent(ui::ViewController& parent, Node& tabHolder);
    virtual Task<> PresentTab();
    virtual Task<> DismissTab();
    // Whether it has a use of its own for the back key.
    virtual bool HandleBackButton() { return false; }

    // What its button shows and sounds like: a finished text, the key of a sprite, an audio event.
    virtual std::string Name() const = 0;
    virtual std::string Icon() const { return {}; }
    virtual std::optional<std::uint32_t> Audio() const;

    ui::ViewController* TabHolderVC() const { return holder_; }

private:
    ui::ViewController* holder_ = nullptr;
};

// The base of a tab's controller; T is the class of its view.
template <class T>
class TabViewController : public ViewControllerOf<T>, public ITabViewController {
public:
    using ViewControllerOf<T>::ViewControllerOf;

    ui::ViewController& GetViewController() override { return *this; }
};

}  // namespace ui
