/*
 * Offers buffs on a row of cards and passes the taken one to a callback. Show stores offers and
 * callback, then fills the cards; a tap goes through the card's OnChosen to Choose, which hides
 * the choice and calls back with the offer at that index. A set callback marks the choice as open,
 * so Choose and Hide both clear it.
 */
#include "app/battle/buff_choice.h"

#include <cmath>
#include <string>
#include <utility>

#include "engine/assets/assets.h"
#include "engine/motion/node_tweens.h"
#include "engine/views/element.h"
#include "foundation/localization/localization_extensions.h"
#include "foundation/util/text_case.h"

namespace app {

using namespace engine;
using battle::BuffTargetType;

ELEMENT(BuffCard, Widget, ground, icon, tier, target, value, description, OnChosen, OnTap)
ELEMENT(BuffChoice, Widget, title, buffCards)

namespace {

std::string TargetSprite(const battle::BuffData& buff) {
    switch (buff.TargetType) {
        case BuffTargetType::Faction:
            return "faction_" + buff.TargetKey;
        case BuffTargetType::Class:
            return "class_" + buff.TargetKey;
        case BuffTargetType::Type:
            return "hero_type_" + buff.TargetKey;
        default:
            return "faction_all";
    }
}

}  // namespace

void BuffCard::Show(const battle::BuffData& buff) {
    static constexpr const char* Tiers[] = {"R", "E", "L"};
    // The modulo keeps the index inside the table: a rarity of 3 wraps round to "R".
    const std::string rarity = Tiers[static_cast<std::size_t>(buff.RarityType) % std::size(Tiers)];
    const std::string effect = base::ToText(buff.EffectType);
    ground->SetSpriteKey("buff_bg_tier_" + rarity);
    tier->SetSpriteKey("tier" + rarity);
    icon->SetSpriteKey("buff_" + effect);
    const std::string whom = TargetSprite(buff);
    target->SetSpriteKey(Assets::Current().Has(whom) ? whom : "faction_all");
    // Rounds instead of cutting off, so a 0.15 stored slightly too low still reads 15, not 14.
    const int percent = static_cast<int>(std::nearbyint(buff.BaseValue.ToFloat() * 100));
    value->SetText("+" + std::to_string(percent) + "%");
    description->SetText(foundation::Localize("gameplay_buff_" + foundation::ToLower(effect), percent));
}

void BuffChoice::OnCreated() {
    // Connected once with just the index, so Show can swap the offers without adding listeners
    // again.
    for (std::size_t i = 0; i < buffCards.size(); ++i) buffCards[i]->OnChosen.Add([this, i] { Choose(i); });
    Owner().SetActive(false);
}

void BuffChoice::Show(std::vector<battle::BuffData> offers, Chosen chosen) {
    offers_ = std::move(offers);
    chosen_ = std::move(chosen);
    Owner().SetActive(true);
    title->SetScale({0, 0, 1});
    ScaleTo(*title, 1, 0.3f).Ease(Ease::OutBack).Unscaled();
    for (std::size_t i = 0; i < buffCards.size(); ++i) {
        Node& card = buffCards[i]->Owner();
        const bool offered = i < offers_.size() && offers_[i].Index >= 0;
        card.SetActive(offered);
        if (!offered) continue;
        buffCards[i]->Show(offers_[i]);
        card.SetScale({0, 0, 1});
        // The cards start at 0.12, 0.21 and 0.30 seconds, on unscaled time so that slowed or
        // stopped game time doesn't hold them.
        ScaleTo(card, 1, 0.32f).Ease(Ease::OutBack).Delay(0.12f + 0.09f * static_cast<float>(i)).Unscaled();
    }
}

void BuffChoice::Hide() {
    chosen_ = nullptr;
    Owner().SetActive(false);
}

void BuffChoice::Choose(std::size_t card) {
    if (!chosen_ || card >= offers_.size()) return;
    const Chosen chosen = std::exchange(chosen_, nullptr);
    Owner().SetActive(false);
    chosen(offers_[card]);
}

}  // namespace app
