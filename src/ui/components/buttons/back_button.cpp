/*
 * Records a request to go back by setting a flag, and navigates nowhere itself.
 */
#include "ui/components/buttons/back_button.h"

#include "engine/views/element.h"
#include "foundation/storage/local_persistence_volatile.h"

namespace ui {

using namespace engine;

void BackButton::RequestBack() {
    foundation::LocalPersistenceVolatile::SetBackRequested(true);
}

ELEMENT(BackButton, Component)

}  // namespace ui
