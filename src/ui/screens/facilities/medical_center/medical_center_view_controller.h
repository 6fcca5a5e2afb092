#pragma once

#include "ui/screens/store/offers/store_holder.h"

namespace ui {

// Holds the tabs where heroes retire and are reset, below one wallet.
class MedicalCenterViewController final : public StoreHolder, public IViewControllerContainer {
public:
    MedicalCenterViewController(StoreHolderView& view, UIContext& context);

    ViewController* ActiveViewController() const override { return tabBar_.PresentedTabViewController(); }
    RectTransform& RetireTabButton() const { return view_->tabBarView->GetButton(0).LayoutRect(); }
};

}  // namespace ui
