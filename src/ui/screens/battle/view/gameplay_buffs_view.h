#pragma once

#include <functional>
#include <string>
#include <vector>

#include "battle/simulation/data/buff_data.h"
#include "ui/components/assets/sprite_handlers.h"
#include "ui/components/heroes/tier_emblem.h"
#include "ui/components/input/auto_select_view.h"

namespace ui {

// A gift for the team. A tap selects it; its button takes it.
class GameplayBuffCardView final : public Widget {
public:
    Ref<Node> body;
    Ref<AssetSpriteHandler> effectImage, effectBgImage, targetImage;
    Ref<TierEmblem> tierEmblem;
    Ref<foundation::SmartText> tierLabel, valueLabel, descLabel;
    Ref<Button> selectButton, confirmButton;
    Ref<Picture> glowImage;

    void Setup(const battle::BuffData& buff);
    void SetSelected(bool selected);
};

// The buffs to choose from while the battle waits. With auto-select on, the first is taken after a countdown.
class GameplayBuffsView final : public Widget {
public:
    struct Offer {
        std::vector<battle::BuffData> Buffs;
        bool IsFirstWave = false;
        bool CanShowAutoSelect = false, IsAutoSelectOn = false;
        float AutoSelectSeconds = 0;
        std::function<void(const battle::BuffData&)> OnSelected, OnConfirm;
        std::function<void(bool on, const char* reason)> OnAutoSelectChanged;
    };

    Ref<Node> root, panel;
    Ref<AutoSelectView> autoSelectView;
    std::vector<Ref<GameplayBuffCardView>> cardViews;

    // Cards without a buff are left out.
    void Show(Offer offer);
    void Hide();
    bool IsShown() const { return root->ActiveSelf(); }

    void OnCardClicked(std::size_t card);
    void OnConfirmClicked(std::size_t card);

    void OnCreated() override;

private:
    void Select(std::size_t card);
    void OnPoppedIn();
    void OnAutoSelectValueChanged(bool isOn);

    Offer offer_;
    OwnedTween showAnim_;
};

}  // namespace ui
