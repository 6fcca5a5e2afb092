#include "engine/motion/figure_sheet.h"

#include <algorithm>
#include <cstring>

#include "engine/render/image.h"

namespace engine {
namespace {

constexpr int SheetSize = 2048;
// Smaller copies of the picture must not mix neighbours.
constexpr int Gap = 16;

struct Spot {
    std::size_t figure;
    int x, y;
};

// In rows, the highest figures first.
std::vector<Spot> Pack(const std::vector<std::shared_ptr<const FigureModel>>& figures) {
    std::vector<std::size_t> order;
    for (std::size_t i = 0; i < figures.size(); ++i) {
        if (figures[i] && figures[i]->texture && figures[i]->texture->Pixels()) order.push_back(i);
    }
    std::stable_sort(order.begin(), order.end(), [&](std::size_t a, std::size_t b) {
        return figures[a]->texture->Height() > figures[b]->texture->Height();
    });
    std::vector<Spot> spots;
    int x = 0, y = 0, rowHeight = 0;
    for (const std::size_t index : order) {
        const Texture& texture = *figures[index]->texture;
        if (x + texture.Width() > SheetSize) {
            x = 0;
            y += rowHeight + Gap;
            rowHeight = 0;
        }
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
    if (spots.size() < 2) return shared;
    Image sheet(SheetSize, SheetSize);
    for (const Spot& spot : spots) {
        const Texture& texture = *figures[spot.figure]->texture;
        const std::size_t row = static_cast<std::size_t>(texture.Width()) * 4;
        // Textures hold their lowest row first, images their highest.
        for (int line = 0; line < texture.Height(); ++line) {
            std::memcpy(sheet.At(spot.x, SheetSize - 1 - spot.y - line),
                        texture.Pixels() + static_cast<std::size_t>(line) * row, row);
        }
    }
    const TextureRef texture = Texture::FromImage(sheet, "figures", true);
    constexpr auto Unit = static_cast<float>(SheetSize);
    for (const Spot& spot : spots) {
        const FigureModel& before = *figures[spot.figure];
        const auto width = static_cast<float>(before.texture->Width());
        const auto height = static_cast<float>(before.texture->Height());
        auto model = std::make_shared<FigureModel>(before);
        model->texture = texture;
        for (FigureModel::Piece& piece : model->pieces) {
            const Rect uv = piece.uv;
            piece.uv = {(static_cast<float>(spot.x) + uv.x * width) / Unit,
                        (static_cast<float>(spot.y) + uv.y * height) / Unit, uv.width * width / Unit,
                        uv.height * height / Unit};
        }
        shared[spot.figure] = std::move(model);
    }
    return shared;
}

}  // namespace engine
