#include "foundation/util/number_signs.h"

#include <atomic>

namespace foundation {
namespace {

// Any thread may format a text.
std::atomic<NumberSigns> currentSigns{NumberSigns{}};

}  // namespace

NumberSigns NumberSigns::Current() {
    return currentSigns;
}

void NumberSigns::SetCurrent(NumberSigns signs) {
    currentSigns = signs;
}

}  // namespace foundation
