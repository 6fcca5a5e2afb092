/*
 * Declares the banner that both faction popups fill, one for each faction. The popup sets its
 * faction first and then its state.
 */
#pragma once

#include <string_view>
#include <vector>

#include "engine/motion/figure.h"
#include "engine/ui/button.h"
#include "engine/ui/picture.h"
#include "ui/components/amounts/currency_info.h"
#include "ui/components/assets/sprite_handlers.h"
#include "ui/components/time/countdown.h"

namespace ui {

// A faction to choose. The chosen one's banner is lit.
class TransferBanner final : public Widget {
public:
    Ref<Button> selfButton;
    Ref<Picture> cloth;
    Ref<Figure> hero;
    Ref<AssetSpriteHandler> factionImage;
    Ref<foundation::SmartText> nameText;
    Ref<CurrencyInfo> costCurrencyInfo;
    Ref<Countdown> timer;
    // Each list follows its own setter; a node in both would obey whichever ran last.
    std::vector<Ref<Node>> lockedObjects, openedObjects;

    void SetFaction(std::string_view faction);
    void SetLocked(bool isLocked);
    void SetOpened(bool isOpened);
};

}  // namespace ui
