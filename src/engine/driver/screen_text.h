#pragma once

#include <string>
#include <string_view>

#include "engine/scene/node.h"

namespace engine {

class Label;
class Sight;

std::string WithoutTags(const Label& label);
// The text on an element and below it, without tags.
std::string VisibleText(const Node& node);
// What is seen of an element and of everything in it, as a reader would list it.
std::string DescribeElements(const Node& node, const Sight& sight);

// Where an element is written: "SmartButton.xml:4 in shop/ShopView.xml:12 <SmartButton> buy".
std::string SourceOf(const Node& node);
// Whether the element is the root of a view file of this name.
bool IsRootOfView(const Node& node, std::string_view file);
// The root of the outermost file that an element was made with; null for one that code has made.
const Node* WholeViewOf(const Node& node);

}  // namespace engine
