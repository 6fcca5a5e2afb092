#pragma once

#include <memory>
#include <string>
#include <vector>

#include "ui/framework/locker.h"
#include "ui/framework/root/main_hub_tab.h"
#include "ui/framework/root/overlays.h"
#include "ui/framework/vc_presenter.h"
#include "ui/framework/view_loader.h"

namespace ui {

class GenericPopupViewController;
class MainHubViewController;

// The root of the interface, from a start of the game to its restart: has the stack, and all that is shown beside it.
// The order of a start: ShowLoading, log in, make the factory, Initialize, perhaps ShowIntroMotion, PresentMainHub.
class SceneWireframe : public Lifetime {
public:
    // Views stand below this node.
    explicit SceneWireframe(Node& root);
    ~SceneWireframe() override;

    void ShowLoading(std::shared_ptr<ILoadProgress> progress);
    // Sets up the popup shower and the overlays. The factory has to last until Dispose.
    void Initialize(ViewControllerFactory& factory);
    // Done when it has ended; it stays until the hub is there.
    Task<> ShowIntroMotion();
    // Goes home from wherever the player is, and on to these full screens. Does nothing while an earlier call is on its
    // way. Whoever makes the screens does so before: otherwise the hub stands there meanwhile.
    Task<> PresentMainHub(MainHubTab tab = MainHubTab::None, ScreenPtr<> next = {}, ScreenPtr<> last = {});
    // Ends everything that screens wait for, and dismisses them all.
    void Dispose();

    Task<> PresentGameplay(ScreenPtr<> gameplay, CancellationToken token = {});
    void EnterGamePlay();
    void EndGameplay();

    // The one popup above everything, for what keeps the game from going on. Callers set it up and present it off the
    // stack; it goes when the hub is presented.
    ScreenPtr<GenericPopupViewController> GetMessagePopupOverlay();
    void RemoveMessagePopupOverlay();
    void OnBackButton();
    bool IsStarting() const { return !mainHub_; }

    // The screen on top of the stack, or the tab that it shows. Null before there is one.
    ScreenPtr<> TopMost() const { return ScreenPtr<>(topMost_.lock()); }
    bool IsTopMostVC(const ViewController& screen) const { return topMost_.lock().get() == &screen; }
    Event<ViewController&> TopMostViewControllerChanged;

    VCPresenter& Presenter() { return presenter_; }
    ui::ViewLoader& ViewLoader() { return viewLoader_; }
    CancellationToken DisposeCancellationToken() const { return LifeToken(); }
    ScreenPtr<MainHubViewController> MainHubVc() const { return mainHub_; }
    // Null before Initialize and after Dispose.
    IConnectionIndicator* ConnectionIndicator() const { return connectionIndicator_.get(); }
    // From Initialize on.
    ui::PopupShower& PopupShower() const { return *popupShower_; }
    ITipShower& TipShower() const { return *tipShower_; }
    IRewardAnimator& RewardAnimator() const { return *rewardAnimator_; }
    ITapFeedback& TapFeedback() const { return *tapFeedback_; }
    IMatchLoadingShower& MatchLoadingShower() const { return *matchLoadingShower_; }

    // The match that a link has asked to be replayed; empty when there is none.
    const std::string& PendingReplayMatchId() const { return pendingReplayMatchId_; }

private:
    template <class Role>
    std::shared_ptr<Role> ShowOverlay(ScreenPtr<> overlay);
    void FollowTopMost(ViewController& top);
    void AddToPendingReplay(const std::string& url);
    void OnDeepLinkActivated(const std::string& url);

    Ref<Node> root_;
    ui::ViewLoader viewLoader_;
    VCPresenter presenter_;
    ViewControllerFactory* factory_ = nullptr;
    std::unique_ptr<ui::PopupShower> popupShower_;

    ScreenPtr<> loading_, introMotion_, messagePopup_;
    ScreenPtr<MainHubViewController> mainHub_;
    std::vector<ScreenPtr<>> overlays_;
    std::shared_ptr<IConnectionIndicator> connectionIndicator_;
    std::shared_ptr<ITipShower> tipShower_;
    std::shared_ptr<IRewardAnimator> rewardAnimator_;
    std::shared_ptr<ITapFeedback> tapFeedback_;
    std::shared_ptr<IMatchLoadingShower> matchLoadingShower_;

    Locker loadingRootView_;
    std::weak_ptr<ViewController> topMost_;
    std::vector<Subscription> stackEvents_, containerEvents_;
    std::string pendingReplayMatchId_;
};

}  // namespace ui
