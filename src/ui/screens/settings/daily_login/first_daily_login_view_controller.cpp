/*
 * Shows a run of daily gifts, one card for each mission of a single quest, with the last one on a
 * card of its own beside its hero. Draw rebuilds the cards from the quest cache on opening, when
 * the cache changes, when a countdown ends and after a collection. Nothing of the quest is kept in
 * between: each step fetches it again and copes with its absence. Without gifts the screen closes
 * itself.
 */
#include "ui/screens/settings/daily_login/first_daily_login_view_controller.h"

#include "analytics/catalogue/analytics_wrapper.h"
#include "engine/ui/picture.h"
#include "foundation/localization/game_localization_extensions.h"
#include "metagame/economy/rewards/reward_enricher.h"
#include "metagame/heroes/hero/hero.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "metagame/progression/quests/quests.h"
#include "metagame/progression/quests/unlock_time.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/heroes/asset_hero_ui_handler.h"
#include "ui/components/items/item_view.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/components/time/countdown.h"
#include "ui/components/wallet/simple_wallet_view_controller.h"
#include "ui/framework/screen.h"
#include "ui/screens/quests/common/quest_view_controller_helper.h"

namespace ui {

using analytics::AnalyticsWrapper;

ELEMENT(DailyGiftCard, Widget, ground, day, rewards, collectButton, opensIn, locked, waiting, claimed)
ELEMENT(FirstDailyLoginView, CanvasView, simpleWalletView, days, lastDay, heroImage, heroName)
SCREEN(FirstDailyLoginViewController, "FirstDailyLoginView")

namespace {

using GiftState = metagame::Quest::MissionState;

metagame::QuestPtr GiftsOf(const metagame::MetagameProvider& provider) {
    return provider.QuestCache().GetQuestById(metagame::Quests::FirstDailyLogin);
}

// A gift that can be collected stands second.
int FirstDayInSight(const metagame::Quest& quest) {
    // Starts at 1 so that the result can't be negative. With gifts collected, collected, complete,
    // locked the complete one is at 2 and the result is 1, which puts it second. With none
    // complete after the first day the list starts at 0.
    for (std::size_t i = 1; i < quest.Missions().size(); ++i)
        if (quest.Missions()[i].State == GiftState::Complete) return static_cast<int>(i) - 1;
    return 0;
}

}  // namespace

FirstDailyLoginViewController::FirstDailyLoginViewController(FirstDailyLoginView& view, UIContext& context)
    : ViewControllerOf(view, context), helper_(AddComponent<QuestViewControllerHelper>()) {
    AddComponent<SimpleWalletViewController>(*view.simpleWalletView, *this).SetCurrencyItems({"soft", "hard"});
    AddCacheObserverCallback(Provider().QuestCache(), &FirstDailyLoginViewController::Draw);
}

void FirstDailyLoginViewController::PresentImplementation() {
    Draw();
    // Draw comes first because it fills the list that is scrolled here. It may also have closed
    // the screen for want of gifts, hence the same check again.
    if (const auto quest = GiftsOf(Provider()); quest && !quest->Missions().empty()) {
        view_->days->JumpToIndex(FirstDayInSight(*quest), {}, 0.3f);
        ShowHeroOf(quest->Missions().back());
    }
    AnalyticsWrapper::OpenFirstDailyLoginQuestView();
}

void FirstDailyLoginViewController::DismissImplementation() {
    AnalyticsWrapper::CloseFirstDailyLoginQuestView();
}

void FirstDailyLoginViewController::Draw() {
    const metagame::QuestPtr quest = GiftsOf(Provider());
    // The check for an empty quest also guards the subtraction below, where an unsigned 0 less 1
    // would wrap to a huge count.
    if (!quest || quest->Missions().empty()) return Close();
    const int last = static_cast<int>(quest->Missions().size()) - 1;
    // Of seven gifts the list shows indices 0 to 5 and lastDay shows 6.
    view_->days->Setup<DailyGiftCard>(quest->Missions().size() - 1,
                                      [this](DailyGiftCard& card, int index) { DrawDay(card, index); });
    // This card isn't one of the list's, so it is recycled by hand before it is drawn again.
    view_->lastDay->Recycle();
    DrawDay(*view_->lastDay, last);
}

void FirstDailyLoginViewController::ShowHeroOf(const metagame::Quest::Mission& mission) {
    const auto items = metagame::RewardEnricher(Provider()).ToItems(mission.GetCurrentMilestoneRewards());
    // Only the first reward is looked at. If there is none, or it isn't a hero, the picture is
    // hidden and the name left blank.
    const auto* hero = items.empty() ? nullptr : dynamic_cast<const metagame::Hero*>(items.front().get());
    view_->heroImage->SetVisible(hero != nullptr);
    view_->heroName->SetText(hero ? foundation::ToLocalizedHeroName(hero->HeroKey()) : "");
    if (hero) view_->heroImage->Set3dAsset(ToHeroUIAssetName(*hero));
}

void FirstDailyLoginViewController::DrawDay(DailyGiftCard& card, int index) {
    const metagame::QuestPtr quest = GiftsOf(Provider());
    // The list asks for cards by index, and the quest may have gone or shrunk since the list was
    // set up.
    if (!quest || index >= std::ssize(quest->Missions())) return;
    const metagame::Quest::Mission& mission = quest->Missions()[static_cast<std::size_t>(index)];
    const GiftState state = mission.State;
    const std::string id = mission.MissionId;

    card.day->SetText(std::to_string(index + 1));
    card.ground->SetSpriteKey(state == GiftState::Complete    ? "cardGold"
                              : state == GiftState::Collected ? "cardDone"
                                                              : "card");
    card.collectButton->SetVisible(state == GiftState::Complete);
    card.claimed->SetActive(state == GiftState::Collected);
    card.waiting->SetActive(state == GiftState::Incomplete);
    card.locked->SetActive(state == GiftState::Locked);
    // Stopped first, as the card may still be running the countdown of an earlier drawing. A new
    // one starts only for a locked gift whose time lies ahead, and draws everything again when it
    // ends.
    card.opensIn->Stop();
    if (state == GiftState::Locked && UnlockTime(mission) > Provider().SafeClock().Now())
        card.opensIn->Run(Provider().SafeClock(), UnlockTime(mission), Guard([this] { Draw(); }));
    // The handler holds a shared mission, since the reference above is only good while the quest
    // lives.
    card.WhenClicked(*card.collectButton,
                     [this, shared = quest->Share(mission)] { OnQuestMissionItemCollectPressed(shared).Forget(); });

    const std::vector<metagame::Reward>& rewards = mission.GetCurrentMilestoneRewards();
    for (std::size_t i = 0; i < card.rewards.size(); ++i) {
        ItemView& tile = *card.rewards[i];
        // With three tiles and one reward the second and third tiles are hidden. Rewards beyond
        // the number of tiles aren't shown.
        tile.SetVisible(i < rewards.size());
        if (i >= rewards.size()) continue;
        tile.Show(rewards[i], Context());
        if (rewards[i].Category != metagame::Categories::Hero) continue;
        // The id and the hero are copied into the handler, which runs long after this drawing is
        // done.
        card.WhenClicked(
            tile, [id, hero = rewards[i].Type] { AnalyticsWrapper::FirstDailyLoginHeroRewardPressed(id, hero); });
    }
}

Task<> FirstDailyLoginViewController::OnQuestMissionItemCollectPressed(metagame::Quest::MissionPtr mission) {
    const auto busy = BeBusy();
    // A second press while a collection is under way ends here, so a gift isn't asked for twice.
    if (!busy) co_return;
    const auto collecting = helper_.CollectMissionItem(mission, false, Guard([this] { Close(); }));
    co_await collecting;
    Draw();
}

}  // namespace ui
