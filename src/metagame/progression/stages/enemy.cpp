/*
 * Sets up an enemy from its key, derives its display name from that key and refuses any change of
 * amount.
 */
#include "metagame/progression/stages/enemy.h"

#include <stdexcept>
#include <utility>

#include "foundation/localization/game_localization_extensions.h"

namespace metagame {

Enemy::Enemy(std::string enemyKey, std::int32_t level, TierType tier) : level_(level), tier_(tier) {
    SetId(enemyKey);
    // The key is needed twice, so only this last use may move it away.
    SetItemInfoId(std::move(enemyKey));
}

std::string Enemy::Name() const {
    return foundation::ToLocalizedHeroName(EnemyKey());
}

void Enemy::SetAmount(std::int64_t) {
    throw std::logic_error("An enemy has no amount");
}

}  // namespace metagame
