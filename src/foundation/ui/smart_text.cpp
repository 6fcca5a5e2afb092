#include "foundation/ui/smart_text.h"

#include "engine/ui/strings.h"
#include "foundation/localization/localization_manager.h"
#include "foundation/util/text_case.h"

namespace foundation {

void SmartText::SetPreprocess(LocalizationPreprocess preprocess) {
    preprocess_ = preprocess;
    Render();
}

void SmartText::SetText(std::string_view text) {
    key_ = text;
    Label::SetText(text);
    Render();
}

void SmartText::SetPlayerText(std::string_view text) {
    key_.clear();
    Label::SetPlayerText(text);
    Render();
}

void SmartText::Render() {
    if (!IsBlank(key_)) {
        static std::string text;
        LocalizeInto(text, key_, preprocess_, parameters_);
        Label::SetText(text);
    }
    Owner().SetActive(!key_.empty() || !Text().empty());
}

void ConnectLabels() {
    engine::SetStringLookup(&LocalizationManager::FindString);
}

}  // namespace foundation
