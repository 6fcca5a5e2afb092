#pragma once

#include "ui/components/amounts/progress_bar_view.h"
#include "ui/components/items/item_view.h"
#include "ui/framework/forward.h"
#include "ui/screens/facilities/transfer_office/tavern_tokens.h"

namespace ui {

// Each summoned hero is a token, and tokens lead from prize to prize.
class TavernTokenBar final : public Widget {
public:
    Ref<ItemView> prizeView;
    Ref<ProgressBarView> progressBar;
    Ref<Button> infoButton;

    // Without a prize to come there is no bar.
    void SetTavernTokenPrize(std::int32_t tokens, const metagame::MetagameHeroConfig::TavernTokenPrize& prize,
                             UIContext& context);
    // Fills, and stops at each prize on the way.
    Task<> Play(std::vector<TokenStretch> stretches, UIContext* context, CancellationToken token);
};

}  // namespace ui
