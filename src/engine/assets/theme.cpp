/*
 * Reads colors, sizes, fonts and text styles from an XML file into a Theme and looks them up by
 * name. Current loads the theme on first use, and Reload puts a new one in its place once it has
 * been read whole. The work is done by ThemeReader, whose constructor goes through the file from
 * top to bottom, so an entry can refer only to those above it. A mistake stops the reading with an
 * AssetError that names file and line.
 */
#include "engine/assets/theme.h"

#include <algorithm>
#include <cctype>
#include <memory>
#include <optional>
#include <pugixml.hpp>

#include "engine/assets/assets.h"
#include "engine/core/log.h"
#include "engine/device/files.h"

namespace engine {

namespace {

// Replaced by a successful Reload, which ends every reference and pointer taken from the old
// theme, save the shared fonts.
std::unique_ptr<Theme> currentTheme;

int HexDigit(char c) {
    if (c >= '0' && c <= '9') return c - '0';
    const int letter = std::tolower(static_cast<unsigned char>(c));
    return letter >= 'a' && letter <= 'f' ? letter - 'a' + 10 : -1;
}

// Takes 3, 4, 6 or 8 digits without the #. With one digit per channel, high and low are the same
// digit: "f80" reads as ff, 88, 00, thus 1, 0.53 and 0. Without digits for it, alpha stays 1.
std::optional<Color> ReadHex(std::string_view digits) {
    if (digits.size() != 3 && digits.size() != 4 && digits.size() != 6 && digits.size() != 8) return std::nullopt;
    const std::size_t each = digits.size() < 6 ? 1 : 2;
    float channels[4] = {1, 1, 1, 1};
    for (std::size_t i = 0; i < digits.size() / each; ++i) {
        const int high = HexDigit(digits[i * each]), low = HexDigit(digits[i * each + each - 1]);
        if (high < 0 || low < 0) return std::nullopt;
        channels[i] = static_cast<float>(high * 16 + low) / 255;
    }
    return Color{channels[0], channels[1], channels[2], channels[3]};
}

struct NamedColor {
    std::string_view name;
    std::uint32_t rgb;
};
// The names that texts of the game's server use.
constexpr NamedColor PlainColors[] = {
    {"black", 0x000000}, {"blue", 0x0000FF},  {"green", 0x008000},  {"orange", 0xFF8000}, {"purple", 0xA020F0},
    {"red", 0xFF0000},   {"white", 0xFFFFFF}, {"yellow", 0xFFEB04}, {"grey", 0x808080},   {"lightblue", 0xADD8E6}};

}  // namespace

// Reads one file and knows where in it a mistake is.
class ThemeReader {
public:
    ThemeReader(Theme& theme, const std::string& file) : theme_(theme), file_(file) {
        const pugi::xml_parse_result result = document_.load_file(file.c_str());
        // Told apart from other errors because a missing file has no line to name.
        if (result.status == pugi::status_file_not_found) throw AssetError(file + ": the theme is missing");
        if (!result) Fail(result.offset, result.description());
        const auto root = document_.child("theme");
        if (!root) Fail(0, "a theme begins with <theme>");
        for (const auto& node : root.children()) Read(node);
    }

private:
    [[noreturn]] void Fail(std::ptrdiff_t offset, const std::string& why) const {
        const std::string text = ReadFile(file_).value_or("");
        const auto end = text.begin() + std::min<std::ptrdiff_t>(offset, static_cast<std::ptrdiff_t>(text.size()));
        throw AssetError(file_ + ":" + std::to_string(std::count(text.begin(), end, '\n') + 1) + ": " + why);
    }
    [[noreturn]] void Fail(const pugi::xml_node& node, const std::string& why) const { Fail(node.offset_debug(), why); }

    void Read(const pugi::xml_node& node) {
        const std::string_view kind = node.name();
        // Nodes without a name, such as text, are passed over.
        if (kind.empty()) return;
        // May be empty here: canvas and fallback need no name and are therefore handled before the
        // check for one. A repeated name replaces the earlier entry of its kind.
        const std::string name = node.attribute("name").value();
        if (kind == "canvas")
            theme_.canvas_ = {node.attribute("width").as_float(), node.attribute("height").as_float()};
        else if (kind == "fallback")
            fallbacks_.emplace_back(node.attribute("file").value());
        else if (name.empty())
            Fail(node, "<" + std::string(kind) + "> needs a name");
        else if (kind == "color")
            theme_.colors_[name] = ReadColor(node, "value");
        else if (kind == "size")
            theme_.sizes_[name] = ReadNumber(node, "value");
        else if (kind == "font")
            ReadFont(node, name);
        else if (kind == "text")
            ReadText(node, name);
        else
            Fail(node, "<" + std::string(kind) + "> is unknown here");
        // Hands over the whole list so far, not just the new file.
        if (kind == "fallback") Font::SetFallbacks(fallbacks_);
    }

    Color ReadColor(const pugi::xml_node& node, const char* attribute) const {
        Color color;
        const char* text = node.attribute(attribute).value();
        // Looks in the theme being filled, so a color may be given by the name of one above.
        if (!theme_.ReadColor(text, color)) Fail(node, "\"" + std::string(text) + "\" is no color");
        return color;
    }

