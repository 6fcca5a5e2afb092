/*
 * Lays pictures out as nodes of a headless host's UI, draws one frame and saves it as a PNG.
 * WriteContactSheets cuts the list into runs of at most MostPictures and has a sheet drawn for
 * each. Without pictures it writes nothing, which also keeps front() below from meeting an empty
 * list.
 */
#include "tour/contact_sheet.h"

#include <algorithm>
#include <cmath>

#include "engine/driver/host.h"
#include "engine/ui/label.h"
#include "engine/ui/picture.h"

namespace tour {

using namespace engine;

namespace {

constexpr std::size_t MostPictures = 100;

void WriteContactSheet(std::span<const std::filesystem::path> pictures, const std::filesystem::path& file) {
    // In pixels.
    constexpr float Width = 324, Caption = 30, Gap = 8;
    const Image first = ReadPng(pictures.front());
    // The first picture sets the shape of all cells: 1080 by 1920 becomes 324 by 576. One of
    // another shape would be stretched or squeezed into that.
    const Vec2 size{Width, std::round(Width * static_cast<float>(first.height) / static_cast<float>(first.width))};
    const Vec2 cell = size + Vec2{Gap, Caption};
    // Four pictures get 4 columns, 20 get 6, and 31 get 10.
    const std::size_t columns = std::min<std::size_t>(pictures.size(), pictures.size() > 30 ? 10 : 6);
    // Rounded up, so that a last line that isn't full counts too: 31 pictures in 10 columns take
    // 40 / 10 = 4 lines.
    const std::size_t lines = (pictures.size() + columns - 1) / columns;

    Host host({.screen = cell * Vec2{static_cast<float>(columns), static_cast<float>(lines)}, .headless = true});
    const float unit = 1 / host.Ui().PixelsPerUnit();
    // Takes pixels counted down from the top left corner; y changes its sign as the UI's y grows
    // upwards.
    const auto place = [&](Vec2 corner, Vec2 extent) -> Node& {
        Node& node = host.Ui().Root().AddChild();
        RectTransform::Of(node).Pin(Anchor::TopLeft, Vec2{corner.x, -corner.y} * unit);
        RectTransform::Of(node).SetSize(extent * unit);
        return node;
    };
    for (std::size_t i = 0; i < pictures.size(); ++i) {
        const Vec2 corner = cell * Vec2{static_cast<float>(i % columns), static_cast<float>(i / columns)};
        const std::string name = pictures[i].stem().string();
        place(corner, size).Add<Picture>().SetTexture(Texture::FromImage(ReadPng(pictures[i]), name, true));
        Label& label = place(corner + Vec2{0, size.y}, {Width, Caption}).Add<Label>();
        label.SetFontSize(18 * unit);
        label.SetPlayerText(name);
    }
    host.RunFrame();
    WritePng(host.Picture(), file);
}

}  // namespace

std::vector<std::filesystem::path> WriteContactSheets(std::span<const std::filesystem::path> pictures,
                                                      const std::filesystem::path& folder, const std::string& name) {
    std::vector<std::filesystem::path> sheets;
    while (!pictures.empty()) {
        const auto onThis = pictures.first(std::min(MostPictures, pictures.size()));
        pictures = pictures.subspan(onThis.size());
        // Counted before the new sheet joins the list: 250 pictures give no number, then "-2",
        // then "-3".
        const std::string number = sheets.empty() ? "" : "-" + std::to_string(sheets.size() + 1);
        WriteContactSheet(onThis, sheets.emplace_back(folder / (name + number + ".png")));
    }
    return sheets;
}

}  // namespace tour
