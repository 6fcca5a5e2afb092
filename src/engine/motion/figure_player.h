#pragma once

#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "engine/motion/figure_model.h"

namespace engine {

class Mesh;

// One figure that moves: what it does now, and how far it has come with it. Nothing here allocates once it runs.
class FigurePlayer {
public:
    void SetModel(std::shared_ptr<const FigureModel> model);
    const FigureModel* Model() const { return model_.get(); }

    // Begins a clip from a place in it (0 to 1). The change from the pose before takes `fade` seconds. A clip that the
    // figure doesn't have changes nothing and gives false. One that is over stays at its end, unless another one is
    // named to go on with.
    bool Play(NameId clip, float fade = 0.1f, float place = 0);
    void PlayThen(NameId clip, NameId next, float fade = 0.1f);
    // Stays in its pose.
    void Stop() { speed_ = 0; }
    void SetSpeed(float speed) { speed_ = speed; }
    float Speed() const { return speed_; }

    const FigureModel::BakedClip* Current() const { return clip_; }
    const FigureModel::BakedClip* FindClip(NameId clip) const { return model_ ? model_->FindClip(clip) : nullptr; }
    // Share of the clip that has been played; 1 and more: it is over, or in later rounds.
    float Place() const;

    void Advance(float seconds);
    // Whether somebody else (an Animator) moves it on, instead of the component that shows it.
    bool IsDriven() const { return driven_; }
    void SetDriven(bool driven) { driven_ = driven; }
    Event<const ClipEvent&> Raised;

    // Whether the pose has changed since the last Build.
    bool IsStale() const { return stale_; }
    // Adds the figure to a mesh for its model's texture, in figure units times `size`, with (0, 0) below its feet.
    void Build(Mesh& mesh, float size, Vec2 offset, Color color);
    // Where a named point of the model is now, in figure units; its middle if there is no such point.
    Vec2 Point(std::string_view name) const;

private:
    void UpdatePose();

    std::shared_ptr<const FigureModel> model_;
    const FigureModel::BakedClip* clip_ = nullptr;
    NameId next_;
    double moment_ = 0;
    double announced_ = -1;  // up to where events have been raised
    float speed_ = 1;
    float fade_ = 0, fadeLength_ = 0;
    bool stale_ = true;
    bool driven_ = false;
    std::vector<FigureModel::Place> pose_, before_;
};

// A component that shows a figure.
class FigureHost {
public:
    virtual FigurePlayer& Player() = 0;

protected:
    ~FigureHost() = default;
};

}  // namespace engine
