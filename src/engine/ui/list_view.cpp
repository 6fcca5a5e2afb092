/*
 * Shows a long list with few nodes by keeping cells only for the rows near the visible part.
 * Reload asks the source for the count, MeasureRows turns the cell lengths into the row starts in
 * starts_, and ShowCells compares those with the scroll position to release cells that left and
 * request those that arrived. Nodes circulate between cells_, which is sorted by index, and free_,
 * from which TakeKind serves the source before it makes new ones. Starts have to be measured
 * before a position is set or cells are shown, since both depend on them.
 */
#include "engine/ui/list_view.h"

#include <algorithm>

#include "engine/ui/button.h"
#include "engine/ui/ui.h"
#include "engine/views/views.h"

namespace engine {

class ListView::FillSource final : public ListSource {
public:
    int count = 0;
    std::function<void(Node&, int)> fill;

    int CellCount(ListView&) override { return count; }
    Node& CellAt(ListView& list, int index) override {
        Node& cell = list.Take();
        fill(cell, index);
        return cell;
    }
};

float ListSource::CellLength(ListView& list, int) {
    return list.OwnCellLength();
}

ListView::ListView() : fill_(std::make_unique<FillSource>()) {}
ListView::~ListView() = default;

void ListView::OnCreated() {
    // Way prefers horizontal when both directions are on, so the other one is switched off to
    // match.
    if (ScrollsHorizontally()) SetVertical(false);
    if (!content) content = &Owner().AddChild("content");
    ScrollView::OnCreated();
}

void ListView::SetSpacing(Vec2 spacing) {
    spacing_ = spacing;
    MeasureRows();
}

void ListView::SetPadding(Padding padding) {
    padding_ = padding;
    MeasureRows();
}

void ListView::SetColumns(int columns) {
    columns_ = std::max(columns, 1);
    MeasureRows();
}

void ListView::SetSource(ListSource* source) {
    source_ = source;
    Reload();
}

void ListView::ShowNodes(int count, std::function<void(Node&, int)> fill, bool fromStart) {
    // Has to be read before source_ changes. A list that showed another source, or none, begins at
    // 0, as its old place means nothing for the new cells.
    const bool fresh = source_ != fill_.get();
    source_ = fill_.get();
    fill_->count = count;
    fill_->fill = std::move(fill);
    Reload(fresh || fromStart ? 0 : Normalized());
}

void ListView::OnEnabled() {
    if (waiting_)
        Reload(*waiting_);
    else if (source_)
        Remeasure();  // its size may have changed while it was hidden
}

void ListView::Reload(float normalizedPosition) {
    if (!ActiveAndEnabled()) {
        // A later call while hidden replaces this place; OnEnabled then reloads once, with the
        // last one.
        waiting_ = normalizedPosition;
        return;
    }
    waiting_.reset();
    count_ = source_ ? std::max(source_->CellCount(*this), 0) : 0;
    // The nodes stay awake and keep their index in free_, so ShowCells can give each cell its old
    // node back without switching it off and on. RestFree puts the remaining ones to sleep at the
    // end.
    for (const Cell& cell : cells_) Release(cell);
    cells_.clear();
    MeasureRows();
    SetPosition(normalizedPosition * Range());
    ShowCells();
    RestFree();
}

// Lays the rows out one after the other, without making any.
void ListView::MeasureRows() {
    if (!content || !ActiveAndEnabled()) return;
    // Rounds up: 7 cells in 3 columns make 3 rows. The first cell of a row decides the length of
    // the whole row.
    const int rows = (count_ + columns_ - 1) / columns_;
    starts_.resize(static_cast<std::size_t>(rows) + 1);
    const float gap = Along(spacing_, Way());
    float place = padding_.Before(Way());
    for (int row = 0; row < rows; ++row) {
        starts_[static_cast<std::size_t>(row)] = place;
        place += source_->CellLength(*this, row * columns_) + gap;
    }
    // This end includes a gap, so that LengthOf can subtract one for the last row as well. With
    // padding 10, gap 5 and two rows of 100 the starts are 10, 115 and 220.
    starts_.back() = place;
    const float after = padding_.Sum(Way()) - padding_.Before(Way());
    // A length given while it still stretched with the view would be lost.
    ScrollView::ShowPosition();
    RectTransform& box = RectTransform::Of(*content);
    box.SetSize(Way(), place - (rows > 0 ? gap : 0) + after);
    for (const Cell& cell : cells_) Place(cell);
}

void ListView::Remeasure() {
    MeasureRows();
    SetPosition(Position());
    ShowCells();
}

float ListView::OwnCellLength() {
    if (ownLength_ < 0) {
        Node& sample = Take();
        // A rebuild skips inactive nodes, so the sample has to be awake to be measured. It then
        // goes to free_ under index -1 and serves as an ordinary cell later.
        sample.SetActive(true);
        Ui::Current().Layout().RunNow(sample);
        ownLength_ = Along(RectTransform::Of(sample).Size(), Way());
        free_.push_back({-1, &sample, taken_.kind});
        RestFree();
    }
    return ownLength_;
}

float ListView::StartOf(int index) const {
    if (count_ == 0) return 0;
    return starts_[static_cast<std::size_t>(std::clamp(index, 0, count_ - 1) / columns_)];
}

float ListView::LengthOf(int index) const {
    if (count_ == 0) return 0;
    const auto row = static_cast<std::size_t>(std::clamp(index, 0, count_ - 1) / columns_);
    return starts_[row + 1] - starts_[row] - Along(spacing_, Way());
}

void ListView::Place(const Cell& cell) const {
    const Axis across = Way() == Axis::Vertical ? Axis::Horizontal : Axis::Vertical;
    const float gap = Along(spacing_, across);
    // One gap is added because each step includes one. A breadth of 310 with padding 10 on both
    // sides, gap 10 and 3 columns gives 300, so steps of 100 and cells 90 wide at 10, 110 and 210.
    const float breadth = Along(Box().Size(), across) - padding_.Sum(across) + gap;
    const float step = breadth / static_cast<float>(columns_);
    RectTransform& box = RectTransform::Of(*cell.node);
    for (const Axis axis : Axes) {
        if (box.FollowsContent(axis)) box.FollowContent(axis, false);
    }
    box.PlaceAlong(Way(), StartOf(cell.index), LengthOf(cell.index));
    box.PlaceAlong(across, padding_.Before(across) + step * static_cast<float>(cell.index % columns_), step - gap);
}

// MeasureRows calls the base version instead, so that measuring rows doesn't make cells.
void ListView::ShowPosition() {
    ScrollView::ShowPosition();
    ShowCells();
}

void ListView::OnResized() {
    MeasureRows();
    ScrollView::OnResized();
    ShowCells();
    RestFree();
}

void ListView::ShowCells() {
    // showing_ stops a source or handler that scrolls from entering again while cells_ is being
    // changed.
    if (starts_.empty() || showing_ || !ActiveAndEnabled()) return;
    showing_ = true;
    const float begin = Position() - lookAhead_.x;
    const float end = Position() + Along(Box().Size(), Way()) + lookAhead_.y;
    const auto rowAt = [&](float place) {
        // The last row that starts at or before the place. With starts 10, 115 and 220, place 120
        // gives row 1, and place 5 gives -1, which is clamped to 0 below.
        return static_cast<int>(std::upper_bound(starts_.begin(), starts_.end(), place) - starts_.begin()) - 1;
    };
    const int first = std::clamp(rowAt(begin), 0, static_cast<int>(starts_.size()) - 1) * columns_;
    const int last = std::min((std::clamp(rowAt(end), 0, static_cast<int>(starts_.size()) - 1) + 1) * columns_, count_);
    std::erase_if(cells_, [&](const Cell& cell) {
        const bool leaves = cell.index < first || cell.index >= last;
        if (leaves) Release(cell);
        return leaves;
    });
    // Walks the kept cells and the wanted indices side by side, which keeps cells_ sorted. If 3 to
    // 5 exist and 2 to 6 are wanted, 2 goes in before them and 6 after.
    auto place = cells_.begin();
    for (int index = first; index < last; ++index, ++place) {
        if (place != cells_.end() && place->index == index) continue;
        wanted_ = index;
        Node& node = source_->CellAt(*this, index);
        // taken_ describes the latest Take, so a source has to return the node that it took last.
        place = cells_.insert(place, {index, &node, taken_.kind});
        Place(*place);
        node.SetActive(true);
        arrives_.Raise(node);
    }
    showing_ = false;
    RestFree();
}

void ListView::Release(const Cell& cell) {
    leaves_.Raise(*cell.node);
    free_.push_back(cell);
}

// Those that nobody has taken again go to sleep.
void ListView::RestFree() {
    if (showing_) return;
    for (const Cell& cell : free_) cell.node->SetActive(false);
}

template <class Make>
Node& ListView::TakeKind(const void* kind, Make make) {
    // Best the node that showed the same cell before, so that a reload does not mix up what moves in them.
    auto best = free_.end();
    for (auto cell = free_.begin(); cell != free_.end(); ++cell) {
        if (cell->kind != kind) continue;
        if (best == free_.end() || cell->index == wanted_) best = cell;
    }
    if (best != free_.end()) {
        taken_ = *best;
        free_.erase(best);
    } else {
        taken_ = {wanted_, &make(*content), kind};
        if (auto* button = taken_.node->Get<Button>()) {
            // Binds the node and not its index, since the node will show other cells later. The
            // index is looked up at the click.
            button->OnClick().Bind([this, cell = taken_.node] { clicked_.Raise(IndexOf(*cell)); });
        }
        made_.Raise(*taken_.node);
    }
    return *taken_.node;
}

Node& ListView::Take(std::string_view viewName) {
    // Elements of a std::set don't move, so the address of the name can serve as the kind for as
    // long as the list lives.
    const auto name = viewNames_.emplace(viewName).first;
    return TakeKind(&*name, [&](Node& parent) -> Node& { return Views::Current().Create(*name, parent); });
}

Node& ListView::Take(Node& pattern) {
    return TakeKind(&pattern, [&](Node& parent) -> Node& { return Views::Current().Copy(pattern, &parent); });
}

Node* ListView::FindCell(int index) const {
    for (const Cell& cell : cells_) {
        if (cell.index == index) return cell.node;
    }
    return nullptr;
}

int ListView::IndexOf(const Node& node) const {
    for (const Cell& cell : cells_) {
        if (cell.node == &node) return cell.index;
    }
    return -1;
}

int ListView::FirstVisible() const {
    for (const Cell& cell : cells_) {
        // Needed because cells_ also holds the look-ahead. A cell that ends exactly at the
        // position doesn't count as visible.
        if (StartOf(cell.index) + LengthOf(cell.index) > Position()) return cell.index;
    }
    return -1;
}

int ListView::LastVisible() const {
    const float end = Position() + Along(Box().Size(), Way());
    for (auto cell = cells_.rbegin(); cell != cells_.rend(); ++cell) {
        if (StartOf(cell->index) < end) return cell->index;
    }
    return -1;
}

void ListView::SetPosition(float position) {
    Vec2 whole = ScrollPosition();
    Along(whole, Way()) = position;
    SetScrollPosition(whole);
}

float ListView::Target(int index, JumpPlace place) const {
    // How long cells are may depend on a layout that is still to come in this frame.
    Ui::Current().Layout().Run();
    // A cell at 500 with length 100 in a view of 400, with 0.5 for both places, gives 500 + 50 -
    // 200 = 350, which centres it.
    return StartOf(index) + LengthOf(index) * place.cell - Along(Box().Size(), Way()) * place.view;
}

void ListView::JumpTo(int index, JumpPlace place) {
    SetPosition(Target(index, place));
}

Tween ListView::GlideTo(int index, float seconds, JumpPlace place) {
    StopMoving();
    glide_.Kill();
    const float target = std::clamp(Target(index, place), 0.0f, Range());
    glide_ = Animate<float>(*this, Position(), target, seconds, [this](float position) { SetPosition(position); });
    return glide_;
}

void ListView::OnPrepareDrag(const PointerEvent& event) {
    // Otherwise the glide would go on setting the position against the finger.
    glide_.Kill();
    ScrollView::OnPrepareDrag(event);
}

}  // namespace engine
