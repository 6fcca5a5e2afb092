/*
 * Declares the popup for the rewards of a single tower floor, a view with a header and a list of
 * items, and the controller that fills both in one call.
 */
#pragma once

#include <string>

#include "foundation/ui/smart_text.h"
#include "metagame/progression/stages/metagame_stages_config.h"
#include "ui/components/items/item_list.h"
#include "ui/framework/view_controller.h"

namespace ui {

class MatchPopupView final : public CanvasView {
public:
    Ref<foundation::SmartText> headerLabel;
    Ref<ItemList> rewards;
};

// What a floor of a tower pays.
class MatchPopupViewController final : public ViewControllerOf<MatchPopupView> {
public:
    using ViewControllerOf::ViewControllerOf;

    // The header is shown as given, so it has to be localized already.
    void Setup(battle::MatchType matchType, const metagame::MetagameStagesConfig::StageConfig& stage,
               const std::string& header);
};

}  // namespace ui
