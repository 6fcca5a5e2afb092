#pragma once

namespace engine {

// Makes sure that the engine's own elements are part of the program.
void DescribeEngineElements();

}  // namespace engine
