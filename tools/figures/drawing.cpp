/*
 * Collects the shapes of part files as SVG text for each layer and turns one layer at a time into
 * pixels. Add sorts groups by their id, Convert walks through them, and Paint replaces a painted
 * shape with its shaded and outlined copies. Text is appended, so parts added later lie on top,
 * and all of them must be added before a layer is rendered. Render leaves the drawing to librsvg
 * and cairo, and Trim keeps the painted rectangle.
 */
#include "drawing.h"

#include <cairo.h>
#include <fmt/format.h>
#include <librsvg/rsvg.h>

#include <algorithm>
#include <cstring>
#include <memory>
#include <sstream>
#include <stdexcept>

namespace {

std::string ToText(const pugi::xml_node& node) {
    std::ostringstream text;
    node.print(text, "", pugi::format_raw);
    return text.str();
}

// Unpacks cairo's native pixels and cuts the empty margin off.
Picture Trim(const unsigned char* data, int stride, int width, int height) {
    // The bounds start the wrong way round, so the first painted pixel sets all four. If there is
    // none, right stays below left.
    int left = width, right = -1, top = height, bottom = -1;
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            // The fourth byte is alpha on a little-endian machine.
            if (data[y * stride + x * 4 + 3] == 0) continue;
            left = std::min(left, x);
            right = std::max(right, x);
            top = std::min(top, y);
            bottom = std::max(bottom, y);
        }
    }
    Picture picture;
    if (right < left) return picture;
    // Both ends are painted, hence the 1: columns 10 to 14 are 5 wide.
    picture = {left, top, right - left + 1, bottom - top + 1, {}};
    picture.pixels.reserve(static_cast<std::size_t>(picture.width * picture.height * 4));
    for (int y = top; y <= bottom; ++y) {
        for (int x = left; x <= right; ++x) {
            const unsigned char* const pixel = data + y * stride + x * 4;
            // Cairo keeps a pixel as one 32-bit number, which lies in little-endian memory as
            // blue, green, red, alpha. Red and blue change places; the colours stay premultiplied.
            picture.pixels.insert(picture.pixels.end(), {pixel[2], pixel[1], pixel[0], pixel[3]});
        }
    }
    return picture;
}

}  // namespace

void Drawing::Add(const pugi::xml_document& part) {
    for (const pugi::xml_node& layer : part.child("svg").children("g")) {
        // Creates the layer even if the group is empty. Has is then true, and Render gives an
        // empty picture.
        std::string& text = layers_[layer.attribute("id").value()];
        for (const pugi::xml_node& child : layer.children()) Convert(child, text);
    }
}

void Drawing::Convert(const pugi::xml_node& from, std::string& to) {
    if (from.attribute("paint")) return Paint(from, to);
    // Groups are taken apart so that painted shapes inside them are found. Any other element is
    // copied whole, with its children as they are.
    if (std::strcmp(from.name(), "g") != 0) {
        to += ToText(from);
        return;
    }
    to += "<g";
    for (const pugi::xml_attribute& attribute : from.attributes()) {
        to += fmt::format(" {}=\"{}\"", attribute.name(), attribute.value());
    }
    to += ">";
    for (const pugi::xml_node& child : from.children()) Convert(child, to);
    to += "</g>";
}

