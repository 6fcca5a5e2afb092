#pragma once

#include <string>
#include <vector>

#include "ui/components/buttons/price_button.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/summon/celebration/elite_entrance.h"
#include "ui/screens/summon/celebration/new_hero_card.h"

namespace ui {

class SimpleWalletView;
class SimpleWalletViewController;

class SummonCelebrationView final : public CanvasView {
public:
    std::vector<Ref<NewHeroCard>> newHeroCards;
    Ref<EliteEntrance> eliteEntrance;
    Ref<Node> cardOrigin, lights, bottomContainer;
    Ref<Button> backgroundButton;
    Ref<SimpleWalletView> simpleWalletView;
    OptionalRef<Node> tapHint;
    OptionalRef<SmartButton> flipButton;
    OptionalRef<PriceButton> transferCardButton;
};

// What the celebrations of one hero and of ten share: cards fly in, are turned, and new heroes introduce themselves.
// Until then the screen can't be left.
class SummonCelebration : public ViewControllerOf<SummonCelebrationView> {
public:
    SummonCelebration(SummonCelebrationView& view, UIContext& context);

protected:
    // New heroes below `introTier` go without their intro.
    Task<> DealCards(metagame::HeroList heroes, std::vector<std::string> walletTypes, std::uint32_t sound,
                     metagame::TierType introTier);
    bool IsPlaying() const { return cards_.empty() || revealedCount_ < cards_.size(); }
    bool IsIntroducing() const { return intro_.IsLocked(); }
    void SetCardsInteractable(bool interactable);
    virtual void OnAllRevealed() {}

    // Those that have a hero.
    std::vector<Ref<NewHeroCard>> cards_;

private:
    void PresentImplementation() override;
    void DismissImplementation() override;
    void BackButtonImplementation() override;
    Task<> OnRevealCompleted(NewHeroCard* card);
    Task<> ShowHeroIntro(metagame::HeroPtr hero, bool isNew);

    SimpleWalletViewController& wallet_;
    metagame::TierType introTier_ = metagame::TierType::X;
    std::size_t revealedCount_ = 0;
    Locker intro_;
};

}  // namespace ui
