// Rasterises the SVG files of a folder and packs them into one file that the game maps and uploads as it is:
//
//     atlas FOLDER OUTPUT [--blocks]
//
// With --blocks the pixels are packed for the graphics chip (see block_compression.h): a quarter of the memory, for
// pictures whose colours may be a shade off.
//
// The file begins with lines of text and goes on with the pixels:
//
//     atlas 1
//     page WIDTH HEIGHT LEVELS                     one for each page; each level is half the size of the one before
//     blocks WIDTH HEIGHT LEVELS                   the same, packed in blocks
//     sprite NAME PAGE X Y WIDTH HEIGHT SIZEX SIZEY PIVOTX PIVOTY LEFT BOTTOM RIGHT TOP
//     pixels
//
// X and Y count from a page's bottom left corner, rows come from the bottom upwards, colours are premultiplied RGBA.
//
// An SVG's size in pixels is its size in the game. Attributes of its root element tell the rest:
//     data-border="24" or "left bottom right top"  what a nine-slice keeps when it is stretched
//     data-pivot="0.5 0"                           its anchor, from the bottom left; the middle unless given
//     data-scale="2"                               pixels for each unit, for pictures that are drawn enlarged
// A file variants.xml beside them makes further sprites from one drawing by replacing colours. A name in braces stands
// for each item of a list:
//     <variants>
//       <list name="Color"><item name="Red" replace="#111111=#E02020"/><item name="Blue"
//       replace="#111111=#2020E0"/></list> <variant name="button{Color}" of="_button" replace="#222222=#FFFFFF"/>
//     </variants>
// Drawings whose names begin with an underscore are there for their variants only.

#include <librsvg/rsvg.h>

#include <CLI/CLI.hpp>
#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <pugixml.hpp>
#include <sstream>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "block_compression.h"

