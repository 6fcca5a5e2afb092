/*
 * Turns a tree of nodes into text: an indented listing of what a Sight sees, the words on an
 * element, and the place in the view files where it was written. The listing comes from a
 * recursive walk that appends to one string and takes back lines that turn out to say nothing.
 * Lookups of the source follow an element's ViewOrigin through its scopes, from the file that
 * holds the element outwards through the files that include it.
 */
#include "engine/driver/screen_text.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/driver/sight.h"
#include "engine/ui/input_field.h"
#include "engine/ui/label.h"
#include "engine/ui/list_view.h"
#include "engine/ui/slider.h"
#include "engine/ui/toggle.h"
#include "engine/views/element.h"
#include "engine/views/view_builder.h"

namespace engine {

namespace {

// What is worth telling about a control.
std::string StateOf(const Node& node) {
    std::string state;
    if (const auto* button = node.Get<Button>(); button && !button->IsInteractable()) state += " disabled";
    if (const auto* toggle = node.Get<Toggle>()) state += toggle->IsOn() ? " on" : " off";
    if (const auto* slider = node.Get<Slider>()) state += fmt::format(" {:.2f}", slider->Value());
    if (const auto* bar = node.Get<ProgressBar>()) state += fmt::format(" {:.2f}", bar->Value());
    if (const auto* field = node.Get<InputField>()) state += fmt::format(" \"{}\"", field->Text());
    if (const auto* list = node.Get<ListView>()) {
        state += fmt::format(" {}-{} of {}", list->FirstVisible(), list->LastVisible(), list->CellCount());
    }
    return state;
}

// One line for each control, text and named group that can be seen; what stands on a control is part of its line.
void Describe(const Node& node, const Sight& sight, int depth, std::string& text) {
    // Stopping here skips the whole subtree. Nothing seen is lost by that, because Sight records
    // each seen graphic for its ancestors too.
    if (!sight.Sees(node)) return;
    // What has controls on it is told part by part.
    const bool holdsControls = std::ranges::any_of(sight.Controls(), [&](const Sight::Control& control) {
        return control.node != &node && control.node->IsWithin(node);
    });
    const bool isControl = (node.Get<PressHandler>() || node.Get<ProgressBar>()) && !holdsControls;
    const auto* label = node.Get<Label>();
    std::string words;
    // StateOf prints the text of an input field, so gathering its words here as well could tell
    // them twice.
    if ((isControl && !node.Get<InputField>()) || label) words = VisibleText(node);
    // The name of an element type, or plain "Node", tells nothing particular. The root of an
    // outermost view file counts as named whatever it is called.
    const bool isNamed = (!ElementType::Find(node.Name()) && node.Name() != "Node") || WholeViewOf(node) == &node;

    const std::size_t begin = text.size();
    const bool hasLine = isControl || !words.empty() || isNamed || node.Get<ListView>();
    if (hasLine) {
        text += std::string(static_cast<std::size_t>(depth) * 2, ' ') + node.Name();
        if (!words.empty()) text += fmt::format(" \"{}\"", words);
        text += StateOf(node) + "\n";
    }
    const std::size_t end = text.size();
    // hasLine counts as 0 or 1, so the children of a node without a line move up to its place.
    // Below a node at depth 1 they are indented by two blanks if it has no line, and by four if it
    // has one.
    const int inner = depth + hasLine;
    if (const auto* list = node.Get<ListView>()) {
        for (const auto& cell : list->Cells()) Describe(*cell.node, sight, inner, text);
    } else if (!isControl) {
        for (std::size_t i = 0; i < node.ChildCount(); ++i) Describe(node.Child(i), sight, inner, text);
    }
    // A name alone tells nothing.
    const bool isEmpty = !isControl && words.empty() && !node.Get<ListView>() && text.size() == end;
    // Groups in groups vanish from the inside out: once the inner one has cut its line off, the
    // outer one also finds nothing after its own.
    if (isEmpty) text.resize(begin);
}

// Goes by Active alone and not by what is seen, so words that a mask cuts off are included. A
// node's own text comes before that of its children, with a blank between texts.
void CollectText(const Node& node, std::string& text) {
    if (!node.Active()) return;
    const auto* label = node.Get<Label>();
    if (label && !label->Text().empty()) text += (text.empty() ? "" : " ") + WithoutTags(*label);
    for (std::size_t i = 0; i < node.ChildCount(); ++i) CollectText(node.Child(i), text);
}

}  // namespace

// "<b>Buy</b> 5" becomes "Buy 5": the flag is set before a character is copied and cleared after,
// which drops both brackets. A literal label shows its brackets, so its text stays whole.
std::string WithoutTags(const Label& label) {
    if (label.Style().literal) return label.Text();
    std::string text;
    bool tag = false;
    for (const char c : label.Text()) {
        if (c == '<') tag = true;
        if (!tag) text += c;
        if (c == '>') tag = false;
    }
    return text;
}

std::string VisibleText(const Node& node) {
    std::string text;
    CollectText(node, text);
    return text;
}

std::string DescribeElements(const Node& node, const Sight& sight) {
    std::string text;
    for (std::size_t i = 0; i < node.ChildCount(); ++i) Describe(node.Child(i), sight, 0, text);
    return text;
}

// A node without an origin is told by its name and then by its parents, up to the first that has
// one: "'dot' on shop/ShopView.xml:12 <Panel>".
std::string SourceOf(const Node& node) {
    const ViewOrigin* origin = ViewOrigin::Find(node);
    if (!origin) return fmt::format("'{}'{}", node.Name(), node.Parent() ? " on " + SourceOf(*node.Parent()) : "");
    std::string text;
    pugi::xml_node element = origin->element;
    // In each further file the element is the include that brought in the file before. The loop
    // ends before moving on from the outermost scope, so the tag printed below is the one written
    // in that file.
    for (const ViewScope* scope = origin->scope.get();; scope = scope->outer.get()) {
        const std::filesystem::path& file = scope->file->Path();
        text += fmt::format("{}:{}", (file.parent_path().filename() / file.filename()).string(),
                            scope->file->LineOf(element));
        if (!scope->outer) break;
        text += " in ";
        element = scope->include;
    }
    text += fmt::format(" <{}>", element.name());
    if (node.Name() != element.name() && node.Name() != origin->element.name()) text += " " + node.Name();
    return text;
}

// One node can be the root of several files, when the root of a file is itself an include, so the
// whole chain is searched.
bool IsRootOfView(const Node& node, std::string_view file) {
    const ViewOrigin* origin = ViewOrigin::Find(node);
    for (const ViewScope* scope = origin ? origin->scope.get() : nullptr; scope; scope = scope->outer.get()) {
        if (scope->root == &node && scope->file->Name() == file) return true;
    }
    return false;
}

const Node* WholeViewOf(const Node& node) {
    const ViewOrigin* origin = ViewOrigin::Find(node);
    if (!origin) return nullptr;
    const ViewScope* scope = origin->scope.get();
    while (scope->outer) scope = scope->outer.get();
    return scope->root;
}

}  // namespace engine
