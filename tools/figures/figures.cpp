// Draws the figures of assets/figures and works out their movements, one file for each figure:
//
//     figures SOURCE OUTPUT              SOURCE: the folder with *.json, rigs/ and parts/
//     figures SOURCE --portraits FOLDER  the pictures that stand for them on cards and in lists, as SVG sprites
//     figures SOURCE --sheet FILE [NAME…]  a PNG with the figures in several poses, to look at while drawing
//
// A figure is put together from shared parts:
//
//     {
//       "rig": "hero", "parts": ["body_slim", "hair_long", "bow"],   // of parts/, drawn in this order within a layer
//       "colors": {"main": "#3F8F4A", "hair": "#7A3B1D"},
//       "bones": {"head": 1.1},                                      // lasting scales
//       "clips": {"attack": "attack_bow"},                           // what the rig's clips are called here
//       "detail": 2.5,                                               // pixels for each pixel of the board
//       "variants": {"fire": {"main": "#C04030"}}                    // further figures, "<name>_fire"
//     }

#include <fmt/format.h>
#include <zstd.h>

#include <CLI/CLI.hpp>
#include <algorithm>
#include <cmath>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <thread>

#include "drawing.h"
#include "engine/render/image.h"
#include "rig.h"

namespace {

namespace fs = std::filesystem;
using engine::Clip;

// How densely Write samples the clips. The poses in a figure file grow in step with it.
constexpr float FramesPerSecond = 30;
// Keeps a neighbour's colours out of a piece's edge when the texture is filtered or halved.
constexpr int Gap = 3;     // pixels between neighbours in the texture
constexpr int Levels = 5;  // of the texture: a hero's is eight times as fine as he is in a list

// One drawn layer and the bone that moves it. The picture's place is in pixels of the board times
// the figure's detail; u and v mean nothing until Pack has set them.
struct Piece {
    std::string layer;
    int bone;
    Picture picture;
    int u = 0, v = 0;  // in the texture, from its top left corner
};

// Goes from Prepare through Draw to Pack, which fills the texture. The rig is only pointed at and
// belongs to the Studio, which therefore has to outlive its figures.
struct Figure {
    std::string name;
    const Rig* rig;
    std::map<std::string, double> scales;
    std::vector<Clip> clips;
    double detail;
    std::vector<Piece> pieces;
    engine::Image texture;
};

// Rows of pieces, the highest first, in the smallest square that takes them.
void Pack(Figure& figure) {
    // Sorts pointers, because the order of the pieces themselves is the order in which they are
    // drawn.
    std::vector<Piece*> order;
    for (Piece& piece : figure.pieces) order.push_back(&piece);
    // Stable, so that pieces of the same height keep their order and the same input gives the same
    // texture.
    std::stable_sort(order.begin(), order.end(),
                     [](const Piece* a, const Piece* b) { return a->picture.height > b->picture.height; });
    for (int size = 128; size <= 4096; size += 128) {
        int x = Gap, y = Gap, row = 0;
        bool fits = true;
        for (Piece* piece : order) {
            // In a square of 128, pieces 60 and 50 wide stand at 3 and 66. The next would begin at
            // 119, so one of width 30 opens a new row below the tallest piece of this one.
            if (x + piece->picture.width + Gap > size) {
                x = Gap;
                y += row + Gap;
                row = 0;
            }
            piece->u = x;
            piece->v = y;
            x += piece->picture.width + Gap;
            row = std::max(row, piece->picture.height);
            // The first half catches a piece that is too wide even for an empty row, the second a
            // row that reaches too far down. A failed try still runs to its end, and the next size
            // sets all places anew.
            fits = fits && piece->picture.width + 2 * Gap <= size && y + row + Gap <= size;
        }
        if (!fits) continue;
        constexpr int Step = 1 << (Levels - 1);  // every level is exactly half of the one before
        // Only the width stays that of the square; the height is cut to what is used and rounded
        // up to a multiple of 16. A need of 301 gives 304. Widths are multiples of 128, so both
        // sides can be halved four times without a rest.
        figure.texture = engine::Image(size, (y + row + Gap + Step - 1) / Step * Step);
        for (const Piece* piece : order) {
            for (int line = 0; line < piece->picture.height; ++line) {
                std::memcpy(figure.texture.At(piece->u, piece->v + line),
                            piece->picture.pixels.data() + line * piece->picture.width * 4,
                            static_cast<std::size_t>(piece->picture.width) * 4);
            }
        }
        return;
    }
    throw std::runtime_error("The pieces are too large for one texture");
}

// A picture of a figure: which part of the board, and how large.
struct Frame {
    const char* name;  // what follows the figure's own name
    // The upper left corner and the width on the board. The height follows from the pixels: 190
    // across 200 by 250 pixels covers 237.5 of the board.
    double x, y, span;
    int width, height;
    // Leaves the layer "shadow" out.
    bool bust;
};
// Heroes on cards and in battle, at the least; as a player's own face.
constexpr Frame CardFrame{"_ui", 28, 36, 206, 200, 200, true};
constexpr Frame BattleFrame{"_battle", 36, 24, 190, 200, 250, true};
constexpr Frame FaceFrame{"_portrait", 54, 56, 154, 200, 200, true};

// The same at the same scale, with room for wings and feet: in a line-up nothing frames a hero.
Frame WithLimbs(Frame frame) {
    constexpr int Side = 40, Below = 30;
    // Taken before the frame changes, since it is what has to stay the same. BattleFrame has 190 /
    // 200 = 0.95; with 40 pixels more on either side it begins at -2 and spans 266 over 280
    // pixels, which is 0.95 again. The upper edge stays, so the added height lies below.
    const double pixel = frame.span / frame.width;
    frame.x -= Side * pixel;
    frame.span += 2 * Side * pixel;
    frame.width += 2 * Side;
    frame.height += Below;
    return frame;
}

// Turns descriptions into figures or portraits. Rigs and parts are read once by the constructor,
// and the public methods after it are const, so that several threads can draw from one Studio.
// Draw and Portrait share the way through Prepare, PaletteOf and DrawingOf; Draw then makes
// pixels, while Portrait keeps SVG.
class Studio {
public:
    explicit Studio(fs::path source) : source_(std::move(source)) {
        for (const auto& entry : fs::directory_iterator(source_ / "rigs")) {
            // The file's name without its extension is what a description calls the rig by, and
            // the same goes for parts.
            rigs_.emplace(entry.path().stem().string(), entry.path().string());
        }
        for (const auto& entry : fs::directory_iterator(source_ / "parts")) {
            pugi::xml_document& part = parts_[entry.path().stem().string()];
            const auto result = part.load_file(entry.path().c_str());
            if (!result) throw std::runtime_error(entry.path().string() + ": " + result.description());
        }
    }

