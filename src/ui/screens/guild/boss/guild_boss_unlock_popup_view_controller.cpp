/*
 * Lets a guild leader open a boss with the guild's activity points. Setup stores the boss and sets
 * its figure; Draw writes the texts and buttons from the guild cache, and answers at once if the
 * boss is already open. A confirmation by a leader checks the points, waits for the unlock,
 * reports it to analytics and then answers.
 */
#include "ui/screens/guild/boss/guild_boss_unlock_popup_view_controller.h"

#include "analytics/catalogue/analytics_wrapper.h"
#include "metagame/social/guild/guilds.h"
#include "metagame/social/guild/metagame_guild_cache.h"
#include "metagame/social/guild/metagame_guild_client.h"
#include "ui/framework/keep_drawn.h"
#include "ui/framework/screen.h"
#include "ui/screens/guild/common/guild_components.h"
#include "ui/screens/guild/common/guild_texts.h"

namespace ui {

ELEMENT(GuildBossUnlockPopupView, CanvasView, bossFigure, descriptionText, unlockCostLabel, confirmButton, cancelButton)
SCREEN(GuildBossUnlockPopupViewController, "GuildBossUnlockPopupView")

GuildBossUnlockPopupViewController::GuildBossUnlockPopupViewController(GuildBossUnlockPopupView& view,
                                                                       UIContext& context)
    : ViewControllerOf(view, context) {
    AddComponent<CheckHasGuildComponent>(context);
    OnClick(view.confirmButton, &GuildBossUnlockPopupViewController::OnConfirmClicked);
    KeepDrawn(*this, [this] { Draw(); });
}

void GuildBossUnlockPopupViewController::Setup(const GuildBoss& boss) {
    boss_ = boss;
    view_->bossFigure->SetKey(GetBossFigureKey(boss, Provider()));
}

void GuildBossUnlockPopupViewController::Draw() {
    using foundation::Localize;
    const metagame::MetagameGuildCache& cache = Provider().GuildCache();
    // The cost label below reads the guild's points, so there must be a guild.
    if (!cache.HasGuild()) return;
    if (cache.IsGuildBossUnlocked(boss_.BossKey)) return Answer();  // another leader was faster
    const bool leads = cache.CanManageGuild();
    view_->descriptionText->SetText(
        leads ? Localize("want_to_unlock_guild_boss", boss_.UnlockActivityPoints, boss_.DailyLimit,
                         Localize(metagame::Guilds::GetBossNameLocalizationKey(boss_.BossKey)))
              : Localize("guild_leaders_can_unlock_boss"));
    view_->unlockCostLabel->SetText(
        UnlockCostText(cache.Guild()->ActivityPoints, boss_.UnlockActivityPoints, foundation::NumberType::Short));
    // Members who don't lead keep one button, the confirm button, which then reads as close.
    view_->cancelButton->SetVisible(leads);
    view_->confirmButton->SetKey(leads ? "btn_confirm" : "btn_close");
}

Task<> GuildBossUnlockPopupViewController::OnConfirmClicked() {
    const metagame::GuildPtr guild = Provider().GuildCache().Guild();
    // For those who don't lead, this is the close button. The right is read again at the click, so
    // it counts as it is now and not as last drawn.
    if (!Provider().GuildCache().CanManageGuild()) co_return Close();
    const std::int64_t points = guild->ActivityPoints;
    // Points equal to the cost are enough; with fewer, the popup stays open.
    if (points < boss_.UnlockActivityPoints) co_return Tips().ShowAlertMessageTip("insufficient_guild_activity_points");
    const Task<> unlocked = Call(Provider().GuildClient().UnlockGuildBoss(boss_.BossKey));
    co_await unlocked;
    // points was read before the unlock, so the report has the balance before and after: 500
    // points and a cost of 300 give 500 and 200.
    analytics::AnalyticsWrapper::UnlockGuildBoss(boss_.BossKey, guild->Exp, points,
                                                 points - boss_.UnlockActivityPoints);
    Answer();
}

}  // namespace ui
