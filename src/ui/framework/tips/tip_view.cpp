/*
 * Shows the tips and decides when they go. Opening a tip hides the others and remembers what was
 * pressed as its subject. OnLateUpdate hides the tips when a touch ends in a frame that opened
 * none, or when the subject moves or vanishes. TipBubble places its panel beside the origin or the
 * last touch and turns its tail that way. The alert stands apart: its own sequence fades it out.
 * The flags hasOpened_ and hasPressedItem_ last until the late update of their frame.
 */
#include "ui/framework/tips/tip_view.h"

#include <algorithm>

#include "engine/motion/node_tweens.h"
#include "engine/motion/ui_tweens.h"
#include "engine/ui/ui.h"
#include "engine/views/element.h"
#include "engine/views/views.h"
#include "ui/components/assets/sprite_handlers.h"
#include "ui/components/items/item_view.h"

namespace ui {

class TipItemView final : public Widget {
public:
    Ref<ItemView> itemView;
    Ref<Node> checkContainer;
};

ELEMENT(TipItemView, Widget, itemView, checkContainer)
ELEMENT(TipBubble, Widget, tail)
ELEMENT(TipView, CanvasView, safeArea, iconShade, iconMessageTip, messageTip, itemIconsTip, alertMessageTip, titleLabel,
        messageLabel, iconMessageLabel, alertLabel, icon, itemGrid)

namespace {

constexpr Vec2 TipMargins{40, 100};
constexpr float TailLength = 30, TailFromCorner = 66;
constexpr float WidestText = 640, TextPadding = 76;
constexpr int ItemColumns = 4;
constexpr float ItemPadding = 48;

// Where something is too large for the room, its lower end stays inside.
float KeepWithin(float middle, float size, float room) {
    // Middles count from the room's centre: size 200 in a room of 1000 may go from -400 to 400. At
    // size 1200 `farthest` is -100 and the result is always 100, which puts the lower end at -500,
    // the room's edge.
    const float farthest = (room - size) / 2;
    return std::max(std::min(middle, farthest), -farthest);
}

void PopUp(Node& node) {
    KillTweens(node);
    node.SetScale({0.85f, 0.85f, 1});
    ScaleTo(node, 1, 0.075f).Unscaled();
}

}  // namespace

void TipBubble::Show(const TipPlace& place, Vec2 touch) {
    SetVisible(true);
    // The size is read just below, so the layout must already reflect the new texts or cells.
    Ui::Current().Layout().RunNow(Owner());
    const Node& area = *Owner().Parent();
    const Vec2 size = Box().Size(), room = RectTransform::Find(area)->Size() - TipMargins * 2;

    const Rect pressed = place.Origin ? place.Origin->WorldBounds() : Rect{touch.x, touch.y, 0, 0};
    const Vec3 target = area.ToLocal(Vec3(pressed.Center()));
    // From the origin's centre to the tip's near edge: an origin 80 high with a HeightSpace of 10
    // gives 40 + 10 + 30 = 80.
    const float distance = pressed.height / 2 + place.HeightSpace + TailLength;
    const float side = place.Position == TipPosition::ScreenCenter ? 0 : place.Position == TipPosition::Top ? 1 : -1;

    // The edge that faces the origin is placed, and kept within the room as if it were the tip's middle.
    const Vec2 wanted = side == 0 ? Vec2() : Vec2{target.x, target.y + side * distance};
    const Vec2 edge{KeepWithin(wanted.x, size.x, room.x), KeepWithin(wanted.y, size.y, room.y)};
    // Above the origin the pivot is the lower edge (0), below it the upper edge (1), and at the
    // screen's centre the middle (0.5).
    Box().SetPivot({0.5f, (1 - side) / 2});
    Box().SetAnchoredPosition(edge);

    // Hidden when the room's limits have pushed the tip too near its target or over it, and in the
    // centre, where `side` is 0.
    tail->Owner().SetActive(side * (edge.y - target.y) > TailLength / 2);
    // Keeps the tail's middle 66 from the corners: on a tip 400 wide it may go 134 to either side.
    tail->Pin(Anchor::Center, {KeepWithin(target.x - edge.x, 2 * TailFromCorner, size.x),
                               -side * (size.y / 2 + TailLength - tail->Height() / 2 - 1)});
    tail->Owner().SetScale({1, side < 0 ? -1.0f : 1.0f, 1});
    PopUp(Owner());
}

void TipView::ShowTitledMessageTip(std::string_view title, std::string_view message, const TipPlace& place) {
    // A pressed item may ask for this tip from within its callback. The icons then stay open
    // beneath it, with their subject, and hasOpened_ has to be set here.
    if (!hasPressedItem_) Open(place.Origin);
    hasOpened_ = true;
    titleLabel->SetVisible(!title.empty());
    titleLabel->SetKey(title);
    messageLabel->SetVisible(!message.empty());
    messageLabel->SetKey(message);
    // The wider text decides: widths of 200 and 300 give 300 + 76 = 376.
    const float width =
        std::max({titleLabel->PreferredSize(WidestText).x, messageLabel->PreferredSize(WidestText).x, TailFromCorner});
    messageTip->Box().SetSize(Axis::Horizontal, width + TextPadding);
    messageTip->Show(place, LastTouch());
}

void TipView::ShowItemIconsTip(const metagame::ListedItems& items, bool isChecked, const TipPlace& place,
                               ItemIconTipCallback callback) {
    HideTips();
    if (items.empty()) return;
    Open(place.Origin);
    for (const auto& item : items) {
        const auto& cell = Views::Current().Create<TipItemView>(itemGrid->Owner());
        cell.checkContainer->SetActive(isChecked);
        const auto onPressed = [this, callback](ItemView::Item pressed, ItemView&) {
            // Set before the callback, which may call ShowTitledMessageTip at once.
            hasPressedItem_ = true;
            callback(std::move(pressed));
        };
        cell.itemView->Setup(item, onPressed, {}, ItemViewConfig::HideNewIcon);
    }
    const int columns = std::min(ItemColumns, static_cast<int>(items.size()));
    itemGrid->SetColumns(columns);
    const float column = itemGrid->CellSize().x + itemGrid->Spacing().x;
    // There is one gap fewer than columns: three cells of 100 with gaps of 10 take 330 - 10, plus
    // the padding.
    itemIconsTip->Box().SetSize(Axis::Horizontal,
                                column * static_cast<float>(columns) - itemGrid->Spacing().x + ItemPadding);
    itemIconsTip->Show(place, LastTouch());
}

void TipView::ShowIconMessageTip(std::string_view message, std::string_view iconSpriteName, bool showOverlay) {
    Open();
    iconShade->SetActive(showOverlay);
    iconMessageTip->SetActive(true);
    iconMessageLabel->SetKey(message);
    icon->SetVisible(!iconSpriteName.empty());
    icon->SetSprite(iconSpriteName);
    PopUp(*iconMessageTip);
}

void TipView::ShowAlertMessageTip(std::string_view message) {
    HideTips();
    Node& panel = alertMessageTip->Owner();
    panel.SetActive(true);
    alertLabel->SetKey(message);
    // An earlier alert has left the panel faded out, or partly so.
    alertMessageTip->SetAlpha(1);
    panel.SetScale({0, 0, 1});
    alertMessageTip->Box().SetAnchoredPosition({0, -400});
    // Grows and rises together, stays for a second, then fades: 0.25 + 1 + 1.5 = 2.75 seconds in
    // all.
    alert_ = Sequence(panel)
                 .Append(ScaleTo(panel, 1, 0.25f).Ease(Ease::OutBack))
                 .Join(MoveAnchoredTo(alertMessageTip->Box(), {}, 0.15f))
                 .Interval(1)
                 .Append(FadeTo(*alertMessageTip, 0, 1.5f).Ease(Ease::InSine))
                 .Call([&panel] { panel.SetActive(false); })
                 .Unscaled();
}

void TipView::OnCreated() {
    backKey_ = Ui::Current().Keys().BackPressed().Subscribe([this] { HideTips(); });
}

void TipView::OnLateUpdate() {
    // Called for what it stores: a tip may be asked for when the touch is already gone.
    LastTouch();
    const bool isReleased = std::ranges::any_of(Ui::Current().Input().Touches(),
                                                [](const Touch& touch) { return touch.phase == TouchPhase::Ended; });
    // The release that opened a tip must not close it in the same frame.
    if ((isReleased && !hasOpened_) || HasSubjectMoved()) HideTips();
    hasOpened_ = hasPressedItem_ = false;
}

Vec2 TipView::LastTouch() {
    if (const auto touches = Ui::Current().Input().Touches(); !touches.empty())
        lastTouch_ = Ui::Current().FromScreen(touches.back().position);
    return lastTouch_;
}

void TipView::Open(const RectTransform* origin) {
    // Has to come first, since it also clears the subject that is set below.
    HideTips();
    hasOpened_ = true;
    Node* pressed = origin ? &origin->Owner() : Ui::Current().Hit(LastTouch());
    // With nothing under the touch there is no subject to watch; the tip still goes with the next
    // release or the back key.
    if (!pressed) return;
    subject_ = pressed;
    subjectAt_ = RectTransform::Of(*pressed).WorldBounds().Center();
}

bool TipView::HasSubjectMoved() const {
    constexpr float stir = 40;  // what is pressed may sink or swing a little
    if (!subject_) return false;
    // The outer value says whether there is a subject, the inner reference whether its node still
    // exists.
    if (!*subject_ || !(*subject_)->Active()) return true;
    return (RectTransform::Of(**subject_).WorldBounds().Center() - subjectAt_).Length() > stir;
}

// The alert goes by itself.
void TipView::HideTips() {
    subject_.reset();
    messageTip->SetVisible(false);
    itemIconsTip->SetVisible(false);
    iconMessageTip->SetActive(false);
    iconShade->SetActive(false);
    Node& cells = itemGrid->Owner();
    // They stay until the frame ends, and must take no room meanwhile.
    for (std::size_t i = 0; i < cells.ChildCount(); ++i) cells.Child(i).SetActive(false);
    cells.DestroyChildren();
}

}  // namespace ui
