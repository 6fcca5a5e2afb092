/*
 * Fills the guild boss page from one finished Page value and asks no cache itself. Setup writes
 * the texts, pictures and switches, leaves the look of the play button to ShowPlayButton, and
 * comes last to the fade. It can run again on the same view, so each state is written both ways,
 * on and off, and nothing of the page shown before stays behind. The one thing kept between calls
 * is the fade.
 */
#include "ui/screens/guild/boss/guild_boss_view.h"

#include <algorithm>

#include "engine/motion/ui_tweens.h"
#include "engine/views/element.h"
#include "metagame/social/guild/guilds.h"
#include "ui/screens/guild/common/guild_texts.h"

namespace ui {

ELEMENT(GuildBossView, CanvasView, titleLabel, trialsLabel, unlockCostLabel, timerTextTop, itemList, backgroundImage,
        bossFigure, infoButton, playButton, quickBattleButton, previousBossButton, nextBossButton, lockedObjects,
        unlockedObjects, fadeInGroups, delaySeconds, animationSeconds)

namespace {

void ForceDot(SmartButton& button, bool isLit) {
    button.SetNotificationBadgeType(isLit ? metagame::BadgeType::ForceEnabled : metagame::BadgeType::ForceDisabled);
}

}  // namespace

void GuildBossView::Setup(const Page& page, bool runAnimation) {
    titleLabel->SetKey(metagame::Guilds::GetBossNameLocalizationKey(page.BossKey));
    // Only "boss1" has the quarry; a page with any other key gets the grotto.
    backgroundImage->SetSpriteKey(page.BossKey == "boss1" ? "sceneBossQuarry" : "sceneBossGrotto");
    bossFigure->SetKey(page.FigureKey);
    // A negative count of tries is shown as 0.
    trialsLabel->SetText(foundation::Localize("challenge_trials", std::max(page.RemainingTrials, 0), page.TotalTrials));
    unlockCostLabel->SetText(UnlockCostText(page.ActivityPoints, page.UnlockCost, foundation::NumberType::Middle));
    for (const auto& node : lockedObjects) node->SetActive(!page.IsUnlocked);
    for (const auto& node : unlockedObjects) node->SetActive(page.IsUnlocked);
    for (const auto& [button, arrow] :
         {std::pair(previousBossButton, page.Previous), std::pair(nextBossButton, page.Next)}) {
        button->SetVisible(arrow.IsShown);
        ForceDot(*button, arrow.HasDot);
    }
    quickBattleButton->SetVisible(page.HasQuickBattle);
    ShowPlayButton(page);
    RunSetupAnimation(runAnimation);
}

void GuildBossView::ShowPlayButton(const Page& page) {
    playButton->SetVisible(true);
    ForceDot(*playButton, page.CanUnlock);
    // A locked boss leaves early, so its tries play no part: the key depends only on whether the
    // player may manage the guild, and the dot on CanUnlock.
    if (!page.IsUnlocked) {
        playButton->SetKey(page.CanManageGuild ? "to_open" : "closed");
        return playButton->SetType(ButtonType::Premium);
    }
    const bool hasTrials = page.RemainingTrials >= 1;
    playButton->SetText(foundation::Localize(hasTrials ? "challenge" : "challenge_exhausted",
                                             foundation::LocalizationPreprocess::AllUpperCase));
    // With 2 tries left the button is Premium, or Secondary if the quick battle stands beside it;
    // with 0 it is Disabled, whatever else holds.
    playButton->SetType(!hasTrials            ? ButtonType::Disabled
                        : page.HasQuickBattle ? ButtonType::Secondary
                                              : ButtonType::Premium);
}

void GuildBossView::RunSetupAnimation(bool runAnimation) {
    Sequence fade(*this);
    for (const auto& group : fadeInGroups) {
        group->SetAlpha(runAnimation ? 0 : 1);
        if (runAnimation) fade.Insert(delaySeconds, FadeTo(*group, 1, animationSeconds));
    }
    // Also without an animation the empty sequence is stored, so that it takes the place of a fade
    // from an earlier Setup.
    fadeIn_ = fade;
}

}  // namespace ui
