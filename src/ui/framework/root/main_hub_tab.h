#pragma once

namespace ui {

// `None` leaves the hub on the tab that it shows.
enum class MainHubTab { None, Club, Compete, Campaign, Heroes, Chat };

}  // namespace ui
