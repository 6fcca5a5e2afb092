/*
 * Describes a card that follows one hero: Show sets whom it stands for, OnUpdate compares the
 * energy with the last known state, and OnUltimate tells the listener of a tap.
 */
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "battle/presentation/visuals/visual_contracts.h"
#include "engine/motion/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/picture.h"
#include "engine/ui/slider.h"

namespace app {

// A hero of the player: its energy, and its ultimate by a tap.
class BattleHeroCard final : public engine::Widget {
public:
    engine::Ref<engine::Picture> portrait, ground, frame, glow;
    engine::Ref<engine::Node> lift, readyLook, waitingLook;
    engine::Ref<engine::ProgressBar> energy;
    engine::ViewEvent<> OnUltimate;

    void Show(std::int16_t id, battle::IHeroVisualRef hero, std::string_view assetKey, std::string_view faction);
    std::int16_t Id() const { return id_; }
    // The hero's figure.
    const std::string& AssetKey() const { return assetKey_; }
    void OnTap();
    void OnUpdate() override;

private:
    void ShowReady(bool ready);

    // -1 until the first Show.
    std::int16_t id_ = -1;
    std::string assetKey_;
    // Weak, so the card doesn't keep a hero alive that the match has removed.
    std::weak_ptr<battle::IHeroVisual> hero_;
    bool ready_ = false;
};

}  // namespace app
