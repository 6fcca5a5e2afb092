#pragma once

#include <vector>

#include "engine/ui/graphic.h"

namespace ui {

// A smooth line through points, for the roads of maps. <UIBezierPath points="0 0, 200 80" lineWidth="12"
// dashed="true"/>
class UIBezierPath final : public engine::Graphic {
public:
    UIBezierPath() { SetTouchable(false); }

    float lineWidth = 1;
    bool dashed = false;  // every other segment is left out
    float bezierCurveness = 1;
    std::int32_t bezierSegmentsPerCurve = 10;

    // From the element's pivot.
    const std::vector<engine::Vec2>& Points() const { return points_; }
    void SetPoints(std::vector<engine::Vec2> points);
    // The corners of the line as it is drawn.
    std::vector<engine::Vec2> Path() const;

protected:
    void BuildMesh(engine::Mesh& mesh) override;

private:
    std::vector<engine::Vec2> points_;
};

}  // namespace ui
