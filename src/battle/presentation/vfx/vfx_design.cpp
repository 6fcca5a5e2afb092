/*
 * Turns a JSON description of an effect into nodes and components that a VfxPlayer can play. Read
 * fills a VfxDesign, with the struct's defaults for what the data leaves out, and Build can then
 * furnish a node from it. For every part Build makes a chain of three nodes, adds the Vfx
 * components that its fields call for, gives these the shape to follow and enters them in the
 * player's Feedbacks. Nothing is played here.
 */
#include "battle/presentation/vfx/vfx_design.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "battle/presentation/vfx/clip_vfx.h"
#include "battle/presentation/vfx/flicker_vfx.h"
#include "battle/presentation/vfx/particle_vfx.h"
#include "battle/presentation/vfx/tween_vfx.h"
#include "battle/presentation/vfx/vfx_player.h"
#include "battle/presentation/visuals/visual_utils.h"
#include "engine/motion/animator.h"
#include "engine/motion/particles.h"
#include "engine/motion/timeline.h"
#include "engine/views/value.h"

namespace battle {
namespace {

using engine::Node;
using Json = nlohmann::ordered_json;
using Part = VfxDesign::Part;

/// Sideways lies across the picture, upwards along it.
constexpr engine::Vec3 TowardsCamera{56, 0, 0};
constexpr engine::Vec3 OnGround{90, 0, 0};

// Goes through the keys that are present, so an absent one keeps its default from Part, while an
// unknown one throws: a misspelt key can't go unnoticed.
Part ReadPart(const Json& data) {
    Part part;
    for (const auto& [key, value] : data.items()) {
        if (key == "sprite")
            value.get_to(part.sprite);
        else if (key == "effect")
            value.get_to(part.effect);
        else if (key == "animation")
            value.get_to(part.animation);
        else if (key == "timeline")
            value.get_to(part.timeline);
        else if (key == "size")
            value.get_to(part.size);
        else if (key == "height")
            value.get_to(part.height);
        else if (key == "ahead")
            value.get_to(part.ahead);
        else if (key == "flat")
            value.get_to(part.flat);
        else if (key == "glows")
            value.get_to(part.glows);
        else if (key == "color")
            engine::Parse(value.get<std::string>(), part.color);
        else if (key == "pop")
            value.get_to(part.pop);
        else if (key == "shape")
            part.shape = ToEnum<TransformType>(value.get<std::string>());
        else if (key == "length")
            value.get_to(part.length);
        else if (key == "delayed")
            value.get_to(part.delayed);
        else if (key == "arc")
            value.get_to(part.arc);
        else if (key == "columns")
            value.get_to(part.columns);
        else if (key == "rows")
            value.get_to(part.rows);
        else if (key == "flickers")
            value.get_to(part.flickers);
        else if (key == "order")
            value.get_to(part.order);
        else
            throw std::invalid_argument("A part of an effect has no '" + key + "'.");
    }
    return part;
}

// The particle system sits on the item and the component that plays it on the holder, which leaves
// the item's scale free for the part's size.
void AddParticles(const Part& part, Node& holder, Node& item, std::vector<Vfx*>& parts) {
    auto& particles = item.Add<engine::WorldParticles>();
    particles.SetOrder(DrawOrder::Effects + part.order);
    particles.SetColor(part.color);
    particles.SetEffectKey(part.effect);
    particles.SetUpright(!part.flat);
    item.SetScale({part.size, part.size, part.size});
    auto& vfx = part.delayed ? holder.Add<DelayedParticleVfx>() : holder.Add<ParticleVfx>();
    vfx.Particle = &particles;
    // Playing and stopping go through AllSystems and not Particle, so the system has to be entered
    // here.
    vfx.AllSystems.emplace_back(&particles);
    parts.push_back(&vfx);
}

void AddPicture(const Part& part, Node& holder, Node& item, std::vector<Vfx*>& parts) {
    auto& picture = item.Add<engine::WorldSprite>();
    picture.SetOrder(DrawOrder::Effects + part.order);
    picture.SetColor(part.color);
    picture.SetHeight(part.size);
    picture.SetSpriteKey(part.sprite);
    picture.SetFacesCamera(!part.flat);
    if (part.glows) picture.SetMaterial(engine::Material::Named("additive"));
    // A sheet of one tile needs no choice and is played as a plain picture; 4 by 2 makes a
    // SpriteVfx.
    const bool isSheet = part.columns * part.rows > 1;
    auto& vfx = isSheet ? static_cast<ObjectVfx&>(holder.Add<SpriteVfx>()) : holder.Add<ObjectVfx>();
    vfx.Target = &item;
    vfx.Duration = part.pop;
    if (isSheet) {
        auto& sheet = static_cast<SpriteVfx&>(vfx);
        sheet.Renderer = &picture;
        sheet.Columns = part.columns;
        sheet.Rows = part.rows;
    }
    parts.push_back(&vfx);
    if (!part.flickers) return;
    auto& flicker = holder.Add<FlickerVfx>();
    // Has to follow SetColor above, as the graphic's colour at this moment is the one the flicker
    // goes back to.
    flicker.SetBoundRenderer(&picture);
    parts.push_back(&flicker);
}

}  // namespace

VfxDesign VfxDesign::Read(const Json& data) {
    VfxDesign design;
    design.stopDelay = data.value("stopDelay", design.stopDelay);
    design.pool = data.value("pool", design.pool);
    design.atHand = data.value("at", "") == "hand";
    // The one key that has to be there: without it, at throws. An unknown key at this level is
    // passed over, unlike one inside a part.
    for (const Json& part : data.at("parts")) design.parts.push_back(ReadPart(part));
    return design;
}

void VfxDesign::Build(Node& root) const {
    auto& player = root.Add<VfxPlayer>();
    player.StopDelay = stopDelay;
    // Heights are given as they are in the world.
    player.ApplyCustomOffset = false;
    for (const Part& part : parts) {
        // The holder is shaped by the caller, the lift flies, the item keeps its own size.
        Node& holder = root.AddChild("Part");
        // Three nodes, because shaping, flight and pop each set a node's scale outright and would
        // overwrite one another on a single one.
        Node& lift = holder.AddChild("Lift");
        Node& item = lift.AddChild(part.sprite + part.effect);
        holder.SetPosition({0, part.height, part.ahead});
        item.SetEulerAngles(part.flat ? OnGround : TowardsCamera);
        std::vector<Vfx*> added;
        // These checks don't exclude each other: a part that names several gets a component for
        // each, in this order.
        if (!part.effect.empty()) AddParticles(part, holder, item, added);
        if (!part.sprite.empty()) AddPicture(part, holder, item, added);
        if (!part.animation.empty()) {
            auto& vfx = holder.Add<AnimatorVfx>();
            vfx.Animator = &item.Add<engine::Animator>();
            vfx.Animator->SetControllerKey(part.animation);
            added.push_back(&vfx);
        }
        if (!part.timeline.empty()) {
            auto& vfx = holder.Add<TimelineVfx>();
            vfx.Director = &item.Add<engine::Timeline>();
            vfx.Director->SetScriptKey(part.timeline);
            added.push_back(&vfx);
        }
        if (part.arc > 0) {
            auto& flight = holder.Add<MovementVfx>();
            flight.Target = &lift;
            flight.FinalPos = {0, part.arc, 0};
            // Slows the climb towards the top and, played backwards, quickens the fall, as with
            // something thrown.
            flight.Ease = engine::Ease::OutQuad;
            flight.DoBackwards = true;
            flight.ScaleOnHeight = true;
            flight.OverrideDuration = MovementVfx::TransformParamsDuration::Duration;
            added.push_back(&flight);
        }
        if (part.shape != TransformType::None) {
            // All of them get the same element for the holder, because some, such as MovementVfx
            // and FlickerVfx, don't apply it; where several do, they set the same values.
            for (Vfx* vfx : added) vfx->TransformElements.push_back({&holder, part.shape, part.length});
        }
        for (Vfx* vfx : added) player.Feedbacks.emplace_back(vfx);
    }
}

}  // namespace battle
