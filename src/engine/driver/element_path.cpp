/*
 * Resolves a name, as the driver's callers write it, to nodes of a tree. The constructor tries the
 * whole text first, then the text without its last index, then a way of steps between slashes.
 * Each step turns the current nodes into the next ones: inwards, or outwards after a '^'.
 */
#include "engine/driver/element_path.h"

#include <algorithm>
#include <charconv>

#include "engine/driver/screen_text.h"
#include "engine/ui/label.h"

namespace engine {

namespace {

void CollectNamed(Node& node, std::string_view wanted, const std::string* translation, std::vector<Node*>& found) {
    if (!node.Active() || node.IsDying()) return;
    const auto* label = node.Get<Label>();
    const bool saysIt =
        label && !label->Text().empty() &&
        (label->Text() == wanted || WithoutTags(*label) == wanted || (translation && label->Text() == *translation));
    // Outer nodes may lie within one another and reach the same node twice; a second entry would
    // shift every index after it.
    if ((saysIt || node.Name() == wanted || IsRootOfView(node, wanted)) &&
        std::ranges::find(found, &node) == found.end()) {
        found.push_back(&node);
    }
    for (std::size_t i = 0; i < node.ChildCount(); ++i) CollectNamed(node.Child(i), wanted, translation, found);
}

std::vector<Node*> NamedWithin(const std::vector<Node*>& outer, std::string_view wanted) {
    std::vector<Node*> found;
    for (Node* node : outer) CollectNamed(*node, wanted, FindString(wanted), found);
    return found;
}

std::vector<Node*> NamedAround(const std::vector<Node*>& inner, std::string_view wanted) {
    std::vector<Node*> found;
    for (Node* node : inner) {
        while (node && node->Name() != wanted && !IsRootOfView(*node, wanted)) node = node->Parent();
        if (node) found.push_back(node);
    }
    return found;
}

// Takes "[2]" off the end of a name.
std::optional<std::size_t> TakeIndex(std::string_view& name) {
    const std::size_t bracket = name.rfind('[');
    if (bracket == std::string_view::npos || !name.ends_with(']')) return std::nullopt;
    std::size_t index = 0;
    // The digits must run up to the closing bracket: "cell[2]" gives 2, but "cell[2x]" stays a
    // plain name.
    if (std::from_chars(&name[bracket + 1], &name.back(), index).ptr != &name.back()) return std::nullopt;
    name = name.substr(0, bracket);
    return index;
}

}  // namespace

NamedElements::NamedElements(Node& root, std::string_view element) {
    // A text may have slashes and brackets of its own, so it is tried as a whole first.
    nodes = NamedWithin({&root}, element);
    if (!nodes.empty()) return;
    // This last index is only stored, and nodes keeps all matches: "ShopView/cell[2]" yields every
    // cell and a 2, while "cell[2]/buy" picks the third cell within the loop below.
    index = TakeIndex(element);
    if (index) nodes = NamedWithin({&root}, element);
    if (!nodes.empty() || element.find('/') == std::string_view::npos) return;
    nodes = {&root};
    while (!element.empty()) {
        std::string_view step = element.substr(0, element.find('/'));
        // The last step has no slash behind it, so the minimum keeps the cut within the text.
        element.remove_prefix(std::min(step.size() + 1, element.size()));
        const std::optional<std::size_t> which = TakeIndex(step);
        nodes = step.starts_with('^') ? NamedAround(nodes, step.substr(1)) : NamedWithin(nodes, step);
        if (which) nodes = *which < nodes.size() ? std::vector{nodes[*which]} : std::vector<Node*>();
    }
}

}  // namespace engine
