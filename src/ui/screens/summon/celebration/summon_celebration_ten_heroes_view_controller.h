#pragma once

#include <optional>

#include "ui/screens/summon/celebration/summon_celebration.h"

namespace ui {

class SummonHelper;

// A button turns the cards one by one, then all at once; in the end another takes its place and offers ten more.
class SummonCelebrationTenHeroesViewController final : public SummonCelebration {
public:
    SummonCelebrationTenHeroesViewController(SummonCelebrationView& view, UIContext& context);

    Task<> StartCelebration(metagame::HeroList heroes, std::string summonType, std::vector<std::string> walletTypes);
    // True when the player asks for ten more, false when the screen has closed.
    Task<bool> WaitForSummonMore();

private:
    void OnFlipButtonPressed();
    void SummonMoreHeroes();
    Task<> RevealOneByOne();
    void OnAllRevealed() override;
    void AnswerSummonMore(bool wanted);

    SummonHelper& helper_;
    std::string summonType_;
    bool isRevealingAll_ = false;
    std::optional<CompletionSource<bool>> summonMore_;
};

}  // namespace ui
