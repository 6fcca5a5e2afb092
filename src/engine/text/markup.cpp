/*
 * Turns text with tags into characters and the runs of style that they point to. Reader goes
 * through the bytes once, and each character gets the last run of the moment, so a tag works by
 * changing that run or adding another. Opened tags wait in a list with the style from before them,
 * which Close uses to take back their part. What is not a valid tag stays visible as text.
 */
#include "engine/text/markup.h"

#include <algorithm>
#include <charconv>
#include <optional>

#include "engine/assets/assets.h"
#include "engine/assets/theme.h"
#include "engine/core/utf8.h"

namespace engine {

namespace {

// More than any screen can show; a longer text would only stop the game.
constexpr std::size_t LongestText = 20'000;
// The '>' has to come within so many bytes, counted from the '<'. This also bounds the search that
// each '<' starts.
constexpr std::size_t LongestTag = 200;
constexpr float LargestSize = 2000;

// The two ends need not match, and several marks in a row are all removed.
std::string_view Unquoted(std::string_view text) {
    while (!text.empty() && (text.front() == '"' || text.front() == '\'' || text.front() == ' ')) text.remove_prefix(1);
    while (!text.empty() && (text.back() == '"' || text.back() == '\'' || text.back() == ' ')) text.remove_suffix(1);
    return text;
}

std::optional<float> ToNumber(std::string_view text) {
    float number;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The whole text has to be the number: "12px" and an empty text give nothing.
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return number;
}

class Reader {
public:
    Reader(std::string_view text, bool literal, MarkedText& out) : text_(text), literal_(literal), out_(out) {
        out.characters.clear();
        out.links.clear();
        // The plain style. There has to be a run from the start, since runs.back() is used without
        // asking.
        out.runs.assign(1, TextRun());
        out.cut = false;
    }

    void Read() {
        std::string_view rest = text_;
        while (!rest.empty()) {
            // Testing for equality is enough, as each round adds one character at most, line
            // breaks and sprites included.
            if (out_.characters.size() == LongestText) {
                out_.cut = true;
                return;
            }
            // Where the character begins in the source, in bytes; for a line break or sprite from
            // a tag, where its '<' is.
            const auto offset = static_cast<std::uint32_t>(text_.size() - rest.size());
            if (rest.front() == '<' && !literal_) {
                const auto end = rest.substr(0, LongestTag).find('>');
                if (end != std::string_view::npos && ReadTag(rest.substr(1, end - 1), offset)) {
                    rest.remove_prefix(end + 1);
                    continue;
                }
            }
            // A '<' that began no valid tag ends up here and is shown. Dropping '\r' makes a
            // Windows line end a single break.
            const char32_t code = NextCharacter(rest);
            if (code != '\r') Add(code, offset);
        }
    }

private:
    void Add(char32_t code, std::uint32_t offset) {
        out_.characters.push_back({code, offset, static_cast<std::uint16_t>(out_.runs.size() - 1)});
    }

