#include "foundation/ui/smart_text.h"

#include <utility>

#include "engine/ui/strings.h"
#include "foundation/localization/localization_manager.h"

namespace foundation {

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
    Owner().SetBlank(key_.empty() && Text().empty());
}

void ConnectLabels() {
    engine::SetStringLookup(&LocalizationManager::FindString);
}

}  // namespace foundation
