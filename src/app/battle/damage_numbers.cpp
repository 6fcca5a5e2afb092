/*
 * Adds up the hits on each enemy for a short while and then shows one number on its tag instead of
 * many. Add collects sums, and Show, called with the current time, writes out those that are due
 * and drops them.
 */
#include "app/battle/damage_numbers.h"

#include <algorithm>
#include <array>

#include "foundation/localization/localization_extensions.h"

namespace app {
namespace {

using battle::TagTextFeedbackAnim;
using battle::TagTextFeedbackStyle;
using engine::Color;

// Game seconds in which hits add up.
constexpr double Gathering = 0.18;
constexpr float Readable = 9;

// Indexed by Kind without a check, so the rows must stay in the order of that enum.
const TagTextFeedbackStyle& StyleOf(std::size_t kind) {
    static const std::array<TagTextFeedbackStyle, 5> Styles{{
        {TagTextFeedbackAnim::NotEffectiveHit, Color::FromHex(0xD9D3EA), 0.55f},
        {TagTextFeedbackAnim::NotEffectiveHit, Color::FromHex(0xC3BCD6), 0.6f},
        {TagTextFeedbackAnim::Hit, Color::FromHex(0xFFFFFF), 0.7f},
        {TagTextFeedbackAnim::ElementHit, Color::FromHex(0xFFA25A), 0.8f},
        {TagTextFeedbackAnim::Critical, Color::FromHex(0xFFD23A), 0.9f},
    }};
    return Styles[kind];
}

}  // namespace

void DamageNumbers::Add(std::int16_t enemy, int damage, float element, float critical, bool isStatus) {
    // The first match wins: a critical status hit counts as Critical. An element factor of exactly
    // 1 leaves a plain Hit.
    Kind kind = Hit;
    if (critical > 1)
        kind = Critical;
    else if (isStatus)
        kind = Status;
    else if (element != 1)
        kind = element > 1 ? Strong : Weak;
    auto sum = std::find_if(sums_.begin(), sums_.end(), [enemy](const Sum& one) { return one.enemy == enemy; });
    if (sum == sums_.end()) sum = sums_.insert(sum, {.enemy = enemy});
    sum->damage += damage;
    sum->kind = std::max(sum->kind, kind);
}

void DamageNumbers::Show(const TagSet<battle::EnemyTag>& tags, double now) {
    // The crowd drains by 9 / 0.7, about 12.9 numbers a second, and never below zero.
    crowd_ = std::max(0.0f, crowd_ - static_cast<float>(now - lastTime_) * Readable / 0.7f);
    lastTime_ = now;
    for (Sum& sum : sums_) {
        // Add knows no time, so a new sum starts its wait at the first Show that sees it.
        if (sum.since < 0) sum.since = now;
        if (now - sum.since < Gathering) continue;
        battle::EnemyTag* const tag = tags.Find(sum.enemy);
        const bool fits = crowd_ < Readable || sum.kind >= Strong;
        if (tag && fits && sum.damage > 0) {
            tag->AddSkillText(foundation::ToShortNumber(sum.damage), StyleOf(sum.kind));
            crowd_ += 1;
        }
    }
    // Due sums go even when they weren't shown, so a crowded moment leaves no backlog.
    std::erase_if(sums_, [now](const Sum& sum) { return now - sum.since >= Gathering; });
}

}  // namespace app
