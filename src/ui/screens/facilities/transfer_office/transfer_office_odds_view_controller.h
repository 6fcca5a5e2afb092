#pragma once

#include <string>

#include "engine/ui/picture.h"
#include "engine/ui/slider.h"
#include "metagame/heroes/hero/metagame_hero_config.h"
#include "ui/components/heroes/tier_emblem.h"
#include "ui/components/time/countdown.h"
#include "ui/framework/view_controller.h"

namespace ui {

class TransferOfficeOddsRow final : public Widget {
public:
    Ref<TierEmblem> tierEmblem;
    Ref<foundation::SmartText> tierDescription, oddsPercentage;
    Ref<ProgressBar> share;
    Ref<Picture> shareImage;
};

// One of the factions that take turns.
class FactionTurn final : public Widget {
public:
    Ref<AssetSpriteHandler> factionImage;
    Ref<Node> selectedImage;
};

class TransferOfficeOddsView final : public CanvasView {
public:
    Ref<foundation::SmartText> titleText, nextFactionNameText, promiseText;
    Ref<Node> rows, factions, factionSummonContainer;
    Ref<Countdown> nextPackIn;
};

// The chance of each tier in a summon.
class TransferOfficeOddsViewController final : public ViewControllerOf<TransferOfficeOddsView> {
public:
    using ViewControllerOf::ViewControllerOf;

    void Setup(const metagame::MetagameHeroConfig::SummonConfig& summon);
    void SetTitle(std::string_view title) { view_->titleText->SetText(title); }
    // Adds whose turn it is, and whose comes next.
    void SetFactionSummonInfo();

private:
    void ShowTurns();
};

}  // namespace ui
