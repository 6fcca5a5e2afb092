/*
 * Runs the showing of rewards behind one lock. ShowRewards() awaits the popup, then the intro of
 * each pending hero, and plays the items last. An exception on the way skips what follows and
 * frees the lock. WaitForArrival() takes no lock but watches it, together with the copies of
 * onItsWay_ that are out.
 */
#include "ui/framework/flows/reward_flow.h"

#include "engine/core/frame_loop.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "ui/framework/factory/screen_roles.h"
#include "ui/framework/factory/view_controller_factory.h"
#include "ui/framework/root/i_reward_animator.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/heroes/screens.h"

namespace ui {

Task<> RewardFlow::ShowRewards(const metagame::RewardsOutput& rewards, std::string message,
                               bool applyAvailabilityChecker) {
    return ShowRewards(ToItems(Provider(), rewards, applyAvailabilityChecker), std::move(message));
}

Task<> RewardFlow::ShowRewards(metagame::ListedItems items, std::string message) {
    const Locker::Unlocker turn = co_await locker_.Lock(LifeToken());
    const Task<> closed = Context().RewardAnimator().ShowPopup(items, message, LifeToken());
    co_await closed;
    // The overload without a token would queue behind the ticket held here and never get its turn.
    co_await TryShowNewHeroesIntro(LifeToken());
    Context().RewardAnimator().Play(items, false);
}

Task<> RewardFlow::TryShowNewHeroesIntro() {
    const Locker::Unlocker turn = co_await locker_.Lock(LifeToken());
    co_await TryShowNewHeroesIntro(LifeToken());
}

Task<> RewardFlow::TryShowNewHeroesIntro(CancellationToken token) {
    // Asked anew after each intro, so a hero who becomes pending meanwhile gets one too.
    while (Provider().HeroCache().HasPendingIntroHero()) {
        const auto hero = Provider().HeroCache().ConsumeNextPendingIntroHero();
        const ScreenPtr<> screen = co_await CreateHeroIntroViewController(Factory(), token);
        co_await PresentStackFullScreen(screen);
        // An intro that is on the stack starts, whether or not somebody still waits for it.
        screen.As<IHeroIntro>()->StartHeroIntro(hero, true);
        co_await screen->WaitDismiss(token);
        if (!Provider().HeroCache().HasHeroLike(*hero)) throw TaskCancelled();
    }
}

Task<> RewardFlow::WaitForArrival(ViewController& screen) {
    const auto busy = screen.BeBusy();
    const CancellationToken token = screen.DismissCancellationToken();
    // Whoever collects something or closes its popup lets it fly a moment later.
    do {
        // Two frames pass even when nothing is under way. The flow's own pointer counts as 1 in
        // use_count(); with a popup and a flight it is 3, and the loop goes on.
        const Task<> moment = Frames(2, token);
        co_await moment;
    } while (locker_.IsLocked() || onItsWay_.use_count() > 1);
}

}  // namespace ui
