#pragma once

namespace ui {

// A role for popups that celebrate what the server may yet refuse. They close when it does.
class ICelebration {
public:
    virtual ~ICelebration() = default;
};

}  // namespace ui
