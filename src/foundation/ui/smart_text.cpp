/*
 * Shows text from one of three sources: a key with arguments, a finished text, or a player's text,
 * which only the base label holds. The setters clear the sources that no longer count and then
 * call Render, where a key goes before a finished text.
 */
#include "foundation/ui/smart_text.h"

#include <utility>

#include "engine/ui/strings.h"
#include "foundation/localization/localization_manager.h"

namespace foundation {

namespace {

// Kept on the node of a label that has once been without text. What a screen has hidden is no business of the label's.
struct HiddenForLackOfText final : engine::Component {
    bool holds = false;
};

void ShowIfThereIsText(engine::Node& node, bool hasText) {
    auto* hidden = node.Get<HiddenForLackOfText>();
    // Only a node that was hidden here is shown again, and the mark is cleared as it is used.
    if (hasText && hidden && std::exchange(hidden->holds, false)) node.SetActive(true);
    if (hasText || !node.ActiveSelf()) return;
    (hidden ? *hidden : node.Add<HiddenForLackOfText>()).holds = true;
    node.SetActive(false);
}

}  // namespace

void SmartText::SetPreprocess(LocalizationPreprocess preprocess) {
    if (std::exchange(preprocess_, preprocess) != preprocess) Render();
}

void SmartText::SetText(std::string_view text) {
    key_.clear();
    finished_ = text;
    Render();
}

void SmartText::SetPlayerText(std::string_view text) {
    key_.clear();
    finished_.reset();
    Label::SetPlayerText(text);
    Render();
}

void SmartText::Render() {
    if (!key_.empty()) {
        static std::string text;
        LocalizeInto(text, key_, preprocess_, parameters_);
        Label::SetText(text);
    } else if (finished_) {
        Label::SetText(ChangeCase(*finished_, preprocess_));
    }
    // A key counts as text even if what it finds is empty.
    ShowIfThereIsText(Owner(), !key_.empty() || !Text().empty());
}

void ConnectLabels() {
    engine::SetStringLookup(&LocalizationManager::FindString);
}

}  // namespace foundation
