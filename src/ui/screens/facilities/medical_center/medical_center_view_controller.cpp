#include "ui/screens/facilities/medical_center/medical_center_view_controller.h"

#include "ui/framework/factory/assembly.h"
#include "ui/framework/screen.h"

namespace ui {

ScreenTask<MedicalCenterViewController> ViewControllerFactory::CreateMedicalCenterViewController(
    CancellationToken token) {
    return AssembleTabs(Create<MedicalCenterViewController>("MedicalCenterView", token),
                        {{CreateRetireViewController(token)}, {CreateResetViewController(token)}}, 1);
}

MedicalCenterViewController::MedicalCenterViewController(StoreHolderView& view, UIContext& context)
    : StoreHolder(view, context) {
    Listen(tabBar_.OnTabPresented,
           [this](ITabViewController& tab) { OnActiveViewControllerChanged.Raise(tab.GetViewController()); });
}

}  // namespace ui