    // The figure of a file and its variants, not yet drawn.
    struct Job {
        std::string name;
        nlohmann::ordered_json data;
    };
    std::vector<Job> Jobs() const {
        std::vector<Job> jobs;
        for (const auto& entry : fs::directory_iterator(source_)) {
            if (entry.path().extension() != ".json") continue;
            std::ifstream in(entry.path());
            // The last two arguments make errors throw and let descriptions contain comments.
            auto data = nlohmann::ordered_json::parse(in, nullptr, true, true);
            const auto variants = data.value("variants", nlohmann::ordered_json::object());
            // Taken out before the copies are made, so that a job describes one figure only.
            data.erase("variants");
            jobs.push_back({entry.path().stem().string(), data});
            for (const auto& [name, colors] : variants.items()) {
                Job job{entry.path().stem().string() + "_" + name, data};
                // Replaces the colours that the variant names and keeps the others: a variant with
                // only "main" still has the hair of its base.
                job.data["colors"].update(colors);
                jobs.push_back(std::move(job));
            }
        }
        // A folder is listed in no certain order. This one decides the rows of a sheet and which
        // error is reported first.
        std::sort(jobs.begin(), jobs.end(), [](const Job& a, const Job& b) { return a.name < b.name; });
        return jobs;
    }

    Figure Draw(const Job& job) const {
        Figure figure = Prepare(job);
        // The drawing keeps a reference to the palette, so the palette has to stay here for as
        // long as the drawing is used.
        const Palette palette = PaletteOf(job, *figure.rig);
        const Drawing drawing = DrawingOf(job, palette);
        // The rig's order of layers becomes the order of the pieces, from the back to the front.
        for (const Rig::Layer& layer : figure.rig->layers) {
            if (!drawing.Has(layer.name)) continue;
            Piece piece{layer.name, layer.bone, {}};
            piece.picture = drawing.Render(layer.name, figure.rig->boardWidth, figure.rig->boardHeight, figure.detail);
            // A layer can exist without any paint, and such a picture has no size to place in the
            // texture.
            if (piece.picture.width > 0) figure.pieces.push_back(std::move(piece));
        }
        Pack(figure);
        return figure;
    }

