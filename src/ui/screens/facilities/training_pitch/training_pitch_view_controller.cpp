/*
 * Runs the training pitch: the ranking of all heroes is split into the leaders at its front, those
 * who resonate in the slots, and the candidates for an empty slot. SetupView builds slots_ anew
 * from the caches, whereas DrawSlots only shows what slots_ holds. When the player adds or removes
 * a hero, the observers are silenced and one entry is changed in place, so nobody else moves. A
 * press finds its flow through StateOf, which reads everything from the index and the length of
 * slots_.
 */
#include "ui/screens/facilities/training_pitch/training_pitch_view_controller.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/core/random.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/resonation/metagame_resonation_cache.h"
#include "metagame/heroes/resonation/metagame_resonation_client.h"
#include "metagame/heroes/resonation/metagame_resonation_config.h"
#include "ui/components/wallet/simple_wallet_view_controller.h"
#include "ui/framework/parts/popup_buttons.h"
#include "ui/framework/screen.h"
#include "ui/screens/facilities/screens.h"
#include "ui/screens/facilities/training_pitch/training_pitch_remove_popup_view_controller.h"
#include "ui/screens/gear/screens.h"
#include "ui/screens/gear/select_hero/select_hero_popup_view_controller.h"

namespace ui {

SCREEN(TrainingPitchViewController, "TrainingPitchView")

namespace {

using metagame::HeroList;
using metagame::HeroPtr;
using SlotState = TrainingPitchSlot::State;

// Works on its own copy. Being stable, it leaves heroes that the sorter deems equal in the order
// they came in, which for Others is the ranking.
HeroList SortedHeroes(HeroList heroes, metagame::ItemSorter sorter) {
    std::ranges::stable_sort(heroes, [&](const HeroPtr& a, const HeroPtr& b) { return sorter.IsBefore(*a, *b); });
    return heroes;
}

std::string PickLeaderTip() {
    return "resonating_crystal_tip_" + std::to_string(engine::Chance().Whole(0, 4));
}

}  // namespace

TrainingPitchViewController::TrainingPitchViewController(TrainingPitchView& view, UIContext& context)
    : ViewControllerOf(view, context),
      wallet_(AddComponent<SimpleWalletViewController>(*view.simpleWalletView, *this)) {
    wallet_.SetCurrencyItems({"currency_resonating_crystal_coin", "hard"});
    AddComponent<InfoButtonVcComponent>(*view.infoButton, "btn_map_resonating",
                                        InfoButtonVcComponent::Keys{"resonating_crystal_explanation"});
    // A change in either cache can shift who leads and who fills a slot, so both rebuild the whole
    // view.
    AddCacheObserverCallback(Provider().HeroCache(), &TrainingPitchViewController::SetupView);
    AddCacheObserverCallback(Provider().ResonationCache(), &TrainingPitchViewController::SetupView);
    Listen(view.tierSortButton->OnChosen(), [this] { SortBy(metagame::HeroSorterByTierAndPower); });
    Listen(view.factionSortButton->OnChosen(), [this] { SortBy(metagame::HeroSorterByFactionAndLevel); });
    // The offer opens a popup of its own, so it waits until this screen has been presented.
    Listen(PostPresented, [this](ViewController&) { return OfferAffordableSlots(); });
    for (const Ref<TrainingPitchLeader>& leader : view.heroViews) {
        OnClick(leader->button, [this, leader] {
            Tips().ShowMessageTip(PickLeaderTip(), TipPosition::Top, leader->Owner().Get<RectTransform>(), 10);
            // There may be no model to play with; the tip appears all the same.
            if (HeroVisual3dUI* visual = leader->hero3d->HeroUI()) visual->PlayVictory();
        });
    }
}

HeroList TrainingPitchViewController::RankedHeroes() const {
    return SortedHeroes(Provider().HeroCache().GetAllNotTrialHeroes(), metagame::HeroSorterByTopBaseLevel);
}

// Never more than there are heroes, so callers can cut the list at this number: 5 wanted with 3
// owned gives 3. A negative setting counts as 0, as the cast would otherwise turn it into a huge
// number.
std::size_t TrainingPitchViewController::CountLeaders(const HeroList& ranked) const {
    const int leaders = Provider().ConfigCache().ResonationConfig().ResonatingNumberOfHeroes;
    return std::min(static_cast<std::size_t>(std::max(leaders, 0)), ranked.size());
}

HeroList TrainingPitchViewController::Others(bool resonated, metagame::ItemSorter sorter) const {
    HeroList heroes = RankedHeroes();
    // The leaders have to go before the filter is applied. Afterwards the front of the list would
    // be made up of other heroes, who would be taken for leaders.
    heroes.erase(heroes.begin(), heroes.begin() + static_cast<std::ptrdiff_t>(CountLeaders(heroes)));
    std::erase_if(heroes, [&](const HeroPtr& hero) { return hero->IsResonated() != resonated; });
    return SortedHeroes(std::move(heroes), sorter);
}

void TrainingPitchViewController::SetupView() {
    HeroList leaders = RankedHeroes();
    leaders.resize(CountLeaders(leaders));
    view_->SetTopFiveLevelHeroes(leaders);
    view_->levelText->SetKey("level_indicator", Provider().ResonationCache().Level());
    // Holds only the heroes here, without gaps; DrawSlots adds the empty places behind them.
    slots_ = Others(true, resonatedHeroesSorter_);
    DrawSlots();
}

void TrainingPitchViewController::SortBy(metagame::ItemSorter sorter) {
    // Kept for later, so that a rebuild set off by a cache uses the same order.
    resonatedHeroesSorter_ = sorter;
    SetupView();
    view_->slots->ResetScrollPosition();
}

void TrainingPitchViewController::DrawSlots() {
    const int capacity = Provider().ResonationCache().Capacity();
    // Only ever lengthens the list, so no hero is dropped if there are more than the capacity.
    // With 3 heroes and a capacity of 5, two nulls are added and the text below reads 3/5.
    if (std::ssize(slots_) < capacity) slots_.resize(static_cast<std::size_t>(capacity));
    const auto used = std::ssize(slots_) - std::ranges::count(slots_, HeroPtr());
    view_->capacityText->SetText(fmt::format("<color=#F6BF35>{}</color>/{}", used, capacity));

    // The grid also has cells for the slots that are still locked, up to the most that can be had.
    const auto all = static_cast<std::size_t>(Provider().ConfigCache().ResonationConfig().MaxCapacity);
    view_->slots->Setup<TrainingPitchSlot>(
        all, Guard([this](TrainingPitchSlot& cell, int index) {
            const auto slot = static_cast<std::size_t>(index);
            // The click belongs to whichever button Show made visible. Only the index is captured,
            // so a press looks at the slot's state at that moment.
            cell.WhenClicked(cell.Show(StateOf(slot), slot < slots_.size() ? slots_[slot] : nullptr),
                             Guard([this, slot] { OnResonatingSlotPressed(slot).Forget(); }));
        }));
}

// Relies on DrawSlots having brought slots_ up to the capacity. With 5 entries, indices 0 to 4 are
// Hero or Empty, 5 can be unlocked and 6 onwards are locked.
SlotState TrainingPitchViewController::StateOf(std::size_t slot) const {
    if (slot < slots_.size()) return slots_[slot] ? SlotState::Hero : SlotState::Empty;
    return slot == slots_.size() ? SlotState::CanUnlock : SlotState::Locked;
}

Task<> TrainingPitchViewController::OnResonatingSlotPressed(std::size_t slot) {
    // Held until the chosen flow has ended, so further presses on slots are dropped while a popup
    // is open.
    const auto busy = BeBusy();
    if (!busy) co_return;
    Task<> flow;
    switch (StateOf(slot)) {
        case SlotState::Locked:
            Tips().ShowAlertMessageTip("unlock_preceding_slot_first");
            co_return;
        case SlotState::CanUnlock:
            flow = OfferNextSlot();
            break;
        case SlotState::Hero:
            flow = ShowRemoveHeroPopup(slots_[slot]);
            break;
        case SlotState::Empty:
            flow = ShowSelectHeroPopup(slot);
            break;
    }
    co_await flow;
}

Task<> TrainingPitchViewController::ShowSelectHeroPopup(std::size_t slot) {
    // Neither leaders nor heroes who already resonate are offered.
    const HeroList candidates = Others(false, metagame::HeroSorterByTierAndBaseLevel);
    if (candidates.empty()) {
        Tips().ShowAlertMessageTip("resonating_crystal_no_heroes");
        co_return;
    }
    const auto popup = co_await CreateSelectHeroPopupViewController(Factory(), DismissCancellationToken());
    // The popup keeps the callback, so a shared pointer in it would make the popup hold itself.
    const std::weak_ptr<ViewController> choosing = popup.Shared();
    popup->Setup(candidates, Guard([this, choosing, slot](HeroPtr hero) {
                     if (hero) ConfirmHero(choosing.lock(), slot, std::move(hero)).Forget();
                 }));
    co_await PresentStackPopup(popup);
}

Task<> TrainingPitchViewController::ConfirmHero(std::shared_ptr<ViewController> popup, std::size_t slot, HeroPtr hero) {
    // Marks the popup as busy, not this screen, which is still busy with the press that opened the
    // popup. The popup must not be null here.
    const auto busy = popup->BeBusy();
    if (!busy) co_return;
    // Duplicates are allowed, but only after a question. Refusing leaves the popup open for
    // another choice.
    if (HasCopyOnPitch(*hero)) {
        const Task<bool> answer =
            Popups().ShowConfirmationPopup("notice", foundation::Localize("resonating_crystal_duplicate", hero->Name()),
                                           "btn_cancel", "btn_confirm", popup->DismissCancellationToken());
        const bool isSure = co_await answer;
        if (!isSure) co_return;
    }
    SetHeroToResonated(slot, hero->Id());
    popup->Close();
}

bool TrainingPitchViewController::HasCopyOnPitch(const metagame::Hero& hero) const {
    HeroList present = RankedHeroes();
    // Leaders count as present as well. The slots added next may be null, hence the check in the
    // search.
    present.resize(CountLeaders(present));
    present.insert(present.end(), slots_.begin(), slots_.end());
    return std::ranges::any_of(present,
                               [&](const HeroPtr& other) { return other && other->HeroKey() == hero.HeroKey(); });
}

void TrainingPitchViewController::SetHeroToResonated(std::size_t slot, const std::string& heroId) {
    // Looked up again by id, since time has passed since the list was made. A hero who is gone or
    // already resonates is left alone.
    const HeroPtr hero = Provider().HeroCache().GetHero(heroId);
    if (!hero || hero->IsResonated()) return;
    {
        // Otherwise the observer would rebuild the slots and the hero might land in another place
        // than the one pressed.
        const auto quiet = DisableCacheObserverForThisMethod();
        Provider().ResonationClient().SetHeroToResonated(heroId);
    }
    // Success is read from the hero fetched before the call, so the client has to change that very
    // object.
    if (!hero->IsResonated()) return Tips().ShowAlertMessageTip("error_set_hero_to_resonated_by_not_enough_capacity");
    // The slots may have been filled anew under the popup.
    if (StateOf(slot) != SlotState::Empty) return SetupView();
    // The hero stays in the pressed slot even if those before it are empty; the next SetupView
    // closes such gaps.
    slots_[slot] = hero;
    DrawSlots();
}

// Takes the hero by value, because the entry in slots_ can be replaced while the popup is open.
Task<> TrainingPitchViewController::ShowRemoveHeroPopup(HeroPtr hero) {
    const auto popup = co_await CreateTrainingPitchRemovePopupViewController(Factory(), DismissCancellationToken());
    popup->Setup(hero);
    const bool isSure = co_await Ask(popup);
    if (!isSure) co_return;

    // Searches by id after the wait, as a rebuild may have moved the hero to another slot. If none
    // holds it any more, nothing is sent to the client.
    const auto slot =
        std::ranges::find_if(slots_, [&](const HeroPtr& each) { return each && each->Id() == hero->Id(); });
    if (slot == slots_.end()) co_return;
    *slot = nullptr;
    // Without this, the rebuild would close the gap that was just made and move the heroes behind
    // it.
    const auto quiet = DisableCacheObserverForThisMethod();
    Provider().ResonationClient().SetHeroToNotResonated(hero->Id());
    DrawSlots();
}

void TrainingPitchViewController::HandleOnboardingStep(OnboardingStep step, const Guide& guide) {
    if (step != OnboardingStep::TrainingPitchUnlocked) return;
    // Leads from the leaders' area to the last leader and then to the first slot. The view needs
    // at least one leader's place for back(). The slot is given as a function, so its cell is
    // looked up when asked for, not when the guide is set up.
    guide.Run({{.At = view_->heroesArea, .Dark = Dark::Dim, .Say = "onboarding_training_pitch_3", .TapAfter = 1.f},
               {.At = view_->heroViews.back(),
                .Dark = Dark::Dim,
                .Say = "onboarding_training_pitch_4",
                .Report = "Dialog1",
                .TapAfter = 1.f},
               // From here on the player may leave: the club has more to offer.
               {.Complete = true,
                .At = [this] { return view_->slots->GetView<TrainingPitchSlot>(0); },
                .Hand = Hand::Tap,
                .Say = "onboarding_training_pitch_5",
                .Report = "TapSlot"}});
}

}  // namespace ui
