/*
 * Declares a screen that is both a summon celebration and a handler of onboarding steps, so one
 * object deals the card and guides the tap on it.
 */
#pragma once

#include "ui/screens/onboarding/guide.h"
#include "ui/screens/summon/celebration/summon_celebration.h"

namespace ui {

class SummonCelebrationOneHeroViewController final : public SummonCelebration, public IOnboardingViewController {
public:
    using SummonCelebration::SummonCelebration;

    void StartCelebration(metagame::HeroPtr hero, std::vector<std::string> walletTypes);
    void HandleOnboardingStep(OnboardingStep step, const Guide& guide) override;
};

}  // namespace ui
