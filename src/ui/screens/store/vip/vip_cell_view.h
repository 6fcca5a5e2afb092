#pragma once

#include <string>
#include <vector>

#include "metagame/economy/vip/metagame_vip_config.h"
#include "ui/components/buttons/basic_button.h"
#include "ui/components/lists/list_row.h"
#include "ui/framework/forward.h"

namespace ui {

using VIPPerk = metagame::MetagameVIPConfig::VIPPerk;

// What the player is told that a level gives. What the campaign has given them already is no reason to pay.
std::vector<VIPPerk> GetShownPerks(const metagame::MetagameProvider& provider, std::int32_t level);
// Texts mark what may change with a bare <color>. That part is white where it has changed, and all of a new perk is.
std::string GetPerkText(const VIPPerk& perk);

// One perk in a list. A tap repeats it in a tip.
class VIPCellView final : public BasicButton, public ListRow {
public:
    static constexpr float Height = 116;

    Ref<Node> body, newImage, normalImage, improvedMark;
    Ref<foundation::SmartText> messageLabel;

    void Setup(const VIPPerk& perk, ITipShower& tips);
};

}  // namespace ui
