/*
 * Reads figures from their packed files, finds them by name and works out where their pieces lie
 * at a given time. A file is a text header, then the raw places of each clip in the header's
 * order, then the packed texture; Read needs the header's counts to cut up the rest. LoadFigure
 * goes through Assets and AssetType to Read, and turns its exceptions into a log line and a
 * substitute. Pose blends the two baked frames around a moment.
 */
#include "engine/motion/figure_model.h"

#include <fmt/format.h>

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstring>
#include <limits>
#include <sstream>
#include <stdexcept>

#include "engine/core/log.h"
#include "engine/device/files.h"

namespace engine {

// Read copies the bytes of the file straight into floats, without swapping them.
static_assert(std::endian::native == std::endian::little, "Figures are stored with the lowest byte first.");

// The result points into clips, so it lasts only as long as the model does. Null if no clip has
// the id.
const FigureModel::BakedClip* FigureModel::FindClip(NameId id) const {
    const auto found = std::find_if(clips.begin(), clips.end(), [id](const BakedClip& clip) { return clip.id == id; });
    return found == clips.end() ? nullptr : &*found;
}

// The size of places is also the step from one frame to the next in the baked data, so it must be
// exactly the number of pieces and points.
void FigureModel::Pose(const BakedClip& clip, float time, std::span<Place> places) const {
    const float at = clip.length > 0 ? clip.Within(static_cast<double>(time)) / clip.length : 0;
    // The first frame lies at 0 and the last at the full length. With 5 frames over 1 second, 0.3
    // gives 1.2: frame 1 with a share of 0.2 of frame 2.
    const float frame = at * static_cast<float>(clip.frames - 1);
    const auto first = static_cast<std::size_t>(frame);
    // At the very end there is no next frame, so the last one is blended with itself.
    const auto second = std::min(first + 1, static_cast<std::size_t>(clip.frames - 1));
    const float share = frame - static_cast<float>(first);
    const Place* const from = clip.places.data() + first * places.size();
    const Place* const to = clip.places.data() + second * places.size();
    for (std::size_t i = 0; i < places.size(); ++i) places[i] = Between(from[i], to[i], share);
}

FigureModel::Place FigureModel::Between(const Place& from, const Place& to, float share) {
    // Between an open eye and its lid there is nothing half seen; what does fade has a value for each frame.
    return {Lerp(from.xAxis, to.xAxis, share), Lerp(from.yAxis, to.yAxis, share),
            Lerp(from.position, to.position, share), share < 0.5f ? from.alpha : to.alpha};
}

std::shared_ptr<const FigureModel> FigureModel::Read(std::string_view file, std::string name) {
    const auto fail = [&](std::string_view why) {
        throw std::runtime_error(fmt::format("Figure '{}' is broken: {}", name, why));
    };
    constexpr std::string_view End = "\ndata\n";
    const std::size_t end = file.find(End);
    if (!file.starts_with("figure 2\n") || end == std::string_view::npos) fail("it has no beginning");
    const auto model = std::make_shared<FigureModel>();
    model->name = name;

    std::istringstream lines(std::string(file.substr(0, end)));
    FigureTexture::Size textureSize;
    std::string line;
    // Skips the version line, which was checked above.
    std::getline(lines, line);
    while (std::getline(lines, line)) {
        std::istringstream words(line);
        std::string kind;
        words >> kind;
        if (kind == "piece") {
            Piece piece;
            Rect& area = piece.area;
            Rect& uv = piece.uv;
            words >> area.x >> area.y >> area.width >> area.height >> uv.x >> uv.y >> uv.width >> uv.height;
            model->pieces.push_back(piece);
        } else if (kind == "point") {
            words >> model->points.emplace_back();
        } else if (kind == "clip") {
            BakedClip clip;
            words >> clip.name >> clip.length >> clip.loop >> clip.frames;
            clip.id = clip.name;
            // Checked before the number is used as a size below; Pose also counts on at least one
            // frame.
            if (clip.frames < 1 || clip.frames > 10'000) fail("a clip has no frames");
            // An event belongs to the clip above it; one before any clip ends up as an unknown
            // line. Unlike in ReadClip, its number must be there, and the order stays that of the
            // file.
            model->clips.push_back(std::move(clip));
        } else if (kind == "event" && !model->clips.empty()) {
            ClipEvent event;
            words >> event.time >> event.name >> event.value;
            model->clips.back().events.push_back(std::move(event));
        } else if (kind == "texture") {
            words >> textureSize.width >> textureSize.height >> textureSize.levels;
        } else {
            fail("it has a line '" + line + "'");
        }
        // One check for every kind of line: a missing or unreadable field leaves the stream
        // failed.
        if (!words) fail("the line '" + line + "' is not complete");
    }
    // The bounds below and FigurePlayer::SetModel take the first clip without asking.
    if (model->clips.empty()) fail("it has no clips");

    std::string_view data = file.substr(end + End.size());
    const std::size_t places = model->pieces.size() + model->points.size();
    // The copy below needs places without padding. With 10 pieces and 2 points, 30 frames are 360
    // places of 28 bytes, 10080 in all.
    static_assert(sizeof(Place) == 7 * sizeof(float));
    for (BakedClip& clip : model->clips) {
        clip.places.resize(places * static_cast<std::size_t>(clip.frames));
        const std::size_t size = clip.places.size() * sizeof(Place);
        if (data.size() < size) fail("its end is missing");
        std::memcpy(clip.places.data(), data.data(), size);
        data.remove_prefix(size);
    }
    // What the clips have left over is the texture.
    const auto texture = FigureTexture::FromPacked(textureSize, data, name);
    if (!texture) fail("its picture is damaged");
    model->texture = *texture;

    // Starts inside out, so that the first corner replaces both limits. If no piece is visible
    // they stay that way, and the bounds keep their default.
    Vec2 low{std::numeric_limits<float>::max(), std::numeric_limits<float>::max()};
    Vec2 high = -low;
    for (std::size_t i = 0; i < model->pieces.size(); ++i) {
        // The front of the places is the first frame, and pieces come before points, so the index
        // of the piece is enough.
        const Place& place = model->clips.front().places[i];
        if (place.alpha <= 0) continue;
        const Rect& area = model->pieces[i].area;
        // A place can turn or slant its piece, so any of the four corners may be the outermost.
        for (const Vec2 corner : {area.Min(), area.Max(), Vec2{area.x, area.Max().y}, Vec2{area.Max().x, area.y}}) {
            const Vec2 point = place * corner;
            low = {std::min(low.x, point.x), std::min(low.y, point.y)};
            high = {std::max(high.x, point.x), std::max(high.y, point.y)};
        }
    }
    if (high.x > low.x) model->bounds = {low.x, low.y, high.x - low.x, high.y - low.y};
    return model;
}

// Shortens the key at its last underscore until a figure is found: "rat_king_big_visual" tries
// rat_king_big, rat_king and rat. A hero's key is tried only in full, so an unknown hero doesn't
// become another figure.
std::string FindFigure(std::string_view modelKey) {
    std::string_view key = modelKey.substr(0, modelKey.find("_visual"));
    const Assets& assets = Assets::Current();
    while (!key.empty() && !assets.Find(AssetType<FigureModel>::folder, key)) {
        const std::size_t end = key.rfind('_');
        // "hero" alone names nobody.
        if (end == std::string_view::npos || key.starts_with("hero_")) return {};
        key = key.substr(0, end);
    }
    return std::string(key);
}

std::shared_ptr<const FigureModel> LoadFigure(const std::string& key) {
    constexpr const char* Stranger = "hero_fallback";
    if (key.empty()) return nullptr;
    try {
        return Assets::Current().Get<FigureModel>(key);
    } catch (const std::exception& error) {
        LogError("{}", error.what());
        // The substitute is tried once; if it fails as well, the result is null, which also ends
        // the recursion.
        return key == Stranger ? nullptr : LoadFigure(Stranger);
    }
}

std::shared_ptr<const FigureModel> AssetType<FigureModel>::Load(const AssetLocation& location) {
    // A file that gives no text is read as an empty one, so Read throws and LoadFigure handles it
    // like a broken figure.
    return FigureModel::Read(ReadFile(location.file.string()).value_or(""), location.key);
}

}  // namespace engine
