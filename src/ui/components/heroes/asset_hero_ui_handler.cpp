/*
 * Registers the details handler as an element that view files can name.
 */
#include "ui/components/heroes/asset_hero_ui_handler.h"

#include "engine/views/element.h"

namespace ui {

ELEMENT(AssetHeroDetailsUIHandler, Widget)

}  // namespace ui
