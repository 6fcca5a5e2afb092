#include "ui/screens/facilities/medical_center/medical_center_view_controller.h"

#include "ui/framework/factory/assembly.h"
#include "ui/framework/screen.h"

namespace ui {

ScreenTask<MedicalCenterViewController> ViewControllerFactory::CreateMedicalCenterViewController(
    CancellationToken token) {
    return AssembleTabs(Create<MedicalCenterViewController>("MedicalCenterView", token),
                        {{CreateRetireViewController(token)}, {CreateResetViewController(token)}}, 1);
}

}  // namespace ui
