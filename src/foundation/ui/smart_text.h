#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/ui/label.h"
#include "foundation/localization/localization_extensions.h"

namespace foundation {

// A label that shows the text of a key in the player's language. Whatever text it is given is taken for a key, and a
// text that is none shows as it stands; what a player wrote goes through SetPlayerText. Without any text its node
// hides.
class SmartText : public engine::Label {
public:
    const std::string& LocalizationKey() const { return key_; }
    LocalizationPreprocess Preprocess() const { return preprocess_; }
    void SetPreprocess(LocalizationPreprocess preprocess);

    void SetText(std::string_view text) override;
    void SetKey(const engine::TextKey& key) override { SetText(key.name); }
    void SetPlayerText(std::string_view text) override;
    template <class... Args>
    void SetParams(const Args&... args) {
        parameters_ = {FormatArg(args)...};
        Render();
    }
    template <class... Args>
    void SetLocalizationKey(std::string_view key, const Args&... args) {
        key_ = key;
        if (key.empty()) Label::SetText(key);
        SetParams(args...);
    }
    template <class... Args>
    void SetLocalizationKey(std::string_view key, LocalizationPreprocess preprocess, const Args&... args) {
        preprocess_ = preprocess;
        SetLocalizationKey(key, args...);
    }

    void OnStart() override { Render(); }

private:
    void Render();

    std::string key_;
    LocalizationPreprocess preprocess_ = LocalizationPreprocess::None;
    std::vector<FormatArg> parameters_;
};

// Lets every label of the engine find its keys. Called once by the app's start.
void ConnectLabels();

}  // namespace foundation
