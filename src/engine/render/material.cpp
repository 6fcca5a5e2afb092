/*
 * Keeps the values of a material as differences from one constant table of properties. The setters
 * by name go through Set, which finds the table row, checks its type and stores a slot only when
 * the value differs from the present one. Reading looks through the slots first and falls back to
 * the default in the table. Real changes raise a counter shared by all materials, which tells
 * holders of drawn lists that these may be out of date.
 */
#include "engine/render/material.h"

#include <array>
#include <utility>

namespace engine {

namespace {

// The header doesn't know this enum, so the setters pass it to Set as an int and Set casts it
// back.
enum class Type { Number, Color, Vector, Texture };

struct Property {
    std::string_view name;
    Type type;
    // A Number uses x alone; a Texture has its scale in xy and its offset in zw.
    Vec4 standard;
    int shader;  // the only shader that has it, or -1
};

constexpr int All = -1;
constexpr int Of(Shader shader) {
    return static_cast<int>(shader);
}

// The order is known to DrawList, through the names of MaterialProperty.
constexpr std::array<Property, 14> Properties{{
    {"_Color", Type::Color, {1, 1, 1, 1}, All},
    {"_BaseColor", Type::Color, {1, 1, 1, 1}, All},
    {"_MainTex", Type::Texture, {1, 1, 0, 0}, All},
    {"_UvScaleOffset", Type::Vector, {1, 1, 0, 0}, All},
    {"_Greyness", Type::Number, {1, 0, 0, 0}, Of(Shader::Greyscale)},
    {"_FogColor", Type::Color, {0.45f, 0.5f, 0.66f, 1}, Of(Shader::Fog)},
    {"_FogAmount", Type::Number, {0.75f, 0, 0, 0}, Of(Shader::Fog)},
    {"_FillColor", Type::Color, {1, 1, 1, 1}, Of(Shader::Silhouette)},
    {"_FillAmount", Type::Number, {1, 0, 0, 0}, Of(Shader::Silhouette)},
    {"_Direction", Type::Vector, {1, 0, 0, 0}, Of(Shader::Highlight)},
    {"_Width", Type::Number, {0.1f, 0, 0, 0}, Of(Shader::Highlight)},
    {"_CicleTime", Type::Number, {0.5f, 0, 0, 0}, Of(Shader::Highlight)},
    {"_TimeStep", Type::Number, {2, 0, 0, 0}, Of(Shader::Highlight)},
    {"_Color3", Type::Color, {1, 1, 1, 1}, Of(Shader::Additive)},
}};

// In the order of Shader: the constructor and Named go from one to the other by position.
constexpr std::array<std::string_view, 8> ShaderNames{"normal", "greyscale",  "desaturated", "locked",
                                                      "fog",    "silhouette", "additive",    "highlight"};

std::uint32_t revision = 0;

// Gives the row in Properties, or -1, also when the property belongs to another shader:
// "_FogAmount" is 6 for Shader::Fog and -1 for Shader::Normal.
int Find(std::string_view name, Shader shader) {
    for (std::size_t i = 0; i < Properties.size(); ++i)
        if (Properties[i].name == name && (Properties[i].shader == All || Properties[i].shader == Of(shader)))
            return static_cast<int>(i);
    return -1;
}

}  // namespace

Material::Material(Shader shader, std::string name)
    : shader_(shader),
      name_(name.empty() ? std::string(ShaderNames[static_cast<std::size_t>(shader)]) : std::move(name)) {}

// Each material is made when first asked for and kept by the static array, so equal names give the
// same object.
std::shared_ptr<Material> Material::Named(std::string_view name) {
    static std::array<std::shared_ptr<Material>, ShaderNames.size()> shared;
    for (std::size_t i = 0; i < shared.size(); ++i) {
        if (ShaderNames[i] != name) continue;
        if (!shared[i]) shared[i] = std::make_shared<Material>(static_cast<Shader>(i));
        return shared[i];
    }
    return nullptr;
}

std::uint32_t Material::Revision() {
    return revision;
}

bool Material::HasProperty(std::string_view property) const {
    return Find(property, shader_) >= 0;
}

// Doesn't ask whether the shader has the property; what was not set gives the default. The
// reference may point into slots_, so don't keep it across a Set, which can move them.
const Vec4& Material::Get(MaterialProperty property) const {
    for (const Slot& slot : slots_)
        if (slot.property == property) return slot.value;
    return Properties[static_cast<std::size_t>(property)].standard;
}

bool Material::Set(std::string_view name, int type, const Vec4& value) {
    const int index = Find(name, shader_);
    if (index < 0 || Properties[static_cast<std::size_t>(index)].type != static_cast<Type>(type)) return false;
    const auto property = static_cast<MaterialProperty>(index);
    // Setting 0.75 for _FogAmount on a new fog material ends here: no slot is added and the
    // revision stays, so kept lists remain usable.
    if (Get(property) == value) return true;
    ++revision;
    for (Slot& slot : slots_) {
        if (slot.property != property) continue;
        slot.value = value;
        return true;
    }
    slots_.push_back({property, value});
    return true;
}

// An unknown name reads as four zeros, not as an error.
Vec4 Material::Get(std::string_view name) const {
    const int index = Find(name, shader_);
    return index < 0 ? Vec4{} : Get(static_cast<MaterialProperty>(index));
}

bool Material::SetFloat(std::string_view property, float value) {
    return Set(property, static_cast<int>(Type::Number), {value, 0, 0, 0});
}
bool Material::SetColor(std::string_view property, Color value) {
    return Set(property, static_cast<int>(Type::Color), {value.r, value.g, value.b, value.a});
}
bool Material::SetVector(std::string_view property, const Vec4& value) {
    return Set(property, static_cast<int>(Type::Vector), value);
}
bool Material::SetTextureOffset(std::string_view property, Vec2 offset) {
    // The scale is kept: {1, 1, 0, 0} with the offset (0.25, 0) becomes {1, 1, 0.25, 0}.
    const Vec4 now = Get(property);
    return Set(property, static_cast<int>(Type::Texture), {now.x, now.y, offset.x, offset.y});
}

float Material::Float(std::string_view property) const {
    return Get(property).x;
}
Color Material::GetColor(std::string_view property) const {
    const Vec4 value = Get(property);
    return {value.x, value.y, value.z, value.w};
}

}  // namespace engine