    // For enemies and things: a square with all of it.
    Frame WholeFrame(const Job& job) const {
        // A line this far down cuts nothing off.
        const Extent all = Measure(job, 1e9, [](const std::string&) { return true; });
        // Six hundredths of air, shared by both sides. Paint from 0 to 100 across and 20 to 220
        // down gives a span of 212 that begins at -56 and 14, so the figure stands in the middle.
        const double span = std::max(all.right - all.left, all.bottom - all.top) * 1.06;
        return {"_ui", (all.left + all.right - span) / 2, (all.top + all.bottom - span) / 2, span, 200, 200, false};
    }

    // For heroes: a frame that keeps its lower edge and grows until the hat and the weapons are in it.
    Frame Widened(const Job& job, Frame frame) const {
        constexpr double Air = 5;
        // The lower edge is the fixed point: for CardFrame 36 + 206 = 242, for BattleFrame 24 +
        // 237.5 = 261.5.
        const double aspect = static_cast<double>(frame.height) / frame.width, bottom = frame.y + frame.span * aspect;
        // What hangs below the frame's lower edge is left out, so that a long weapon doesn't widen
        // the picture for a part that isn't seen.
        const Extent kept = Measure(job, bottom, [](const std::string& layer) {
            return layer == "weapon" || layer == "heldL" || layer == "hat" || layer.starts_with("hair");
        });
        const double middle = frame.x + frame.span / 2;
        // The largest of three needs wins: the old span, the width of what is kept, and its height
        // turned into a width. For CardFrame and paint from 20 to 250 with its top at 10, these
        // are 206, 240 and 237. If nothing was measured, the last two are far below zero and the
        // frame stays as it was.
        frame.span = std::max({frame.span, kept.right - kept.left + 2 * Air, (bottom - kept.top + Air) / aspect});
        // Stays around the old middle if it can, and moves only as far as the paint needs. In the
        // same example the middle 131 would give 11, but the right side needs 15, which the left
        // side still allows.
        frame.x = std::min(std::max(middle - frame.span / 2, kept.right + Air - frame.span), kept.left - Air);
        frame.y = bottom - frame.span * aspect;
        return frame;
    }

    // A part of the board with the figure at rest, as an SVG of a size in pixels.
    std::string Portrait(const Job& job, const Frame& frame) const {
        const Figure figure = Prepare(job);
        const Rig& rig = *figure.rig;
        const Palette palette = PaletteOf(job, rig);
        const Drawing drawing = DrawingOf(job, palette);
        // Null if the figure has no such clip.
        const Clip* const idle = IdleOf(figure);
        const std::vector<Affine> pose = rig.Pose(idle, 0, figure.scales);
        std::string svg = fmt::format(
            "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"{}\" height=\"{}\" viewBox=\"{} {} {} {}\">\n",
            frame.width, frame.height, frame.x, frame.y, frame.span, frame.span * frame.height / frame.width);
        // Later elements of an SVG cover earlier ones, so the rig's order works here as it does
        // for pieces.
        for (const Rig::Layer& layer : rig.layers) {
            const float alpha = rig.Alpha(idle, 0, layer.name);
            if (!drawing.Has(layer.name) || alpha <= 0 || (frame.bust && layer.name == "shadow")) continue;
            const Affine& at = pose[static_cast<std::size_t>(layer.bone)];
            // SVG wants the matrix in just this order. The layer's source is in board coordinates,
            // which is also what the pose starts from, so no bone offset is needed.
            svg += fmt::format("<g transform=\"matrix({} {} {} {} {} {})\" opacity=\"{}\">{}</g>\n", at.a, at.b, at.c,
                               at.d, at.x, at.y, alpha, drawing.Source(layer.name));
        }
        return svg + "</svg>\n";
    }

private:
    struct Extent {
        // Inside out at first, so that any point sets all four sides. An extent that nothing was
        // added to can be told by right lying below left.
        double left = 1e9, right = -1e9, top = 1e9, bottom = -1e9;
    };

