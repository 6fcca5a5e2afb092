/*
 * Plays an elite hero's reveal over the screen in two tweens. Gather swells and shakes the card
 * until a flash covers it, then Arrive swaps the card for the hero behind that flash and holds the
 * pose. Play runs them in order under a lock, so overlapping calls take turns, and OnSkip reaches
 * only the second tween.
 */
#include "ui/screens/summon/celebration/elite_entrance.h"

#include "engine/motion/node_tweens.h"
#include "engine/motion/ui_tweens.h"
#include "engine/views/element.h"
#include "foundation/localization/game_localization_extensions.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/colors.h"
#include "ui/components/heroes/asset_hero_ui_handler.h"
#include "ui/components/sound.h"
#include "ui/screens/summon/celebration/new_hero_card.h"

namespace ui {

ELEMENT(EliteEntrance, Widget, card, arrival, figureRoot, namePlate, flash, halo, figure, factionImage, nameText, burst,
        OnSkip)

Task<> EliteEntrance::Play(metagame::HeroPtr hero, bool isNew) {
    const CancellationToken life = LifeToken();
    // Held until the coroutine ends, which is also what keeps IsPlaying true for the whole
    // entrance.
    const Locker::Unlocker turn = co_await stage_.Lock(life);
    SetVisible(true);
    PlaySound(GetRevealSound(hero->TierNum(), isNew));
    const Task<> gathered = Gather().Wait(life);
    co_await gathered;
    // Stored only once the card has gathered, so that a tap can cut the pose short but not the
    // build-up.
    pose_ = Arrive(*hero);
    const Task<> posed = pose_.Wait(life);
    co_await posed;
    SetVisible(false);
}

void EliteEntrance::OnSkip() {
    pose_.Complete();
}

// The pop takes 0.3 s and the shake 0.6 s. The flash starts at 0.72 s and lasts 0.18 s, so it is
// full exactly at the end, at 0.9 s.
Tween EliteEntrance::Gather() {
    arrival->SetActive(false);
    card->SetActive(true);
    card->SetScale({0.4f, 0.4f, 1});
    flash->SetAlpha(0);
    return Sequence(*this)
        .Append(ScaleTo(*card, 1, 0.3f).Ease(Ease::OutBack))
        .Append(ShakeRotation(*card, 0.6f, {.strength = {0, 0, 7}, .vibrato = 30, .randomness = 0, .fadeOut = false}))
        .Join(ScaleTo(*card, 1.25f, 0.6f).Ease(Ease::InQuad))
        .Insert(0.72f, FadeTo(*flash, 1, 0.18f));
}

// Must follow Gather: the swap of card and hero happens at once, and the full flash hides it
// before fading away.
Tween EliteEntrance::Arrive(const metagame::Hero& hero) {
    card->SetActive(false);
    arrival->SetActive(true);
    halo->SetColor(Colors::Faction::GetColor(IHero(hero).Faction));
    factionImage->SetSprite(GetFactionAssetKey(hero));
    nameText->SetText(foundation::ToLocalizedHeroName(hero.HeroKey()));
    figure->Set3dAsset(ToHeroUIAssetName(hero));
    if (auto* shown = figure->HeroUI()) shown->PlayLevelUp();
    burst->Play();
    figureRoot->SetScale({1.5f, 1.5f, 1});
    namePlate->SetScale({0, 0, 1});
    return Sequence(*this)
        .Append(FadeTo(*flash, 0, 0.45f))
        .Join(ScaleTo(*figureRoot, 1, 0.45f).Ease(Ease::OutBack))
        .Insert(0.25f, ScaleTo(*namePlate, 1, 0.3f).Ease(Ease::OutBack))
        .Interval(1.35f);
}

}  // namespace ui
