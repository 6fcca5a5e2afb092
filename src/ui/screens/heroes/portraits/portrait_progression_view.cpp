/*
 * Draws the prize steps of a rarity as a bar and a row of prizes, and colours the one whose tier
 * equals the portrait's CollectedTier. Show remembers that prize in inForce_ for PlayStars, which
 * does nothing if no step matched.
 */
#include "ui/screens/heroes/portraits/portrait_progression_view.h"

#include "engine/views/element.h"

namespace ui {

ELEMENT(PortraitPrize, Widget, prizeText, prizeTierImage, starParticles)
ELEMENT(PortraitProgressionView, Widget, progressBar, collectButton, infoButton, prizes, lockedTextColor,
        unlockedTextColor)

void PortraitProgressionView::Show(const metagame::Portrait& portrait, std::int32_t rarity,
                                   const metagame::MetagamePortraitConfig& config) {
    const auto& steps = config.GetProgressionConfigs(rarity);
    // The bar follows MaxTier and the highlight below follows CollectedTier, so the bar can be
    // ahead while a prize waits.
    progressBar->Fill(config.GetPortraitPrizeNumber(portrait.MaxTier, rarity), std::ssize(steps));
    collectButton->SetType(portrait.HasPrizeToCollect(rarity, config) ? ButtonType::Primary : ButtonType::Disabled);
    collectButton->SetNotificationBadgeType(metagame::BadgeType::PortraitProgression, portrait.HeroInfoID);

    // Otherwise a portrait without a matching step would keep the prize of the one shown before.
    inForce_ = nullptr;
    for (std::size_t i = 0; i < prizes.size(); ++i) {
        PortraitPrize& prize = *prizes[i];
        prize.SetVisible(i < steps.size());
        // With five prizes and three steps, prizes 0 to 2 are filled and 3 and 4 stay hidden.
        if (i >= steps.size()) continue;
        const bool isInForce = steps[i].Tier == portrait.CollectedTier;
        if (isInForce) inForce_ = &prize;
        prize.prizeText->SetText(steps[i].GetValueText());
        prize.prizeText->SetColor(isInForce ? unlockedTextColor : lockedTextColor);
        prize.prizeTierImage->SetSprite(ToTierAsset(steps[i].Tier));
    }
}

void PortraitProgressionView::PlayStars() {
    if (inForce_) inForce_->starParticles->Play();
}

}  // namespace ui
