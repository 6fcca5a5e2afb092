#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/render/mesh.h"

namespace engine {

// What a material does with the picture.
enum class Shader : std::uint8_t {
    Normal,
    Greyscale,    // without colour, by _Greyness
    Desaturated,  // with little colour left
    Locked,       // dark and without colour
    Fog,          // sinks into _FogColor by _FogAmount
    Silhouette,   // covered with _FillColor by _FillAmount: flashes, shadows
    Additive,     // adds light, as much as _Color3 lets through
    Highlight,    // a band of light wanders across; reads uv1 as the place within the graphic
};

// The place of a property in the table of all properties.
enum class MaterialProperty : std::uint8_t {
    Tint,
    BaseColor,
    MainTexture,
    UvScaleOffset,
    Greyness,
    FogColor,
    FogAmount,
    FillColor,
    FillAmount,
    Direction,
    Width,
    CycleTime,
    TimeStep,
    LightColor,
};

// How a graphic is drawn, apart from its mesh and texture. Properties have the names and the defaults that the shader
// gives them; a material holds only those that were set. Graphics without a material are drawn with Shader::Normal.
class Material {
public:
    explicit Material(Shader shader = Shader::Normal, std::string name = {});

    // The shared materials that views name: "normal", "greyscale", "desaturated", "locked", "fog", "silhouette",
    // "additive", "highlight". Null for other names. Change a copy, not these.
    static std::shared_ptr<Material> Named(std::string_view name);

    Shader Kind() const { return shader_; }
    const std::string& Name() const { return name_; }

    bool HasProperty(std::string_view property) const;
    // Setting a property that the shader does not know does nothing and returns false.
    bool SetFloat(std::string_view property, float value);
    bool SetColor(std::string_view property, Color value);
    bool SetVector(std::string_view property, const Vec4& value);
    // Moves the picture within the graphic: xy of the property's offset, in parts of the texture.
    bool SetTextureOffset(std::string_view property, Vec2 offset);

    float Float(std::string_view property) const;
    Color GetColor(std::string_view property) const;

    // Grows with every change of any material. Whoever keeps drawn lists looks here before using them again.
    static std::uint32_t Revision();

    // For the renderer, free of text comparisons.
    const Vec4& Get(MaterialProperty property) const;

private:
    struct Slot {
        MaterialProperty property;
        Vec4 value;
    };
    bool Set(std::string_view property, int type, const Vec4& value);
    Vec4 Get(std::string_view property) const;

    Shader shader_;
    std::string name_;
    std::vector<Slot> slots_;
};
using MaterialRef = std::shared_ptr<Material>;

}  // namespace engine
