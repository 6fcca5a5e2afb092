/*
 * Builds a hero from the server's message and back, copies it for trying things out, averages hero
 * lists and looks up story pages. The message carries what the server holds; level, skills, tier
 * configuration and gear aren't in it, so a hero built from one still has to go through
 * HeroEnricher.
 */
#include "metagame/heroes/hero/hero.h"

#include <cmath>
#include <stdexcept>

#include "engine/core/numbers.h"
#include "foundation/localization/game_localization_extensions.h"
#include "foundation/localization/localization_extensions.h"
#include "protocol/hero.pb.h"

namespace metagame {

Hero::Hero(const protos::DataInventoryHero& message)
    : baseLevel_(message.baselevel()),
      tier_(static_cast<TierType>(message.tier())),
      isResonated_(message.isresonated()),
      unixExpiresAt_(message.expiresat()),
      createdAt_(message.createdat()) {
    SetId(message.id());
    SetItemInfoId(message.iteminfoid());
    SetIsNew(message.isnew());
}

protos::DataInventoryHero Hero::ToProto() const {
    protos::DataInventoryHero message;
    message.set_id(Id());
    message.set_iteminfoid(ItemInfoId());
    message.set_tier(static_cast<protos::TierType>(tier_));
    message.set_baselevel(baseLevel_);
    message.set_isnew(IsNew());
    message.set_isresonated(isResonated_);
    message.set_expiresat(unixExpiresAt_);
    message.set_createdat(createdAt_);
    return message;
}

HeroPtr Hero::CloneHero() const {
    auto clone = std::make_shared<Hero>();
    clone->SetId(Id());
    clone->SetItemInfoId(ItemInfoId());
    clone->baseLevel_ = baseLevel_;
    clone->tier_ = tier_;
    clone->isResonated_ = isResonated_;
    clone->createdAt_ = createdAt_;
    // Metadata and Stats are copied together: EnrichHero refills Stats only when the metadata
    // pointer changes, so a copy with the metadata alone would keep zeros.
    clone->metadata_ = metadata_;
    clone->attributes_.Stats = attributes_.Stats;
    return clone;
}

std::string Hero::Name() const {
    return foundation::ToLocalizedHeroName(HeroKey());
}

void Hero::SetAmount(std::int64_t) {
    throw std::logic_error("A hero is always one.");
}

// Heroes that aren't enriched yet share this one empty object, so metadata_ can be dereferenced
// from the start.
const std::shared_ptr<const HeroMetadata>& Hero::NoMetadata() {
    static const auto none = std::make_shared<const HeroMetadata>();
    return none;
}

namespace {

template <class Value>
std::int32_t Average(const HeroList& heroes, Value value) {
    if (heroes.empty()) return 0;
    std::int64_t sum = 0;
    for (const HeroPtr& hero : heroes) sum += value(*hero);
    // Levels 10, 11 and 13 sum to 34; 34 / 3 is 11.33, which gives 11.
    return engine::ToInt32(std::floor(static_cast<float>(sum) / static_cast<float>(heroes.size())));
}

}  // namespace

std::int32_t GetAverageBaseLevel(const HeroList& heroes) {
    return Average(heroes, [](const Hero& hero) { return hero.BaseLevel(); });
}

std::int32_t GetAverageTier(const HeroList& heroes) {
    return Average(heroes, [](const Hero& hero) { return hero.TierNum(); });
}

std::vector<std::string> GetStory(std::string_view heroKey) {
    std::vector<std::string> pages;
    while (true) {
        const std::string key = "hero_story_" + std::string(heroKey) + "_" + std::to_string(pages.size());
        std::string page = foundation::Localize(key);
        // A text that comes back as its own key counts as missing and ends the story. Page numbers
        // start at 0 and can't have gaps: with pages 0, 1 and 3, two are returned.
        if (page == key) return pages;
        pages.push_back(std::move(page));
    }
}

}  // namespace metagame
