/*
 * Fits the nodes of an effect part to the caller's parameters and puts whole subtrees on a render
 * layer. An element takes the parameter that its type names, and elements without a node are
 * skipped. Values are set outright, not multiplied onto the present ones, so applying the same
 * parameters again changes nothing.
 */
#include "battle/presentation/vfx/vfx.h"

namespace battle {
namespace {

/// Axes that a type doesn't name keep their value.
void Apply(const ShapeTransform& shape, const TransformParams& parameters) {
    engine::Node& node = *shape.Transform;
    engine::Vec3 scale = node.Scale();
    switch (shape.Type) {
        case TransformType::None:
            return;
        case TransformType::Scale:
            scale = {parameters.Scale, parameters.Scale, parameters.Scale};
            break;
        case TransformType::ScaleX:
            scale.x = parameters.Scale;
            break;
        case TransformType::ScaleZ:
            scale.z = parameters.Scale;
            break;
        case TransformType::Rotation:
            node.SetRotation(engine::Quat::FromEuler({0, parameters.Rotation, 0}));
            return;
        case TransformType::Length:
            // A part 2 long at scale 1 that has to be 6 long gets 3; CurrentLength must not be 0.
            scale.z = parameters.Length / shape.CurrentLength;
            break;
        case TransformType::MaxLength:
            scale.z = parameters.MaxLength / shape.CurrentLength;
            break;
    }
    node.SetScale(scale);
}

}  // namespace

void Vfx::ApplyTransform(const TransformParams& parameters) {
    for (const ShapeTransform& shape : TransformElements) {
        if (shape.Transform) Apply(shape, parameters);
    }
}

void SetLayerBelow(engine::Node& node, int32_t layer) {
    node.SetLayer(layer);
    for (std::size_t i = 0; i < node.ChildCount(); ++i) SetLayerBelow(node.Child(i), layer);
}

}  // namespace battle
