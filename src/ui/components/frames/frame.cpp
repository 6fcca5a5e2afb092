#include "ui/components/frames/frame.h"

#include "engine/views/element.h"

namespace ui {

using namespace engine;

ELEMENT(Frame, Widget, shade, panel)

}  // namespace ui
