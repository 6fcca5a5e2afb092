/*
 * Loads the player's heroes and gear from the saved state into models, and writes them back on
 * Save. Whatever has expired is left out while loading, so building a Roster and saving it is all
 * the cleaning that is needed. That happens before requests when something has run out. The shared
 * level is the exception to the rule that changes wait for Save: it goes into the state at once.
 */
#include "server/handlers/hero/roster.h"

#include <algorithm>
#include <optional>

#include "metagame/heroes/empty_id.h"
#include "metagame/heroes/hero/hero_enricher.h"
#include "metagame/heroes/resonation/metagame_resonation_config.h"
#include "server/handlers/quests/quest_steps.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

using metagame::Gear;
using metagame::GearPtr;
using metagame::Hero;
using metagame::HeroPtr;

// The wardrobe asks for a wearer through this Roster, searching the heroes at the time of the
// call. This is why a Roster can't be copied: the copy's wardrobe would go on asking the old one.
// An id that isn't loaded has no wearer.
Roster::Roster(RouteContext& context)
    : context_(context),
      wardrobe_(Config<metagame::MetagameGearConfig>(context),
                [this](const std::string& heroId) -> std::optional<metagame::Wardrobe::Wearer> {
                    const auto hero = std::ranges::find(heroes_, heroId, &Hero::Id);
                    if (hero == heroes_.end()) return std::nullopt;
                    return metagame::Wardrobe::Wearer{(*hero)->Faction(), (*hero)->HeroType()};
                }) {
    const auto& gears = Config<metagame::MetagameGearConfig>(context);
    for (const protos::DataGear& gear : context.State().datagears()) {
        wardrobe_.Gears().push_back(std::make_shared<Gear>(gear));
        metagame::GearEnricher(gears).Enrich(*wardrobe_.Gears().back());
    }
    wardrobe_.RemoveExpired(context.Now());

    const metagame::HeroEnricher enricher(Config<metagame::MetagameHeroConfig>(context), gears);
    for (const protos::DataInventoryHero& hero : context.State().heroes()) {
        // An expiry of 0 means no end. The limit itself counts as over: a hero who expires at 1000
        // is gone when the time is 1000. His gear is taken off him, so that none stays with a hero
        // who isn't loaded.
        if (hero.expiresat() > 0 && hero.expiresat() <= context.Now()) {
            wardrobe_.RemoveAll(hero.id());
            continue;
        }
        heroes_.push_back(std::make_shared<Hero>(hero));
        enricher.EnrichHero(*heroes_.back(), context.State().dataresonation().level());
    }
}

Hero& Roster::GetHero(const std::string& heroId) const {
    const auto hero = std::ranges::find(heroes_, heroId, &Hero::Id);
    // Heroes on trial are in Heroes() but are refused here like missing ones, so requests can't
    // level, consume or retire them.
    Require(hero != heroes_.end() && !(*hero)->IsTrial(), "The club has no hero " + heroId);
    return **hero;
}

void Roster::UpdateResonatedLevel() {
    if (FollowLeaders()) NotifyQuestStep(context_, "resonating_level", context_.State().dataresonation().level());
}

bool Roster::FollowLeaders() {
    protos::DataResonation& resonation = *context_.State().mutable_dataresonation();
    // No value means that nothing moves. Otherwise the level is stored at once, but the released
    // heroes are changed only in the roster, so a Save must follow or the two disagree.
    const auto change = Config<metagame::MetagameResonationConfig>(context_).GetChange(heroes_, resonation.level());
    if (!change) return false;
    for (const HeroPtr& hero : change->Released) hero->SetIsResonated(false);
    resonation.set_level(change->Level);
    return true;
}

// Only the list of heroes changes here. Callers take the gear off first, or it would still name a
// wearer who has left.
void Roster::RemoveHeroes(const std::vector<std::string>& heroIds) {
    std::erase_if(heroes_,
                  [&](const HeroPtr& hero) { return std::ranges::find(heroIds, hero->Id()) != heroIds.end(); });
}

void Roster::Save() const {
    // Both lists are replaced as a whole: what was added to them in the state after this Roster
    // was built is lost.
    auto& heroes = *context_.State().mutable_heroes();
    heroes.Clear();
    for (const HeroPtr& hero : heroes_) *heroes.Add() = hero->ToProto();
    auto& gears = *context_.State().mutable_datagears();
    gears.Clear();
    for (const GearPtr& gear : wardrobe_.Gears()) *gears.Add() = gear->ToProto();
}

namespace {

void DropExpired(RouteContext& context) {
    const auto hasExpired = [now = context.Now()](const auto& item) {
        return item.expiresat() > 0 && item.expiresat() <= now;
    };
    const auto& state = context.Account(context.PlayerId()).Read<protos::AuthenticatePayload>();
    if (std::ranges::any_of(state.heroes(), hasExpired) || std::ranges::any_of(state.datagears(), hasExpired)) {
        Roster(context).Save();
    }
}

}  // namespace

// Heroes and gear on trial go when their time is over.
const BeforeRequest dropExpired(DropExpired);

// Clubs were once saved with leaders who still count as on the training pitch, where nobody can be levelled up, and with
// the level of heroes who had left.
const AtLogin followLeaders([](RouteContext& context) {
    // Calls FollowLeaders itself, so a repair at login doesn't count for quests, and it saves only
    // when something changed.
    if (context.State().heroes().empty()) return;
    Roster roster(context);
    if (roster.FollowLeaders()) roster.Save();
});

}  // namespace server
