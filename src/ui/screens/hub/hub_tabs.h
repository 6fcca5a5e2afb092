#pragma once

#include <string_view>

#include "metagame/framework/badges/badge_type.h"
#include "ui/framework/root/main_hub_tab.h"

namespace ui {

struct HubTab {
    MainHubTab Tab;
    std::string_view Icon;  // unless the tab brings one of its own
    metagame::BadgeType Badge;
    std::string_view BadgeKey;
    bool ShowsWallet, ShowsSideBars;
};

// In the order of their buttons.
inline constexpr HubTab HubTabs[] = {
    {MainHubTab::Club, "hubTabClub", metagame::BadgeType::ClubTabButton, "currency_scroll_hero_common", true, true},
    {MainHubTab::Compete, "hubTabCompete", metagame::BadgeType::StadiumTabButton, "", true, true},
    {MainHubTab::Campaign, "hubTabCampaign", metagame::BadgeType::None, "", true, true},
    {MainHubTab::Heroes, "hubTabHeroes", metagame::BadgeType::MainHeroesTabButton, "", true, false},
    {MainHubTab::Chat, "hubTabChat", metagame::BadgeType::UnreadChatMessage, "", false, false},
};

// Where every run begins, and where the back key leads.
inline constexpr MainHubTab HomeTab = MainHubTab::Campaign;

}  // namespace ui
