#pragma once

#include <memory>

#include "ui/screens/startup/loading_bar_view.h"

namespace ui {

class ILoadProgress;

// What the player sees while the game connects and logs in.
class LoadingView final : public CanvasView {
public:
    Ref<LoadingBarView> loadingBar;
    Ref<Label> loadingMessageLabel;
    Ref<Node> teamPlace;

    void SetupLoadProgress(std::shared_ptr<ILoadProgress> progress) { loadProgress_ = std::move(progress); }
    // One tip after the other, until the token is cancelled.
    Task<> ShowLoadingMessages(CancellationToken token);
    // The heroes keep company with whoever has to wait. A quick start is spared the unpacking of their figures.
    Task<> BringTeamOn(CancellationToken token);

    void OnUpdate() override;

private:
    std::shared_ptr<ILoadProgress> loadProgress_;
    Subscription textsChanged_;
};

}  // namespace ui
