#pragma once

#include <map>
#include <string>

#include "ui/components/buttons/smart_button.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/facilities/transfer_office/transfer_banner.h"

namespace ui {

class SummonHelper;

class FactionBannersView final : public CanvasView {
public:
    std::map<std::string, Ref<TransferBanner>> banners;
    OptionalRef<SmartButton> confirmButton;
};

// Which faction the faction summon draws from. Those whose turn it isn't are unlocked for gems.
class TransferOfficeSelectFactionPopupViewController final : public ViewControllerOf<FactionBannersView> {
public:
    TransferOfficeSelectFactionPopupViewController(FactionBannersView& view, UIContext& context);

private:
    void PresentImplementation() override { UpdateView(); }
    void UpdateView();
    Task<> Choose(std::string faction);
};

// Spends a card for an elite hero of a faction of the player's choice.
class TransferChoicePopupViewController final : public ViewControllerOf<FactionBannersView> {
public:
    TransferChoicePopupViewController(FactionBannersView& view, UIContext& context);

private:
    void SetSelectedFaction(const std::string& faction);
    Task<> OnConfirm();

    SummonHelper& helper_;
    std::string selectedFaction_;
};

}  // namespace ui