namespace {

namespace fs = std::filesystem;

constexpr int PageSize = 2048;
// A page is uploaded when something on it is first shown. From this many pixels on a picture has a page of its own, so
// that a scene costs nothing while its neighbours are seen.
constexpr int OwnPageFrom = 500 * 500;
constexpr int Levels = 3;
// Room between neighbours, filled with each one's edge, so that smaller levels don't mix them.
constexpr int Gap = 4;

struct Drawing {
    std::string name;
    std::string svg;
    std::string file;
    int width = 0, height = 0;
    float sizeX = 0, sizeY = 0;
    std::array<float, 2> pivot{0.5f, 0.5f};
    std::array<float, 4> border{};
    std::vector<std::uint8_t> pixels;  // top row first, premultiplied RGBA
    int page = 0, x = 0, y = 0;
};

std::string ReadFile(const fs::path& path) {
    std::ifstream in(path, std::ios::binary);
    if (!in) throw std::runtime_error(path.string() + ": cannot be read");
    std::ostringstream text;
    text << in.rdbuf();
    return text.str();
}

void ReplaceAll(std::string& text, const std::string& from, const std::string& to) {
    for (std::size_t at = 0; (at = text.find(from, at)) != std::string::npos; at += to.size())
        text.replace(at, from.size(), to);
}

std::vector<float> Numbers(const char* text) {
    std::istringstream in(text);
    std::vector<float> numbers;
    for (float number; in >> number;) numbers.push_back(number);
    return numbers;
}

struct Variant {
    std::string name, replace;
};

// The variant itself, or one for each item of the lists that its name mentions.
std::vector<Variant> Expand(const pugi::xml_node& root, const Variant& variant) {
    const auto open = variant.name.find('{'), close = variant.name.find('}');
    if (open == std::string::npos || close == std::string::npos) return {variant};
    const auto list =
        root.find_child_by_attribute("list", "name", variant.name.substr(open + 1, close - open - 1).c_str());
    if (!list) throw std::runtime_error("'" + variant.name + "' mentions an unknown list");
    std::vector<Variant> all;
    for (const auto& item : list.children("item")) {
        Variant one = variant;
        one.name.replace(open, close - open + 1, item.attribute("name").value());
        one.replace += std::string(" ") + item.attribute("replace").value();
        for (auto& each : Expand(root, one)) all.push_back(std::move(each));
    }
    return all;
}

// Colours that a drawing does not have are no mistake: drawings share lists.
std::string Recolor(std::string svg, const std::string& replace) {
    std::istringstream pairs(replace);
    for (std::string pair; pairs >> pair;) {
        const auto equals = pair.find('=');
        if (equals == std::string::npos) throw std::runtime_error("'" + pair + "' replaces nothing");
        ReplaceAll(svg, pair.substr(0, equals), pair.substr(equals + 1));
    }
    return svg;
}

void AddVariants(const fs::path& path, std::map<std::string, Drawing>& drawings) {
    pugi::xml_document document;
    if (const auto result = document.load_file(path.c_str()); !result) throw std::runtime_error(result.description());
    const auto root = document.child("variants");
    for (const auto& node : root.children("variant")) {
        const auto original = drawings.find(node.attribute("of").value());
        if (original == drawings.end())
            throw std::runtime_error(std::string("there is no drawing '") + node.attribute("of").value() + "'");
        for (const auto& variant : Expand(root, {node.attribute("name").value(), node.attribute("replace").value()})) {
            Drawing drawing = original->second;
            drawing.name = variant.name;
            drawing.svg = Recolor(drawing.svg, variant.replace);
            if (!drawings.emplace(variant.name, std::move(drawing)).second)
                throw std::runtime_error("'" + variant.name + "' exists already");
        }
    }
}

std::vector<Drawing> Collect(const fs::path& folder) {
    std::map<std::string, Drawing> drawings;
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
        if (entry.path().extension() != ".svg") continue;
        Drawing drawing;
        drawing.name = entry.path().stem().string();
        drawing.file = entry.path().string();
        drawing.svg = ReadFile(entry.path());
        if (!drawings.emplace(drawing.name, drawing).second)
            throw std::runtime_error(drawing.file + ": another drawing has this name");
    }
    if (const fs::path path = folder / "variants.xml"; fs::exists(path)) {
        try {
            AddVariants(path, drawings);
        } catch (const std::exception& error) {
            throw std::runtime_error(path.string() + ": " + error.what());
        }
    }
    std::vector<Drawing> list;
    for (auto& [name, drawing] : drawings)
        if (!name.starts_with('_')) list.push_back(std::move(drawing));
    return list;
}