    // Where the chosen layers of a figure at rest have paint, above a line.
    Extent Measure(Job job, double above, bool (*counts)(const std::string& layer)) const {
        // Half a pixel for each pixel of the board is enough to measure by and quick to draw. The
        // job comes by value, so the caller's keeps its detail.
        job.data["detail"] = 0.5;
        const Figure figure = Draw(job);
        const Clip* const idle = IdleOf(figure);
        const std::vector<Affine> pose = figure.rig->Pose(idle, 0, figure.scales);
        Extent extent;
        for (const auto& [layer, bone, picture, u, v] : figure.pieces) {
            if (!counts(layer) || figure.rig->Alpha(idle, 0, layer) <= 0) continue;
            for (int i = 0; i < picture.width * picture.height; ++i) {
                // Paint with less than an eighth of full cover, such as a soft edge, doesn't
                // count.
                if (picture.pixels[static_cast<std::size_t>(i * 4 + 3)] < 32) continue;
                // From the middle of a picture's pixel to the board, then to where the bone
                // carries it. With detail 0.5, column 3 of a picture at 10 lies at 13.5 / 0.5 =
                // 27.
                const auto [x, y] =
                    pose[static_cast<std::size_t>(bone)]((picture.x + i % picture.width + 0.5) / figure.detail,
                                                         (picture.y + i / picture.width + 0.5) / figure.detail);
                if (y > above) continue;
                extent = {std::min(extent.left, x), std::max(extent.right, x), std::min(extent.top, y),
                          std::max(extent.bottom, y)};
            }
        }
        return extent;
    }

    // The pointer leads into the figure's own clips, so it holds only while they stay unchanged.
    static const Clip* IdleOf(const Figure& figure) {
        const auto found = std::ranges::find(figure.clips, "idle", &Clip::name);
        return found == figure.clips.end() ? nullptr : &*found;
    }

    Figure Prepare(const Job& job) const {
        Figure figure;
        figure.name = job.name;
        // Throws if the rig is missing, as a description can't do without one. Scales, detail and
        // clips have defaults.
        figure.rig = &rigs_.at(job.data.at("rig").get<std::string>());
        figure.scales = job.data.value("bones", std::map<std::string, double>());
        figure.detail = job.data.value("detail", 2.5);
        ChooseClips(job.data.value("clips", std::map<std::string, std::string>()), figure);
        return figure;
    }

    static Palette PaletteOf(const Job& job, const Rig& rig) {
        Palette palette;
        // The rig's colours are set first and the figure's own after them, so that a figure can
        // replace what the rig proposes.
        for (const auto& [role, color] : rig.colors) palette.Set(role, color);
        for (const auto& [role, color] : job.data.at("colors").items()) palette.Set(role, color);
        return palette;
    }

    Drawing DrawingOf(const Job& job, const Palette& palette) const {
        Drawing drawing(palette);
        // Drawing appends, so the order of this list decides what covers what within a layer.
        for (const std::string part : job.data.at("parts")) {
            const auto found = parts_.find(part);
            if (found == parts_.end()) throw std::runtime_error("There is no part '" + part + "'");
            drawing.Add(found->second);
        }
        return drawing;
    }

    // Clips "attack_bow" are there for figures that call them something: "attack".
    static void ChooseClips(const std::map<std::string, std::string>& chosen, Figure& figure) {
        for (const Clip& clip : figure.rig->clips) {
            // Clips with an underscore come in only by choice, and a chosen name keeps out the
            // rig's clip of that name. With "attack" set to "attack_bow", the rig's "attack" is
            // left out and a copy of "attack_bow" takes its name.
            if (clip.name.find('_') == std::string::npos && !chosen.contains(clip.name)) figure.clips.push_back(clip);
        }
        for (const auto& [name, original] : chosen) {
            const auto found = std::find_if(figure.rig->clips.begin(), figure.rig->clips.end(),
                                            [&, &wanted = original](const Clip& clip) { return clip.name == wanted; });
            if (found == figure.rig->clips.end()) throw std::runtime_error("There is no clip '" + original + "'");
            figure.clips.push_back(*found);
            // Renames the copy; the rig is shared by other figures.
            figure.clips.back().name = name;
        }
    }

