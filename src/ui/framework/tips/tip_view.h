#pragma once

#include <functional>
#include <optional>
#include <string_view>

#include "engine/motion/tween.h"
#include "engine/ui/layout_group.h"
#include "foundation/ui/smart_text.h"
#include "ui/framework/tips/i_tip_shower.h"
#include "ui/framework/view.h"

namespace ui {

class AssetSpriteHandler;

// Where a tip is to stand.
struct TipPlace {
    TipPosition Position;
    const RectTransform* Origin;  // null: the touch
    float HeightSpace;
};

// A panel whose tail points at what was pressed.
class TipBubble final : public Widget {
public:
    Ref<RectTransform> tail;

    // Appears with the size of its contents, within its parent but for the margins.
    void Show(const TipPlace& place, Vec2 touch);
};

class TipView final : public CanvasView {
public:
    Ref<Node> safeArea, iconShade, iconMessageTip;
    Ref<TipBubble> messageTip, itemIconsTip;
    Ref<CanvasGroup> alertMessageTip;
    Ref<foundation::SmartText> titleLabel, messageLabel, iconMessageLabel, alertLabel;
    Ref<AssetSpriteHandler> icon;
    Ref<Grid> itemGrid;

    using ItemIconTipCallback = std::function<void(std::shared_ptr<metagame::IItem>)>;
    // The title may be empty.
    void ShowTitledMessageTip(std::string_view title, std::string_view message, const TipPlace& place);
    void ShowItemIconsTip(const metagame::ListedItems& items, bool isChecked, const TipPlace& place,
                          ItemIconTipCallback callback);
    void ShowIconMessageTip(std::string_view message, std::string_view iconSpriteName, bool showOverlay);
    void ShowAlertMessageTip(std::string_view message);
    bool IsTipOpen() const { return subject_.has_value(); }

    void OnCreated() override;
    void OnLateUpdate() override;

private:
    Vec2 LastTouch();
    // Begins a tip about what was pressed there.
    void Open(const RectTransform* origin = nullptr);
    bool HasSubjectMoved() const;
    void HideTips();

    Subscription backKey_;
    OwnedTween alert_;
    Vec2 lastTouch_;
    // What the open tip is about, and where that was. The tip goes with it: a list may scroll, a screen close.
    std::optional<Ref<Node>> subject_;
    Vec2 subjectAt_;
    // Of this frame: the release that opens a tip doesn't close it, and a tip about an item in a tip leaves that open.
    bool hasOpened_ = false, hasPressedItem_ = false;
};

}  // namespace ui