void Rasterise(Drawing& drawing) {
    const auto fail = [&](const std::string& why) { throw std::runtime_error(drawing.file + ": " + why); };
    pugi::xml_document document;
    if (const auto result = document.load_buffer(drawing.svg.data(), drawing.svg.size()); !result)
        fail(result.description());
    const auto root = document.child("svg");
    drawing.sizeX = root.attribute("width").as_float();
    drawing.sizeY = root.attribute("height").as_float();
    const float scale = root.attribute("data-scale").as_float(1);
    drawing.width = static_cast<int>(std::lround(drawing.sizeX * scale));
    drawing.height = static_cast<int>(std::lround(drawing.sizeY * scale));
    if (drawing.width < 1 || drawing.height < 1 || drawing.width > PageSize - 2 * Gap ||
        drawing.height > PageSize - 2 * Gap)
        fail("width and height have to be numbers between 1 and " + std::to_string(PageSize - 2 * Gap));
    if (const auto border = root.attribute("data-border")) {
        const auto sides = Numbers(border.value());
        if (sides.size() == 1)
            drawing.border.fill(sides[0]);
        else if (sides.size() == 4)
            std::copy(sides.begin(), sides.end(), drawing.border.begin());
        else
            fail("data-border wants one number or four");
    }
    if (const auto pivot = root.attribute("data-pivot")) {
        const auto point = Numbers(pivot.value());
        if (point.size() != 2) fail("data-pivot wants two numbers");
        std::copy(point.begin(), point.end(), drawing.pivot.begin());
    }

    GError* error = nullptr;
    RsvgHandle* handle =
        rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(drawing.svg.data()), drawing.svg.size(), &error);
    if (!handle) fail(error->message);
    cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, drawing.width, drawing.height);
    cairo_t* cairo = cairo_create(surface);
    const RsvgRectangle viewport{0, 0, static_cast<double>(drawing.width), static_cast<double>(drawing.height)};
    const bool drawn = rsvg_handle_render_document(handle, cairo, &viewport, &error);
    cairo_destroy(cairo);
    cairo_surface_flush(surface);
    drawing.pixels.resize(static_cast<std::size_t>(drawing.width) * drawing.height * 4);
    const auto* rows = cairo_image_surface_get_data(surface);
    const int stride = cairo_image_surface_get_stride(surface);
    for (int y = 0; y < drawing.height; ++y) {
        for (int x = 0; x < drawing.width; ++x) {
            std::uint32_t pixel;
            std::memcpy(&pixel, rows + y * stride + x * 4, 4);
            auto* out = &drawing.pixels[(static_cast<std::size_t>(y) * drawing.width + x) * 4];
            out[0] = static_cast<std::uint8_t>(pixel >> 16);
            out[1] = static_cast<std::uint8_t>(pixel >> 8);
            out[2] = static_cast<std::uint8_t>(pixel);
            out[3] = static_cast<std::uint8_t>(pixel >> 24);
        }
    }
    cairo_surface_destroy(surface);
    g_object_unref(handle);
    if (!drawn) fail(error->message);
}

struct Page {
    int width = PageSize;
    int height = 0;
    std::vector<std::uint8_t> pixels;  // bottom row first
};

// Places the tallest first, in rows.
std::vector<Page> Pack(std::vector<Drawing>& drawings) {
    std::vector<Drawing*> order;
    // Variants that look the same share their place.
    std::map<std::vector<std::uint8_t>, Drawing*> seen;
    std::vector<std::pair<Drawing*, Drawing*>> same;
    for (auto& drawing : drawings) {
        const auto [first, isNew] = seen.emplace(drawing.pixels, &drawing);
        if (isNew || first->second->width != drawing.width)
            order.push_back(&drawing);
        else
            same.emplace_back(&drawing, first->second);
    }
    std::stable_sort(order.begin(), order.end(), [](auto* a, auto* b) { return a->height > b->height; });
    const auto cell = [](int length) { return (length + 2 * Gap + 3) / 4 * 4; };
    const auto isLarge = [](const Drawing* drawing) { return drawing->width * drawing->height >= OwnPageFrom; };
    std::vector<Page> pages;
    for (Drawing* drawing : order) {
        if (!isLarge(drawing)) continue;
        drawing->page = static_cast<int>(pages.size());
        drawing->x = drawing->y = Gap;
        pages.push_back({cell(drawing->width), cell(drawing->height), {}});
    }
    std::erase_if(order, isLarge);
    if (!order.empty()) pages.emplace_back();
    int x = 0, y = 0, rowHeight = 0;
    for (Drawing* drawing : order) {
        if (x + cell(drawing->width) > PageSize) {
            x = 0;
            y += rowHeight;
            rowHeight = 0;
        }
        if (y + cell(drawing->height) > PageSize) {
            pages.emplace_back();
            x = y = rowHeight = 0;
        }
        drawing->page = static_cast<int>(pages.size()) - 1;
        drawing->x = x + Gap;
        drawing->y = y + Gap;
        x += cell(drawing->width);
        rowHeight = std::max(rowHeight, cell(drawing->height));
        pages.back().height = std::max(pages.back().height, y + rowHeight);
    }
    for (const auto& [drawing, first] : same) {
        drawing->page = first->page;
        drawing->x = first->x;
        drawing->y = first->y;
    }
    // So that the smallest level, too, has whole blocks.
    constexpr int Step = 4 << (Levels - 1);
    for (auto& page : pages) {
        page.width = (page.width + Step - 1) / Step * Step;
        page.height = (page.height + Step - 1) / Step * Step;
        page.pixels.resize(static_cast<std::size_t>(page.width) * page.height * 4);
    }
    for (const auto& drawing : drawings) {
        auto& page = pages[drawing.page];
        for (int row = -Gap / 2; row < drawing.height + Gap / 2; ++row) {
            for (int column = -Gap / 2; column < drawing.width + Gap / 2; ++column) {
                const int fromX = std::clamp(column, 0, drawing.width - 1);
                const int fromY = std::clamp(drawing.height - 1 - row, 0, drawing.height - 1);
                std::memcpy(
                    &page.pixels[(static_cast<std::size_t>(drawing.y + row) * page.width + drawing.x + column) * 4],
                    &drawing.pixels[(static_cast<std::size_t>(fromY) * drawing.width + fromX) * 4], 4);
            }
        }
    }
    return pages;
}

