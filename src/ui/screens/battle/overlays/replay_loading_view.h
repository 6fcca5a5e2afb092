#pragma once

#include <string_view>

#include "ui/framework/view.h"
#include "ui/screens/startup/loading_bar_view.h"

namespace ui {

// A bar for a replay that loads: it creeps on by itself, and is never behind what has really been loaded.
class ReplayLoadingView final : public CanvasView {
public:
    Ref<LoadingBarView> loadingBar;
    Ref<Label> matchIdLabel;

    void Setup(std::string_view matchId) { matchIdLabel->SetPlayerText(matchId); }
    void SetLoadProgress(float loadProgress) { realLoadProgress_ = loadProgress; }

    void OnUpdate() override;

private:
    float realLoadProgress_ = 0;
};

}  // namespace ui
