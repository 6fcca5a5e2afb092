/*
 * Plays the clips of one figure: it keeps the running moment, fades between poses, raises events
 * and writes the current pose into a mesh. Play and Advance both end in UpdatePose, which marks
 * the pose stale; Build draws it and clears the mark. The clip is a pointer into the model, so the
 * two must change together.
 */
#include "engine/motion/figure_player.h"

#include <algorithm>

#include "engine/render/mesh.h"

namespace engine {

void FigurePlayer::SetModel(std::shared_ptr<const FigureModel> model) {
    model_ = std::move(model);
    // Cleared before Play, which would otherwise fade from a clip of the former model. The poses
    // get their new size first because Play fills them.
    clip_ = nullptr;
    next_ = {};
    fade_ = 0;
    stale_ = true;
    const std::size_t places = model_ ? model_->pieces.size() + model_->points.size() : 0;
    pose_.assign(places, {});
    before_.assign(places, {});
    if (model_) Play(model_->clips.front().id, 0);
}

// An unknown clip returns false and leaves the current one running. Place is a share of the
// length: 0.25 of a 2 second clip starts at 0.5.
bool FigurePlayer::Play(NameId clip, float fade, float place) {
    const FigureModel::BakedClip* const found = FindClip(clip);
    if (!found) return false;
    fadeLength_ = fade_ = clip_ && fade > 0 ? fade : 0;
    // The pose as shown now, even in the middle of another fade, so nothing jumps.
    if (fade_ > 0) before_ = pose_;
    clip_ = found;
    next_ = {};
    moment_ = static_cast<double>(found->length * place);
    // Below 0, so that events at 0 are still raised by the next Advance; a later start skips those
    // up to its moment.
    announced_ = place > 0 ? moment_ : -1;
    UpdatePose();
    return true;
}

void FigurePlayer::PlayThen(NameId clip, NameId next, float fade) {
    // Set after Play, which clears it.
    if (Play(clip, fade)) next_ = next;
}

float FigurePlayer::Place() const {
    // Without a clip or a length it counts as finished. A looping clip goes past 1, since its
    // moment runs on.
    return clip_ && clip_->length > 0 ? static_cast<float>(moment_) / clip_->length : 1;
}

void FigurePlayer::Advance(float seconds) {
    if (!clip_ || seconds * speed_ == 0) return;
    // Taken before the moment moves, so the step that reaches the end still updates the pose.
    // After that a finished clip causes no more redrawing.
    const bool still = fade_ <= 0 && !clip_->loop && Place() >= 1;
    const double step = static_cast<double>(seconds * speed_);
    moment_ += step;
    // Fades ignore the speed, except that at speed 0 they stand still too.
    fade_ = std::max(0.0f, fade_ - seconds);
    if (!still) UpdatePose();

    // Holding the model keeps the clip and its events alive during the walk below.
    const std::shared_ptr<const FigureModel> model = model_;  // listeners may change it
    const FigureModel::BakedClip* const clip = clip_;
    const double from = announced_;
    // Stored before the events go out, so that a listener calling Play has its own start kept.
    announced_ = moment_;
    clip->Between(from, moment_, [&](const ClipEvent& event) {
        // Once a listener has changed the clip, the remaining events of the old one are dropped.
        if (clip_ == clip) Raised.Raise(event);
    });
    if (clip_ == clip && next_ != NameId() && !clip->loop && Place() >= 1) Play(next_);
}

void FigurePlayer::UpdatePose() {
    model_->Pose(*clip_, static_cast<float>(moment_), pose_);
    if (fade_ > 0) {
        // With 0.05 left of a 0.2 second fade, the new clip has a share of 0.75.
        const float share = 1 - fade_ / fadeLength_;
        for (std::size_t i = 0; i < pose_.size(); ++i) {
            pose_[i] = FigureModel::Between(before_[i], pose_[i], share);
        }
    }
    stale_ = true;
}

void FigurePlayer::Build(Mesh& mesh, float size, Vec2 offset, Color color) {
    stale_ = false;
    if (!model_) return;
    mesh.ReserveQuads(mesh.vertices.size() / 4 + model_->pieces.size());
    for (std::size_t i = 0; i < model_->pieces.size(); ++i) {
        const FigureModel::Place& place = pose_[i];
        if (place.alpha <= 0) continue;
        const auto& [area, uv] = model_->pieces[i];
        const Color32 tint(color.WithAlpha(color.a * place.alpha));
        // Round the piece from its lower left corner by way of the upper left, each with its
        // matching place in the texture.
        const Vec2 corners[4][2] = {{area.Min(), uv.Min()},
                                    {{area.x, area.Max().y}, {uv.x, uv.Max().y}},
                                    {area.Max(), uv.Max()},
                                    {{area.Max().x, area.y}, {uv.Max().x, uv.y}}};
        Vertex vertices[4];
        for (int corner = 0; corner < 4; ++corner) {
            vertices[corner].position = Vec3((place * corners[corner][0]) * size + offset);
            vertices[corner].color = tint;
            vertices[corner].uv0 = {corners[corner][1].x, corners[corner][1].y};
        }
        mesh.AddQuad(vertices);
    }
}

Vec2 FigurePlayer::Point(std::string_view name) const {
    if (!model_) return {};
    const auto found = std::find(model_->points.begin(), model_->points.end(), name);
    // A figure without this point answers with its middle, in figure units like the points
    // themselves.
    if (found == model_->points.end()) return model_->bounds.Center();
    const auto index = model_->pieces.size() + static_cast<std::size_t>(found - model_->points.begin());
    return pose_[index].position;
}

}  // namespace engine
