/*
 * Builds another player's profile from the server's answer, with heroes ready for display and for
 * adding up their power. The constructor walks the decks, looks up the faction of each hero in the
 * configuration, and MakeHero() sets the hero's basic values, puts on the gear and has the
 * enricher work out the rest. One resonance level from the message applies to the heroes of every
 * deck. An exception on the way leaves no profile at all, so callers must be ready to catch it.
 */
#include "metagame/framework/player/public_player_profile.h"

#include <memory>

#include "metagame/framework/player/player_name.h"
#include "metagame/heroes/empty_id.h"
#include "metagame/heroes/gear/gear.h"
#include "metagame/heroes/hero/hero.h"
#include "metagame/heroes/hero/hero_enricher.h"
#include "protocol/get_public_player_profile.pb.h"

namespace metagame {

namespace {

HeroPtr MakeHero(const protos::DataHero& message, std::int32_t resonatingLevel, std::string_view faction,
                 const HeroEnricher& enricher) {
    const auto hero = std::make_shared<Hero>();
    hero->SetItemInfoId(message.id());
    hero->SetBaseLevel(message.baselevel());
    hero->SetTier(static_cast<TierType>(message.tier()));
    hero->SetIsResonated(message.isresonated());
    GearList gears;
    for (const protos::DataHeroGear& gear : message.gears()) {
        gears.push_back(std::make_shared<Gear>(gear.gearkey(), gear.exp(), gear.faction()));
        gears.back()->PutOn(message.id(), faction);
    }
    // Comes last, as it needs the hero's id, level and tier as well as the finished gear list.
    enricher.EnrichEnemy(*hero, resonatingLevel, gears);
    return hero;
}

}  // namespace

PublicPlayerProfile::PublicPlayerProfile(const protos::GetPublicPlayerProfileResponse& message,
                                         const MetagameHeroConfig& heroes, const MetagameGearConfig& gears)
    : PublicId(message.publicid()),
      Username(NameOrDefault(message.username())),
      CampaignStageId(message.campaignstageid()),
      ClubBadgeMask(message.clubbadgemask()),
      ServerNumber(message.servernumber()),
      FriendshipStatus(static_cast<metagame::FriendshipStatus>(message.friendshipstatus())),
      HasGuild(message.hasguild()),
      GuildId(message.guildid()),
      GuildName(message.guildname()),
      GuildLanguage(message.guildlanguage()),
      GuildBadgeMask(message.guildbadgemask()) {
    const HeroEnricher enricher(heroes, gears);
    for (const auto& [key, data] : message.decks()) {
        Deck deck(data.deckkey(), data.deckid());
        deck.Heroes.clear();
        for (const protos::DataHero& hero : data.heroes()) {
            deck.HeroIds.push_back(hero.id());
            // An empty place keeps its null pointer, so the heroes after it stay in their
            // positions. Readers of Heroes must check for null.
            HeroPtr& slot = deck.Heroes.emplace_back();
            if (IsEmptyId(hero.id())) continue;
            const std::string& faction = heroes.GetHeroInfo(hero.id(), "PublicPlayerProfile").Metadata.Faction;
            slot = MakeHero(hero, message.resonation().level(), faction, enricher);
        }
        Decks[deck.DeckKey] = std::move(deck);
    }
}

// Heroes of 300 and 450 with an empty place between them give 750.
std::int32_t PublicPlayerProfile::GetPower(std::string_view deckKey) const {
    const auto deck = Decks.find(deckKey);
    std::int32_t power = 0;
    if (deck == Decks.end()) return power;
    for (const HeroPtr& hero : deck->second.Heroes) {
        if (hero) power += hero->Power();
    }
    return power;
}

}  // namespace metagame