    float ReadNumber(const pugi::xml_node& node, const char* attribute) const {
        const pugi::xml_attribute value = node.attribute(attribute);
        char* end = nullptr;
        const float number = std::strtof(value.value(), &end);
        // The whole text has to be a number: "12px" stops at the p and fails, and an empty or
        // absent value fails because nothing was read.
        if (end == value.value() || *end != '\0') Fail(node, "\"" + std::string(value.value()) + "\" is no number");
        return number;
    }

    void ReadFont(const pugi::xml_node& node, const std::string& name) {
        const auto file = [&node](const char* attribute) { return std::string(node.attribute(attribute).value()); };
        if (file("regular").empty()) Fail(node, "a font needs its regular file");
        // Only the regular file is required; the others are passed on as empty strings when
        // absent.
        theme_.fonts_[name] = std::make_shared<Font>(
            name, Font::Files{file("regular"), file("bold"), file("italic"), file("boldItalic")});
    }

    // Attributes apply in the order in which they are written. A shadow is given as a distance
    // downwards: 2 becomes the offset 0, -2.
    void ReadText(const pugi::xml_node& node, const std::string& name) {
        TextStyle style;
        for (const auto& attribute : node.attributes()) {
            const std::string key = attribute.name(), value = attribute.value();
            const auto number = [&] { return ReadNumber(node, attribute.name()); };
            // Read has taken the name already; without this line it would be refused as unknown.
            if (key == "name") continue;
            if (key == "base") {
                const TextStyle* base = theme_.FindTextStyle(value);
                if (!base) Fail(node, "there is no text style \"" + value + "\" above");
                // Copies the whole style, so attributes written before base are lost and those
                // after it change the copy.
                style = *base;
            } else if (key == "font") {
                style.font = theme_.FindFont(value);
                if (!style.font) Fail(node, "there is no font \"" + value + "\" above");
            } else if (key == "size")
                style.size = number();
            else if (key == "color")
                style.color = ReadColor(node, "color");
            else if (key == "outline")
                style.outlineWidth = number();
            else if (key == "outlineColor")
                style.outlineColor = ReadColor(node, "outlineColor");
            else if (key == "shadow")
                style.shadowOffset = {0, -number()};
            else if (key == "shadowColor")
                style.shadowColor = ReadColor(node, "shadowColor");
            else if (key == "shadowSoftness")
                style.shadowSoftness = number();
            else if (key == "lineSpacing")
                style.lineSpacing = number();
            else if (key == "characterSpacing")
                style.characterSpacing = number();
            else
                Fail(node, "a text style has no \"" + key + "\"");
        }
        theme_.styles_[name] = style;
    }

    Theme& theme_;
    std::string file_;
    pugi::xml_document document_;
    std::vector<std::string> fallbacks_;
};

Theme::Theme(const std::string& file) {
    // A temporary whose constructor does all the reading. If it throws, there is no Theme either.
    ThemeReader(*this, file);
}

const Theme& Theme::Current() {
    if (!currentTheme) Reload();
    return *currentTheme;
}

void Theme::Reload() {
    std::vector<std::filesystem::path> folders;
    // Used when no root has a theme; it is relative to the working directory. Otherwise a later
    // root's file replaces an earlier one's.
    std::string file = "theme/theme.xml";
    for (const auto& root : Assets::DefaultRoots()) {
        folders.push_back(root / "fonts");
        if (std::error_code error; std::filesystem::exists(root / "theme/theme.xml", error))
            file = root / "theme/theme.xml";
    }
    // Set before the theme is read, as reading it creates the fonts.
    Font::SetFolders(std::move(folders));
    try {
        // The new theme is complete before the pointer changes, so a failure leaves the old one
        // untouched.
        currentTheme = std::make_unique<Theme>(file);
    } catch (const AssetError& error) {
        // A slip while the file is edited leaves the look as it was.
        if (!currentTheme) throw;
        LogError("{}", error.what());
    }
}

const Color* Theme::FindColor(std::string_view name) const {
    const auto found = colors_.find(name);
    return found == colors_.end() ? nullptr : &found->second;
}
const float* Theme::FindSize(std::string_view name) const {
    const auto found = sizes_.find(name);
    return found == sizes_.end() ? nullptr : &found->second;
}
const TextStyle* Theme::FindTextStyle(std::string_view name) const {
    const auto found = styles_.find(name);
    return found == styles_.end() ? nullptr : &found->second;
}
FontRef Theme::FindFont(std::string_view name) const {
    const auto found = fonts_.find(name);
    return found == fonts_.end() ? nullptr : found->second;
}

// The theme's own colors come before the plain names, so a theme can give "red" another shade.
// When the text is no color, the result is false and color keeps its value.
bool Theme::ReadColor(std::string_view text, Color& color) const {
    if (text.starts_with('#')) {
        const auto value = ReadHex(text.substr(1));
        if (value) color = *value;
        return value.has_value();
    }
    if (const Color* named = FindColor(text)) {
        color = *named;
        return true;
    }
    for (const NamedColor& plain : PlainColors)
        if (plain.name == text) {
            color = Color::FromHex(plain.rgb);
            return true;
        }
    return false;
}

}  // namespace engine
