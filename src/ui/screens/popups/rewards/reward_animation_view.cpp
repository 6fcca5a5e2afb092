/*
 * Lets rewards fly from around the middle of the view to a target node, which bounces when they
 * arrive. Fly picks the player by item type, launches the flight at once and returns a task for
 * its arrival. The bag is shared by overlapping plays and counted, so it fades in for the first
 * user and out after the last.
 */
#include "ui/screens/popups/rewards/reward_animation_view.h"

#include <cmath>
#include <numbers>

#include "engine/core/random.h"
#include "engine/motion/ui_tweens.h"
#include "engine/views/element.h"
#include "metagame/economy/currencies/currencies.h"
#include "metagame/economy/items/iitem.h"
#include "ui/screens/popups/flights/item_reward_animation.h"
#include "ui/screens/popups/flights/reward_animation_player.h"

namespace ui {

namespace {

constexpr float BagFadeSeconds = 0.2f;

Task<> BounceOnArrival(Task<> flight, Ref<Node> destiny) {
    co_await flight;
    // Checked only after the flight, since the target may have gone while it was under way.
    if (!destiny) co_return;
    Animate(*destiny, 0.0f, 1.0f, 0.25f, [destiny](float share) {
        // Half a sine wave: 1 at the start, 1.25 halfway. The end is set to exactly 1, because the
        // sine of a rounded pi isn't quite 0.
        const float scale = share < 1 ? 1 + 0.25f * std::sin(share * std::numbers::pi_v<float>) : 1;
        destiny->SetScale({scale, scale, 1});
    }).Unscaled();
}

}  // namespace

ELEMENT(RewardAnimationView, CanvasView, itemAnimations, currencyAnimations, defaultAnimationDestinyTransform,
        defaultSoftCurrencyDestiny, defaultHardCurrencyDestiny, defaultPlayerExpCurrencyDestiny, inventoryContainer,
        spawnRadius)

Node* RewardAnimationView::DefaultCurrencyDestiny(std::string_view type) const {
    if (type == metagame::Currencies::Soft) return defaultSoftCurrencyDestiny.Get();
    if (type == metagame::Currencies::Hard) return defaultHardCurrencyDestiny.Get();
    return type == "exp" ? defaultPlayerExpCurrencyDestiny.Get() : nullptr;
}

Task<> RewardAnimationView::Fly(std::shared_ptr<metagame::IItem> item, Node& destiny) {
    const auto shower = currencyAnimations.find(item->Type());
    RewardAnimationPlayer& player = shower == currencyAnimations.end() ? *itemAnimations : *shower->second;
    RewardAnimation& animation = player.InstantiateRewardAnimation();
    if (auto* tile = dynamic_cast<ItemRewardAnimation*>(&animation)) tile->SetItem(std::move(item));
    animation.Box().SetAnchoredPosition(
        {Chance().Range(-spawnRadius, spawnRadius), Chance().Range(-spawnRadius, spawnRadius)});
    return BounceOnArrival(player.Launch(animation, nullptr, &destiny), &destiny);
}

void RewardAnimationView::ShowInventoryContainer() {
    if (bagUsers_++ > 0) return;
    // A fade-out may still be running when the bag is wanted again; it must not go on against the
    // new fade-in.
    fade_.Kill();
    inventoryContainer->SetVisible(true);
    inventoryContainer->SetAlpha(0);
    fade_ = FadeTo(*inventoryContainer, 1, BagFadeSeconds).Unscaled();
}

void RewardAnimationView::HideInventoryContainer() {
    // With two users the first call brings the count from 2 to 1 and leaves the bag; the second
    // reaches 0 and fades it out.
    if (--bagUsers_ > 0) return;
    fade_.Kill();
    fade_ = FadeTo(*inventoryContainer, 0, BagFadeSeconds).Unscaled().OnComplete([this] {
        inventoryContainer->SetVisible(false);
    });
}

}  // namespace ui
