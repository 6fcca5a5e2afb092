#pragma once

#include <string>
#include <vector>

#include "metagame/framework/badges/badge_type.h"
#include "ui/framework/screen_ptr.h"
#include "ui/framework/tab_view_controller.h"

// For the factory's methods that do more than make one controller. Whatever has been made for a screen that fails
// half-way goes by itself.
namespace ui {

// A tab that is being made.
struct TabInfo {
    ScreenTask<> ViewControllerTask;
    metagame::BadgeType BadgeType = metagame::BadgeType::None;
    std::string BadgeKey = {};
};

// Gives a holder its tabs, in their order, through its AddTab(std::shared_ptr<ITabViewController>, bool mainTab,
// BadgeType, std::string badgeKey). All of them are made side by side:
//
//     return AssembleTabs(Create<SummonViewController>("SummonView", token),
//                         {{CreateTransferOfficeViewController(token), BadgeType::TransferOfficeButton},
//                          {CreateStargazingViewController(token), BadgeType::SummonStargazing}});
template <class Holder>
ScreenTask<Holder> AssembleTabs(ScreenTask<Holder> making, std::vector<TabInfo> tabs, std::size_t mainTabIndex = 0) {
    const ScreenPtr<Holder> holder = co_await making;
    for (std::size_t i = 0; i < tabs.size(); ++i) {
        const ScreenPtr<> tab = co_await tabs[i].ViewControllerTask;
        holder->AddTab(tab.As<ITabViewController>(), i == mainTabIndex, tabs[i].BadgeType, tabs[i].BadgeKey);
    }
    co_return holder;
}

// Finishes a screen before it is handed out. `finish` takes the controller, and may give a task to wait for:
//
//     return Finished(Create<LeaderboardViewController>(key, token), [=](auto& board) { board.Setup(boardKey); });
template <class Controller, class Finish>
ScreenTask<Controller> Finished(ScreenTask<Controller> making, Finish finish) {
    const ScreenPtr<Controller> screen = co_await making;
    if constexpr (std::is_void_v<decltype(finish(*screen))>) {
        finish(*screen);
    } else {
        const Task<> finished = finish(*screen);
        co_await finished;
    }
    co_return screen;
}

}  // namespace ui