std::vector<std::uint8_t> Halve(const std::vector<std::uint8_t>& pixels, int width, int height) {
    std::vector<std::uint8_t> half(pixels.size() / 4);
    for (int y = 0; y < height / 2; ++y)
        for (int x = 0; x < width / 2; ++x)
            for (int c = 0; c < 4; ++c) {
                const std::size_t at = (static_cast<std::size_t>(2 * y) * width + 2 * x) * 4 + c;
                const std::size_t below = at + static_cast<std::size_t>(width) * 4;
                half[(static_cast<std::size_t>(y) * (width / 2) + x) * 4 + c] = static_cast<std::uint8_t>(
                    (pixels[at] + pixels[at + 4] + pixels[below] + pixels[below + 4] + 2) / 4);
            }
    return half;
}

void Write(const std::vector<Drawing>& drawings, std::vector<Page> pages, const fs::path& output, bool blocks) {
    const fs::path temporary = output.string() + ".new";
    std::ofstream out(temporary, std::ios::binary);
    out << "atlas 1\n";
    for (const auto& page : pages)
        out << (blocks ? "blocks " : "page ") << page.width << ' ' << page.height << ' ' << Levels << '\n';
    for (const auto& d : drawings) {
        out << "sprite " << d.name << ' ' << d.page << ' ' << d.x << ' ' << d.y << ' ' << d.width << ' ' << d.height
            << ' ' << d.sizeX << ' ' << d.sizeY;
        for (float number : d.pivot) out << ' ' << number;
        for (float number : d.border) out << ' ' << number;
        out << '\n';
    }
    out << "pixels\n";
    for (auto& page : pages) {
        int width = page.width, height = page.height;
        for (int level = 0; level < Levels; ++level) {
            const auto& stored = blocks ? CompressBlocks(page.pixels, width, height) : page.pixels;
            out.write(reinterpret_cast<const char*>(stored.data()), static_cast<std::streamsize>(stored.size()));
            if (level + 1 < Levels) page.pixels = Halve(page.pixels, width, height);
            width /= 2;
            height /= 2;
        }
    }
    out.close();
    if (!out) throw std::runtime_error(output.string() + ": cannot be written");
    fs::rename(temporary, output);
}

}  // namespace

int main(int argc, char** argv) {
    std::string folder;
    std::string output;
    bool blocks = false;
    CLI::App app("Draws a folder of SVG files into one atlas.");
    app.add_option("folder", folder)->required()->check(CLI::ExistingDirectory);
    app.add_option("output", output)->required();
    app.add_flag("--blocks", blocks, "compress the pages in blocks, as suits large pictures");
    CLI11_PARSE(app, argc, argv);
    try {
        auto drawings = Collect(folder);
        for (auto& drawing : drawings) Rasterise(drawing);
        Write(drawings, Pack(drawings), output, blocks);
    } catch (const std::exception& error) {
        std::cerr << "atlas: " << error.what() << '\n';
        return 1;
    }
}
