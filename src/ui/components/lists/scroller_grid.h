#pragma once

#include <cstddef>
#include <functional>
#include <utility>

#include "engine/ui/list_view.h"
#include "engine/ui/optional_ref.h"

namespace ui {

using namespace engine;

// How screens show a list or a grid: count, size, fill. Only the cells in sight exist; see ListRow for what they hold.
//
//     <RowList id="mails" cell="MailRow"> <EmptyState id="empty" …/> </RowList>
//     <ScrollerGrid id="badges" cell="BadgeCell" columns="4"/>
//     mails->Setup<MailRow>(mails_.size(), [this](MailRow& row, int index) { row.Show(mails_[index]); });
//
// A cell with a width of its own keeps its proportions at the column's width; any other keeps its height.
class ScrollerGrid final : public ListView, private ListSource {
public:
    ScrollerGrid();

    // Seen only while the list has been given nothing to show.
    OptionalRef<Node> empty;
    // Makes cells higher than their proportions say; 0: they keep the height of their file.
    float heightAspectRatio = 1;
    bool centralizeSingleRow = false;
    // The first cells, and those after a reset, pop in one by one.
    bool initialItemAnimation = false;
    bool fewItemDisableScrolling = false;

    // The list keeps its place unless it is reset.
    template <class T, class F>
    void Setup(std::size_t numberOfViews, bool resetScroll, F fill) {
        SetupNodes(static_cast<int>(numberOfViews), resetScroll,
                   [call = std::move(fill)](Node& cell, int index) { call(*cell.Get<T>(), index); });
    }
    template <class T, class F>
    void Setup(std::size_t numberOfViews, F fill) {
        Setup<T>(numberOfViews, false, std::move(fill));
    }
    // For lists whose rows differ in height, or come from several view files. Before Setup.
    void SetCellLengths(std::function<float(int index)> lengthOf) { lengthOf_ = std::move(lengthOf); }
    void SetCellNames(std::function<std::string_view(int index)> nameOf) { nameOf_ = std::move(nameOf); }

    // Null while the cell is out of sight.
    template <class T>
    T* GetView(int index) const {
        return FindCell<T>(index);
    }

    void EnableScrolling(bool enable) { SetCanDrag(enable); }
    // Fills the cells in sight again.
    void RecalculateData() { ReloadInPlace(); }
    void ResetScrollPosition() { SetPosition(0); }
    void SetScrollPositionToEnd() { SetPosition(Range()); }
    // At once, or gliding for a time.
    void JumpToIndex(int index, JumpPlace place = {}, float seconds = 0, std::function<void()> jumpComplete = {});

    float GetCellWidth() const;
    float GetCellHeight(float width);

    void OnCreated() override;
    void OnEnabled() override;
    void OnResized() override;

private:
    int CellCount(ListView&) override { return numberOfViews_; }
    float CellLength(ListView&, int index) override;
    Node& CellAt(ListView&, int index) override;

    void SetupNodes(int count, bool resetScroll, std::function<void(Node&, int)> fill);
    void FitToFewItems();
    void Centralize(Node& cell, int index) const;
    void PopIn(Node& cell, int index) const;

    int numberOfViews_ = 0;
    std::function<void(Node&, int)> fill_;
    std::function<float(int)> lengthOf_;
    std::function<std::string_view(int)> nameOf_;
    float drawnWidth_ = -1;  // of a cell in its file; 0 for one that stretches
    double setupTime_ = 0;

public:
    using ListView::CellCount;
};

}  // namespace ui
