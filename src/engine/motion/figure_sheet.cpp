/*
 * Copies the pixels of several figures' textures into one sheet and points copies of their models
 * at it. Pack chooses the textures and gives each a spot; ShareTexture then sizes the sheet,
 * copies the rows and moves the pieces' uv rectangles to match. The result has the length and
 * order of the input, and a figure without a spot keeps its own pointer, even a null one. Asking
 * for the textures unpacks those that are still packed, so the call can take a while.
 */
#include "engine/motion/figure_sheet.h"

#include <algorithm>
#include <cstring>

#include "engine/render/image.h"

namespace engine {
namespace {

constexpr int SheetSize = 2048;
// Smaller copies of the picture must not mix neighbours.
constexpr int Gap = 16;
// What is wider is a hero or a boss: there is one of each, and copying it would take longer than its draw calls do.
constexpr int WidestShared = 768;

// The figure is an index into the input list. x and y count pixels from the left and from the
// sheet's lowest row.
struct Spot {
    std::size_t figure;
    int x, y;
};

// In rows, the highest figures first.
std::vector<Spot> Pack(const std::vector<std::shared_ptr<const FigureModel>>& figures) {
    std::vector<std::size_t> order;
    for (std::size_t i = 0; i < figures.size(); ++i) {
        const Texture* texture = figures[i] ? figures[i]->texture.Get().get() : nullptr;
        if (texture && texture->Pixels() && texture->Width() <= WidestShared) order.push_back(i);
    }
    // Equal heights keep the order of the input, so the same figures get the same layout.
    std::stable_sort(order.begin(), order.end(), [&](std::size_t a, std::size_t b) {
        return figures[a]->texture.Get()->Height() > figures[b]->texture.Get()->Height();
    });
    std::vector<Spot> spots;
    int x = 0, y = 0, rowHeight = 0;
    for (const std::size_t index : order) {
        const Texture& texture = *figures[index]->texture.Get();
        // With three textures 768 wide, the second starts at 784; the third would end at 1568 +
        // 768 = 2336 and opens a new row.
        if (x + texture.Width() > SheetSize) {
            x = 0;
            y += rowHeight + Gap;
            rowHeight = 0;
        }
        // Passes over this texture alone: those after it are no higher, so one of them may still
        // fit.
        if (x + texture.Width() > SheetSize || y + texture.Height() > SheetSize) continue;
        spots.push_back({index, x, y});
        x += texture.Width() + Gap;
        rowHeight = std::max(rowHeight, texture.Height());
    }
    return spots;
}

}  // namespace

std::vector<std::shared_ptr<const FigureModel>> ShareTexture(
    const std::vector<std::shared_ptr<const FigureModel>>& figures) {
    std::vector<std::shared_ptr<const FigureModel>> shared = figures;
    const std::vector<Spot> spots = Pack(figures);
    // A sheet for a single figure would save no draw calls.
    if (spots.size() < 2) return shared;
    int sheetHeight = 0;
    for (const Spot& spot : spots)
        sheetHeight = std::max(sheetHeight, spot.y + figures[spot.figure]->texture.Get()->Height());
    Image sheet(SheetSize, sheetHeight);
    for (const Spot& spot : spots) {
        const Texture& texture = *figures[spot.figure]->texture.Get();
        const std::size_t row = static_cast<std::size_t>(texture.Width()) * 4;
        // Textures hold their lowest row first, images their highest.
        for (int line = 0; line < texture.Height(); ++line) {
            std::memcpy(sheet.At(spot.x, sheetHeight - 1 - spot.y - line),
                        texture.Pixels() + static_cast<std::size_t>(line) * row, row);
        }
    }
    const TextureRef texture = Texture::FromImage(sheet, "figures", true);
    const auto across = static_cast<float>(sheet.width), up = static_cast<float>(sheet.height);
    for (const Spot& spot : spots) {
        const FigureModel& before = *figures[spot.figure];
        const auto width = static_cast<float>(before.texture.Get()->Width());
        const auto height = static_cast<float>(before.texture.Get()->Height());
        // The models are shared and const, so whoever else holds the old one must not see it
        // change.
        auto model = std::make_shared<FigureModel>(before);
        model->texture = texture;
        for (FigureModel::Piece& piece : model->pieces) {
            const Rect uv = piece.uv;
            // A texture 512 wide at x 528 turns a uv.x of 0.5 into (528 + 256) / 2048, about
            // 0.383, and a uv.width of 0.25 into 128 / 2048 = 0.0625.
            piece.uv = {(static_cast<float>(spot.x) + uv.x * width) / across,
                        (static_cast<float>(spot.y) + uv.y * height) / up, uv.width * width / across,
                        uv.height * height / up};
        }
        shared[spot.figure] = std::move(model);
    }
    return shared;
}

}  // namespace engine
