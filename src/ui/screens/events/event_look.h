#pragma once

#include <string_view>

namespace ui {

// How players know a kind of live event. What is empty is left to the screen.
struct EventLook {
    std::string_view Kind;
    const char* Color;  // of the theme
    std::string_view Icon = {}, Banner = {}, Ribbon = {};
};

const EventLook& LookOfEvent(std::string_view kind);

}  // namespace ui
