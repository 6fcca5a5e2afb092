// Celebrates a new VIP level: its perks come in one after another.
#include "engine/core/frame_loop.h"
#include "engine/motion/node_tweens.h"
#include "foundation/audio/events.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/assets/sprite_handlers.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/components/sound.h"
#include "ui/framework/root/celebration.h"
#include "ui/framework/screen.h"
#include "ui/screens/hub/hub_roles.h"
#include "ui/screens/store/vip/vip_cell_view.h"

namespace ui {

class VIPLevelUpPopupView final : public CanvasView {
public:
    Ref<foundation::SmartText> previousLevelText, currentLevelText, navHeader;
    Ref<AssetSpriteHandler> prevBadge, currBadge;
    Ref<Node> newLevel;
    Ref<ScrollerGrid> scroller;
};
ELEMENT(VIPLevelUpPopupView, CanvasView, previousLevelText, currentLevelText, navHeader, prevBadge, currBadge, newLevel,
        scroller)

class VIPLevelUpPopupViewController final : public ViewControllerOf<VIPLevelUpPopupView>,
                                            public ILevelUpPopup,
                                            public ICelebration {
public:
    using ViewControllerOf::ViewControllerOf;

    // Only the previous level comes from info. The new one is read from the player cache, which
    // therefore has to hold it by the time this runs.
    void Setup(const metagame::PlayerLevelUpInfo& info) override {
        const std::int32_t level = Provider().PlayerCache().VipLevel();
        view_->previousLevelText->SetText(std::to_string(info.PreviousLevel));
        view_->currentLevelText->SetText(std::to_string(level));
        view_->prevBadge->SetSprite(VipHelper::GetVIPSpriteName(info.PreviousLevel));
        view_->currBadge->SetSprite(VipHelper::GetVIPSpriteName(level));
        view_->navHeader->SetKey("vip_nav_title", level);
        const std::vector<VIPPerk> perks = GetShownPerks(Provider(), level);
        // The callback keeps its own copy of the perks, because a cell may be filled after this
        // method has returned.
        view_->scroller->Setup<VIPCellView>(perks.size(), true, Guard([this, perks](VIPCellView& cell, int index) {
                                                cell.Setup(perks[static_cast<std::size_t>(index)], Tips());
                                                // A cell filled before the cascade starts out
                                                // hidden, and PlayEntry pops it in. One filled later
                                                // shows its body at once, as no pop-in will come for
                                                // it.
                                                cell.body->SetActive(cascaded_);
                                            }));
        view_->scroller->EnableScrolling(false);
    }

private:
    // The entry outlasts the level's own pop-in, which waits 0.3 s and runs 0.3 s, so the rows
    // begin 0.1 s after it has ended.
    static constexpr float EntrySeconds = 0.7f, SecondsBetweenRows = 0.25f;

    void PresentImplementation() override {
        PlaySound(foundation::EVENTS::PLAY_SFX_GENERIC_CELEBRATION_POPUP_IN);
        PlayEntry().Forget();
    }

    // Runs in three steps: the level pops in, the rows follow one by one, and scrolling is
    // unlocked. Both waits hang on the dismissal token, so closing the popup ends the sequence.
    Task<> PlayEntry() {
        const CancellationToken dismissed = DismissCancellationToken();
        PopIn(*view_->newLevel, 0.3f);
        co_await Delay(EntrySeconds, dismissed);
        // Set before the rows are touched. It also opens the way for the back button.
        cascaded_ = true;
        float lastStart = 0;
        for (const ListView::Cell& cell : view_->scroller->Cells()) {
            // The delay follows the cell's index, not its place in this loop: index 3 starts after
            // 0.75 s. Without cells it stays 0 and scrolling is unlocked without a further wait.
            lastStart = static_cast<float>(cell.index) * SecondsBetweenRows;
            PopIn(*cell.node->Get<VIPCellView>()->body, lastStart);
        }
        co_await Delay(lastStart, dismissed);
        view_->scroller->EnableScrolling(true);
    }

    // The scale drops to zero right away, not when the delay ends, so an activated node stays
    // unseen until its turn.
    static void PopIn(Node& node, float delay) {
        node.SetActive(true);
        node.SetScale({0, 0, 1});
        ScaleTo(node, 1, 0.3f).Ease(Ease::OutBack).Delay(delay);
    }

    void BackButtonImplementation() override {
        // Back does nothing during the first 0.7 s. After that it closes the popup even while rows
        // are still coming in.
        if (!cascaded_) return;
        PlaySound(foundation::EVENTS::PLAY_SFX_GENERIC_CELEBRATION_POPUP_OUT);
        Close();
    }

    bool cascaded_ = false;
};
SCREEN(VIPLevelUpPopupViewController, "VIPLevelUpPopupView")

}  // namespace ui
