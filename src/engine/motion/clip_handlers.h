#pragma once

namespace engine {

struct ClipEvent;
class Node;

// Calls the method that an event of a clip is named after, with its number if it takes one: of a component on the node
// or, if none there has it, on the nearest node above. Methods are known by their ELEMENT line. Without such a method
// nothing happens.
void CallHandler(Node& node, const ClipEvent& event);

}  // namespace engine
