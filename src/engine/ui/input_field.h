#pragma once

#include <cstddef>
#include <string>
#include <string_view>

#include "engine/ui/keyboard.h"
#include "engine/ui/label.h"
#include "engine/ui/optional_ref.h"
#include "engine/ui/pointer.h"
#include "engine/ui/view_event.h"

namespace engine {

// A line, or several, that the player writes.
class InputField final : public Widget, public PressHandler, public DragHandler, public TypingHandler {
public:
    // Where the text stands, and what is seen as long as there is none.
    Ref<Label> label;
    OptionalRef<Node> placeholder;

    const std::string& Text() const { return text_; }
    // Tells the listeners, if it is a change.
    void SetText(std::string_view text);
    void SetTextSilently(std::string_view text);
    // In characters; 0: no limit.
    int Limit() const { return limit_; }
    void SetLimit(int characters) { limit_ = characters; }
    // Whether Enter begins a new line instead of ending the editing.
    void SetMultiLine(bool multiLine);
    // Whether dots stand in the place of the letters.
    void SetSecret(bool secret);
    bool IsInteractable() const { return interactable_; }
    void SetInteractable(bool interactable) { interactable_ = interactable; }

    // Asked for each character that is typed or pasted, with the text before it; false keeps it out.
    Event<std::string_view, char32_t, bool&>& OnCheck() { return check_; }
    ViewEvent<const std::string&>& OnChanged() { return changed_; }
    // The player has finished: with Enter, or by going elsewhere.
    ViewEvent<const std::string&>& OnEndEdit() { return ended_; }
    ViewEvent<>& OnSelect() { return selected_; }
    ViewEvent<KeyboardStatus>& OnKeyboard() { return keyboard_; }

    // Begins editing, with everything selected.
    void Activate();
    void Deactivate();
    bool IsActive() const { return active_; }

    // In characters: where the next one goes, and the other end of the selection.
    std::size_t Caret() const { return caret_; }
    void Select(std::size_t from, std::size_t to);

    void OnCreated() override;
    void OnDisabled() override { Deactivate(); }
    void OnResized() override { ShowCaret(); }
    void OnUpdate() override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerClick(const PointerEvent& event) override;
    bool TakesDrag(Vec2 way) const override { return active_ && (multiLine_ || way.x * way.x > way.y * way.y); }
    void OnDrag(const PointerEvent& event) override;
    void OnSelected() override;
    void OnDeselected() override { End(KeyboardStatus::LostFocus); }
    void OnTyped(std::string_view text) override;
    void OnComposed(std::string_view text) override;
    void OnKey(Key key, bool shift) override;

private:
    void Edit(std::string text, std::size_t caret);
    void Insert(std::string_view text);
    void EraseSelection();
    // Goes on with the next field of the screen, or the one before. They stand in a ring.
    void ActivateNext(bool backwards);
    void Show();
    void ShowCaret();
    // Marks what stands between two places in the shown text's bytes, each line by itself.
    void MarkText(std::vector<Ref<Node>>& marks, std::size_t from, std::size_t to, bool underline);
    void End(KeyboardStatus how);
    std::size_t CharacterAt(Vec2 worldPoint) const;
    // The next place for the caret: never within what is seen as one character.
    std::size_t Beside(std::size_t caret, bool forwards) const;
    std::string_view Selection() const;

    std::string text_;
    std::string composed_;  // shown at the caret, and not yet part of the text
    std::string shown_;     // both, or as many dots
    int limit_ = 0;
    bool multiLine_ = false;
    bool secret_ = false;
    bool interactable_ = true;
    bool active_ = false;
    bool hasJustBegun_ = false;  // by a press, of which the field hasn't been told yet
    std::size_t caret_ = 0, anchor_ = 0;
    Vec2 labelPlace_;
    Ref<Node> caretMark_;
    std::vector<Ref<Node>> selectionMarks_, underlines_;
    double blinkStart_ = 0;
    Event<std::string_view, char32_t, bool&> check_;
    ViewEvent<const std::string&> changed_, ended_;
    ViewEvent<> selected_;
    ViewEvent<KeyboardStatus> keyboard_;
};

}  // namespace engine
