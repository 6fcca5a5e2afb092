// What a playtest knows of the game's screens.

#include <fmt/format.h>

#include <map>
#include <set>

#include "app/game.h"
#include "engine/driver/host.h"
#include "engine/driver/sight.h"
#include "engine/views/view_builder.h"
#include "foundation/storage/local_persistence_player.h"
#include "metagame/economy/seasons/metagame_seasons_cache.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "tour/playtest/opener.h"
#include "tour/playtest/playtest.h"
#include "ui/components/frames/frame.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/framework/view.h"
#include "ui/framework/view_controller.h"

namespace tour {

namespace {

// A static inside a function is made at the first call, so an Opener that is itself a static
// object of another file can register before main, whatever order the files are initialised in.
std::map<std::string, Opener::Create>& Openers() {
    static std::map<std::string, Opener::Create> openers;
    return openers;
}

// An Opener goes before a factory row of the same name, so it can supply the arguments that a row
// without Create needs. Rows match by view key or by method, and the first match decides: if it
// has no Create, the search ends with an error.
Opener::Create FindOpener(const std::string& name) {
    if (Openers().contains(name)) return Openers()[name];
    for (const auto& row : ui::ScreenRow::All()) {
        if (row.Key != name && row.Method != name) continue;
        if (row.Create) return row.Create;
        throw engine::DriverError(fmt::format("{} needs arguments: give it an Opener (playtest/opener.h)", row.Method));
    }
    throw engine::DriverError(fmt::format("neither the factory nor an Opener knows '{}'", name));
}

}  // namespace

// Of two Openers with one name the first to register stays, as emplace leaves an existing entry
// alone.
Opener::Opener(std::string name, Create create) {
    Openers().emplace(std::move(name), create);
}

void Playtest::Open(const std::string& name) {
    const Opener::Create create = FindOpener(name);
    ui::VCPresenter& stack = Game().Screens().Presenter();
    // The factory comes from the controller of the topmost screen, so one has to be there before
    // another can be made.
    if (!driver_.Until([&] { return stack.Peek() != nullptr; })) driver_.Fail("there is no screen to open it on");
    const auto making = create(stack.Peek()->ViewController->Factory()).Untyped();
    if (!driver_.Until([&] { return making.IsDone(); })) driver_.Fail(name + " is never made");
    const ui::ScreenPtr<> screen = making.Result();
    // The new view itself decides how it is shown: with a shaded Frame in it, it is a popup,
    // otherwise a full screen.
    const auto* frame = screen->GetView().Owner().GetInChildren<ui::Frame>(true);
    (frame && frame->shade ? stack.PushPopup(screen) : stack.PushFullScreen(screen)).Forget();
    driver_.Advance(engine::Leisurely.pause);
}

// An account that was made in one go has earned many offers at once, which would greet it on every screen.
void Playtest::MarkOffersSeen() {
    const metagame::MetagameProvider& provider = game_->Provider();
    foundation::LocalPersistencePlayer& remembered = provider.LocalPersistence();
    for (const auto& product : provider.StoreCache().GetAllProducts()) remembered.SetDealSeen(product->Id, true);
    for (const auto& pack : provider.SeasonsCache().GetPackOfferSeasons()) remembered.SetViewSeen(pack->Kind, true);
}

void Playtest::CloseEveryPopup() {
    // The last entry left is the hub. Twenty presses of the back key are allowed; if there is
    // still more than one entry after them, the loop gives up instead of running on.
    for (int tries = 0; game_->Screens().Presenter().Entries().size() > 1; ++tries) {
        if (tries == 20) driver_.Fail("the back key does not lead to the hub");
        driver_.Back();
    }
}

std::vector<std::string> Playtest::SeenViews() const {
    std::vector<ui::View*> views;
    host_->Scene().Root().CollectInChildren(views);
    const engine::Sight sight(host_->Ui());
    std::vector<std::string> keys;
    for (const ui::View* view : views) {
        const auto* origin = engine::ViewOrigin::Find(view->Owner());
        if (!origin || !sight.Sees(view->Owner())) continue;
        // A file may be nothing but another one with attributes; the outermost has the key.
        const engine::ViewScope* file = nullptr;
        // Follows the scopes outwards as long as they share this view's object as their root. If
        // file A is nothing but file B with attributes, the walk goes from B to A, and the key is
        // A's.
        for (const auto* scope = origin->scope.get(); scope && scope->root == &view->Owner();
             scope = scope->outer.get()) {
            file = scope;
        }
        if (file) keys.push_back(file->file->Name());
    }
    return keys;
}

std::vector<std::string> Playtest::AllViews() {
    // The overlays, and the screens that are made without a row of their own.
    std::set<std::string> keys = {"ConnectionView",   "FatalErrorView", "IntroMotionView", "LoadingView",
                                  "MatchLoadingView", "OnboardingView", "PlayMoneyView",   "RewardAnimationView",
                                  "TapFeedbackView",  "TipView"};
    for (const auto& row : ui::ScreenRow::All()) keys.emplace(row.Key);
    // The set has sorted the keys and dropped doubles, should a row repeat one of the names above.
    return {keys.begin(), keys.end()};
}

}  // namespace tour
