#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "engine/ui/picture.h"
#include "ui/components/badges/notification_badge.h"
#include "ui/components/buttons/basic_button.h"
#include "ui/components/time/countdown.h"
#include "ui/framework/forward.h"

namespace ui {

// What a button of a side bar shows and does.
struct Shortcut {
    std::string Title;  // a key or a finished text; no two of a bar have the same
    std::string Icon;
    metagame::BadgeType Badge;
    std::function<Task<>()> Open;
    bool Shines = false;
    const char* Color = "blue";
    std::string BadgeKey = {};
    std::optional<std::int64_t> EndsAt = {};
};

class SideBarButton final : public BasicButton {
public:
    Ref<Picture> itemImage, disc, shine;
    Ref<NotificationBadge> notificationBadge;
    Ref<Countdown> timer;

    void Setup(Shortcut shortcut, const foundation::SafeClock& clock, std::function<void()> atEnd);
    const Shortcut& Shown() const { return shortcut_; }
    float SlotHeight() const;

    Task<> Open();

private:
    Shortcut shortcut_{};
};

}  // namespace ui
