/*
 * Adds the script commands that lead a playtest through the tutorial. The command follow-hand
 * calls Obey again and again while the game's time advances, until the overlays have asked for the
 * wanted number of gestures and got them. The command flag sets a value in
 * LocalPersistenceVolatile directly.
 */
#include "engine/driver/host.h"
#include "engine/ui/ui.h"
#include "engine/views/value.h"
#include "foundation/storage/local_persistence_volatile.h"
#include "tour/playtest/playtest.h"
#include "ui/screens/onboarding/onboarding_view.h"

// Plays the tutorial as an obedient player does.

namespace tour {
namespace {

constexpr double LongestWaitForGuide = 90;

// Does what one of the tutorial's layers asks for; false when none asks for anything yet.
bool Obey(engine::Host& host, engine::Driver& driver) {
    if (host.Ui().Input().IsBlocked()) return false;
    std::vector<ui::OnboardingView*> overlays;
    host.Ui().Root().CollectInChildren(overlays);
    for (const ui::OnboardingView* overlay : overlays) {
        if (overlay->IsScreenLocked()) {
            const engine::Label& hint = *overlay->balloon->tapHint;
            // A locked screen wants a tap anywhere, but not before its hint has almost faded in.
            // Until then the other overlays are not looked at either.
            if (!hint.Owner().Active() || hint.GetColor().a < 0.9f) return false;
            driver.Tap({});
            return true;
        }
        const auto stroke = overlay->hand->Asked();
        if (!stroke) continue;
        // A stroke that ends where it began is a tap.
        if (stroke->From == stroke->To) {
            driver.Tap(stroke->From);
        } else {
            driver.Swipe(stroke->From, stroke->To - stroke->From, 0.5);
        }
        return true;
    }
    return false;
}

}  // namespace

void Playtest::AddTutorialCommands() {
    script_->Add({"follow-hand", "[TIMES]", [this](const engine::Script::Words& words) {
                      for (int left = words.empty() ? 1 : engine::ParseValue<int>(words[0]); left > 0; --left) {
                          // The wait starts anew for each gesture and counts the game's seconds,
                          // in steps of 0.05.
                          for (double waited = 0; !Obey(*host_, driver_); waited += 0.05) {
                              if (waited > LongestWaitForGuide) driver_.Fail("the tutorial asks for nothing");
                              driver_.Advance(0.05);
                          }
                      }
                  }});
    script_->Add({"flag", "NAME [true|false]", [](const engine::Script::Words& words) {
                      // Without a second word the flag becomes true, as it does with one other
                      // than "false".
                      foundation::LocalPersistenceVolatile::SetBool(words[0], words.size() < 2 || words[1] != "false");
                  }});
}

}  // namespace tour
