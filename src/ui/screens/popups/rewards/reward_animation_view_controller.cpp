/*
 * Tells the player about rewards in a popup and then lets them fly to wallets or the bag. Play
 * starts Run, which awaits ShowPopup if asked to, then FlyIn, then calls onFinish. Beside that,
 * TellTheRest watches the mailbox and gear caches and opens a popup of its own for what no other
 * popup has told. TakeBack cancels the popups that were opened before the request queue was idle.
 */
#include <algorithm>
#include <vector>

#include "engine/core/frame_loop.h"
#include "foundation/audio/events.h"
#include "foundation/storage/local_persistence_volatile.h"
#include "metagame/heroes/gear/metagame_gear_cache.h"
#include "metagame/social/mailbox/metagame_mailbox_cache.h"
#include "session/requests/imetagame_request_handler.h"
#include "ui/components/sound.h"
#include "ui/framework/flows/reward_flow.h"
#include "ui/framework/flows/ui_flow.h"
#include "ui/framework/root/celebration.h"
#include "ui/framework/root/overlays.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/framework/screen.h"
#include "ui/screens/campaign/screens.h"
#include "ui/screens/popups/inventory/inventory_items.h"
#include "ui/screens/popups/rewards/reward_animation_view.h"
#include "ui/screens/popups/rewards/reward_popup_view_controller.h"
#include "ui/screens/popups/screens.h"

namespace ui {

namespace {

using metagame::ListedItems;

// Plays don't wait for each other, and share nothing but the bag.
class RewardAnimationViewController final : public ViewControllerOf<RewardAnimationView>, public IRewardAnimator {
public:
    RewardAnimationViewController(RewardAnimationView& view, UIContext& context)
        : ViewControllerOf(view, context), IRewardAnimator(context.Provider()) {
        view.OverrideSortingOrder(ViewSortingOrder::Onboarding + ViewSortingOrder::ViewSortingOffset);
    }

    Task<> ShowPopup(ListedItems items, std::string message, CancellationToken token) override {
        const bool isConfirmed = Provider().Queue().IsIdle();
        // While requests are still queued, the popup also listens to refusal_, so that TakeBack
        // can end it. With an idle queue only the caller's token counts.
        const CancellationSource end({token, isConfirmed ? CancellationToken() : refusal_.Token()});
        if (items.empty() && !HasUntold()) co_return;
        const auto onItsWay = Flow().Reward().OnItsWay();
        const auto popup = co_await CreateRewardPopupViewController(Factory());
        // Asked again because the popup took time to load, and what was untold may have been told
        // or withdrawn meanwhile.
        if (items.empty() && !HasUntold()) co_return;
        // Without items the popup is only about untold things, so the message passed in is
        // replaced. Mail alone gets an empty one, which the popup hides.
        if (items.empty()) message = Provider().GearCache().UntoldChests().empty() ? "" : "chests_opened";
        popup->Setup(message, items, Provider().MailboxCache().TakeUntold());
        co_await PresentStackPopup(popup);
        // Closing the popup is what lets the wait below end after a cancellation. The subscription
        // lasts until this coroutine is done, hence the check that the popup is still alive.
        const Subscription takenBack = end.Token().OnCancel([shown = popup.Get()] {
            if (!shown->LifeToken().IsCancelled()) shown->Close();
        });
        PlaySound(foundation::EVENTS::PLAY_SFX_GENERAL_REWARD_COLLECT);
        co_await popup->WaitDismiss();
        // A popup closed by cancellation ends the wait just as one closed by the player does.
        // Throwing here keeps the refused items from flying and keeps Run from reaching onFinish.
        end.Token().ThrowIfCancelled();
        // Chest items join in flight only, without a second popup. Nothing waits for them here, so
        // this task may end while they are still in the air.
        Play(popup->FromChests(), false, {});
    }

    void Play(ListedItems items, bool showPopup, metagame::Callback<> onFinish) override {
        Run(std::move(items), showPopup, std::move(onFinish)).Forget();
    }

    void TakeBack() override {
        // The new source is in place before the old one is cancelled, so popups asked for from now
        // on aren't hit by this refusal.
        std::exchange(refusal_, {}).Cancel();
        const std::vector<VCInfo>& screens = Context().Presenter().Entries();
        const auto celebration = std::ranges::find_if(screens, [](const VCInfo& screen) {
            return dynamic_cast<const ICelebration*>(screen.ViewController.Shared().get()) != nullptr;
        });
        if (celebration != screens.end()) celebration->ViewController.Shared()->Close();
    }

private:
    void PresentImplementation() override {
        AddCacheObserverCallback(Provider().MailboxCache(), [this] { TellTheRest().Forget(); });
        AddCacheObserverCallback(Provider().GearCache(), [this] { TellTheRest().Forget(); });
        // Covers what was already untold before the observers were added.
        TellTheRest().Forget();
    }

