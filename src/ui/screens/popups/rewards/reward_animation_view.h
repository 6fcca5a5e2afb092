#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/motion/tween.h"
#include "ui/framework/view.h"

namespace metagame {
class IItem;
}

namespace ui {

class RewardAnimationPlayer;

class RewardAnimationView final : public CanvasView {
public:
    Ref<RewardAnimationPlayer> itemAnimations;
    // By type: what flies as a shower of coins instead of as its tile.
    std::map<std::string, Ref<RewardAnimationPlayer>> currencyAnimations;
    Ref<Node> defaultAnimationDestinyTransform;
    Ref<Node> defaultSoftCurrencyDestiny, defaultHardCurrencyDestiny, defaultPlayerExpCurrencyDestiny;
    Ref<CanvasGroup> inventoryContainer;
    float spawnRadius = 230;

    // Where a currency flies to when the screen shows no wallet; null for one that doesn't fly then.
    Node* DefaultCurrencyDestiny(std::string_view type) const;
    // Done when it has arrived.
    Task<> Fly(std::shared_ptr<metagame::IItem> item, Node& destiny);

    // A bag for screens that show none. It stays until it has been hidden as often as it was shown.
    void ShowInventoryContainer();
    void HideInventoryContainer();

private:
    int bagUsers_ = 0;
    Tween fade_;
};

}  // namespace ui
