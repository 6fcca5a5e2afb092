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
constexpr float Readable = 12;

const TagTextFeedbackStyle& StyleOf(std::size_t kind) {
    static const std::array<TagTextFeedbackStyle, 4> Styles{{
        {TagTextFeedbackAnim::NotEffectiveHit, Color::FromHex(0x858585), 1.2f},
        {TagTextFeedbackAnim::Hit, Color::FromHex(0xC8C8C8), 1.2f},
        {TagTextFeedbackAnim::ElementHit, Color::FromHex(0xFB9B08), 1.2f},
        {TagTextFeedbackAnim::Critical, Color::FromHex(0xFF0A0A), 2.2f},
    }};
    return Styles[kind];
}

bool IsOne(float factor) {
    return std::abs(factor - 1) < 1e-6f;
}

}  // namespace

void DamageNumbers::Add(std::int16_t enemy, int damage, float element, float critical) {
    Kind kind = Hit;
    if (!IsOne(critical))
        kind = Critical;
    else if (!IsOne(element))
        kind = element > 1 ? Strong : Weak;
    auto sum = std::find_if(sums_.begin(), sums_.end(), [enemy](const Sum& one) { return one.enemy == enemy; });
    if (sum == sums_.end()) sum = sums_.insert(sum, {.enemy = enemy});
    sum->damage += damage;
    sum->kind = std::max(sum->kind, kind);
}

void DamageNumbers::Show(const TagSet<battle::EnemyTag>& tags, double now) {
    crowd_ = std::max(0.0f, crowd_ - static_cast<float>(now - lastTime_) * Readable / 1.2f);
    lastTime_ = now;
    for (Sum& sum : sums_) {
        if (sum.since < 0) sum.since = now;
        if (now - sum.since < Gathering) continue;
        battle::EnemyTag* const tag = tags.Find(sum.enemy);
        const bool fits = crowd_ < Readable || sum.kind >= Strong;
        if (tag && fits && sum.damage > 0) {
            tag->AddSkillText(std::to_string(sum.damage), StyleOf(sum.kind));
            crowd_ += 1;
        }
    }
    std::erase_if(sums_, [now](const Sum& sum) { return now - sum.since >= Gathering; });
}

}  // namespace ui
