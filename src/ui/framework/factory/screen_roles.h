/*
 * Interfaces without data or behaviour of their own, through which a screen can be shown, filled
 * or released by code that doesn't include its controller's header.
 */
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "ui/framework/forward.h"
#include "ui/framework/root/main_hub_tab.h"

namespace metagame {
// Named here only inside a shared_ptr in a declaration, so the class needn't be complete.
class Hero;
}

// What the framework itself asks of some screens. Their controllers derive from these.
namespace ui {

class IMainHub {
public:
    // Lets a controller be deleted correctly through a pointer to this role; the other roles
    // declare theirs for the same reason.
    virtual ~IMainHub() = default;
    virtual void ShowTab(MainHubTab tab) = 0;
};

class IGameplayScreen {
public:
    virtual ~IGameplayScreen() = default;
    // Gives back the match and all that was loaded for it.
    virtual Task<> Release() = 0;
};

class IHeroIntro {
public:
    virtual ~IHeroIntro() = default;
    virtual void StartHeroIntro(std::shared_ptr<metagame::Hero> hero, bool isNew) = 0;
};

class IItemPopup {
public:
    virtual ~IItemPopup() = default;
    virtual void Setup(std::shared_ptr<metagame::IItem> item) = 0;
};

class ISpendCurrencyPopup {
public:
    virtual ~ISpendCurrencyPopup() = default;
    virtual void Setup(std::string message, std::shared_ptr<metagame::IItem> cost, std::function<void()> onConfirm) = 0;
};

class IRewardListPopup {
public:
    struct CellInfo {
        std::string Title;
        bool HasCollected = false;
        std::string Sprite;
        // Held by value, so unlike Hero this type has to be complete here.
        metagame::ListedItems RewardItems;
    };

    virtual ~IRewardListPopup() = default;
    virtual void Setup(std::string title, std::vector<CellInfo> rows) = 0;
};

class IAcquireResourcesPopup {
public:
    virtual ~IAcquireResourcesPopup() = default;
    virtual void SetupToKingsRoadButtons() = 0;
};

}  // namespace ui
