#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <span>
#include <string_view>
#include <vector>

#include "engine/motion/tween.h"
#include "engine/ui/label.h"
#include "ui/components/club/club_badge.h"
#include "ui/components/heroes/asset_hero_ui_handler.h"

namespace metagame {
class Hero;
}

namespace ui {

// A place in the victory scene; those of one id cheer together.
class CelebrationGroup final : public AssetHeroUIHandler<HeroVisual3dUI> {
public:
    int groupId = 0;
};

// The winning club's badge and name above its team, who cheer from the middle outwards.
class VictorySceneManager final : public Widget {
public:
    std::map<int, Ref<CelebrationGroup>> places;  // by the hero's number
    std::vector<Ref<Particles>> confetti;         // one for each group
    Ref<ClubBadge> homeClubBadge;
    Ref<Label> homeClubName;
    Ref<Node> banner;
    float time = 0.5f;  // between two groups

    void PlayCelebration(std::string_view clubName, std::uint64_t badgeId,
                         std::span<const std::shared_ptr<metagame::Hero>> heroes);
    void SetTeamInfo(std::string_view clubName, std::uint64_t badgeId);

private:
    void Cheer(int groupId);

    OwnedTween celebration_;
};

}  // namespace ui
