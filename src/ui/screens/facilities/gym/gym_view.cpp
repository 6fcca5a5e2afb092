/*
 * Draws the gym: the chosen hero, the places for those to be merged, and the celebration of a new
 * tier. SetSelectedHeroes redraws everything from one list, whose first entry is the main hero and
 * whose null entries are places still to fill. PlayAscend covers the screen and returns a task
 * that ends with its animation; the caller then has to call EndAscend to uncover it. The tween
 * admiring_ links them: a tap or an emptied selection completes it early.
 */
#include "ui/screens/facilities/gym/gym_view.h"

#include "engine/motion/node_tweens.h"
#include "engine/views/element.h"
#include "foundation/audio/events.h"
#include "foundation/localization/game_localization_extensions.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/sound.h"

namespace ui {

ELEMENT(GymSlot, Widget, heroButton, slotButton, waiting, anyHero, factionImage)
ELEMENT(GymView, CanvasView, heroesBoxView, factionFilterView, ascendButton, autoAscendButton, smartAscendButton,
        infoButton, gymSlots, gymSlotsContainer, heroDetails, greeting, selectionLabel, nameLabel, rank, hero3d,
        confetti, tierUp, tierUpPrize, tierUpSkip, tierUpRays, tierUpEmblem, tierUpLabel, OnSkip)

void GymSlot::SetStateToHero(const metagame::HeroPtr& hero) {
    waiting->SetActive(false);
    heroButton->SetVisible(true);
    heroButton->Setup(hero, {}, {},
                      ItemViewConfig::ShowLevel | ItemViewConfig::UseResonatedLevel | ItemViewConfig::HideNewIcon);
}

void GymSlot::SetStateToWaiting(const metagame::Hero& mainHero) {
    // A clone is changed, so the main hero keeps its tier while the shadow shows the one that is
    // asked for.
    const metagame::HeroPtr wanted = mainHero.CloneHero();
    // Needs a tier config. A main hero that merges nobody has a list of one, without null places,
    // and so doesn't get here.
    wanted->SetTier(mainHero.TierConfig()->NextReq);
    heroButton->SetVisible(false);
    waiting->SetActive(true);
    slotButton->Setup(wanted, {}, {}, ItemViewConfig::HideNewIcon);
    anyHero->SetActive(mainHero.TierConfig()->NextRule != "same");
    factionImage->SetSprite(GetFactionAssetKey(mainHero.Faction()));
}

void GymView::SetSelectedHeroes(const metagame::HeroList& heroes) {
    const bool hasHero = !heroes.empty();
    greeting->SetActive(!hasHero);
    heroDetails->SetActive(hasHero);
    gymSlotsContainer->SetActive(hasHero);
    ascendButton->SetVisible(hasHero);
    selectionLabel->SetKey(hasHero ? "gym_box_description_some" : "gym_box_description_none");
    // A new log-in has taken the hero away: it may not have risen at all.
    if (!hasHero) return admiring_.Complete();

    const metagame::Hero& hero = *heroes.front();
    for (std::size_t i = 0; i < gymSlots.size(); ++i) {
        // The list may be shorter than the row of slots: a hero that takes one other fills two,
        // and the rest are hidden. The size is tested before heroes[i] is read.
        gymSlots[i]->SetVisible(i < heroes.size());
        if (i >= heroes.size()) continue;
        if (heroes[i])
            gymSlots[i]->SetStateToHero(heroes[i]);
        else
            gymSlots[i]->SetStateToWaiting(hero);
    }
    nameLabel->SetText(hero.Name());
    rank->Show(hero);
    hero3d->Set3dAsset(ToHeroUIAssetName(hero));
}

// Expects the hero to have been shown through SetSelectedHeroes, since the cheer is played on the
// model in hero3d.
Task<> GymView::PlayAscend(const metagame::Hero& hero, CancellationToken token) {
    constexpr float PopSeconds = 0.3f, AdmiringSeconds = 2.2f;
    // There may be no model to cheer; the rest of the celebration goes on without it.
    if (HeroVisual3dUI* visual = hero3d->HeroUI()) visual->PlayTierUp();
    confetti->Play();
    tierUp->SetActive(true);
    tierUpSkip->SetActive(true);
    tierUpRays->SetColor(GetTierTextColor(hero.Tier()));
    tierUpEmblem->Setup(hero.Tier());
    tierUpLabel->SetText(foundation::ToLocalizedTierName(hero.TierNum()));
    tierUpLabel->SetColor(GetTierTextColor(hero.Tier()));
    // The prize starts at 0.3 of its size, pops to full size in 0.3 seconds and is held for 2.2,
    // so the whole lasts 2.5 seconds unless it is skipped.
    tierUpPrize->SetScale({0.3f, 0.3f, 1});
    PlaySound(foundation::EVENTS::PLAY_SFX_UI_CARD_ELITE_REVEAL);
    admiring_ =
        Sequence(*this).Append(ScaleTo(*tierUpPrize, 1, PopSeconds).Ease(Ease::OutBack)).Interval(AdmiringSeconds);
    // Waits on the tween just stored, the same one that OnSkip completes.
    return admiring_.Wait(std::move(token));
}

void GymView::EndAscend() {
    tierUp->SetActive(false);
    tierUpSkip->SetActive(false);
}

void GymView::OnSkip() {
    // Just ends the wait. The cover goes when the caller of PlayAscend resumes and calls
    // EndAscend.
    admiring_.Complete();
}

}  // namespace ui
