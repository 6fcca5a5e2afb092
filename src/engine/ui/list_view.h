#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/motion/tween.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/scroll_view.h"

namespace engine {

class ListView;

// Which point of a cell comes to which point of the view, both from 0 (the beginning) to 1 (the end).
struct JumpPlace {
    float view = 0, cell = 0;
};

// Supplies a list with its cells.
class ListSource {
public:
    virtual ~ListSource() = default;
    virtual int CellCount(ListView& list) = 0;
    // Along the list; by default what the list's own cell measures.
    virtual float CellLength(ListView& list, int index);
    // A cell with its contents. It comes from list.Take().
    virtual Node& CellAt(ListView& list, int index) = 0;
};

// A scroll view with any number of cells, of which only those near the visible part exist: cells that leave are used
// again for those that arrive. With several columns it is a grid.
//
//     heroes->Show<HeroCell>(count, [this](HeroCell& cell, int index) { cell.Show(heroes_[index]); });
class ListView : public ScrollView {
public:
    ListView();
    ~ListView() override;

    // The view file that cells are made from.
    void SetCell(std::string_view name) { cellName_ = name; }
    Vec2 Spacing() const { return spacing_; }
    // Between cells, or between columns and between rows.
    void SetSpacing(Vec2 spacing);
    const Padding& GetPadding() const { return padding_; }
    void SetPadding(Padding padding);
    int Columns() const { return columns_; }
    void SetColumns(int columns);
    // How far beyond the visible part cells exist, before and after it.
    void SetLookAhead(Vec2 beforeAndAfter) { lookAhead_ = beforeAndAfter; }

    // Shows cells of the list's own kind. A list that was filled before keeps its place unless told otherwise.
    template <class T, class F>
    void Show(std::size_t count, F fill, bool fromStart = false) {
        ShowNodes(
            static_cast<int>(count), [fill = std::move(fill)](Node& cell, int index) { fill(*cell.Get<T>(), index); },
            fromStart);
    }
    // Shows whatever a source gives. The source has to outlive the list, or to be taken away with null.
    void SetSource(ListSource* source);
    ListSource* Source() const { return source_; }

    // Asks the source again, and goes to a part of the range, 0 to 1. Cells that stay keep their nodes. A list that
    // isn't active makes its cells when it becomes so.
    void Reload(float normalizedPosition = 0);
    void ReloadInPlace() { Reload(Normalized()); }
    // The source gives other lengths than before. Cells and place stay as they are.
    void Remeasure();
    void Clear() { ShowNodes(0, {}, true); }

    // For sources: a cell that is free, or a new one. Its state is as it was left.
    Node& Take() { return Take(cellName_); }
    Node& Take(std::string_view viewName);
    // A copy of a template, which is an element of a view.
    Node& Take(Node& pattern);

    // The cells that exist, in their order.
    struct Cell {
        int index;
        Node* node;
        const void* kind;  // what it was made from
    };
    std::span<const Cell> Cells() const { return cells_; }
    // Null when the cell does not exist at the moment.
    Node* FindCell(int index) const;
    // -1 for a node that shows no cell.
    int IndexOf(const Node& cell) const;
    template <class T>
    T* FindCell(int index) const {
        Node* node = FindCell(index);
        return node ? node->Get<T>() : nullptr;
    }
    int CellCount() const { return count_; }
    // The first and the last cell that can be seen; -1 when there is none.
    int FirstVisible() const;
    int LastVisible() const;

    // Along the list.
    float Position() const { return Along(ScrollPosition(), Way()); }
    float Normalized() const { return Along(NormalizedPosition(), Way()); }
    float Range() const { return Along(ScrollRange(), Way()); }
    void SetPosition(float position);
    // Where a cell begins, in units of the position.
    float StartOf(int index) const;
    float LengthOf(int index) const;
    // What a cell measures that is made from the list's own view.
    float OwnCellLength();

    void JumpTo(int index, JumpPlace place = {});
    // Ends where a finger stops it, or with the next one.
    Tween GlideTo(int index, float seconds, JumpPlace place = {});

    // A cell that is a button, or has one at its root, has been clicked.
    ViewEvent<int>& OnCellClick() { return clicked_; }
    ViewEvent<Node&>& OnCellMade() { return made_; }
    // A cell leaves and will be used for others.
    ViewEvent<Node&>& OnCellLeaves() { return leaves_; }
    // A cell has been filled and placed.
    ViewEvent<Node&>& OnCellArrives() { return arrives_; }

    void OnCreated() override;
    void OnEnabled() override;
    void OnResized() override;
    void OnPrepareDrag(const PointerEvent& event) override;

protected:
    void ShowPosition() override;

private:
    class FillSource;

    Axis Way() const { return ScrollsHorizontally() ? Axis::Horizontal : Axis::Vertical; }
    void ShowNodes(int count, std::function<void(Node&, int)> fill, bool fromStart);
    template <class Make>
    Node& TakeKind(const void* kind, Make make);
    void MeasureRows();
    void ShowCells();
    void Place(const Cell& cell) const;
    void Release(const Cell& cell);
    void RestFree();
    float Target(int index, JumpPlace place) const;

    std::string cellName_;
    Vec2 spacing_;
    Padding padding_;
    int columns_ = 1;
    Vec2 lookAhead_{200, 400};
    std::unique_ptr<FillSource> fill_;
    ListSource* source_ = nullptr;
    int count_ = 0;
    int wanted_ = -1;  // the cell that the source is being asked for
    // Where each row begins; one more for the end of the last.
    std::vector<float> starts_;
    std::vector<Cell> cells_, free_;
    Cell taken_{};
    std::set<std::string, std::less<>> viewNames_;
    float ownLength_ = -1;
    bool showing_ = false;
    Tween glide_;
    std::optional<float> waiting_;  // the place to reload at when the list becomes active
    ViewEvent<int> clicked_;
    ViewEvent<Node&> made_, leaves_, arrives_;
};

}  // namespace engine
