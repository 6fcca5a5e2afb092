/*
 * Demonstrates a card animator and a timeline: the controls trigger, restart or mute them, and the
 * animations call back to update the labels.
 */
#include <fmt/format.h>

#include "engine/motion/animator.h"
#include "engine/motion/timeline.h"
#include "engine/ui/label.h"
#include "engine/views/element.h"

namespace app {

using namespace engine;

class AnimationsPage : public Widget {
public:
    Ref<Animator> card;
    Ref<Timeline> show;
    Ref<Label> side, stars;

    void OnTurn() { card->SetTrigger("Turn"); }
    // Stopping first makes a press in the middle of the show start it over.
    void OnAgain() {
        show->Stop();
        show->Play();
    }
    // The switch says lit, Mute wants the opposite.
    void OnLight(bool on) { show->Mute("Light", !on); }

    // Called by the animations themselves.
    void OnTurned(int up) { side->SetText(up ? "face up" : "face down"); }
    void OnStar(int count) { stars->SetText(fmt::format("{} stars", count)); }
};
ELEMENT(AnimationsPage, Widget, card, show, side, stars, OnTurn, OnAgain, OnLight, OnTurned, OnStar)

}  // namespace app