    fs::path source_;
    // Entries of a map don't move, so figures can point to them.
    std::map<std::string, Rig> rigs_;
    std::map<std::string, pugi::xml_document> parts_;
};

void AppendPlace(std::string& data, const Rig& rig, const Affine& at, double x, double y, float alpha) {
    // From the board, y down and in pixels, to the game's units with y up.
    const auto [px, py] = at(x, y);
    // Turning y around changes the sign of the two terms that mix x and y, and leaves the scales
    // alone. With a unit of 100, a point 50 pixels above the ground gets y = 0.5.
    const std::array<float, 7> place = {static_cast<float>(at.a),
                                        static_cast<float>(-at.b),
                                        static_cast<float>(-at.c),
                                        static_cast<float>(at.d),
                                        static_cast<float>((px - rig.groundX) / rig.unit),
                                        static_cast<float>((rig.groundY - py) / rig.unit),
                                        alpha};
    // Seven floats, 28 bytes, in the byte order of the machine that draws.
    data.append(reinterpret_cast<const char*>(place.data()), sizeof place);
}

engine::Image Halve(const engine::Image& image) {
    // An odd side would lose its last row or column. Pack chooses sizes for which this doesn't
    // happen between the levels.
    engine::Image half(image.width / 2, image.height / 2);
    for (int y = 0; y < half.height; ++y) {
        const std::uint8_t *upper = image.At(0, 2 * y), *lower = image.At(0, 2 * y + 1);
        std::uint8_t* const row = half.At(0, y);
        for (int at = 0; at < half.width * 4; ++at) {
            // The same channel in the left one of two source pixels; the right one is 4 bytes on.
            // Byte 5, the green of the second pixel, comes from 9 and 13.
            const int from = at / 4 * 8 + at % 4;
            // The 2 rounds to the nearest: 10, 11, 11 and 11 give 45 / 4 = 11. Plain averages are
            // right because the colours are premultiplied, so transparent pixels add no colour of
            // their own.
            row[at] =
                static_cast<std::uint8_t>((upper[from] + upper[from + 4] + lower[from] + lower[from + 4] + 2) / 4);
        }
    }
    return half;
}

// Level after level as the graphics card takes them. A screen waits for its figures, and this unpacks thirty times as
// fast as a PNG file does.
std::string PackTexture(engine::Image level) {
    std::string pixels;
    for (int i = 0; i < Levels; ++i, level = Halve(level)) {
        // The bottom row goes first, which matches Write, where v counts from the bottom.
        for (int y = level.height; y-- > 0;)
            pixels.append(reinterpret_cast<const char*>(level.At(0, y)), static_cast<std::size_t>(level.width) * 4);
    }
    // Room for the worst case; cut to the true size below.
    std::string packed(ZSTD_compressBound(pixels.size()), '\0');
    const std::size_t size =
        ZSTD_compress(packed.data(), packed.size(), pixels.data(), pixels.size(), ZSTD_CLEVEL_DEFAULT);
    if (ZSTD_isError(size)) throw std::runtime_error(ZSTD_getErrorName(size));
    packed.resize(size);
    return packed;
}

// The file is lines of text up to "data", then the places as raw floats, then the packed texture.
// Nothing marks where the places end, so a reader has to work it out from the lines: 31 frames of
// 12 pieces and 2 points take 31 * 14 * 28 = 12152 bytes. The order of clips, frames, pieces and
// points must therefore be the same in both halves.
void Write(const Figure& figure, const fs::path& file) {
    const Rig& rig = *figure.rig;
    std::string text = "figure 2\n";
    for (const Piece& piece : figure.pieces) {
        // Areas lie around the bone's turning point.
        const Rig::Bone& bone = rig.bones[static_cast<std::size_t>(piece.bone)];
        // Back from the picture's pixels to those of the board, 0.4 at a detail of 2.5.
        const double scale = 1 / figure.detail;
        const double left = piece.picture.x * scale - bone.x,
                     bottom = (piece.picture.y + piece.picture.height) * scale - bone.y;
        // As floating point, since whole numbers would make the shares below zero.
        const double width = figure.texture.width, height = figure.texture.height;
        // Upside down twice: the area's lower edge is measured upwards from the bone, and v from
        // the texture's bottom. A piece 61 high at v = 3 in a texture of 256 begins at 1 - 64 /
        // 256 = 0.75.
        text += fmt::format("piece {} {} {} {} {} {} {} {}\n", left / rig.unit, -bottom / rig.unit,
                            piece.picture.width * scale / rig.unit, piece.picture.height * scale / rig.unit,
                            piece.u / width, 1 - (piece.v + piece.picture.height) / height, piece.picture.width / width,
                            piece.picture.height / height);
    }
    for (const Rig::Point& point : rig.points) text += fmt::format("point {}\n", point.name);
    std::string places;
    for (const Clip& clip : figure.clips) {
        // Both ends get a frame, so one second has 31. A clip without length still has one.
        const int frames = std::max(1, static_cast<int>(std::lround(clip.length * FramesPerSecond)) + 1);
        text += fmt::format("clip {} {} {} {}\n", clip.name, clip.length, clip.loop ? 1 : 0, frames);
        for (const engine::ClipEvent& event : clip.events) {
            text += fmt::format("event {} {} {}\n", event.time, event.name, event.value);
        }
        for (int frame = 0; frame < frames; ++frame) {
            // Spreads the frames evenly so that the last falls exactly on the clip's end, even if
            // the length is no whole number of thirtieths.
            const float time =
                frames > 1 ? clip.length * static_cast<float>(frame) / static_cast<float>(frames - 1) : 0;
            const std::vector<Affine> pose = rig.Pose(&clip, time, figure.scales);
            for (const Piece& piece : figure.pieces) {
                const Rig::Bone& bone = rig.bones[static_cast<std::size_t>(piece.bone)];
                // Follows the bone's turning point, because the areas above are given relative to
                // it.
                AppendPlace(places, rig, pose[static_cast<std::size_t>(piece.bone)], bone.x, bone.y,
                            rig.Alpha(&clip, time, piece.layer));
            }
            for (const Rig::Point& point : rig.points) {
                // Points aren't drawn, so they have no alpha from a layer and get 1.
                AppendPlace(places, rig, pose[static_cast<std::size_t>(point.bone)], point.x, point.y, 1);
            }
        }
    }
    text += fmt::format("texture {} {} {}\ndata\n", figure.texture.width, figure.texture.height, Levels);
    // Written under another name first: a build that is stopped leaves no half figure.
    const fs::path unfinished = file.string() + ".new";
    std::ofstream out(unfinished, std::ios::binary);
    out << text << places << PackTexture(figure.texture);
    // Closing writes out what is still buffered, so a full disk shows in the check before the
    // rename puts the file in its place.
    out.close();
    if (!out) throw std::runtime_error(file.string() + ": cannot be written");
    fs::rename(unfinished, file);
}

// Draws a figure into an image, the simple way.
void Stamp(const Figure& figure, const Clip* clip, float time, double size, double atX, double atY,
           engine::Image& sheet) {
    const std::vector<Affine> pose = figure.rig->Pose(clip, time, figure.scales);
    for (const Piece& piece : figure.pieces) {
        const float alpha = figure.rig->Alpha(clip, time, piece.layer);
        if (alpha <= 0) continue;
        const Affine& place = pose[static_cast<std::size_t>(piece.bone)];
        // From the board through the bone's pose to the sheet, with the rig's ground at atX and
        // atY. With size 0.8, groundX 100 and atX 300, the shift is 220 and the ground lands on 80
        // + 220 = 300.
        const Affine all =
            Affine{size, 0, 0, size, atX - figure.rig->groundX * size, atY - figure.rig->groundY * size} * place;
        const double determinant = all.a * all.d - all.b * all.c;
        // A layer squeezed to a line covers nothing, and the way back below would divide by zero.
        if (std::abs(determinant) < 1e-9) continue;
        double left = 1e9, right = -1e9, top = 1e9, bottom = -1e9;
        // The lowest bit picks left or right, the next one top or bottom. All four are needed
        // because a turned piece can have any of them outermost.
        for (const int corner : {0, 1, 2, 3}) {
            const auto [x, y] = all((piece.picture.x + (corner & 1) * piece.picture.width) / figure.detail,
                                    (piece.picture.y + (corner >> 1) * piece.picture.height) / figure.detail);
            left = std::min(left, x), right = std::max(right, x), top = std::min(top, y), bottom = std::max(bottom, y);
        }
        for (int y = std::max(0, static_cast<int>(top)); y <= std::min<int>(sheet.height - 1, static_cast<int>(bottom));
             ++y) {
            for (int x = std::max(0, static_cast<int>(left));
                 x <= std::min<int>(sheet.width - 1, static_cast<int>(right)); ++x) {
                // The average of 3 by 3 samples.
                double sum[4] = {};
                for (int sample = 0; sample < 9; ++sample) {
                    // Samples lie at 1/6, 1/2 and 5/6 of the pixel in both directions.
                    const double dx = x + (sample % 3 + 0.5) / 3 - all.x, dy = y + (sample / 3 + 0.5) / 3 - all.y;
                    // The inverse of the transform leads from the sheet back to the picture.
                    // Rounding down matters here: a cast alone would turn -0.4 into 0 and count a
                    // sample that lies just outside.
                    const int px =
                        static_cast<int>(std::floor((all.d * dx - all.c * dy) / determinant * figure.detail)) -
                        piece.picture.x;
                    const int py =
                        static_cast<int>(std::floor((all.a * dy - all.b * dx) / determinant * figure.detail)) -
                        piece.picture.y;
                    // Adds nothing but still counts among the nine, which is what softens the
                    // edges.
                    if (px < 0 || py < 0 || px >= piece.picture.width || py >= piece.picture.height) continue;
                    for (int k = 0; k < 4; ++k)
                        sum[k] +=
                            piece.picture.pixels[static_cast<std::size_t>((py * piece.picture.width + px) * 4 + k)];
                }
                std::uint8_t* const pixel = sheet.At(x, y);
                const double cover = sum[3] / 9 / 255 * static_cast<double>(alpha);
                // The piece's colours are premultiplied, so only the ground is weakened by the
                // cover. An opaque piece at alpha 0.5 has a cover of 0.5, and the sheet's own
                // alpha stays 127.5 + 127.5 = 255.
                for (int k = 0; k < 4; ++k)
                    pixel[k] =
                        static_cast<std::uint8_t>(sum[k] / 9 * static_cast<double>(alpha) + pixel[k] * (1 - cover));
            }
        }
    }
}

void WriteSheet(const std::vector<Figure>& figures, const fs::path& file) {
    constexpr int Width = 200, Height = 230;
    struct Pose {
        const char* clip;
        // How far into the clip, as a part of its length.
        float share;
    };
    constexpr std::array<Pose, 9> Poses = {{{"idle", 0},
                                            {"walk", 0.25f},
                                            {"attack", 0.3f},
                                            {"attack", 0.55f},
                                            {"ultimate", 0.5f},
                                            {"hit", 0.4f},
                                            {"die", 0.65f},
                                            {"victory", 0.4f},
                                            {"defeat", 0.5f}}};
    // Nine columns of 200 and 140 more for the small figure at the end make 1940 pixels.
    engine::Image sheet(Width * static_cast<int>(Poses.size()) + 140, Height * static_cast<int>(figures.size()));
    for (int y = 0; y < sheet.height; ++y) {
        for (int x = 0; x < sheet.width; ++x) {
            // A checked ground whose squares are the cells of the sheet.
            const std::uint8_t light = (x / Width + y / Height) % 2 ? 8 : 0;
            const std::uint8_t color[4] = {static_cast<std::uint8_t>(126 + light),
                                           static_cast<std::uint8_t>(168 + light),
                                           static_cast<std::uint8_t>(140 + light), 255};
            std::memcpy(sheet.At(x, y), color, 4);
        }
    }
    for (std::size_t row = 0; row < figures.size(); ++row) {
        // The line that the feet stand on, 14 pixels above the row's lower edge: 216 in the first
        // row, 446 in the second.
        const double ground = Height * (static_cast<double>(row) + 1) - 14;
        for (std::size_t column = 0; column < Poses.size(); ++column) {
            const auto clip = std::find_if(figures[row].clips.begin(), figures[row].clips.end(),
                                           [&](const Clip& c) { return c.name == Poses[column].clip; });
            // A figure without this clip leaves the cell empty, so the columns stay the same for
            // all rows.
            if (clip == figures[row].clips.end()) continue;
            Stamp(figures[row], &*clip, clip->length * Poses[column].share, 0.8,
                  Width * (static_cast<double>(column) + 0.5), ground, sheet);
        }
        // As small as on a crowded battlefield.
        Stamp(figures[row], nullptr, 0, 0.3, Width * static_cast<double>(Poses.size()) + 70, ground - 20, sheet);
    }
    engine::WritePng(sheet, file);
}

}  // namespace

