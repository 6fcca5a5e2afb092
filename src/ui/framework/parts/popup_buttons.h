#pragma once

#include <string>
#include <vector>

#include "ui/framework/view_controller_component.h"

namespace ui {

// Lets a button open the info popup:    AddComponent<InfoButtonVcComponent>(*view_->info, "gym", Keys{"gym_info_1"});
class InfoButtonVcComponent final : public ViewControllerComponent {
public:
    using Keys = std::vector<std::string>;
    // Each of the messages is a paragraph.
    InfoButtonVcComponent(Button& infoButton, std::string tabTitle, const Keys& tabMessages);

private:
    Task<> OnInfoClicked();

    std::string tabTitle_, tabMessage_;
};

// Lets a button show where the coins of the king's road come from.
class KingsRoadMoreButtonVcComponent final : public ViewControllerComponent {
public:
    explicit KingsRoadMoreButtonVcComponent(Button& moreButton);

private:
    Task<> OnMoreClicked();
};

}  // namespace ui
