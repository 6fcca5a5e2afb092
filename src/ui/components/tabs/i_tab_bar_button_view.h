/*
 * Lets a row of tabs set up, select, hide and lay out its buttons without knowing their class.
 * Only the name is stored here; the rest is left to the implementation.
 */
#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "engine/render/sprite.h"
#include "engine/ui/rect_transform.h"
#include "metagame/framework/badges/badge_type.h"

namespace ui {

// A button as a row of tabs sees it.
class ITabBarButtonView {
public:
    virtual ~ITabBarButtonView() = default;

    const std::string& Name() const { return name_; }
    // The one way to change name_, which is empty until then: nothing here ties it to the tabName
    // given to Setup.
    void SetName(std::string name) { name_ = std::move(name); }

    virtual bool IsNotificationBadgeActive() const = 0;
    virtual engine::RectTransform& LayoutRect() const = 0;
    virtual engine::RectTransform& NotificationBadgeLayoutRect() const = 0;
    // An absent clickAudio stays distinct from an event id of 0.
    virtual void Setup(const std::string& tabName, engine::SpriteRef tabSprite, std::optional<std::uint32_t> clickAudio,
                       metagame::BadgeType badgeType, const std::string& badgeKey, std::function<void()> onClick) = 0;
    virtual void SetIcon(engine::SpriteRef sprite) = 0;
    virtual void SetSelected(bool selected) = 0;
    // A button that goes loses its selected look.
    virtual void SetVisible(bool visible) = 0;
    virtual void SetBadgeType(metagame::BadgeType badgeType, const std::string& badgeKey) = 0;

private:
    std::string name_;
};

}  // namespace ui
