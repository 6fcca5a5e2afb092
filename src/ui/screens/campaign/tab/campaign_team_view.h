#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/motion/tween.h"
#include "engine/ui/button.h"
#include "foundation/ui/smart_text.h"
#include "ui/components/heroes/asset_hero_ui_handler.h"

namespace metagame {
class Hero;
}

namespace ui {

// The player's team, standing in the landscape. They move for a while after something has happened; then they keep
// still but for a cheer now and then, so that a screen that is left open costs next to nothing.
class CampaignTeamView final : public Widget {
public:
    // From the back to the front, as they are drawn; slot 0 is the one in front.
    std::vector<Ref<Button>> heroButtons;
    std::vector<Ref<AssetHeroDetailsUIHandler>> heroes3d;
    Ref<Node> tipBubble, tipTail;
    Ref<foundation::SmartText> tipLabel;

    std::size_t SlotCount() const { return heroes3d.size(); }
    Button& ButtonOf(std::size_t slot) const { return *heroButtons[SlotCount() - 1 - slot]; }
    void SetTeamHeroes(const std::vector<std::shared_ptr<metagame::Hero>>& heroes);
    void PlayTeamCelebrateAnim();
    // The hero cheers, and says it.
    void HeroTapFeedback(std::size_t slot, const std::string& message);

    void OnEnabled() override;
    void OnUpdate() override;

private:
    AssetHeroDetailsUIHandler& PlaceOf(std::size_t slot) const { return *heroes3d[SlotCount() - 1 - slot]; }
    void Cheer(std::size_t slot);
    void StayLively(float seconds);
    void SetMoving(bool moving);

    float restsIn_ = 0, idleBreakIn_ = 0;
    Tween bubble_;
};

}  // namespace ui
