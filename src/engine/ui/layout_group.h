#pragma once

#include <vector>

#include "engine/ui/widget.h"

namespace engine {

// Room kept free along the four sides.
struct Padding {
    float left = 0, top = 0, right = 0, bottom = 0;

    constexpr float Before(Axis axis) const { return axis == Axis::Horizontal ? left : top; }
    constexpr float Sum(Axis axis) const { return axis == Axis::Horizontal ? left + right : top + bottom; }
    constexpr bool operator==(const Padding&) const = default;
};

// Places its node's active children. Its own size, unless given, is what they need.
class LayoutGroup : public Widget {
public:
    const Padding& GetPadding() const { return padding_; }
    void SetPadding(Padding padding) { Change(padding_, padding); }
    // Where the children stand when there is room to spare.
    void SetAlign(Anchor align) { Change(align_, align); }

    LayoutRole Role() const override { return LayoutRole::ArrangesChildren; }
    LayoutSize Measure(Axis axis) final;
    void OnResized() override { MarkLayout(); }

protected:
    template <class T>
    void Change(T& property, const T& value) {
        if (property == value) return;
        property = value;
        MarkLayout();
    }
    std::vector<RectTransform*>& Children();
    virtual LayoutSize MeasureChildren(Axis axis) = 0;
    // Where something of this size begins, counted from the left or the top.
    float Start(Axis axis, float size) const;

private:
    Padding padding_;
    Anchor align_ = Anchor::TopLeft;
    std::vector<RectTransform*> children_;
};

// Children in a line. Each gets the size that it asks for; what is left over goes to those that grow, in proportion,
// and what is missing is taken from those that can be smaller.
class LineLayout : public LayoutGroup {
public:
    explicit LineLayout(Axis line) : line_(line) {}

    float Spacing() const { return spacing_; }
    void SetSpacing(float spacing) { Change(spacing_, spacing); }
    // Whether children without a size of their own take the whole breadth of the line.
    bool Stretch() const { return stretch_; }
    void SetStretch(bool stretch) { Change(stretch_, stretch); }

    void Arrange(Axis axis) override;

protected:
    LayoutSize MeasureChildren(Axis axis) override;

private:
    void ArrangeAlong();
    void ArrangeAcross();

    Axis line_;
    float spacing_ = 0;
    bool stretch_ = false;
};

class Row final : public LineLayout {
public:
    Row() : LineLayout(Axis::Horizontal) {}
};

class Column final : public LineLayout {
public:
    Column() : LineLayout(Axis::Vertical) {}
};

// Children in rows of equal cells.
class Grid final : public LayoutGroup {
public:
    Vec2 CellSize() const { return cellSize_; }
    void SetCellSize(Vec2 size) { Change(cellSize_, size); }
    Vec2 Spacing() const { return spacing_; }
    void SetSpacing(Vec2 spacing) { Change(spacing_, spacing); }
    // Cells in a row; 0: as many as fit.
    int Columns() const { return columns_; }
    void SetColumns(int columns) { Change(columns_, columns); }

    void Arrange(Axis axis) override;

protected:
    LayoutSize MeasureChildren(Axis axis) override;

private:
    int ColumnsAt(float width, int count) const;

    Vec2 cellSize_{100, 100};
    Vec2 spacing_;
    int columns_ = 0;
};

// Says what an element asks for in the group that it stands in, over what its content would. Below 0: no opinion.
class LayoutElement final : public Widget {
public:
    float FlexibleWidth() const { return sizes_[0].flexible; }
    void SetMinWidth(float width) { Change(sizes_[0].min, width); }
    void SetMinHeight(float height) { Change(sizes_[1].min, height); }
    void SetPreferredWidth(float width) { Change(sizes_[0].preferred, width); }
    void SetPreferredHeight(float height) { Change(sizes_[1].preferred, height); }
    // The share of the room that is left over.
    void SetFlexibleWidth(float share) { Change(sizes_[0].flexible, share); }
    void SetFlexibleHeight(float share) { Change(sizes_[1].flexible, share); }
    // Leaves the element to its own anchors.
    bool IgnoresLayout() const { return ignores_; }
    void SetIgnoreLayout(bool ignore) { Change(ignores_, ignore); }

    LayoutSize Measure(Axis axis) override { return sizes_[static_cast<int>(axis)]; }
    int LayoutPriority() const override { return priority_; }
    void SetLayoutPriority(int priority) { Change(priority_, priority); }

private:
    template <class T>
    void Change(T& property, T value) {
        if (property == value) return;
        property = value;
        MarkLayout();
    }

    LayoutSize sizes_[2];
    int priority_ = 1;
    bool ignores_ = false;
};

}  // namespace engine
