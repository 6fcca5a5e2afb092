/*
 * Builds the medical center from its holder view and two tabs, retire first and reset second.
 * MedicalCenterViewController reaches the retire tab and its button by index 0, so this order must
 * hold.
 */
#include "ui/screens/facilities/medical_center/medical_center_view_controller.h"

#include "ui/framework/factory/assembly.h"
#include "ui/framework/screen.h"
#include "ui/screens/facilities/screens.h"

namespace ui {

ScreenTask<MedicalCenterViewController> CreateMedicalCenterViewController(ViewControllerFactory& factory,
                                                                          CancellationToken token) {
    return AssembleTabs(factory.Create<MedicalCenterViewController>("MedicalCenterView", token),
                        {{CreateRetireViewController(factory, token)}, {CreateResetViewController(factory, token)}}, 1);
}
LIST_SCREEN(CreateMedicalCenterViewController, "MedicalCenterView")

}  // namespace ui
