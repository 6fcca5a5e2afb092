#include "ui/components/lists/list_row.h"

#include <utility>

#include "engine/ui/ui.h"

namespace ui {

void ListRow::IsAbout(std::string_view id) {
    if (id_ == id) return;
    if (std::exchange(id_, id).empty()) return;  // nobody has seen it yet
    Ui::Current().Input().BecameAnother(dynamic_cast<Component&>(*this).Owner());
}

}  // namespace ui
