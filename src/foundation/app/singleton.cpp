/*
 * Lets one Singletons exist at a time, and clears current_ before the endings run, so that a
 * destructor asking for an instance makes none.
 */
#include "foundation/app/singleton.h"

namespace foundation {

Singletons::Singletons() {
    if (current_) throw std::logic_error("The app runs already");
    current_ = this;
}

Singletons::~Singletons() {
    current_ = nullptr;
    for (; !endings_.empty(); endings_.pop_back()) endings_.back()();
}

}  // namespace foundation
