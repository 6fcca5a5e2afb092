/*
 * Edits a text with a caret, a selection, keys and a pointer. The caret and the anchor, which is
 * the selection's other end, count characters, while strings and the layout use byte offsets;
 * OffsetOf and CharacterCount go between the two. Typing, pasting and erasing end in Edit, which
 * stores the text, shows it and then tells the listeners. Show derives the visible string from the
 * text, the composed word and the secret flag; ShowCaret places the marks by the label's layout
 * and so has to run after the label has its text. OnSelected begins the editing, End finishes it.
 */
#include "engine/ui/input_field.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/core/frame_loop.h"
#include "engine/core/utf8.h"
#include "engine/device/device.h"
#include "engine/ui/canvas.h"
#include "engine/ui/picture.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/ui.h"

namespace engine {

namespace {

constexpr float CaretWidth = 4;
constexpr float UnderlineHeight = 3;
constexpr float SelectionOpacity = 0.3f;
constexpr double BlinkTime = 0.5;

// Where a character begins in the text's bytes.
std::size_t OffsetOf(std::string_view text, std::size_t character) {
    return FirstCharacters(text, character).size();
}

Node& AddMark(Node& parent, const char* name, Color color) {
    Node& mark = parent.AddChild(name);
    auto& picture = mark.Add<Picture>();
    picture.SetColor(color);
    picture.SetTouchable(false);
    // It is placed by the text, and has no content that could tell its size.
    for (const Axis axis : Axes) RectTransform::Of(mark).FollowContent(axis, false);
    mark.SetActive(false);
    return mark;
}

}  // namespace

void InputField::OnCreated() {
    if (!Owner().Get<Graphic>()) Owner().Add<TouchArea>();
    // ShowCaret may push the label beyond the field's edge; the mask cuts off what sticks out.
    if (!Owner().Get<Mask>()) Owner().Add<Mask>();
    if (!label) return;
    const Color color = label->GetColor();
    caretMark_ = &AddMark(label->Owner(), "caret", color);
    // Noted before Show, because ShowCaret moves the label relative to this place.
    labelPlace_ = label->Box().AnchoredPosition();
    SetMultiLine(multiLine_);
    Show();
}

void InputField::SetMultiLine(bool multiLine) {
    multiLine_ = multiLine;
    if (label) label->Restyle([&](TextStyle& style) { style.wrap = multiLine; });
}

void InputField::SetSecret(bool secret) {
    if (std::exchange(secret_, secret) != secret) Show();
}

void InputField::SetText(std::string_view text) {
    Edit(std::string(text), CharacterCount(text));
}

void InputField::SetTextSilently(std::string_view text) {
    text_ = ToValidUtf8(text);
    caret_ = anchor_ = CharacterCount(text_);
    Show();
}

// The caret counts characters of the new text, and the selection collapses onto it. The event
// comes last, so that a listener finds the field complete; an edit that leaves the text as it was
// raises none.
void InputField::Edit(std::string text, std::size_t caret) {
    const bool changed = text != text_;
    text_ = ToValidUtf8(text);
    caret_ = anchor_ = caret;
    Show();
    if (changed) changed_.Raise(text_);
}

std::string_view InputField::Selection() const {
    const std::size_t begin = OffsetOf(text_, std::min(caret_, anchor_));
    return std::string_view(text_).substr(begin, OffsetOf(text_, std::max(caret_, anchor_)) - begin);
}

void InputField::EraseSelection() {
    const std::size_t first = std::min(caret_, anchor_);
    std::string text = text_;
    text.erase(OffsetOf(text_, first), Selection().size());
    Edit(std::move(text), first);
}

// Replaces the selection, or inserts at the caret if there is none. Selected characters do not
// count towards the limit: with a limit of 5 and "ell" selected in "hello", three characters fit.
// A refused character is skipped and the next one tried, whereas a full field ends the loop. The
// selection goes even if nothing is accepted.
void InputField::Insert(std::string_view typed) {
    const std::size_t first = std::min(caret_, anchor_);
    const std::size_t begin = OffsetOf(text_, first);
    std::string before = text_.substr(0, begin);
    const std::string after = text_.substr(begin + Selection().size());
    std::size_t count = CharacterCount(before) + CharacterCount(after);
    std::size_t caret = first;
    while (!typed.empty()) {
        char32_t character = NextCharacter(typed);
        if (character == '\r' || (character == '\n' && !multiLine_)) continue;
        if (limit_ > 0 && count >= static_cast<std::size_t>(limit_)) break;
        bool accepted = true;
        // The check sees the text before the caret, with what has been accepted so far.
        check_.Raise(before, character, accepted);
        if (!accepted) continue;
        AppendCharacter(before, character);
        ++caret;
        ++count;
    }
    Edit(before + after, caret);
}

void InputField::Select(std::size_t from, std::size_t to) {
    const std::size_t count = CharacterCount(text_);
    anchor_ = std::min(from, count);
    caret_ = std::min(to, count);
    ShowCaret();
}

void InputField::Activate() {
    if (!interactable_ || !ActiveAndEnabled() || !CanvasGroup::IsInteractable(Owner())) return;
    // After End the node can still be the selected one, as End leaves the Ui's selection alone;
    // the editing is then begun directly.
    if (Ui::Current().Selected() == &Owner())
        OnSelected();
    else
        Ui::Current().Select(&Owner());
    Select(0, CharacterCount(text_));
    hasJustBegun_ = false;
}

void InputField::ActivateNext(bool backwards) {
    std::vector<InputField*> fields;
    if (const auto* canvas = Owner().GetInParents<Canvas>()) canvas->Owner().CollectInChildren(fields);
    std::erase_if(fields, [](const InputField* field) {
        return !field->ActiveAndEnabled() || !field->interactable_ || !CanvasGroup::IsInteractable(field->Owner());
    });
    if (backwards) std::ranges::reverse(fields);
    // Of the fields A, B and C, C leads on to A; backwards the list is C, B, A, and A leads to C.
    // Nothing happens if this field does not react itself and so is not in the list.
    const auto self = std::ranges::find(fields, this);
    if (self == fields.end() || fields.size() == 1) return;
    InputField& next = self + 1 == fields.end() ? *fields.front() : *self[1];
    next.Activate();
    // A longer text is gone on with, not replaced.
    if (next.multiLine_) next.Select(CharacterCount(next.text_), CharacterCount(next.text_));
    if (auto* page = next.Owner().GetInParents<ScrollView>()) page->Reveal(next.Owner());
}

void InputField::Deactivate() {
    if (active_) Ui::Current().Select(nullptr);
}

void InputField::OnSelected() {
    if (active_ || !interactable_ || !CanvasGroup::IsInteractable(Owner())) return;
    active_ = true;
    anchor_ = caret_;
    // Set before the listeners are told: one that selects a part of the text keeps it through the
    // press that follows.
    hasJustBegun_ = true;
    Ui::Current().Keys().Show(true);
    selected_.Raise();
    ShowCaret();
}

void InputField::End(KeyboardStatus how) {
    if (!active_) return;
    // Cleared first, so that a listener that ends the editing again gets no further than the check
    // above.
    active_ = false;
    Ui::Current().Keys().Show(false);
    // Nothing that can be seen is lost by going elsewhere.
    const std::string composed = std::exchange(composed_, {});
    // The member is already empty here; otherwise the Show within Insert would put the word into
    // the visible text a second time. Canceled drops the word but does not take back what was
    // typed before.
    if (!composed.empty() && how != KeyboardStatus::Canceled) Insert(composed);
    Show();
    keyboard_.Raise(how);
    ended_.Raise(text_);
}

void InputField::OnPointerDown(const PointerEvent& event) {
    // The press that begins the editing leaves what a listener has selected.
    if (std::exchange(hasJustBegun_, false) && caret_ != anchor_) return;
    // The layout contains the composed word, but the caret counts without it, so a position from
    // the layout would not fit the text.
    if (!active_ || !composed_.empty()) return;
    const std::size_t character = CharacterAt(event.position);
    Select(character, character);
}

void InputField::OnPointerClick(const PointerEvent&) {
    if (!active_) Activate();
}

void InputField::OnDrag(const PointerEvent& event) {
    if (active_ && composed_.empty()) Select(CharacterAt(event.pressPosition), CharacterAt(event.position));
}

void InputField::OnTyped(std::string_view text) {
    if (!active_) return;
    composed_.clear();
    Insert(text);
}

// Each composed text replaces the former one. It is shown but not stored in text_, so changed_ is
// not raised for it; a selection that it overwrites, however, is erased for real.
void InputField::OnComposed(std::string_view text) {
    if (!active_ || text == composed_) return;
    if (caret_ != anchor_ && !text.empty()) EraseSelection();
    composed_ = ToValidUtf8(text);
    Show();
}

void InputField::OnKey(Key key, bool shift) {
    // While a word is being composed, the keys belong to it.
    if (!active_ || (!composed_.empty() && key != Key::Back)) return;
    const std::size_t count = CharacterCount(text_);
    const bool selecting = caret_ != anchor_;
    const auto move = [&](std::size_t to) { Select(shift ? anchor_ : to, to); };
    Platform& platform = Device::Current().Platform();
    switch (key) {
        case Key::Back:
            End(KeyboardStatus::Canceled);
            break;
        case Key::Enter:
            if (multiLine_)
                Insert("\n");
            else
                End(KeyboardStatus::Done);
            break;
        case Key::Backspace:
            // At the start of the text Beside gives back the caret itself, so nothing is selected
            // and nothing erased.
            if (!selecting) Select(caret_, Beside(caret_, false));
            EraseSelection();
            break;
        case Key::Delete:
            if (!selecting) Select(caret_, Beside(caret_, true));
            EraseSelection();
            break;
        case Key::Tab:
            ActivateNext(shift);
            break;
        case Key::Left:
            // Without shift, a selection from 2 to 5 folds up to 2, or to 5 with Key::Right,
            // instead of moving on from the caret.
            move(selecting && !shift ? std::min(caret_, anchor_) : Beside(caret_, false));
            break;
        case Key::Right:
            move(selecting && !shift ? std::max(caret_, anchor_) : Beside(caret_, true));
            break;
        case Key::Home:
            move(0);
            break;
        case Key::End:
            move(count);
            break;
        case Key::SelectAll:
            Select(0, count);
            break;
        case Key::Copy:
            if (selecting) platform.SetClipboard(Selection());
            break;
        case Key::Cut:
            if (selecting) platform.SetClipboard(Selection());
            EraseSelection();
            break;
        case Key::Paste:
            Insert(platform.Clipboard());
            break;
    }
}

void InputField::Show() {
    shown_ = text_;
    shown_.insert(OffsetOf(text_, caret_), composed_);
    if (secret_) {
        const std::size_t count = CharacterCount(shown_);
        shown_.clear();
        // One dot for each character, so that a position counts the same in shown_ as in the text.
        for (std::size_t i = 0; i < count; ++i) shown_ += "•";
    }
    if (placeholder) placeholder->SetActive(shown_.empty());
    if (label) label->SetPlayerText(shown_);
    ShowCaret();
}

// Steps by the layout's characters, so that what the label lists as one is passed at once, even if
// it is several characters in the text. Forwards it takes the first offset behind the caret,
// backwards the last one before it: with offsets 0, 1 and 4 and the caret at 1, that is 4 or 0.
// The search stops early and so needs the offsets in rising order.
std::size_t InputField::Beside(std::size_t caret, bool forwards) const {
    const std::size_t count = CharacterCount(text_);
    // What isn't shown is gone through letter by letter.
    if (!label || label->Lines().IsCut()) return forwards ? std::min(caret + 1, count) : caret - (caret > 0);
    const std::size_t offset = OffsetOf(shown_, caret);
    std::size_t place = forwards ? shown_.size() : 0;
    for (const auto& character : label->Lines().Characters()) {
        if (forwards ? character.offset > offset : character.offset >= offset) {
            if (forwards) place = character.offset;
            break;
        }
        if (!forwards) place = character.offset;
    }
    return CharacterCount(std::string_view(shown_).substr(0, place));
}

std::size_t InputField::CharacterAt(Vec2 worldPoint) const {
    if (!label || text_.empty()) return 0;
    const Rect area = label->Box().Area();
    const Vec2 point = label->Owner().ToLocal(Vec3(worldPoint)).Xy() - Vec2{area.x, area.y + area.height};
    const auto lines = label->Lines().Lines();
    const auto characters = label->Lines().Characters();
    std::int32_t line = 0;
    while (line + 1 < static_cast<std::int32_t>(lines.size()) && point.y < lines[static_cast<std::size_t>(line)].bottom)
        ++line;
    std::size_t best = 0;
    float distance = INFINITY;
    for (std::size_t i = 0; i < characters.size(); ++i) {
        if (characters[i].line != line) continue;
        // The nearest edge decides: for a character from 10 to 30, x = 14 gives the place before
        // it and x = 25 the one behind it.
        for (const auto& [edge, index] : {std::pair(characters[i].left, i), std::pair(characters[i].right, i + 1)}) {
            if (std::abs(edge - point.x) >= distance) continue;
            distance = std::abs(edge - point.x);
            best = index;
        }
    }
    return best < characters.size() ? CharacterCount(std::string_view(shown_).substr(0, characters[best].offset))
                                    : CharacterCount(text_);
}

void InputField::ShowCaret() {
    if (!caretMark_ || !label) return;
    blinkStart_ = FrameLoop::Current().RealTime();
    caretMark_->SetActive(active_);
    const std::size_t start = OffsetOf(shown_, caret_);
    const std::size_t end = OffsetOf(shown_, caret_ + CharacterCount(composed_));
    const std::size_t other = active_ ? OffsetOf(shown_, anchor_) : start;
    MarkText(selectionMarks_, std::min(start, other), std::max(start, other), false);
    MarkText(underlines_, start, end, true);

    const TextLayout& text = label->Lines();
    const auto characters = text.Characters();
    const auto lines = text.Lines();
    const auto next = std::ranges::find_if(characters, [&](const auto& shown) { return shown.offset >= end; });
    // Without any line the caret is 1.2 font sizes high: 43.2 at size 36.
    TextLayout::Line line{0, -label->Style().size * 1.2f, 0, 0, 0};
    if (!lines.empty()) line = lines.back();
    float x = line.left;
    if (next != characters.end()) {
        line = lines[static_cast<std::size_t>(next->line)];
        x = next->left;
    } else if (!characters.empty() && !label->Text().ends_with('\n')) {
        // Behind the last character; after a final line break x stays at the beginning of the last
        // line.
        x = characters.back().right;
    }
    RectTransform& box = RectTransform::Of(*caretMark_);
    box.PlaceAlong(Axis::Horizontal, x - CaretWidth / 2, CaretWidth);
    box.PlaceAlong(Axis::Vertical, -line.top, line.top - line.bottom);

    // The text moves so that the caret stays in sight.
    Vec2 beyond;
    // With a line bottom at -300 and a box 240 high, the label moves up by 60. If the caret fits,
    // or after the editing, the label returns to its place.
    if (active_ && multiLine_) beyond.y = std::max(-line.bottom - label->Box().Height(), 0.0f);
    if (active_ && !multiLine_) beyond.x = std::max(x + CaretWidth - label->Box().Width(), 0.0f);
    label->Box().SetAnchoredPosition({labelPlace_.x - beyond.x, labelPlace_.y + beyond.y});
}

// Puts one mark on each line that has characters with width between the byte offsets from and to,
// the latter excluded. Nodes are reused: after a selection over three lines, one on a single line
// takes the first mark and hides the other two. An empty range leaves left above right on each
// line and so hides them all.
void InputField::MarkText(std::vector<Ref<Node>>& marks, std::size_t from, std::size_t to, bool underline) {
    const auto characters = label->Lines().Characters();
    std::size_t used = 0;
    for (auto first = characters.begin(); first != characters.end();) {
        const auto next = std::find_if(first, characters.end(), [&](const auto& c) { return c.line != first->line; });
        float left = INFINITY, right = -INFINITY;
        for (; first != next; ++first) {
            if (first->offset < from || first->offset >= to) continue;
            left = std::min({left, first->left, first->right});
            right = std::max({right, first->left, first->right});
        }
        if (left >= right) continue;
        if (used == marks.size()) {
            const Color color = label->GetColor();
            marks.push_back(underline ? &AddMark(label->Owner(), "underline", color)
                                      : &AddMark(label->Owner(), "selection", color.WithAlpha(SelectionOpacity)));
        }
        Node& mark = *marks[used++];
        mark.SetActive(true);
        const TextLayout::Line& line = label->Lines().Lines()[static_cast<std::size_t>(std::prev(next)->line)];
        RectTransform& box = RectTransform::Of(mark);
        box.PlaceAlong(Axis::Horizontal, left, right - left);
        if (underline)
            box.PlaceAlong(Axis::Vertical, -line.baseline + 2 * UnderlineHeight, UnderlineHeight);
        else
            box.PlaceAlong(Axis::Vertical, -line.top, line.top - line.bottom);
    }
    for (; used < marks.size(); ++used) marks[used]->SetActive(false);
}

void InputField::OnUpdate() {
    if (!active_ || !caretMark_) return;
    const double time = FrameLoop::Current().RealTime() - blinkStart_;
    // 1.3 seconds after the last move the remainder is 0.3, below 0.5, and the caret shows; at 1.7
    // it is hidden.
    caretMark_->SetActive(std::fmod(time, 2 * BlinkTime) < BlinkTime);
}

}  // namespace engine
