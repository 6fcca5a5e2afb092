/*
 * Fills two popups about the level of the bounty board. The first works out the current level when
 * it is presented, and shows the next level with its progress if the config has one. The second is
 * handed its level through Setup and sets it beside the one before. Levels count from 0 in both,
 * and 1 is added for display.
 */
#include "ui/screens/bounties/board/bounty_level_popups.h"

#include "foundation/audio/events.h"
#include "foundation/localization/game_localization_extensions.h"
#include "foundation/util/text_utils.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/progression/bounties/metagame_accomplishment_cache.h"
#include "metagame/progression/bounties/metagame_bounty_config.h"
#include "ui/components/colors.h"
#include "ui/components/sound.h"
#include "ui/framework/screen.h"
#include "ui/screens/bounties/screens.h"

namespace ui {

ELEMENT(BountyBoardLevelView, CanvasView, headerText, nextLevelRequirementsText, currentLevel, nextLevel,
        nextLevelProgress, nextLevelInfoHolder, highestLevelText)
ELEMENT(BountyLevelUpPopupView, CanvasView, previousLevel, newLevel)
SCREEN(BountyBoardLevelViewController, "BountyBoardLevelView")
SCREEN_AS(CreateBountyLevelUpPopupView, BountyLevelUpPopupViewController, "BountyLevelUpPopupView")

void BountyBoardLevelViewController::PresentImplementation() {
    using foundation::Localize;
    const metagame::MetagameBountyConfig& config = Provider().ConfigCache().BountyConfig();
    const int level = GetBountyBoardLevel(Provider());
    // The list has one entry per level, so with five entries level 4 is the last: 4 + 1 < 5 fails.
    const bool hasNext = level + 1 < std::ssize(config.BountyRarityPerLevel);
    view_->headerText->SetText(Localize("game_mode_bounty") + " - " + Localize("level_indicator", level + 1));
    view_->currentLevel->Show(level, Provider());
    view_->nextLevelInfoHolder->SetActive(hasNext);
    view_->highestLevelText->SetActive(!hasNext);
    // Beyond this point level + 1 is used as a real level, which the last one doesn't have.
    if (!hasNext) return;

    view_->nextLevel->Show(level + 1, Provider());
    const auto missing = config.GetMissingRequirements(level, Provider().AccomplishmentCache().CachedAccomplishments());
    // The rarity is the part before the first underscore: "rare_team" gives "rare". Without an
    // underscore the whole key is kept.
    const std::string rarity = missing.Requirement.substr(0, missing.Requirement.find('_'));
    // Team and solo differ in the sentence chosen here. The rarity's own name is looked up with
    // "_solo" for both, so "rare_team" asks for the name of "rare_solo".
    view_->nextLevelRequirementsText->SetKey(
        missing.Requirement.ends_with("_team") ? "bounty_next_level_team_requirements"
                                               : "bounty_next_level_requirements",
        missing.Need, foundation::ToLocalizedQuestRarity(rarity + "_solo"),
        foundation::ColorUtils::ToRGBHex(Colors::Tier::GetColorByRarityName(rarity)));
    view_->nextLevelProgress->Show(missing.Have, missing.Need);
}

void BountyLevelUpPopupViewController::Setup(int currentLevel) {
    view_->previousLevel->Show(currentLevel - 1, Provider());
    view_->newLevel->Show(currentLevel, Provider());
    PlaySound(foundation::EVENTS::PLAY_SFX_GENERIC_CELEBRATION_POPUP_IN);
}

}  // namespace ui
