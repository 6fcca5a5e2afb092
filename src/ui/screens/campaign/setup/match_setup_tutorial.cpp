// The match setup screen: the lessons before the first four battles.

#include <algorithm>

#include "ui/screens/campaign/setup/match_setup_view_controller.h"

namespace ui {

namespace {

// Passed as HandAfter to the Play rows of the second and fourth lessons; the other two pass 0.
constexpr float SecondsToFindPlay = 8;
constexpr float SecondsToSeeHero = 0.3f;

}  // namespace

// Builds the rows of one lesson in the order they are to play and hands them to the guide
// together. Setup must have run, because emptying the slots goes through PlayerHeroes(), which
// throws when there is no current match. A step without a lesson here returns before anything is
// changed.
void MatchSetupViewController::HandleOnboardingStep(OnboardingStep step, const Guide& guide) {
    const auto play = [this](std::string say, int speaker, float handAfter) -> GuideRow {
        return {.At = view_->playButton,
                .Dark = Dark::Block,
                .Hand = Hand::Tap,
                .HandAfter = handAfter,
                .Say = std::move(say),
                .Speaker = speaker,
                .Report = "Play",
                .Until = view_->PlayButtonClicked};
    };
    std::vector<GuideRow> rows;
    // `place` counts in the hero list and `slot` in the home slots, both from 0. The tile is given
    // as a function because all rows are built before the first press: a tile looked up here would
    // take no account of heroes picked by earlier rows.
    const auto equip = [&](std::size_t place, std::size_t slot, std::string say, int speaker, std::string report) {
        const Ref<MatchSetupSlot> emptySlot = view_->homeSlots.at(slot);
        rows.push_back({.Do = [emptySlot] { emptySlot->DoGlowAnim(); },
                        .At = [this, place] { return FindFreeTile(place); },
                        .Dark = Dark::Block,
                        .Hand = Hand::Tap,
                        .Say = std::move(say),
                        .Speaker = speaker,
                        .Report = std::move(report),
                        .Until = heroesBox_->ItemPressed});
        rows.push_back({.Do = [emptySlot] { emptySlot->StopGlowAnim(); }});
        rows.push_back({.Lock = SecondsToSeeHero});
    };
    // The texts are numbered by place, not by slot: equipAt(1, 0, -1) makes
    // "onboarding_first_match_equip_hero_1" and "EquipHero_1", while slot 0 glows.
    const auto equipAt = [&](std::size_t place, std::size_t slot, int speaker) {
        const std::string number = std::to_string(place);
        equip(place, slot, "onboarding_first_match_equip_hero_" + number, speaker, "EquipHero_" + number);
    };
    // Clears from `first` to the end: with five places, 3 keeps places 0 to 2 and empties 3 and 4.
    // The list needs at least `first` places.
    const auto emptySlotsFrom = [this](std::ptrdiff_t first) {
        std::fill(PlayerHeroes().begin() + first, PlayerHeroes().end(), nullptr);
        RefreshPlayerHeroes();
    };

    switch (step) {
        case OnboardingStep::FirstMatch:
            emptySlotsFrom(0);
            equipAt(1, 0, -1);
            equipAt(0, 1, -1);
            rows.push_back(play("onboarding_first_match_equip_play", -1, 0));
            break;
        case OnboardingStep::SecondMatch:
            emptySlotsFrom(0);
            // These two are put in the team through OnHeroPressed, the same handler that a press
            // by the player reaches. FindHero answers 0 for a missing key, which is no valid index
            // into an empty list, hence the check before each press.
            for (const std::string_view key : {"hero_nat_missile", "hero_nat_archer"}) {
                if (heroesBox_->Items().empty()) break;
                OnHeroPressed({heroesBox_->Items()[FindHero(key)], nullptr});
            }
            equipAt(2, 2, 1);
            // The row waits for a swap, so first the slots are limited to the one drag that it
            // shows, from slot 2 to slot 0.
            rows.push_back({.Do = [this] { AllowOnlySwap(2, 0); },
                            .At = view_->homeSlots[2],
                            .To = view_->homeSlots[0],
                            .Dark = Dark::Block,
                            .Hand = Hand::Drag,
                            .Say = "onboarding_second_match_swap_hero",
                            .Speaker = 1,
                            .Report = "SwapHero",
                            .Until = view_->HomeSlotSwapped});
            rows.push_back(play("onboarding_second_match_setup_play", 1, SecondsToFindPlay));
            break;
        case OnboardingStep::ThirdMatch:
            // Only Play is pointed at, without a text. Returning here skips SetGuided and NoBack,
            // so the list still scrolls during this lesson.
            return guide.Run({play("", -1, 0), {.Report = "StartMatch"}});
        case OnboardingStep::FourthMatch:
            emptySlotsFrom(3);
            // Looked up while the rows are built. If the hero isn't listed the place is 0, and
            // FindFreeTile then points at the first free hero.
            equip(FindHero("hero_ice_frostnova"), 3, "onboarding_fourth_match_equip_hero", 1, "EquipHero");
            rows.push_back(play("onboarding_fourth_match_setup_play", 1, SecondsToFindPlay));
            break;
        default:
            return;
    }
    rows.push_back({.Report = "StartMatch"});
    for (GuideRow& row : rows) row.NoBack = true;
    // Comes before Run, so that the list is back at its start and can't scroll by the time a row
    // points at a tile.
    SetGuided(true);
    guide.Run(std::move(rows), Guard([this] { SetGuided(false); }));
}

// Ending also stops the glow of all home slots, since a lesson that ends between the row that
// starts a glow and the row that stops it would leave a slot glowing.
void MatchSetupViewController::SetGuided(bool isGuided) {
    isGuided_ = isGuided;
    view_->heroesBoxView->scrollerGrid->EnableScrolling(!isGuided);
    if (isGuided) return heroesBox_->ResetScrollPosition();
    for (const auto& slot : view_->homeSlots) slot->StopGlowAnim();
}

// Until the slots are drawn again.
void MatchSetupViewController::AllowOnlySwap(int source, int target) {
    for (const auto& slot : view_->homeSlots) {
        // For (2, 0), slot 2 can be picked up and swapped, slot 0 can only be swapped with, and
        // the others do neither. SetTeam in the view sets these flags anew.
        slot->Interactable = slot->SlotId() == source;
        slot->Swappable = slot->SlotId() == source || slot->SlotId() == target;
    }
}

std::size_t MatchSetupViewController::FindHero(std::string_view heroKey) const {
    const metagame::ListedItems& heroes = heroesBox_->Items();
    // An empty list also gives 0, so callers that index the list must check for that themselves.
    const auto found = std::ranges::find_if(heroes, [&](const auto& hero) { return hero->Type() == heroKey; });
    return found == heroes.end() ? 0 : static_cast<std::size_t>(found - heroes.begin());
}

// Pressing a hero who is in the team already would take them out: the next free one serves then.
ItemView* MatchSetupViewController::FindFreeTile(std::size_t place) const {
    const metagame::ListedItems& heroes = heroesBox_->Items();
    for (std::size_t i = 0; i < heroes.size(); ++i) {
        // Starts at `place` and wraps around: place 2 of four heroes tries 2, 3, 0, 1. An empty
        // list never enters the loop, so there is no division by zero, and it gives null just as a
        // list without a free hero does.
        const metagame::IItem& hero = *heroes[(place + i) % heroes.size()];
        if (!heroesBox_->IsItemSelected(hero) && !heroesBox_->IsItemLocked(hero))
            return heroesBox_->GetItemByID(hero.Id());
    }
    return nullptr;
}

}  // namespace ui