void Drawing::Paint(const pugi::xml_node& shape, std::string& to) {
    pugi::xml_document copy;
    // The node is only a handle into the copy, so the part's document stays unchanged and can
    // serve further figures.
    pugi::xml_node plain = copy.append_copy(shape);
    const std::string paint = shape.attribute("paint").value();
    const double line = shape.attribute("line").as_double(4);
    const double depth = shape.attribute("shade").as_double(1);
    for (const char* name : {"paint", "line", "shade"}) plain.remove_attribute(name);
    // Taken while the shape has no fill from here, since the clip path needs nothing but its form.
    const std::string outline = ToText(plain);
    const auto filled = [&](const std::string& tone) {
        // The same node is filled up to three times, and without this it would gather several fill
        // attributes.
        plain.remove_attribute("fill");
        plain.append_attribute("fill") = palette_.Color(tone).c_str();
        return ToText(plain);
    };

    if (depth <= 0) {
        to += filled(paint);
    } else {
        // The shape itself cuts out three copies of it: the shade, on it the light moved up and left, on it the paint.
        const int clip = clips_++;
        // Shade grows with depth, but the light rim stops at 2.6: depth 0.5 gives 3, 3.5 and 1.3,
        // depth 2 gives 12, 14 and 2.6.
        const double x = 6 * depth, y = 7 * depth, edge = 2.6 * std::min(1.0, depth);
        // The number counts through all layers of the drawing, because a portrait puts several of
        // them into one SVG, where equal ids would clash.
        to += fmt::format("<clipPath id=\"c{}\">{}</clipPath>", clip, outline);
        // At depth 1 the light copy moves by -6 and -7, which leaves the shade bare at the lower
        // right. The paint then moves back by 2.6 and 2.86 within it, which leaves a light rim at
        // the upper left.
        to += fmt::format("<g clip-path=\"url(#c{})\">{}<g transform=\"translate({} {})\">", clip, filled(paint + "-"),
                          -x, -y);
        to += fmt::format("{}<g clip-path=\"url(#c{})\"><g transform=\"translate({} {})\">{}</g></g></g></g>",
                          filled(paint + "+"), clip, edge, edge * 1.1, filled(paint));
    }
    // Comes last and outside the clip, so the line covers the edges of the shading and half its
    // width lies beyond the shape.
    if (line > 0) {
        plain.remove_attribute("fill");
        plain.append_attribute("fill") = "none";
        plain.append_attribute("stroke") = palette_.Outline(paint).c_str();
        plain.append_attribute("stroke-width") = line;
        plain.append_attribute("stroke-linejoin") = "round";
        plain.append_attribute("stroke-linecap") = "round";
        to += ToText(plain);
    }
}

// Drawings may reach a little beyond the board.
constexpr int Margin = 40;

Picture Drawing::Render(const std::string& layer, int boardWidth, int boardHeight, double scale) const {
    // A board of 400 becomes 480 wide. The view box begins at -40, so shapes keep their board
    // coordinates.
    const int wholeWidth = boardWidth + 2 * Margin, wholeHeight = boardHeight + 2 * Margin;
    const std::string svg = fmt::format(
        "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"{1}\" height=\"{2}\" viewBox=\"-{0} -{0} {1} "
        "{2}\">{3}</svg>",
        Margin, wholeWidth, wholeHeight, layers_.at(layer));
    GError* error = nullptr;
    const std::unique_ptr<RsvgHandle, decltype(&g_object_unref)> handle(
        rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error), &g_object_unref);
    if (!handle) throw std::runtime_error(fmt::format("Layer {}: {}", layer, error ? error->message : "no SVG"));
    const int width = static_cast<int>(wholeWidth * scale);
    const int height = static_cast<int>(wholeHeight * scale);
    // The new surface is fully transparent, which Trim relies on to find the margin.
    const std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)> surface(
        cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height), &cairo_surface_destroy);
    const std::unique_ptr<cairo_t, decltype(&cairo_destroy)> context(cairo_create(surface.get()), &cairo_destroy);
    const RsvgRectangle area{0, 0, static_cast<double>(width), static_cast<double>(height)};
    if (!rsvg_handle_render_document(handle.get(), context.get(), &area, &error)) {
        throw std::runtime_error(fmt::format("Layer {}: {}", layer, error ? error->message : "cannot be drawn"));
    }
    // Cairo may hold drawing back, and the pixels are read directly after this.
    cairo_surface_flush(surface.get());
    Picture picture =
        Trim(cairo_image_surface_get_data(surface.get()), cairo_image_surface_get_stride(surface.get()), width, height);
    // Trim counts from the corner of the margin, callers from that of the board. At scale 2.5 the
    // margin is 100 pixels, so a picture found at 90 lies at -10.
    picture.x -= static_cast<int>(Margin * scale);
    picture.y -= static_cast<int>(Margin * scale);
    return picture;
}
