#pragma once

#include "ui/screens/store/offers/offer_page.h"
#include "ui/screens/store/passes/season_pass.h"

namespace foundation {
class SmartText;
}

namespace ui {

class Countdown;
class ScrollerGrid;
class StateView;

class SeasonPassView final : public CanvasView {
public:
    Ref<Button> infoButton, proceedButton, unlockButton;
    Ref<foundation::SmartText> score;
    Ref<Countdown> timeLeft;
    Ref<Node> shieldActive, track;
    Ref<ScrollerGrid> scroller;
    Ref<StateView> state;
};

// The track of a pass, on which its rewards are collected.
class SeasonPassPage : public OfferPage<SeasonPassView> {
public:
    SeasonPassPage(SeasonPassView& view, UIContext& context, const SeasonPass& pass);

protected:
    // Leaves the offers for a screen above the hub's competitions.
    Task<> GoTo(ScreenPtr<> screen);

private:
    virtual ScreenTask<> CreatePurchasePage() = 0;
    // To where points are earned.
    virtual Task<> ProceedClicked() = 0;

    void PresentImplementation() override;
    void FocusIn() override { Draw(); }

    void Draw();
    void ShowTrack(const metagame::SeasonRef& season);
    void ShowShield(bool isActive);
    void CollectRewards(const std::string& kind);
    Task<> RefreshSeason();
    Task<> CheckExpiredRewards(std::string kind);

    const SeasonPass pass_;
    bool firstSetup_ = true;
};

}  // namespace ui
