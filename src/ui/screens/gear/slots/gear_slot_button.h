#pragma once

#include "engine/motion/tween.h"
#include "engine/ui/picture.h"
#include "metagame/heroes/gear/gear.h"
#include "ui/components/badges/notification_badge.h"
#include "ui/components/buttons/basic_button.h"
#include "ui/components/items/item_view.h"

namespace ui {

// One of the places where a hero wears gear.
class GearSlotButton final : public BasicButton {
public:
    enum class State { Empty, Add, Gear };

    Ref<ItemView> itemView;
    Ref<Node> plusImage, emptyImage;
    Ref<Picture> equipEffectImage1, equipEffectImage2;
    Ref<NotificationBadge> badge;

    State GetState() const { return state_; }
    void SetStateToEmpty() { SetState(State::Empty); }
    void SetStateToAdd() { SetState(State::Add); }
    void SetStateToGear(const metagame::GearPtr& gear, bool shouldAddNotificationBadge);
    void PlayEquipAnimation();
    void StopEquipAnimation();

private:
    void SetState(State state);
    void ShowLook(State state);

    State state_ = State::Empty;
    OwnedTween equipAnimation_;
};

// For the tile of a piece: it glows where it gets the bonus of its faction.
constexpr ItemViewConfig GetGearTileFlags(bool hasFactionBonus) {
    return hasFactionBonus ? ItemViewConfig::ShowFactionGlow : ItemViewConfig::None;
}

// The name of a piece, in the colour of its tier.
void ShowGearName(foundation::SmartText& label, const metagame::Gear& gear);

}  // namespace ui
