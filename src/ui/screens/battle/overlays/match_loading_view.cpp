// The curtain that covers the screens while a battle loads: two gates that close, with the club's ball between them.

#include "engine/motion/node_tweens.h"
#include "foundation/audio/events.h"
#include "ui/components/sound.h"
#include "ui/framework/root/overlays.h"
#include "ui/framework/screen.h"

namespace ui {

// The whole state is cover_, from 0 for open to 1 for closed. Both directions animate it from its
// present value, so a curtain that turns back midway doesn't jump.
class MatchLoadingView final : public CanvasView {
public:
    Ref<Node> overlay, emblem;
    Ref<RectTransform> topGate, bottomGate;

    void ShowIn() {
        overlay->SetActive(true);
        Move(1, Ease::OutCubic);
    }
    void ShowOut() {
        // The overlay stays active until the gates have left, or the opening wouldn't be seen.
        Move(0, Ease::InCubic).OnComplete([this] { overlay->SetActive(false); });
    }

private:
    Tween Move(float cover, Ease ease) {
        const Tween move =
            Animate<float>(*this, cover_, cover, 0.45f, [this](float now) { Cover(now); }).Ease(ease).Unscaled();
        move_ = move;
        // Places the parts at once, without waiting for the tween's first step.
        Cover(cover_);
        return move;
    }
    void Cover(float share) {
        cover_ = share;
        // At share 0 the top gate spans 1.06 to 1.56 and the bottom one -0.56 to -0.06, both just
        // outside; at 1 they meet at 0.5.
        const float away = (1 - share) * 0.56f;
        topGate->SetAnchors({0, 0.5f + away}, {1, 1 + away});
        bottomGate->SetAnchors({0, -away}, {1, 0.5f - away});
        // The emblem grows only in the last third: 0 up to a share of 2/3, 0.5 at 5/6, and 1 when
        // closed.
        const float size = std::max(0.0f, share * 3 - 2);
        emblem->SetScale({size, size, 1});
    }

    float cover_ = 0;
    OwnedTween move_;
};
ELEMENT(MatchLoadingView, CanvasView, overlay, emblem, topGate, bottomGate)

class MatchLoadingViewController final : public ViewControllerOf<MatchLoadingView>, public IMatchLoadingShower {
public:
    explicit MatchLoadingViewController(MatchLoadingView& view) : ViewControllerOf(view) {
        view.OverrideSortingOrder(ViewSortingOrder::Onboarding - ViewSortingOrder::ViewSortingOffset);
    }

    Task<> Show() override {
        // A repeated call gets a finished task and doesn't wait for the first one's delay.
        if (std::exchange(isVisible_, true)) return DoneTask();
        view_->ShowIn();
        PlaySound(foundation::EVENTS::PLAY_SFX_MATCH_LOAD_START);
        return Delay(1, LifeToken());
    }
    Task<> Hide() override {
        if (!std::exchange(isVisible_, false)) return DoneTask();
        view_->ShowOut();
        return Delay(1, LifeToken());
    }

private:
    bool isVisible_ = false;
};

ScreenPtr<> CreateMatchLoadingOverlay(ViewLoader& loader) {
    return loader.Load<MatchLoadingViewController>("MatchLoadingView");
}

}  // namespace ui
