#pragma once

#include <memory>
#include <vector>

#include "engine/motion/figure_model.h"

namespace engine {

// The same figures with one texture for all of them, so that a crowd is drawn with one call. Large ones, and those for
// which the sheet has no room left, keep their own, unpacked. May run on a worker thread.
std::vector<std::shared_ptr<const FigureModel>> ShareTexture(
    const std::vector<std::shared_ptr<const FigureModel>>& figures);

}  // namespace engine
