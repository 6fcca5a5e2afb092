#include "engine/motion/figure.h"

#include <algorithm>
#include <utility>

#include "engine/core/quality.h"

namespace engine {

namespace {
// The height of a hero with his hat, in figure units.
constexpr float HeroHeight = 1.75f;
}  // namespace

void Figure::SetKey(const std::string& key) {
    SetModel(LoadFigure(key));
}

void Figure::SetModel(std::shared_ptr<const FigureModel> model) {
    if (model.get() == player_.Model()) return;
    player_.SetModel(std::move(model));
    if (!clip_.empty()) player_.Play(clip_, 0);
    if (ActiveAndEnabled()) AwaitPicture();
    MarkMesh();
}

// The picture is asked for in Move: a view that is made and hidden at once, as a tab is, needs none.
void Figure::AwaitPicture() {
    needsPicture_ = player_.Model() && !player_.Model()->texture.IsReady();
    firstFrame_ = 0;
}

bool Figure::CanBeDrawn() const {
    return player_.Model() && !needsPicture_ && player_.Model()->texture.IsReady() &&
           FrameLoop::Current().Frame() >= firstFrame_;
}

void Figure::SetClip(const std::string& clip) {
    clip_ = clip;
    player_.Play(clip, 0);
    MarkMesh();
}

void Figure::SetFit(FigureFit fit) {
    fit_ = fit;
    MarkMesh();
}

void Figure::SetMirrored(bool mirrored) {
    mirrored_ = mirrored;
    MarkMesh();
}

void Figure::OnEnabled() {
    Graphic::OnEnabled();
    AwaitPicture();
    motion_ = FrameLoop::Current().On(Phase::Motion).Subscribe([this] { Move(); });
}

void Figure::OnDisabled() {
    motion_.Reset();
}

void Figure::Move() {
    if (std::exchange(needsPicture_, false)) {
        player_.Model()->texture.Prepare().Forget();
        // However quick the worker is: headless runs are the same each time.
        firstFrame_ = FrameLoop::Current().Frame() + 1;
    }
    if (animated_ && !player_.IsDriven()) {
        player_.Advance(FrameLoop::Current().Delta(clock_));
    }
    const bool isAwaited = firstFrame_ > 0;
    // Each new pose costs a picture of the whole window: on the weakest devices all figures take theirs together.
    const bool isDue = isAwaited || QualityLevel() > 0 || IsSparingFrame();
    if (isDue && player_.IsStale()) MarkMesh();
}

TextureRef Figure::MeshTexture() const {
    return CanBeDrawn() ? player_.Model()->texture.Get() : nullptr;
}

void Figure::BuildMesh(Mesh& mesh) {
    // The pose stays stale meanwhile, so the next frame asks again.
    if (!CanBeDrawn()) return;
    firstFrame_ = 0;
    const FigureModel* const model = player_.Model();
    const Rect area = Box().Area();
    const Rect& bounds = model->bounds;
    float size = area.height / HeroHeight;
    Vec2 ground{area.Center().x, area.y};
    if (fit_ == FigureFit::Whole && bounds.width > 0 && bounds.height > 0) {
        size = std::min(area.width / bounds.width, area.height / bounds.height);
        ground = {area.Center().x - bounds.Center().x * size, area.y - bounds.y * size};
    } else if (fit_ == FigureFit::Portrait) {
        const Vec2 head = player_.Point("head");
        size = area.width / 1.05f;
        ground = area.Center() - Vec2{head.x, head.y - 0.16f} * size;
    }
    const std::size_t first = mesh.vertices.size();
    player_.Build(mesh, size, ground, GetColor());
    if (!mirrored_) return;
    for (std::size_t i = first; i < mesh.vertices.size(); ++i) {
        mesh.vertices[i].position.x = 2 * area.Center().x - mesh.vertices[i].position.x;
    }
}

}  // namespace engine
