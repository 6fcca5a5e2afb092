/*
 * Shows the tutorial's speech balloon beside a spot on the screen. Show picks the speaker, sets
 * the texts, places the balloon and starts its tweens; Hide drops the tweens and the spot. While a
 * spot is held, OnLateUpdate works out the position anew, so the balloon follows a spot that
 * moves.
 */
#include "ui/screens/onboarding/onboarding_balloon.h"

#include <algorithm>
#include <array>

#include "engine/motion/figure.h"
#include "engine/motion/node_tweens.h"
#include "engine/motion/ui_tweens.h"
#include "engine/ui/ui.h"
#include "engine/views/element.h"
#include "foundation/audio/events.h"
#include "ui/components/sound.h"

namespace ui {
namespace {

struct GuideHero {
    const char *Figure, *Name;
};
// The position in this array is the hero type passed to Show, so reordering entries changes who
// speaks.
constexpr std::array GuideHeroes{GuideHero{"hero_furion", "hero_name_hero_nat_missile"},
                                 GuideHero{"hero_pyromancer", "hero_name_hero_fir_flamesphere"},
                                 GuideHero{"hero_archer", "hero_name_hero_nat_archer"}};

// Between spot and balloon there has to be room for the hand too.
constexpr float GapAboveSpot = 50, GapBelowSpot = 40, HandLength = 190, GapToScreenEdge = 110;

}  // namespace

ELEMENT(OnboardingBalloon, Widget, paper, message, speaker, tapHint, hero)

void OnboardingBalloon::Show(int heroType, Spot beside, const std::string& messageKey,
                             std::optional<float> tapToContinueDelay) {
    // A type outside the array, such as -1, keeps the previous speaker.
    if (heroType >= 0 && heroType < std::ssize(GuideHeroes)) heroType_ = heroType;
    const GuideHero& guide = GuideHeroes[static_cast<std::size_t>(heroType_)];
    hero->SetKey(guide.Figure);
    speaker->SetKey(guide.Name);
    message->SetKey(messageKey);
    beside_ = std::move(beside);
    SetVisible(true);
    // Places the balloon right away; beside_ has to be set by now, as the position is derived from
    // it.
    OnLateUpdate();

    // Only the height starts at zero, so the paper unfolds vertically.
    paper->Owner().SetScale({1, 0, 1});
    opening_ = ScaleTo(paper->Owner(), 1, 0.2f).Ease(Ease::OutSine).Unscaled();
    // An earlier blink is dropped before the hint's alpha is reset below.
    blinking_ = {};
    tapHint->SetVisible(tapToContinueDelay.has_value());
    tapHint->SetAlpha(0);
    if (tapToContinueDelay) Blink(*tapToContinueDelay, 0.1f);
    PlaySound(foundation::EVENTS::PLAY_SFX_TUTORIAL_BUBBLE);
}

void OnboardingBalloon::Hide() {
    opening_ = {};
    blinking_ = {};
    beside_ = {};
    SetVisible(false);
}

void OnboardingBalloon::Blink(float delay, float fadeIn) {
    // Fades the hint in once after the delay, then swings it between 1 and 0 without end. Unscaled
    // time keeps it going while the game's clock is slowed or stopped.
    blinking_ = FadeTo(*tapHint, 1, fadeIn).Delay(delay).Unscaled().OnComplete([this] {
        blinking_ = FadeTo(*tapHint, 0, 0.5f).Loops(Forever, LoopKind::Yoyo).Unscaled();
    });
}

void OnboardingBalloon::OnLateUpdate() {
    // The farthest the balloon's centre may be from the middle: a canvas 1920 high and a balloon
    // 400 high give 960 - 110 - 200 = 650.
    const float half = Box().Height() / 2, reach = Ui::Current().CanvasSize().y / 2 - GapToScreenEdge - half;
    float y = 0;
    if (const std::optional<Rect> spot = beside_.Bounds()) {
        // A spot below the middle gets the balloon above it, any other gets it below. The larger
        // distance wins: for a spot from -300 to -200 and a half height of 200, max(-150, -60) +
        // 200 = 140.
        y = spot->Center().y < 0 ? std::max(spot->Max().y + GapAboveSpot, spot->Center().y + HandLength) + half
                                 : std::min(spot->y - GapBelowSpot, spot->Center().y - HandLength) - half;
    }
    // Unlike std::clamp, this order stays defined when the balloon is too tall and reach turns
    // negative; the result is then reach itself.
    Box().SetAnchoredPosition({0, std::min(std::max(y, -reach), reach)});
}

}  // namespace ui
