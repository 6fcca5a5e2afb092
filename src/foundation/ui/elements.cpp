/*
 * Lists the classes of this library that view files can name, along with the members they can use
 * there. It holds no logic of its own, just one ELEMENT entry for each class, grouped into labels
 * and images, mesh effects, and then scene, material and audio components. The entries need the
 * full class declarations, which is why the headers from the art and audio folders are included
 * beside those of this one.
 */
#include "engine/views/elements.h"

#include "engine/views/element.h"
#include "foundation/art/duration_controller.h"
#include "foundation/art/lights.h"
#include "foundation/art/material_controllers.h"
#include "foundation/art/transform_group.h"
#include "foundation/audio/audio_player.h"
#include "foundation/ui/digit_label.h"
#include "foundation/ui/mesh_effects.h"
#include "foundation/ui/smart_text.h"
#include "foundation/ui/ui_border.h"
#include "foundation/ui/uv_image_scaler.h"

// What view files may use of this folder. What each word means stands at the member of that name.

namespace foundation {

// An entry gives the class, then its base, then the members. DigitLabel, for example, derives from
// Component and offers its public list SingleDigitLabels, while SetValueAlignRight and
// SetValueAlignLeft are left to C++ callers. Some names are plain fields and others, such as
// SetCornerRadius, are setters. When a listed member is renamed in its class, the entry here has
// to follow.
ELEMENT(SmartText, Label, SetPreprocess)
ELEMENT(DigitLabel, Component, SingleDigitLabels)
ELEMENT(UIBorder, Graphic, SetCornerRadius, SetCornerSegment, SetBorderWidth, SetTiling)
ELEMENT(UVImageScaler, Component, Image, OriginalImage, SetUVRect)

ELEMENT(CustomGradientEffect, MeshEffect, GradientType, Offset, AnimateColor, SetStartColor, SetEndColor)
ELEMENT(FlipEffect, MeshEffect, Horizontal, Vertical)
ELEMENT(GradientEffect, MeshEffect, TopLeftColor, TopRightColor, BottomLeftColor, BottomRightColor, MultipleLines)
ELEMENT(GradientEffectAlpha, MeshEffect, TopLeftAlpha, TopRightAlpha, BottomLeftAlpha, BottomRightAlpha, MultipleLines)
ELEMENT(ImageFillExtension, MeshEffect, TopLeftOffset, TopRightOffset, BottomLeftOffset, BottomRightOffset)
ELEMENT(SetUpHighlightAnimation, MeshEffect, Direction, BandColor, BandWidth, CicleTime, TimeStep, FadeOnBothSides)
ELEMENT(SetUv2Effect, MeshEffect, Offset, Tiling)
ELEMENT(VertexColorEffect, MeshEffect, Colors)

ELEMENT(TransformGroup, Component, Group)
ELEMENT(ViewLight, Component, ApplyDirectionalLight, DirectionalLightTag, DirectionalColor, DirectionalIntensity,
        ApplyAmbient, AmbientColor)
ELEMENT(LightControl, Component, AnimateMainLight, MainLightTag, LightColor, Intensity, AnimateAmbient, AmbientColor)
ELEMENT(DurationController, Component, NewLifetime, NewDuration, LifetimeParticles, DurationParticles)
ELEMENT(MaterialOffsetController, Component, TargetMaterial, TextureProperty, TextureOffset)
ELEMENT(MaterialPropertyController, Component, TargetMaterial, MaterialProperty, PropertyValue)
ELEMENT(AudioPlayer, Component, Banks, AutoLoad)
ELEMENT(ParticleLifetimeAudioPlayer, Component, PlayOnTime, AudioEvent)

}  // namespace foundation
