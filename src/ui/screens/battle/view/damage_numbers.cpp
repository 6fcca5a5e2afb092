/*
 * Adds up the hits on each enemy and releases the sum as one number once it has gathered long
 * enough and has a free place. Add only records, without a clock; Show, called with the game time,
 * stamps new hits, drops expired numbers and decides which sums may appear. A sum that can't
 * appear yet stays and goes on growing until it is shown or goes stale.
 */
#include "ui/screens/battle/view/damage_numbers.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <string>

namespace ui {
namespace {

using battle::TagTextFeedbackAnim;
using battle::TagTextFeedbackStyle;
using engine::Color;

// Game seconds in which hits add up.
constexpr double Gathering = 0.18;
// So long after its last hit a sum that found no room is given up.
constexpr double Stale = 0.7;
// From this many numbers on the field, only strong and critical sums are still let in.
constexpr std::size_t Readable = 12;
// What a number takes up, in canvas units, and for how much of its time.
constexpr float DigitWidth = 22, RisingHeight = 70, OpaqueShare = 0.9f;

const TagTextFeedbackStyle& StyleOf(std::size_t kind) {
    // Indexed by Kind, so the order must follow that enum. Add and Show also rely on its order to
    // tell which kind is stronger.
    static const std::array<TagTextFeedbackStyle, 4> Styles{{
        {TagTextFeedbackAnim::NotEffectiveHit, Color::FromHex(0x858585), 1.2f},
        {TagTextFeedbackAnim::Hit, Color::FromHex(0xC8C8C8), 1.2f},
        {TagTextFeedbackAnim::ElementHit, Color::FromHex(0xFB9B08), 1.2f},
        {TagTextFeedbackAnim::Critical, Color::FromHex(0xFF0A0A), 2.2f},
    }};
    return Styles[kind];
}

engine::Vec2 PlaceOf(const battle::EnemyTag& tag) {
    return tag.Owner().Position().Xy();
}

bool IsOne(float factor) {
    return std::abs(factor - 1) < 1e-6f;
}

}  // namespace

void DamageNumbers::Add(std::int16_t enemy, int damage, float element, float critical) {
    Kind kind = Hit;
    // A critical factor outweighs the element: with critical 1.5 and element 0.5 the hit is
    // Critical, not Weak.
    if (!IsOne(critical))
        kind = Critical;
    else if (!IsOne(element))
        kind = element > 1 ? Strong : Weak;
    auto sum = std::find_if(sums_.begin(), sums_.end(), [enemy](const Sum& one) { return one.enemy == enemy; });
    if (sum == sums_.end()) sum = sums_.insert(sum, {.enemy = enemy});
    sum->damage += damage;
    // Marks the hit as not yet timed; the next Show sets the time. The first hit's time stays, so
    // steady fire can't put off the number.
    sum->lastHit = -1;
    sum->kind = std::max(sum->kind, kind);
}

bool DamageNumbers::HasRoom(const Shown& number) const {
    return std::ranges::none_of(shown_, [&number](const Shown& other) {
        // Two boxes overlap only if their centres are nearer than half the summed sizes on both
        // axes. Numbers 88 wide and 70 high have room at 88 apart sideways, even at the same
        // height.
        const engine::Vec2 apart = other.place - number.place, least = (other.size + number.size) / 2;
        return std::abs(apart.x) < least.x && std::abs(apart.y) < least.y;
    });
}

void DamageNumbers::Show(const TagSet<battle::EnemyTag>& tags, double now) {
    std::erase_if(shown_, [&](const Shown& number) { return now >= number.until || !tags.Find(number.enemy); });

    for (Sum& sum : sums_) {
        if (sum.since < 0) sum.since = now;
        if (sum.lastHit < 0) sum.lastHit = now;
        // These sums are skipped, not dropped, so later hits still add to them.
        if (now - sum.since < Gathering || (shown_.size() >= Readable && sum.kind < Strong)) continue;
        battle::EnemyTag* const tag = tags.Find(sum.enemy);
        if (!tag || sum.damage <= 0) continue;
        const std::string text = std::to_string(sum.damage);
        const TagTextFeedbackStyle& style = StyleOf(sum.kind);
        const engine::Vec2 size{DigitWidth * static_cast<float>(text.size() + 1), RisingHeight};
        // One digit's width is added as margin: 250 takes 22 * 4 = 88 units, and as a critical 1.4
        // times that.
        const Shown number{sum.enemy, PlaceOf(*tag), size * (sum.kind == Critical ? 1.4f : 1),
                           now + static_cast<double>(style.Duration * OpaqueShare)};
        if (!HasRoom(number)) continue;
        tag->AddSkillText(text, style);
        shown_.push_back(number);
        // Only marks the sum as spent. Erasing waits until after the loop, which would otherwise
        // lose its place in the vector.
        sum.damage = 0;
    }
    std::erase_if(sums_, [now](const Sum& sum) { return sum.damage <= 0 || now - sum.lastHit > Stale; });
}

}  // namespace ui