int main(int count, char** arguments) {
    std::string source;
    std::string output;
    std::vector<std::string> names;
    bool asSheet = false;
    bool asPortraits = false;
    CLI::App app("Draws the figures of heroes, enemies and props.");
    app.add_option("source", source, "the folder of their descriptions")->required()->check(CLI::ExistingDirectory);
    app.add_option("output", output, "a folder, or the sheet's file")->required();
    CLI::Option* sheet = app.add_flag("--sheet", asSheet, "one picture that shows them in all their poses");
    app.add_flag("--portraits", asPortraits, "their portraits, as SVG files")->excludes(sheet);
    // Needs the sheet, so the whole set is drawn whenever files are written.
    app.add_option("names", names, "only these figures")->needs(sheet);
    CLI11_PARSE(app, count, arguments);
    try {
        const Studio studio(source);
        std::vector<Studio::Job> jobs = studio.Jobs();
        if (asPortraits) {
            for (const Studio::Job& job : jobs) {
                const auto save = [&](const Frame& frame) {
                    // The stream lives for this statement only, which also closes the file.
                    std::ofstream(fs::path(output) / (job.name + frame.name + ".svg")) << studio.Portrait(job, frame);
                };
                if (job.name.starts_with("hero_")) {
                    save(studio.Widened(job, CardFrame));
                    // Widened comes first, because it works with the frame's own proportions; the
                    // room for limbs is added to its result.
                    save(WithLimbs(studio.Widened(job, BattleFrame)));
                    save(FaceFrame);
                } else {
                    save(studio.WholeFrame(job));
                }
            }
            return 0;
        }
        if (!names.empty()) {
            // A name that fits no figure is passed over without a word.
            std::erase_if(jobs, [&](const auto& job) { return std::ranges::find(names, job.name) == names.end(); });
        }
        // Both lists have their full size before the threads start. Each thread writes only to the
        // entries whose number it drew, so they need no lock.
        std::vector<Figure> figures(jobs.size());
        std::vector<std::string> errors(jobs.size());
        std::atomic<std::size_t> next = 0;
        const auto work = [&] {
            // The counter hands out every number once, and a thread that gets one past the end
            // stops. Large figures thus don't hold up the others.
            for (std::size_t i; (i = next++) < jobs.size();) {
                try {
                    figures[i] = studio.Draw(jobs[i]);
                    if (!asSheet) Write(figures[i], fs::path(output) / (jobs[i].name + ".figure"));
                } catch (const std::exception& error) {
                    // An exception that left the thread would end the whole program, so its text
                    // waits here for the main thread.
                    errors[i] = jobs[i].name + ": " + error.what();
                }
            }
        };
        {
            // The block's end joins the threads, and only then are errors and figures complete.
            std::vector<std::jthread> threads;
            for (int i = 0; i < 4; ++i) threads.emplace_back(work);
        }
        // The first error by name ends the run with status 1. Figures that succeeded have already
        // been written by then.
        for (const std::string& error : errors) {
            if (!error.empty()) throw std::runtime_error(error);
        }
        if (asSheet) WriteSheet(figures, output);
        return 0;
    } catch (const std::exception& error) {
        std::cerr << "figures: " << error.what() << '\n';
        return 1;
    }
}
