#pragma once

#include <string>

#include "engine/scene/node.h"

namespace engine {

class Ui;

// The text on an element and below it, without tags.
std::string VisibleText(const Node& node);
// An element and everything in it, as a reader would list it.
std::string DescribeElements(const Node& node);
// The element that belongs to the topmost screen: nothing below it can be touched.
Node& TopScreen(Ui& ui);

}  // namespace engine
