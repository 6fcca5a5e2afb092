/*
 * Picks the VIP perks to show for a level and draws one of them in a cell. GetShownPerks filters
 * the configured perks, GetPerkText makes a coloured text of one, and Setup puts that text in the
 * cell and, in another colour, in the tip that a click shows.
 */
#include "ui/screens/store/vip/vip_cell_view.h"

#include <algorithm>

#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "ui/framework/screen.h"

namespace ui {

namespace {

// A perk that the game doesn't have at present.
constexpr std::string_view TempRemovedVip = "vip_battle_skip";

// These also open with a stage.
constexpr std::pair<std::string_view, metagame::FeatureFlag> OpenedByStages[] = {
    {"vip_battle_speed", metagame::FeatureFlag::GameplayTimeScaleButton},
    {"vip_four_speed", metagame::FeatureFlag::Gameplay4xTimeScaleButton},
    {"vip_gauntlet_auto_selection", metagame::FeatureFlag::GauntletAutoSelect},
};

// Goes on behind what it has inserted, so a replacement that contains the tag isn't replaced
// again. The tag mustn't be empty, as that would be found without end.
void ReplaceTag(std::string& text, std::string_view tag, std::string_view with) {
    for (auto at = text.find(tag); at != std::string::npos; at = text.find(tag, at + with.size()))
        text.replace(at, tag.size(), with);
}

}  // namespace

std::vector<VIPPerk> GetShownPerks(const metagame::MetagameProvider& provider, std::int32_t level) {
    std::vector<VIPPerk> perks = provider.ConfigCache().VIPConfig().GetVIPConfigs(level);
    std::erase_if(perks, [&](const VIPPerk& perk) {
        // A perk that its stage has already opened is left out, since the player has it without
        // VIP.
        return perk.Name == TempRemovedVip || std::ranges::any_of(OpenedByStages, [&](const auto& opened) {
                   return opened.first == perk.Name && provider.FeatureFlagCache().CheckStage(opened.second);
               });
    });
    return perks;
}

std::string GetPerkText(const VIPPerk& perk) {
    // This value is in hours and the timer text takes seconds: 2 becomes 7200. The 64-bit factor
    // keeps a large value from overflowing.
    const bool isHours = perk.Name == "vip_oxi_total";
    std::string text = foundation::Localize(
        perk.Name, isHours ? foundation::ToTimerShort(perk.Value * std::int64_t{3600}) : std::to_string(perk.Value));
    // The translation marks the value with a bare tag. A changed perk gets it in white and keeps
    // the closing tag; otherwise both tags are removed.
    ReplaceTag(text, "<color>", perk.Changed ? "<color=white>" : "");
    if (!perk.Changed) ReplaceTag(text, "</color>", "");
    return perk.IsNew ? "<color=white>" + text + "</color>" : text;
}

ELEMENT(VIPCellView, BasicButton, body, newImage, normalImage, improvedMark, messageLabel)

void VIPCellView::Setup(const VIPPerk& perk, ITipShower& tips) {
    messageLabel->SetText(GetPerkText(perk));
    newImage->SetActive(perk.IsNew);
    normalImage->SetActive(!perk.IsNew);
    // A new perk shows only the new image, even if it is also marked as changed.
    improvedMark->SetActive(perk.Changed && !perk.IsNew);
    Recycle();
    // Without the white, which the tip's ground would swallow.
    WhenClicked(*this, [&tips, text = GetPerkText({perk.Name, perk.Value})] {
        // The text is the handler's own copy, but tips is held by reference and has to outlive the
        // handler.
        tips.ShowIconMessageTip("<color=#0C73F3>" + text + "</color>", "", true);
    });
}

}  // namespace ui
