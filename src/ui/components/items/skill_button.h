#pragma once

#include <functional>
#include <string_view>

#include "ui/components/assets/sprite_handlers.h"
#include "ui/components/badges/notification_badge.h"
#include "ui/components/buttons/basic_button.h"

namespace ui {

struct SkillLook {
    std::string_view SkillKey;
    int UnlockLevel = 0;  // of the hero
    int SkillLevel = 0;   // below 1: still locked
    bool IsUltimate = false;
    bool IsAutoAttack = false;
    bool ShowName = false;
    bool ShowLevel = true;
    bool IsNew = false;
    bool IsInteractable = true;
};

// A hero's skill with its level, or with the hero's level that opens it.
class SkillButton final : public BasicButton {
public:
    Ref<AssetSpriteHandler> skillImage;
    Ref<Label> skillName, levelLabel, lockedLevelLabel;
    Ref<Node> lockImage, ultimateLabel, aaLabel, newIcon;
    Ref<Picture> skillUnlockLight;
    Ref<NotificationBadge> badge;

    // The callback is given `index`.
    void SetSkill(int index, const SkillLook& skill, std::function<void(int)> callback = {});
    void PlayUnlockSkill();
    void StopUnlockSkill();

private:
    Subscription click_;
};

}  // namespace ui