    // The style that follows; a run that no character uses yet is changed in place.
    TextRun& Next() {
        // The last run is in use if the last character points to it. The cap keeps run numbers
        // within the 16 bits that Add stores.
        if (!out_.characters.empty() && out_.characters.back().run == out_.runs.size() - 1 && out_.runs.size() < 65'000)
            out_.runs.push_back(TextRun(out_.runs.back()));
        return out_.runs.back();
    }

    // False leaves the tag in the text as it was written, so nothing in the output may have
    // changed before such a return.
    bool ReadTag(std::string_view tag, std::uint32_t offset) {
        if (tag.starts_with('/')) return Close(tag.substr(1));
        // The name ends at '=' or a space, and only an '=' directly after it brings a value.
        const auto nameEnd = tag.find_first_of("= ");
        const std::string_view name = tag.substr(0, nameEnd);
        const std::string_view rest = nameEnd == std::string_view::npos ? "" : tag.substr(nameEnd);
        const std::string_view value = rest.starts_with('=') ? Unquoted(rest.substr(1)) : std::string_view();
        if (name == "br" && rest.empty()) {
            Add('\n', offset);
            return true;
        }
        if (name == "sprite") return ReadSprite(rest, offset);

        TextRun run = out_.runs.back();
        if (name == "b" && rest.empty())
            run.bold = true;
        else if (name == "i" && rest.empty())
            run.italic = true;
        else if (name == "u" && rest.empty())
            run.underlined = true;
        else if (name == "color") {
            Color color;
            if (!Theme::Current().ReadColor(value, color)) return false;
            run.color = Color32(color);
            run.ownColor = true;
        } else if (name == "alpha") {
            Color color;
            // Borrows the colour reader: "#80" becomes "#00000080", of which only the alpha is
            // kept.
            if (value.size() != 3 || !Theme::Current().ReadColor("#000000" + std::string(value.substr(1)), color))
                return false;
            run.alpha = Color32(color).a;
        } else if (name == "size") {
            const bool relative = value.ends_with('%');
            const auto size = ToNumber(relative ? value.substr(0, value.size() - 1) : value);
            // Written as a negation so that NaN, which from_chars accepts, is refused too: both
            // comparisons with it are false.
            if (!size || !(*size > 0 && *size <= LargestSize)) return false;
            // Shares are stored as negative numbers, the way SizeOf reads them: 50% becomes -0.5.
            // They refer to the label's size, not to that of a tag around this one.
            run.size = relative ? -*size / 100 : *size;
        } else if (name == "link") {
            out_.links.emplace_back(value);
            run.link = static_cast<std::int16_t>(std::min<std::size_t>(out_.links.size() - 1, 32'000));
        } else {
            return false;
        }
        // The old style has to be saved first, since Next may hand back that very run for
        // changing.
        open_.push_back({std::string(name), out_.runs.back()});
        Next() = std::move(run);
        return true;
    }

    // Ends the innermost tag of that name: what it changed is as before, what others changed stays.
    bool Close(std::string_view name) {
        static constexpr std::string_view known[] = {"b", "i", "u", "color", "alpha", "size", "link"};
        const auto tag =
            std::find_if(open_.rbegin(), open_.rend(), [name](const Open& open) { return open.name == name; });
        // One that was never opened is dropped from the text all the same.
        if (tag == open_.rend()) return std::find(std::begin(known), std::end(known), name) != std::end(known);
        const TextRun before = tag->before;
        // Only the tag's own part is taken back, so tags may overlap: in "<b><i>x</b>y</i>" the y
        // is no longer bold but still italic.
        TextRun& run = Next();
        if (name == "b") run.bold = before.bold;
        if (name == "i") run.italic = before.italic;
        if (name == "u") run.underlined = before.underlined;
        if (name == "alpha") run.alpha = before.alpha;
        if (name == "size") run.size = before.size;
        if (name == "link") run.link = before.link;
        if (name == "color") {
            run.color = before.color;
            run.ownColor = before.ownColor;
        }
        // A reverse iterator's base lies one element further on, so the step before it makes this
        // the tag itself.
        open_.erase(std::next(tag).base());
        return true;
    }

    // <sprite="atlas" name="key">, or the key alone.
    bool ReadSprite(std::string_view rest, std::uint32_t offset) {
        const auto name = rest.find("name=");
        // Without "name=" all that follows the '=' is the value; with it, the value ends just
        // before.
        std::string_view atlas = rest.starts_with('=')
                                     ? Unquoted(rest.substr(1, name == std::string_view::npos ? name : name - 1))
                                     : std::string_view();
        std::string_view key = name == std::string_view::npos ? std::string_view() : Unquoted(rest.substr(name + 5));
        // A single value is the key: <sprite="star"> looks for "star" with an empty atlas name.
        if (key.empty()) std::swap(key, atlas);
        if (key.empty() || !Assets::Exists()) return false;
        TextRun run = out_.runs.back();
        // The style for what follows, kept without the sprite: the sprite's run is for its one
        // character alone.
        const TextRun after = run;
        run.sprite = Assets::Current().GetSprite(atlas, key);
        Next() = std::move(run);
        Add(SpriteCharacter, offset);
        Next() = after;
        return true;
    }

    // An opened tag with the whole style from before it. The innermost comes last, so Close
    // searches from the back.
    struct Open {
        std::string name;
        TextRun before;
    };

    std::string_view text_;
    bool literal_;
    MarkedText& out_;
    std::vector<Open> open_;
};

}  // namespace

// Replaces whatever out held. With literal set every '<' is shown as it stands, while the length
// limit and the dropping of '\r' still apply.
void ReadMarkup(std::string_view text, bool literal, MarkedText& out) {
    Reader(text, literal, out).Read();
}

}  // namespace engine
