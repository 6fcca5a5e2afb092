/*
 * Owns the tags of a battle by kind and routes calls to them by unit id, while damage is collected
 * apart and drawn on update. Setup must come before the first tag, and Release empties everything
 * so that the widget can serve another battle.
 */
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "ui/framework/forward.h"
#include "ui/screens/battle/view/damage_numbers.h"
#include "ui/screens/battle/view/guild_boss_tag.h"

namespace ui {

// The bars and numbers that float above the field, and the large bar of a boss. Ids without a tag are ignored.
class BattleTags final : public Widget {
public:
    using Provider = std::shared_ptr<battle::ITagInfoProvider>;

    Ref<Node> tagRoot;
    Ref<CanvasGroup> bossBar;
    Ref<GuildBossTag> guildBossTab;
    Ref<battle::TagSlider> bossSlider;
    Ref<Label> bossHp;

    void Setup(WorldCamera& gameplayCamera);
    // Clears tags, gathered numbers and both bosses, but keeps the camera and the tag sets
    // themselves.
    void Release();

    void AddHeroTag(std::int16_t id, const Provider& hero);
    void AddEnemyTag(std::int16_t id, const Provider& enemy, bool isBoss, bool isGuild);
    void AddProjectileTag(std::int16_t id, const Provider& projectile);
    // Barriers have no id, so their tags can't be removed singly and stay until Release.
    void AddBarrierTag(const Provider& barrier);
    void DestroyHeroTag(std::int16_t id) { heroTags_->Remove(id); }
    void DestroyEnemyTag(std::int16_t id);
    void DestroyProjectileTag(std::int16_t id) { projectileTags_->Remove(id); }

    void ShowDamage(std::int16_t id, int damage, float element, float critical) {
        numbers_.Add(id, damage, element, critical);
    }
    void ShowTagDeadFeedback(std::int16_t id);

    void OnCreated() override;
    void OnUpdate() override;

private:
    void ShowBoss();
    bool IsBehindBar(const battle::ITagInfoProvider& boss) const;

    Ref<WorldCamera> camera_;
    // Optional because a set needs tagRoot, which isn't there yet at construction; OnCreated fills
    // all three, and the other methods use them unchecked.
    std::optional<TagSet<battle::HeroTag>> heroTags_;
    std::optional<TagSet<battle::EnemyTag>> enemyTags_;
    std::optional<TagSet<battle::ProjectileTag>> projectileTags_;
    std::vector<Ref<Node>> barrierTags_;
    DamageNumbers numbers_;
    // Weak, so the large bar doesn't keep a boss alive; it is locked anew for each use.
    std::weak_ptr<battle::ITagInfoProvider> boss_;
    std::optional<std::int16_t> guildBossId_;
};

}  // namespace ui
