/*
 * Setup spreads the heroes over three holders and fills each holder with cards, reusing those left
 * from earlier calls. Each card is given its lock state, its badges and then its hero. A click on
 * it comes out through HeroPressed with that hero.
 */
#include "ui/components/items/portrait_box_view.h"

#include "engine/views/element.h"
#include "engine/views/views.h"
#include "metagame/heroes/hero/hero.h"
#include "ui/components/items/portrait_button.h"

namespace ui {

void PortraitBoxView::Setup(const std::vector<HeroPtr>& heroes,
                            const std::function<bool(const metagame::Hero&)>& shouldLockHero,
                            const std::vector<metagame::BadgeType>& badgeTypes) {
    const auto holderOf = [this](metagame::TierType tier) {
        if (tier >= metagame::TierType::A) return ascendedHeroesHolder.Get();
        return tier >= metagame::TierType::L ? legendaryHeroesHolder.Get() : commonHeroesHolder.Get();
    };
    for (Node* holder : {ascendedHeroesHolder.Get(), legendaryHeroesHolder.Get(), commonHeroesHolder.Get()}) {
        std::size_t used = 0;
        for (const HeroPtr& hero : heroes) {
            if (holderOf(hero->Tier()) != holder) continue;
            // The new card has to become the last child, since the next line finds it by index.
            // With 3 cards and 5 heroes two are made; if 2 heroes follow, the last three cards are
            // only hidden.
            if (used == holder->ChildCount()) Views::Current().Create<PortraitButton>(*holder);
            auto& card = *holder->Child(used++).Get<PortraitButton>();
            // Must come before SetHero, which reads the lock state stored here.
            card.Setup(shouldLockHero(*hero), true);
            card.SetNotificationBadges(badgeTypes, hero->HeroKey());
            card.SetHero(*hero, [this, hero] { HeroPressed.Raise(hero); });
        }
        for (std::size_t i = 0; i < holder->ChildCount(); ++i) holder->Child(i).SetActive(i < used);
        holder->Parent()->SetActive(used > 0);
    }
}

ELEMENT(PortraitBoxView, PreloadedView, ascendedHeroesHolder, legendaryHeroesHolder, commonHeroesHolder)

}  // namespace ui
