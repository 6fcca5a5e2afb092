#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/ui/label.h"
#include "foundation/localization/localization_extensions.h"

namespace foundation {

// A label whose keys take arguments, and whose texts may be shown in another letter case. Without any text its node
// hides.
class SmartText : public engine::Label {
public:
    void SetPreprocess(LocalizationPreprocess preprocess);

    void SetText(std::string_view text) override;
    void SetKey(const engine::TextKey& key) override { ShowKey(key.name); }
    // With the arguments of its text: SetKey("stage_n", stage).
    template <class First, class... Rest>
    void SetKey(std::string_view key, const First& first, const Rest&... rest) {
        ShowKey(key, first, rest...);
    }
    void SetPlayerText(std::string_view text) override;
    template <class... Args>
    void SetParams(const Args&... args) {
        parameters_ = {FormatArg(args)...};
        Render();
    }

    void OnStart() override { Render(); }

private:
    template <class... Args>
    void ShowKey(std::string_view key, const Args&... args) {
        if (key.empty()) return SetText(key);
        key_ = key;
        SetParams(args...);
    }
    void Render();

    std::string key_;
    std::optional<std::string> finished_;  // what SetText was given, in its own letter case
    LocalizationPreprocess preprocess_ = LocalizationPreprocess::None;
    std::vector<FormatArg> parameters_;
};

// Lets every label of the engine find its keys. Called once by the app's start.
void ConnectLabels();

}  // namespace foundation
