/*
 * Runs the gym: the player picks a hero and those to merge into it, or accepts a list of proposed
 * ascensions. selectedHeroes_ is the shared state: empty, or the main hero followed by one place
 * for each hero it needs, null while open. Changes to it are passed on to the item box and the
 * view, so the three stay in step. Both ways to ascend ask their questions first, check the plan
 * against the hero cache again, and then call the client with the cache observer switched off and
 * refresh by hand. A single ascension ends with a celebration, several with a show of the results.
 */
#include "ui/screens/facilities/gym/gym_view_controller.h"

#include <algorithm>

#include "analytics/catalogue/analytics_wrapper.h"
#include "metagame/heroes/hero/hero_rules.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/hero/metagame_hero_client.h"
#include "ui/framework/parts/popup_buttons.h"
#include "ui/framework/screen.h"
#include "ui/screens/facilities/gym/auto_ascend_strategy.h"
#include "ui/screens/facilities/gym/gym_confirm_popup_view_controller.h"
#include "ui/screens/facilities/gym/smart_ascend_strategy.h"
#include "ui/screens/facilities/screens.h"
#include "ui/screens/heroes/common/owned_heroes.h"

namespace ui {

SCREEN(GymViewController, "GymView")

namespace {

using metagame::Hero;
using metagame::HeroPtr;
using metagame::IItem;
using metagame::TierType;

// The box holds heroes, which is what the casts in this filter, the locker and the handlers below
// rely on.
class AscendHeroFilter final : public metagame::IItemFilter {
public:
    bool IsVisible(const IItem& item) const override {
        return !static_cast<const Hero&>(item).IsTrial() && item.Tier() > TierType::C;
    }
};

class AscendHeroLocker final : public metagame::IItemLocker {
public:
    // The clicked hero is the one that rises, so it comes first in CanConsume. It is exempt
    // itself, or it couldn't be tapped again to unselect it.
    bool ShouldLock(const IItem& clicked, const IItem& tested) const override {
        return clicked.Id() != tested.Id() &&
               !metagame::CanConsume(static_cast<const Hero&>(clicked), static_cast<const Hero&>(tested));
    }
};

constexpr metagame::ItemSorter AscendHeroSorter = {[](const Hero& a, const Hero& b) {
    // Heroes who can ascend come first, whatever their power: one with 100 stands before another
    // with 900 who can't. Within each part the stronger comes first.
    return a.CanAscend() != b.CanAscend() ? a.CanAscend() : a.Power() > b.Power();
}};

}  // namespace

GymViewController::GymViewController(GymView& view, UIContext& context)
    : ViewControllerOf(view, context),
      box_(AddComponent<ItemBoxViewController>(
          *view.heroesBoxView, nullptr,
          ItemSource{.Getter = FollowOwnedHeroes(*this),
                     .Filter = AllOf({std::make_shared<AscendHeroFilter>(), view.factionFilterView->HeroFilter()}),
                     .Sorter = AscendHeroSorter,
                     .Locker = std::make_shared<AscendHeroLocker>()},
          ItemViewConfig::ShowLevel | ItemViewConfig::UseResonatedLevel | ItemViewConfig::HideNewIcon,
          metagame::BadgeType::GymHeroButton)),
      notices_(AddComponent<HeroNotices>()) {
    AddComponent<InfoButtonVcComponent>(*view.infoButton, "gym", InfoButtonVcComponent::Keys{"gym_explanation"});
    AddCacheObserverCallback(Provider().HeroCache(), &GymViewController::OnHeroCacheUpdated);
    Listen(box_.ItemPressed, &GymViewController::OnHeroPressed);
    Listen(box_.PostSetupItem, [this](ItemView& tile, const IItem& item, ItemViewConfig, int) {
        // The label marks heroes who can't be chosen as the main one, so it is left out once a
        // main hero is selected.
        if (selectedHeroes_.empty() && static_cast<const Hero&>(item).IsMaxTier())
            tile.SetMessageText(foundation::Localize("max_label"));
    });
    for (std::size_t i = 0; i < view.gymSlots.size(); ++i) {
        OnClick(view.gymSlots[i]->heroButton, [this, i] {
            // Slot i shows entry i of the selection. There can be more slots than entries, and an
            // entry can be null, so both are tested.
            if (i < selectedHeroes_.size() && selectedHeroes_[i]) UnselectHero(selectedHeroes_[i]);
        });
    }
    OnClick(view.ascendButton, &GymViewController::OnAscendButtonPressed);
    OnClick(view.autoAscendButton, [this] { return ShowAutoAscendPopup(Strategy::AutoAscend); });
    OnClick(view.smartAscendButton, [this] { return ShowAutoAscendPopup(Strategy::SmartAscend); });
}

void GymViewController::PresentImplementation() {
    analytics::AnalyticsWrapper::OpenGymView(HasAscendable());
    view_->factionFilterView->Setup();
    UnselectAllSelectedItems();
    UpdateAscendButtonsVisibility();
}

void GymViewController::DismissImplementation() {
    analytics::AnalyticsWrapper::CloseGymView(HasAscendable());
}

bool GymViewController::HasAscendable() const {
    return std::ranges::any_of(Provider().HeroCache().GetAllHeroes(), &Hero::CanAscend);
}

// Keeps a selection that still holds and drops one that doesn't. The buttons are worked out anew
// either way, as the proposals depend on all heroes.
void GymViewController::OnHeroCacheUpdated() {
    // A new log-in replaces all heroes. Those of an ascension that was refused are back on their old tiers.
    metagame::HeroList current;
    // Open places stay null, so both lists match place by place.
    for (const HeroPtr& hero : selectedHeroes_)
        current.push_back(hero ? Provider().HeroCache().GetHero(hero->Id()) : nullptr);
    const auto isSame = [](const HeroPtr& before, const HeroPtr& now) {
        // Two open places match, and so do two objects for a hero on the same tier. With A, null,
        // B selected and B gone, the last pair is B against null, and the whole selection is
        // cleared.
        return before == now || (before && now && before->Tier() == now->Tier());
    };
    if (!std::ranges::equal(selectedHeroes_, current, isSame)) {
        UnselectAllSelectedItems();
    } else if (selectedHeroes_ != current) {
        // Same heroes, new objects: the pointers are exchanged so that later steps don't work on
        // stale heroes, and the player's choice survives.
        selectedHeroes_ = std::move(current);
        view_->SetSelectedHeroes(selectedHeroes_);
    }
    UpdateAscendButtonsVisibility();
}

void GymViewController::UpdateAscendButtonsVisibility() {
    const metagame::HeroList& heroes = Provider().HeroCache().GetAllHeroes();
    // Smart proposals are sought when there are no auto ones, so at most one button shows.
    // proposals_ belongs to that button, which is why the popup can use it without asking for the
    // strategy.
    proposals_ = AutoAscendStrategy::GetAscensionInfos(heroes);
    const bool isAuto = !proposals_.empty();
    if (!isAuto) proposals_ = SmartAscendStrategy::GetAscensionInfos(heroes);
    view_->autoAscendButton->SetVisible(isAuto);
    view_->smartAscendButton->SetVisible(!isAuto && !proposals_.empty());
}

void GymViewController::OnHeroPressed(const ItemPressedInfo& pressed) {
    if (IsBusy()) return;
    const HeroPtr hero = std::static_pointer_cast<Hero>(pressed.Item);
    // Comes before the selection test, so a locked tile gives a tip and changes nothing.
    if (pressed.IsLocked) return Tips().ShowAlertMessageTip("gym_invalid_hero");
    if (pressed.IsSelected) return UnselectHero(hero);
    TrySelectHero(hero);
}

void GymViewController::TrySelectHero(const HeroPtr& hero) {
    if (selectedHeroes_.empty()) {
        if (hero->IsMaxTier()) return Tips().ShowAlertMessageTip("already_at_max_ascension_level");
        // A main hero without places to fill would look complete at once, so it is turned away
        // here.
        if (CountHeroesToMerge(*hero) == 0) return Tips().ShowAlertMessageTip("gym_invalid_hero");
        SelectMainHero(hero);
    } else {
        // Takes the first open place. A hero that needs two goes from A, null, null to A, B, null
        // to A, B, C; the next tap finds no null and gets a tip.
        const auto slot = std::ranges::find(selectedHeroes_, HeroPtr());
        if (slot == selectedHeroes_.end()) return Tips().ShowAlertMessageTip("gym_selection_complete");
        *slot = hero;
        box_.SelectItem(*hero, false);
        view_->SetSelectedHeroes(selectedHeroes_);
    }
    JumpScrollToCheapMaterial();
}

void GymViewController::SelectMainHero(const HeroPtr& hero) {
    // One place for the hero plus one for each to be merged. After its last ascension the count is
    // 0 and the list holds the hero alone.
    selectedHeroes_.assign(static_cast<std::size_t>(1 + CountHeroesToMerge(*hero)), nullptr);
    selectedHeroes_.front() = hero;
    box_.SelectItem(*hero, true);
    view_->SetSelectedHeroes(selectedHeroes_);
}

// The hero comes by value because the slot handler passes an entry of selectedHeroes_ itself. A
// reference to it would turn null during the replacement, before the box is told which hero to
// unselect.
void GymViewController::UnselectHero(HeroPtr hero) {
    // The other places were chosen to suit the main hero, so without it nothing is kept.
    if (selectedHeroes_.empty() || hero == selectedHeroes_.front()) return UnselectAllSelectedItems();
    std::ranges::replace(selectedHeroes_, hero, HeroPtr());
    box_.UnselectItem(*hero, false);
    view_->SetSelectedHeroes(selectedHeroes_);
}

void GymViewController::UnselectAllSelectedItems() {
    // Cleared first, since tiles that are set up from here on look at selectedHeroes_ for their
    // label. The empty list also makes the view end a running celebration.
    selectedHeroes_.clear();
    box_.UnselectAndUnlockAllItems();
    view_->SetSelectedHeroes(selectedHeroes_);
}

void GymViewController::JumpScrollToHero(const Hero& hero) {
    box_.JumpScrollToItem(hero, {.view = 0, .cell = -1.5f}, 0.3f);
}

// Where any Ex hero will do, the rare ones are those to give up, and they stand far down the list.
void GymViewController::JumpScrollToCheapMaterial() {
    // Needs a main hero with a tier config, which TrySelectHero has made sure of before it calls
    // this.
    const auto& rule = *selectedHeroes_.front()->TierConfig();
    if (rule.NextRule != "any" || rule.NextReq != TierType::Ex) return;
    // The first match in cache order is enough; without one, the list stays where it is.
    for (const HeroPtr& hero : Provider().HeroCache().GetAllNotTrialHeroes()) {
        if (hero->Rarity() == 2 && hero->Tier() == TierType::Ex) return JumpScrollToHero(*hero);
    }
}

Task<> GymViewController::OnAscendButtonPressed() {
    // Held until the coroutine ends, so a second press during the questions or the celebration
    // gets nothing and returns.
    const auto busy = BeBusy();
    if (!busy || selectedHeroes_.empty()) co_return;
    if (std::ranges::count(selectedHeroes_, HeroPtr()) > 0) {
        Tips().ShowAlertMessageTip("gym_box_description_some");
        co_return;
    }
    // The plan is a copy of the selection, because the selection can change during the questions
    // and is cleared before the ascension.
    AscensionInfo ascension;
    ascension.CurrentHero = selectedHeroes_.front();
    ascension.MergedHeroes.assign(selectedHeroes_.begin() + 1, selectedHeroes_.end());

    // This question and the next come before any change, so a no to either leaves heroes and
    // selection as they were.
    const Task<bool> question = CheckPitchAfter({ascension});
    const bool acceptsPitch = co_await question;
    if (!acceptsPitch) co_return;
    const auto popup = co_await CreateGymConfirmPopupViewController(Factory(), DismissCancellationToken());
    popup->Setup(ascension);
    const bool isSure = co_await Ask(popup);
    if (!isSure) co_return;

    UnselectAllSelectedItems();
    // Heroes may have gone or changed tier while the player was deciding, so the plan is tested
    // after the last question and right before the call.
    if (!IsStillPossible(ascension, Provider())) {
        Tips().ShowAlertMessageTip("gym_heroes_changed");
        co_return;
    }
    metagame::ListedItems returned;
    {
        // Keeps OnHeroCacheUpdated from running in the middle of the call. The block ends before
        // the waits below, so later updates are heard again, and the box and buttons are refreshed
        // by hand.
        const auto quiet = DisableCacheObserverForThisMethod();
        returned = Provider().HeroClient().Ascend(ascension.GetHeroIds());
    }
    box_.UpdateItems();
    UpdateAscendButtonsVisibility();
    if (!returned.empty()) {
        const Task<> seen = Rewards().ShowPopup(returned, std::string(), DismissCancellationToken());
        co_await seen;
        Rewards().Play(returned, false);
    }
    // Passed by id, so that the celebration shows the hero as the cache has it now.
    const Task<> celebrated = Celebrate(ascension.CurrentHero->Id());
    co_await celebrated;
}

// Asks about the merged heroes, who will be gone; the risen ones stay and don't count. Taking the
// list by value gives the coroutine its own copy.
Task<bool> GymViewController::CheckPitchAfter(std::vector<AscensionInfo> ascensions) {
    std::vector<std::string> merged;
    for (const AscensionInfo& ascension : ascensions)
        std::ranges::transform(ascension.MergedHeroes, std::back_inserter(merged), &Hero::Id);
    const Task<bool> answer = notices_.CheckPitchWithout(merged);
    co_return co_await answer;
}

Task<> GymViewController::Celebrate(std::string heroId) {
    const HeroPtr hero = Provider().HeroCache().GetHero(heroId);
    if (!hero) co_return;
    // Decided before the hero is shown, for its slots depend on it: they appear during the
    // celebration if the hero is to rise further.
    const bool stays = ShouldStaySelected(*hero);
    SelectMainHero(hero);
    // Has to follow SelectMainHero, which switches the container on through the view.
    view_->gymSlotsContainer->SetActive(stays);
    const Task<> cheered = view_->PlayAscend(*hero, DismissCancellationToken());
    co_await cheered;
    view_->EndAscend();
    if (stays) {
        JumpScrollToHero(*hero);
    } else {
        UnselectAllSelectedItems();
        box_.ResetScrollPosition();
    }
}

// An Ex copy of a hero who is further already was most likely made to be merged into that one.
bool GymViewController::ShouldStaySelected(const Hero& hero) const {
    // A hero that can't go on, or that the gym can't lift, has no reason to stay selected.
    if (!hero.CanAscend() || CountHeroesToMerge(hero) == 0) return false;
    // On any tier but Ex the hero stays. On Ex it stays unless another hero with its key, trials
    // aside, has a higher tier.
    return hero.Tier() != TierType::Ex ||
           std::ranges::none_of(Provider().HeroCache().GetAllNotTrialHeroes(), [&](const HeroPtr& other) {
               return other->HeroKey() == hero.HeroKey() && other->Tier() > hero.Tier();
           });
}

Task<> GymViewController::ShowAutoAscendPopup(Strategy strategy) {
    const auto busy = BeBusy();
    if (!busy) co_return;
    const auto popup = co_await CreateAutoAscendPopupViewController(Factory(), DismissCancellationToken());
    // The popup gets its own copy, so an update that rebuilds proposals_ meanwhile doesn't alter
    // what the player is ticking.
    popup->Setup(strategy, proposals_);
    const bool isSure = co_await Ask(popup);
    if (!isSure) co_return;
    const Task<bool> question = CheckPitchAfter(popup->Checked());
    const bool acceptsPitch = co_await question;
    if (!acceptsPitch) co_return;

    metagame::ListedItems results;
    std::vector<std::vector<std::string>> groups;
    for (const AscensionInfo& ascension : popup->Checked()) {
        // The whole batch is checked before anything is sent: one ascension that no longer holds
        // stops them all.
        if (!IsStillPossible(ascension, Provider())) {
            Tips().ShowAlertMessageTip("gym_heroes_changed");
            co_return;
        }
        // Built before the call, while CurrentHero is on its old tier, as the preview is that tier
        // plus one.
        results.push_back(CreateFinalHero(ascension, Provider()));
        groups.push_back(ascension.GetHeroIds());
    }
    UnselectAllSelectedItems();
    {
        const auto quiet = DisableCacheObserverForThisMethod();
        // What the client returns is added after the risen heroes, so both are shown in one go.
        std::ranges::copy(Provider().HeroClient().AscendMultiple(groups), std::back_inserter(results));
    }
    box_.UpdateItems(true);
    UpdateAscendButtonsVisibility();
    Rewards().Play(results);
}

}  // namespace ui
