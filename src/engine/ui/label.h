#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/text/text_layout.h"
#include "engine/ui/graphic.h"
#include "engine/ui/strings.h"

namespace engine {

// A text. What the game writes may carry tags (see TextLayout); what a player wrote is drawn letter by letter.
// It lets touches through to what lies below, unless it is made touchable.
class Label : public Graphic {
public:
    Label() { SetTouchable(false); }

    const std::string& Text() const { return text_; }
    virtual void SetText(std::string_view text);
    // The text of a key in the player's language; an unknown key shows itself.
    virtual void SetKey(const TextKey& key);
    // For names, messages and whatever else a player typed: no tags, no keys.
    virtual void SetPlayerText(std::string_view text);

    const TextStyle& Style() const { return style_; }
    void SetStyle(const TextStyle& style);
    // Changes some of the style: label.Restyle([](TextStyle& style) { style.size = 40; });
    template <class F>
    void Restyle(F change) {
        TextStyle style = style_;
        change(style);
        SetStyle(style);
    }
    void SetColor(Color color) override;
    // Parts of the style, as view files name them.
    void SetFont(FontRef font);
    void SetFontSize(float size);
    void SetAlign(Anchor place);
    void SetBold(bool bold);
    void SetItalic(bool italic);
    void SetWrap(bool wrap);
    void SetOverflow(TextOverflow overflow);
    void SetLineSpacing(float spacing);
    // Lets the text shrink down to this size until it fits.
    void SetMinFontSize(float size);
    void SetOutlineWidth(float width);
    void SetOutlineColor(Color color);

    // The room that the text takes up when its lines may be this wide; 0: no limit.
    Vec2 PreferredSize(float width = 0) const;
    // The id of the link at a point of the interface; null when there is none.
    const std::string* LinkAt(Vec2 worldPoint) const;
    // The lines and characters as they stand in the rectangle.
    const TextLayout& Lines();

    LayoutSize Measure(Axis axis) override;
    void OnResized() override;

protected:
    void BuildMesh(Mesh&) override {}
    void Rebuild() override;
    void DrawMeshes(DrawList& list, Color tint) override;

private:
    void Change(std::string_view text, bool literal);
    Vec2 TopLeft() const;

    std::string text_;
    TextStyle style_;
    TextLayout layout_;
    TextMesh mesh_;
    bool laidOut_ = false;
};

}  // namespace engine
