#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "metagame/framework/constants/onboarding.h"
#include "ui/screens/onboarding/awaited.h"
#include "ui/screens/onboarding/spot.h"

namespace ui {

class OnboardingView;

using OnboardingStep = metagame::Onboarding::Step;

// The screen around the spot: as it is, darkened, or darkened and dead to touches.
enum class Dark { None, Dim, Block };
// A drag leads from `At` to `To`; a swipe goes to and fro.
enum class Hand { None, Tap, TapFlipped, Drag, Swipe };

// One beat of a guided step; its parts happen in the order in which they stand here. Times are real seconds.
struct GuideRow {
    std::function<bool()> If = {};  // asked when the row's turn has come
    bool NoBack = false;            // the back key does nothing during this row
    float Lock = 0;                 // waits with touches locked
    float Pause = 0;                // waits with touches free
    std::function<void()> Do = {};
    bool Complete = false;  // tells the server that the step is learnt

    // A row that shows something replaces all that was shown; one that doesn't leaves it, unless it says Clear. One
    // whose spot is missing ends here.
    bool Clear = false;
    Spot At = {}, To = {};
    ui::Dark Dark = Dark::None;
    ui::Hand Hand = Hand::None;
    float HandAfter = 0;   // for players who don't find it by themselves
    std::string Say = {};  // a key; the balloon stands above or below the spot, or in the middle without one
    int Speaker = -1;      // 0 to 2; otherwise whoever spoke last
    Spot SayAt = {};       // where the balloon should keep clear of something else than the spot
    std::string Report = {};

    // After either wait everything is hidden. Without one, it stays until another screen is on top.
    std::optional<float> TapAfter = {};  // locks touches; after that time a tap anywhere goes on
    Awaited Until = {};
};

// Runs the rows of one step on one screen. They end when another screen has come on top, which a frame later is handed
// the pending steps in its turn; locks are given back however they end. Copies are cheap.
class Guide {
public:
    Guide(ViewController& screen, OnboardingStep step, OnboardingView& overlay, CancellationToken turn);

    // `atEnd` gives back what the rows have taken from the screen (its scrolling, the battle's clock), also when they
    // are cut short.
    void Run(std::vector<GuideRow> rows, std::function<void()> atEnd = {}) const;
    // The same for a coroutine that has more to do afterwards, such as a loop. It is cancelled with the rows.
    Task<> Play(std::vector<GuideRow> rows, std::function<void()> atEnd = {}) const;

    OnboardingStep Step() const { return step_; }
    // For waits of the screen's own.
    const CancellationToken& Token() const { return turn_; }

private:
    static Task<> PlayRows(Guide guide, std::vector<GuideRow> rows, std::function<void()> atEnd);
    Task<> PlayRow(GuideRow row) const;
    void Show(const GuideRow& row) const;

    ViewController* screen_;
    OnboardingStep step_;
    Ref<Widget> overlay_;
    CancellationToken turn_;
};

// A screen that takes part in the tutorial. When it has come on top it is handed each pending step, the lowest first.
class IOnboardingViewController {
public:
    virtual ~IOnboardingViewController() = default;
    virtual void HandleOnboardingStep(OnboardingStep step, const Guide& guide) = 0;
};

}  // namespace ui
