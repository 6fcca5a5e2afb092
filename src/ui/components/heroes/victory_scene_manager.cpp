/*
 * Fills the scene with the winning team and then runs a timed sequence over it. PlayCelebration
 * sets the club and the figures first, so that they stand ready when the sequence unfolds the
 * banner and calls Cheer for one group after another.
 */
#include "ui/components/heroes/victory_scene_manager.h"

#include "engine/motion/node_tweens.h"
#include "engine/views/element.h"
#include "ui/components/assets/asset_keys.h"

namespace ui {

void VictorySceneManager::SetTeamInfo(std::string_view clubName, std::uint64_t badgeId) {
    homeClubName->SetPlayerText(clubName);
    homeClubBadge->Setup(badgeId);
}

void VictorySceneManager::PlayCelebration(std::string_view clubName, std::uint64_t badgeId,
                                          std::span<const std::shared_ptr<metagame::Hero>> heroes) {
    constexpr float FirstCheer = 2;
    SetTeamInfo(clubName, badgeId);
    for (const auto& [number, place] : places) {
        const auto index = static_cast<std::size_t>(number);
        // The list may be short or hold nulls. Such places are emptied, so nobody from an earlier
        // celebration remains.
        if (index < heroes.size() && heroes[index])
            place->Set3dAsset(ToHeroUIAssetName(*heroes[index]));
        else
            place->ReleaseAsset();
    }
    banner->SetScale({0, 0, 1});
    Sequence steps(*this);
    steps.Append(ScaleTo(*banner, 1, 0.6f).Ease(Ease::OutBack));
    // The confetti decides how many groups there are; a place whose groupId lies beyond it does
    // not cheer.
    for (int group = 0; group < static_cast<int>(confetti.size()); ++group) {
        // With the default pause, group 0 cheers at 2 seconds, group 1 at 2.5.
        steps.CallAt(FirstCheer + time * static_cast<float>(group), [this, group] { Cheer(group); });
    }
    celebration_ = steps;
}

void VictorySceneManager::Cheer(int groupId) {
    for (const auto& [number, place] : places) {
        if (place->groupId == groupId && place->HeroUI()) place->HeroUI()->PlayVictory();
    }
    confetti[static_cast<std::size_t>(groupId)]->Play();
}

ELEMENT(CelebrationGroup, Widget, groupId)
ELEMENT(VictorySceneManager, Widget, places, confetti, homeClubBadge, homeClubName, banner, time)

}  // namespace ui
