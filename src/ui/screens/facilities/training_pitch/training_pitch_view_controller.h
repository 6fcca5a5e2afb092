#pragma once

#include <memory>
#include <string>

#include "metagame/heroes/lists/item_sorters.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/facilities/training_pitch/training_pitch_view.h"
#include "ui/screens/onboarding/guide.h"

namespace ui {

class SimpleWalletViewController;

// The best heroes set a level, and those in the slots below them play at it.
class TrainingPitchViewController final : public ViewControllerOf<TrainingPitchView>, public IOnboardingViewController {
public:
    TrainingPitchViewController(TrainingPitchView& view, UIContext& context);

    void HandleOnboardingStep(OnboardingStep step, const Guide& guide) override;

private:
    void PresentImplementation() override { SetupView(); }

    // Fills the slots from the front, in the chosen order. The player's own changes leave the others where they are.
    void SetupView();
    void DrawSlots();
    void SortBy(metagame::ItemSorter sorter);
    // All but those on trial, the leaders first.
    metagame::HeroList RankedHeroes() const;
    std::size_t CountLeaders(const metagame::HeroList& ranked) const;
    // Those who don't lead.
    metagame::HeroList Others(bool resonated, metagame::ItemSorter sorter) const;
    TrainingPitchSlot::State StateOf(std::size_t slot) const;

    Task<> OnResonatingSlotPressed(std::size_t slot);
    Task<> ShowSelectHeroPopup(std::size_t slot);
    Task<> ConfirmHero(std::shared_ptr<ViewController> popup, std::size_t slot, metagame::HeroPtr hero);
    bool HasCopyOnPitch(const metagame::Hero& hero) const;
    void SetHeroToResonated(std::size_t slot, const std::string& heroId);
    Task<> ShowRemoveHeroPopup(metagame::HeroPtr hero);

    // training_pitch_unlocking.cpp
    Task<> OfferAffordableSlots();
    Task<> OfferNextSlot();
    Task<> OfferSlots(int numberOfSlots);
    void UnlockSlot(int numberOfSlots);

    SimpleWalletViewController& wallet_;
    metagame::ItemSorter resonatedHeroesSorter_ = metagame::HeroSorterByTierAndPower;
    // One for each unlocked slot; null where it is empty.
    metagame::HeroList slots_;
};

}  // namespace ui
