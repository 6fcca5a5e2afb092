#include "engine/motion/node_tweens.h"
#include "engine/motion/ui_tweens.h"
#include "engine/ui/canvas.h"
#include "metagame/economy/rewards/reward_enricher.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/config/metagame_player_level_config.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "ui/components/buttons/basic_button.h"
#include "ui/components/club/club_badge.h"
#include "ui/components/items/item_view.h"
#include "ui/components/sound.h"
#include "ui/framework/screen.h"
#include "ui/screens/hub/hub_roles.h"

namespace ui {

class LevelUpPopupView final : public CanvasView {
public:
    Ref<foundation::SmartText> previousLevelText, currentLevelText;
    Ref<ClubBadge> clubBadge;
    Ref<ItemView> rewardItemView;
    Ref<Node> newLevel, reward;
    Ref<CanvasGroup> everything;
    Ref<Button> backButton;

    bool IsPlaying() const { return isPlaying_; }

    void PlayEntrance() {
        SetPlaying(true);
        newLevel->SetScale({0, 0, 1});
        reward->SetScale({0, 0, 1});
        Sequence(*this)
            .Insert(0.25f, ScaleTo(*newLevel, 1, 0.4f).Ease(Ease::OutBack, 3))
            .Append(ScaleTo(*reward, 1, 0.3f).Ease(Ease::OutBack))
            .Call([this] { SetPlaying(false); });
    }

    Tween PlayExit() {
        SetPlaying(true);
        return FadeTo(*everything, 0, 0.25f);
    }

private:
    void SetPlaying(bool isPlaying) {
        isPlaying_ = isPlaying;
        backButton->SetInteractable(!isPlaying);
    }

    bool isPlaying_ = true;
};

// The club has risen by one level or several. It can be left once all has been shown.
class LevelUpPopupViewController final : public ViewControllerOf<LevelUpPopupView>, public ILevelUpPopup {
public:
    using ViewControllerOf::ViewControllerOf;

    void Setup(const metagame::PlayerLevelUpInfo& info) override {
        const auto& levels = Provider().ConfigCache().PlayerLevelConfig();
        const std::int32_t level = levels.GetLevel(Provider().PlayerCache().Exp());
        metagame::Reward received = levels.LevelUpReward;
        received.Amount = info.RewardReceived;
        view_->previousLevelText->SetText(std::to_string(info.PreviousLevel));
        view_->currentLevelText->SetText(std::to_string(level));
        view_->clubBadge->Setup(Provider().PlayerCache().ClubBadgeMask());
        view_->reward->SetActive(received.Amount > 0);
        view_->rewardItemView->Show(received, Context());
    }

private:
    void PresentImplementation() override {
        PlaySound(foundation::EVENTS::PLAY_SFX_PLAYER_LEVEL_UP_IN);
        view_->PlayEntrance();
    }

    void BackButtonImplementation() override {
        if (view_->IsPlaying()) return;
        PlaySound(foundation::EVENTS::PLAY_SFX_PLAYER_LEVEL_UP_OUT);
        view_->PlayExit().OnComplete(Guard([this] { Close(); }));
    }
};

ELEMENT(LevelUpPopupView, CanvasView, previousLevelText, currentLevelText, clubBadge, rewardItemView, newLevel, reward,
        everything, backButton)
SCREEN(LevelUpPopupViewController, "LevelUpPopupView")

}  // namespace ui