    // What had no room, and what was in chests that the player has seen closed.
    bool HasUntold() const {
        return Provider().MailboxCache().HasUntold() || !Provider().GearCache().UntoldChests().empty();
    }

    // Most ways of getting something end in a popup, which then tells also this. The others, such as battles and friends'
    // gifts, and slow lines leave that to this.
    Task<> TellTheRest() {
        if (!HasUntold()) co_return;
        // Both caches can call this again while a round is waiting. The later call gives up at
        // once, and the running loop picks up the news through HasUntold.
        const Locker::Unlocker telling = telling_.LockIfAvailable();
        if (!telling) co_return;
        const CancellationToken token = DismissCancellationToken();
        // Remembers which screens were open at the start, so that HasPlayerAMoment can tell later
        // ones apart. The pointers are weak and keep no screen alive.
        screensThen_.clear();
        for (const VCInfo& entry : Context().Presenter().Entries())
            screensThen_.push_back(entry.ViewController.Shared());
        while (HasUntold()) {
            const Task<> waited = Until([this] { return HasPlayerAMoment() || !HasUntold(); }, token);
            co_await waited;
            co_await Delay(1, token);
            // The moment may have passed during the delay, and then the wait starts over. If
            // instead everything has been told by now, ShowPopup returns without opening anything.
            if (!HasPlayerAMoment()) continue;
            const Task<> told = ShowPopup(ListedItems(), {}, token);
            co_await told;
        }
    }

    // Screens that have opened since may be part of the celebration, and a busy one may still have a popup to come.
    bool HasPlayerAMoment() const {
        const std::vector<VCInfo>& screens = Context().Presenter().Entries();
        if (screens.empty() || foundation::LocalPersistenceVolatile::InGameplay()) return false;
        if (IsFormingTeam(Context().Presenter())) return false;
        const auto isOnTop = [&](const auto& screen) {
            return screen.lock() == screens.back().ViewController.Shared();
        };
        // If A was open at the start and B now lies on top of it, B is new and the popup waits
        // until A is on top again. A lone screen never counts as new.
        const bool isNew = screens.size() > 1 && std::ranges::none_of(screensThen_, isOnTop);
        const ScreenPtr<> seen = Context().Wireframe().TopMost();
        return !isNew && seen && !seen->IsBusy();
    }

    Task<> Run(ListedItems items, bool showPopup, metagame::Callback<> onFinish) {
        const auto onItsWay = Flow().Reward().OnItsWay();
        if (showPopup) {
            // A popup that was taken back throws out of this wait, so neither the flights nor
            // onFinish follow.
            const Task<> closed = ShowPopup(items, {}, {});
            co_await closed;
        }
        if (!items.empty()) {
            const Task<> arrived = FlyIn(items);
            co_await arrived;
        }
        if (onFinish) onFinish();
    }

    Task<> FlyIn(ListedItems items) {
        Destinies shown = GetMapItemTypeToDestiny.Ask().value_or(Destinies());
        std::vector<Task<>> flights;
        bool involvesBag = false;
        // The target named by the current screen comes first, then the bag for inventory items,
        // then the default wallet for the type. An item with none of these doesn't fly.
        for (const auto& item : items) {
            Node* destiny = shown[item->Type()].Get();
            if (!destiny && IsInventoryItem(*item)) {
                destiny = view_->defaultAnimationDestinyTransform.Get();
                involvesBag = true;
            }
            if (!destiny) destiny = view_->DefaultCurrencyDestiny(item->Type());
            if (destiny) flights.push_back(view_->Fly(item, *destiny));
        }

        // A popup that collects something closes in the same moment, and then the hub can be seen.
        if (involvesBag) co_await NextFrame();
        // Screens are asked for their bag only when something is heading for one. No answer counts
        // as no, and then this view shows its own.
        const bool showsOwnBag = involvesBag && !TryShowInventoryIcon.Ask().value_or(false);
        if (showsOwnBag) view_->ShowInventoryContainer();
        // The bag has to stay until the slowest flight is in, so all of them are awaited together
        // before it is hidden.
        const Task<> arrived = WhenAll(std::move(flights));
        co_await arrived;
        if (showsOwnBag) view_->HideInventoryContainer();
    }

    CancellationSource refusal_;
    Locker telling_;
    std::vector<std::weak_ptr<ViewController>> screensThen_;
};

}  // namespace

ScreenPtr<> CreateRewardAnimationOverlay(UIContext& context) {
    return context.ViewLoader().Load<RewardAnimationViewController>("RewardAnimationView", context);
}

}  // namespace ui
