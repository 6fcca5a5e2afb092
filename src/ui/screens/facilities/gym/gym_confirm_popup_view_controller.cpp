/*
 * Asks the player to confirm one ascension by showing the hero before and after, with the heroes
 * it will use up. Setup fills both sides and notes merged heroes of rarity 3 that the rule didn't
 * call for. Confirm then puts a second question if there are such heroes, and answers yes once
 * that is settled. The ascension itself is left to the caller.
 */
#include "ui/screens/facilities/gym/gym_confirm_popup_view_controller.h"

#include <algorithm>

#include "metagame/heroes/hero/hero_enricher.h"
#include "ui/framework/screen.h"
#include "ui/screens/facilities/screens.h"
#include "ui/screens/popups/items/item_confirmation_popups.h"
#include "ui/screens/popups/screens.h"

namespace ui {

ELEMENT(GymConfirmPopupView, CanvasView, emblems, heroButtons, powers, maxLevels, attacks, defences, consumables,
        confirmButton)
SCREEN(GymConfirmPopupViewController, "GymConfirmPopupView")

namespace {

constexpr ItemViewConfig ComparedTile =
    ItemViewConfig::ShowLevel | ItemViewConfig::UseResonatedLevel | ItemViewConfig::HideNewIcon;

}  // namespace

GymConfirmPopupViewController::GymConfirmPopupViewController(GymConfirmPopupView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    OnClick(view.confirmButton, &GymConfirmPopupViewController::Confirm);
}

// Needs a hero with a tier config and a next tier. Call it once for each popup, since
// wastedElites_ is only added to.
void GymConfirmPopupViewController::Setup(const AscensionInfo& ascension) {
    const metagame::HeroPtr& hero = ascension.CurrentHero;
    const metagame::HeroPtr preview = hero->CloneHero();
    // The tier is raised on the clone, and the enricher then works out the values that ShowHero
    // reads from it.
    preview->SetTier(static_cast<metagame::TierType>(hero->TierNum() + 1));
    metagame::PlayerHeroEnricher(Provider()).Enrich(*preview);
    ShowHero(0, hero);
    ShowHero(1, preview);
    view_->consumables->Show(metagame::ListedItems(ascension.MergedHeroes.begin(), ascension.MergedHeroes.end()),
                             Tips(), ComparedTile);

    // Under "same" the copies are required, so there is nothing to warn about. Under "any", a
    // lesser hero could have served.
    if (hero->TierConfig()->NextRule != "any") return;
    std::ranges::copy_if(ascension.MergedHeroes, std::back_inserter(wastedElites_),
                         [](const metagame::HeroPtr& merged) { return merged->Rarity() == 3; });
}

// Side 0 is before and side 1 after; each view list needs both places.
void GymConfirmPopupViewController::ShowHero(std::size_t side, const metagame::HeroPtr& hero) {
    view_->emblems[side]->Setup(hero->Tier());
    view_->heroButtons[side]->Setup(hero, {}, {}, ComparedTile);
    view_->powers[side]->SetText(foundation::ToShortNumber(hero->Power()));
    // A hero without a tier config shows 0 as its maximum level.
    view_->maxLevels[side]->SetText(std::to_string(hero->TierConfig() ? hero->TierConfig()->MaxLevel : 0));
    view_->attacks[side]->SetText(foundation::ToShortNumber(hero->PowerATK()));
    view_->defences[side]->SetText(foundation::ToShortNumber(hero->PowerDEF()));
}

Task<> GymConfirmPopupViewController::Confirm() {
    if (!wastedElites_.empty()) {
        std::string names;
        // The separator goes before each name but the first: two heroes give "A, B".
        for (const metagame::HeroPtr& elite : wastedElites_) names += (names.empty() ? "" : ", ") + elite->Name();
        const auto warning =
            co_await CreateItemConfirmationWithDescriptionPopupViewController(Factory(), DismissCancellationToken());
        warning->Setup("notice", foundation::Localize("ascension_material_includes_heroes", names), "ask_consume",
                       {wastedElites_.begin(), wastedElites_.end()}, [asking = warning.Get()] { asking->Answer(); });
        const bool isSure = co_await Ask(warning);
        // A no to the warning leaves this popup unanswered, so the player is back at the
        // comparison and can still decide.
        if (!isSure) co_return;
    }
    Answer(true);
}

}  // namespace ui
