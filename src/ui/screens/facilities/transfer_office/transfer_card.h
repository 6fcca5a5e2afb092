#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/motion/figure.h"
#include "engine/ui/picture.h"
#include "ui/components/amounts/currency_info.h"
#include "ui/components/assets/sprite_handlers.h"
#include "ui/components/buttons/price_button.h"
#include "ui/components/lists/list_row.h"
#include "ui/components/time/countdown.h"

namespace ui {

// The poster of one kind of summon.
class TransferCard final : public Widget, public ListRow {
public:
    Ref<Button> selfButton, infoButton, changeButton;
    Ref<PriceButton> summonButtonLeft, summonButtonRight;
    Ref<CurrencyInfo> currencyInfo;
    Ref<Countdown> refreshesIn;
    Ref<Node> loadingContainer;
    Ref<Picture> background;
    Ref<AssetSpriteHandler> emblem;
    Ref<foundation::SmartText> titleTopText, titleText, titleBottomText;
    std::vector<Ref<Figure>> heroes;

    // The plain card; nothing stays of what it showed before.
    void Setup(std::string_view title);
    // The title between two smaller lines, of which each may be empty.
    void SetDividedTitle(std::string_view top, std::string_view middle, std::string_view bottom);
    // "default", "friend" or a faction. Any other key changes nothing.
    void SetTheme(std::string_view key);
    void SetSummonEnabled(bool isEnabled);
};

}  // namespace ui
