/*
 * Ties NameTile and its label to views, once for all pages using it.
 */
#include "app/gallery/name_tile.h"

#include "engine/views/element.h"

namespace app {

ELEMENT(NameTile, Widget, name)

}  // namespace app
