#pragma once

#include <string>

#include "ui/framework/flows/base_flow.h"

namespace ui {

class ForestRunFlow final : public BaseFlow {
public:
    using BaseFlow::BaseFlow;

    // What the stars of the forest run bring. Done when the popup is there; cancelled when it is on its way already.
    Task<> ShowStarProgressRewardListPopup(std::string starSprite);
};

}  // namespace ui
