#pragma once

#include <cstdint>
#include <string>

#include "ui/components/lists/list_row.h"
#include "ui/framework/view_controller.h"

namespace engine {
class Label;
}
namespace foundation {
class SmartText;
}
namespace protos {
class Server;
}

namespace ui {

class ClubBadge;
class ScrollerGrid;
class SelectButton;

class ServerFilterButton final : public Widget, public ListRow {
public:
    Ref<SelectButton> button;
};

class ServerButton final : public Widget, public ListRow {
public:
    Ref<SelectButton> button;
    Ref<Label> number, usernameLabel;
    Ref<foundation::SmartText> note;
    Ref<ClubBadge> clubBadge;
    Ref<Node> newFlag, noClub;

    // Null where the player has no club.
    void Setup(std::int32_t server, bool isNew, bool isCurrent, const protos::Server* account);
};

class ServerSettingsView final : public CanvasView {
public:
    Ref<Node> lists;
    Ref<SelectButton> recommendedButton;
    Ref<ScrollerGrid> filterScroller, serverScroller;
};

// A player has one club on each server: leads to another of them, or founds a new one.
class ServerSettingsViewController final : public ViewControllerOf<ServerSettingsView> {
public:
    ServerSettingsViewController(ServerSettingsView& view, UIContext& context);

private:
    void SetFilter(std::int32_t filter);
    const protos::Server* AccountOn(std::int32_t server) const;
    bool IsPlayed(const protos::Server* account) const;
    Task<> SelectServer(std::int32_t server);
};

}  // namespace ui
