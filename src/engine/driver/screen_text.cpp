#include "engine/driver/screen_text.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/ui/canvas.h"
#include "engine/ui/input_field.h"
#include "engine/ui/label.h"
#include "engine/ui/list_view.h"
#include "engine/ui/slider.h"
#include "engine/ui/toggle.h"
#include "engine/ui/ui.h"
#include "engine/views/element.h"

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
void Describe(const Node& node, const Rect& screen, int depth, std::string& text) {
    const auto* group = node.Get<CanvasGroup>();
    if (!node.Active() || node.IsDying() || (group && group->Alpha() <= 0)) return;
    const RectTransform* box = RectTransform::Find(node);
    const bool isControl = node.Get<PressHandler>() || node.Get<ProgressBar>();
    const auto* label = node.Get<Label>();
    std::string words;
    if ((isControl && !node.Get<InputField>()) || label) words = VisibleText(node);
    const bool isNamed = !ElementType::Find(node.Name()) && node.Name() != "Node";

    const std::size_t begin = text.size();
    const bool hasLine = isControl || !words.empty() || isNamed || node.Get<ListView>();
    if (hasLine) {
        text += std::string(static_cast<std::size_t>(depth) * 2, ' ') + node.Name();
        if (!words.empty()) text += fmt::format(" \"{}\"", words);
        text += StateOf(node) + "\n";
    }
    const std::size_t end = text.size();
    const int inner = depth + hasLine;
    if (const auto* list = node.Get<ListView>()) {
        for (const auto& cell : list->Cells()) Describe(*cell.node, screen, inner, text);
    } else if (!isControl) {
        for (std::size_t i = 0; i < node.ChildCount(); ++i) Describe(node.Child(i), screen, inner, text);
    }
    // A name alone tells nothing.
    const bool isEmpty = !isControl && words.empty() && !node.Get<ListView>() && text.size() == end;
    if (isEmpty || (box && hasLine && !box->WorldBounds().Overlaps(screen))) text.resize(begin);
}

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

void CollectText(const Node& node, std::string& text) {
    if (!node.Active()) return;
    const auto* label = node.Get<Label>();
    if (label && !label->Text().empty()) text += (text.empty() ? "" : " ") + WithoutTags(*label);
    for (std::size_t i = 0; i < node.ChildCount(); ++i) CollectText(node.Child(i), text);
}

}  // namespace

std::string VisibleText(const Node& node) {
    std::string text;
    CollectText(node, text);
    return text;
}

std::string DescribeElements(const Node& node) {
    const Vec2 size = Ui::Current().CanvasSize();
    std::string text;
    Describe(node, {-size.x / 2, -size.y / 2, size.x, size.y}, 0, text);
    return text;
}

Node& TopScreen(Ui& ui) {
    // Whatever takes the touches in the middle and near all corners hides the rest.
    const Vec2 corner = ui.CanvasSize() / 2 - Vec2{2, 2};
    std::vector<Node*> covering = ui.HitAll({0, 0});
    for (const Vec2 side : {Vec2{-1, -1}, Vec2{-1, 1}, Vec2{1, -1}, Vec2{1, 1}}) {
        const std::vector<Node*> hits = ui.HitAll(corner * side);
        std::erase_if(covering, [&](Node* node) { return std::find(hits.begin(), hits.end(), node) == hits.end(); });
    }
    if (covering.empty()) return ui.Root();
    Node* screen = covering.front();
    while (screen->Parent() && screen->Parent() != &ui.Root() && screen->Parent() != &ui.Home().Root()) {
        screen = screen->Parent();
    }
    return *screen;
}

}  // namespace engine
