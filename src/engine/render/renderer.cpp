/*
 * Draws lists of triangles with OpenGL ES 3 into the window or into textures. Begin opens a pass
 * on a stack, Draw works in the topmost one, and End goes back to the one around it. After
 * HoldFrame, passes and lists can be recorded instead, while a fingerprint of their content grows;
 * DrawFrameIfChanged replays them only if it differs from that of the frame last shown. Textures
 * and lists reach the card when they are first needed, and carry the number of the context that
 * holds their handles.
 */
#include "engine/render/renderer.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <array>
#include <bit>
#include <cmath>
#include <cstddef>
#include <cstring>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>

#include "engine/render/camera.h"
#include "engine/render/window.h"

namespace engine {

namespace {

// The renderer made last. Each remembers the one before it in outer_, so they form a chain and
// have to be destroyed in reverse order.
Renderer* current = nullptr;
// Raised before use, so the first context is 1 and 0 can mean that a texture is on no card.
unsigned lastContext = 0;

// The night around the screen, in a window of another shape.
constexpr Color MarginColor{0.04f, 0.055f, 0.14f, 1};

// Bytes arrive as 0 to 1, so effect is multiplied by 255 to get its numbers back. In the fragment
// shader x chooses the picture (0), plain white (1) or the distance field (2 and more, with
// softness above 3), y is the share of grey, z takes alpha away and w places the edge. With z at
// 255 alpha ends as 0, and blending then adds the colour without darkening what lies behind. Flat
// values come from one corner of a triangle, so its corners should agree on them.
constexpr const char* VertexShader = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec4 color;
layout(location = 2) in vec2 uv;
layout(location = 3) in vec4 effect;
layout(location = 4) in vec4 cover;
layout(location = 5) in float along;
uniform mat3 axes;
uniform vec3 offset;
out vec4 vertexColor;
out highp vec2 vertexUv;
out float vertexAlong;
flat out vec4 vertexEffect;
flat out vec4 vertexCover;
void main() {
    vertexColor = vec4(color.rgb * color.a, color.a);
    vertexUv = uv;
    vertexAlong = along;
    vertexEffect = effect * 255.0;
    vertexCover = cover;
    gl_Position = vec4(axes * position + offset, 1.0);
}
)";

// Colours are premultiplied throughout.
constexpr const char* FragmentShader = R"(
precision mediump float;
uniform sampler2D picture;
uniform sampler2D field;
uniform vec4 bandColor;
uniform float leastOpaque;  // what a mask needs to show something
uniform vec4 band;  // where it is, its half width, whether it fades on both sides
in vec4 vertexColor;
in highp vec2 vertexUv;
in float vertexAlong;
flat in vec4 vertexEffect;
flat in vec4 vertexCover;
out vec4 result;
void main() {
    vec4 color;
    if (vertexEffect.x < 0.5) {
        color = texture(picture, vertexUv);
    } else if (vertexEffect.x < 1.5) {
        color = vec4(1.0);
#ifndef TEXTLESS
    } else {
        // The field rises by one over 20 texels; the edge is as wide as a pixel, or as soft as asked for.
        highp vec2 texel = vertexUv * vec2(textureSize(field, 0));
        highp float pixel = 0.5 * (length(dFdx(texel)) + length(dFdy(texel))) / 20.0;
        highp float softness = max(pixel, (vertexEffect.x - 3.0) / 252.0);
        // What lies further out than the field reaches has to fade to nothing.
        highp float edge = max(vertexEffect.w / 255.0, softness * 0.5);
        highp float inside = texture(field, vertexUv).r;
        float cover = clamp((inside - edge) / softness + 0.5, 0.0, 1.0);
        // Reaches a pixel below what is drawn over it, so that no gap shows.
        if (vertexEffect.x < 2.5) cover *= 1.0 - clamp((inside - 0.5) / pixel - 0.5, 0.0, 1.0);
        color = vec4(cover);
#endif
    }
#ifdef MASK
    result = color * vertexColor.a;
    if (result.a < leastOpaque) discard;
#else
    color *= vertexColor;
    color.rgb = mix(color.rgb, vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114))), vertexEffect.y / 255.0);
    color.rgb = mix(color.rgb, vertexCover.rgb * color.a, vertexCover.a);
#ifdef HIGHLIGHT
    float away = (vertexAlong - band.x) / band.y;
    float light = band.z > 0.5 ? max(0.0, 1.0 - abs(away)) : (away <= 0.0 ? max(0.0, 1.0 + away) : 0.0);
    color.rgb += bandColor.rgb * (0.7 * bandColor.a * light * color.a);
#endif
    color.a *= 1.0 - vertexEffect.z / 255.0;
    result = color;
#endif
}
)";

// The version has to be the very first line, so the variant's define is slipped in between it and
// the source. Errors are not asked for here: a shader that fails to compile makes the linking in
// Build fail.
unsigned Compile(GLenum kind, const char* variant, const char* source) {
    const std::array<const char*, 3> parts{"#version 300 es\n", variant, source};
    const unsigned shader = glCreateShader(kind);
    glShaderSource(shader, static_cast<GLsizei>(parts.size()), parts.data(), nullptr);
    glCompileShader(shader);
    return shader;
}

// The rotation makes the order count: the same parts mixed in another order give another
// fingerprint. An empty block still changes it.
void MixBytes(std::size_t& fingerprint, const void* bytes, std::size_t count) {
    const std::size_t hash = std::hash<std::string_view>()({static_cast<const char*>(bytes), count});
    fingerprint = (std::rotl(fingerprint, 5) ^ hash) * 0x9E3779B1u;
}

// For values without padding.
template <class... Values>
void MixValues(std::size_t& fingerprint, const Values&... values) {
    (MixBytes(fingerprint, &values, sizeof values), ...);
}

// Reads the elements as raw bytes, so T must have no padding, whose content could differ between
// equal values.
template <class T>
void MixAll(std::size_t& fingerprint, const std::vector<T>& values) {
    MixBytes(fingerprint, values.data(), values.size() * sizeof(T));
}

}  // namespace

// Maps the visible rectangle to the range -1 to 1 in both directions. With x = 100 and a width of
// 200 the scale is 0.01 and the shift -2, so 100 lands on -1 and 300 on 1. Width and height must
// not be 0.
Transform ViewOf(const Rect& visible) {
    Transform view;
    view.xAxis.x = 2 / visible.width;
    view.yAxis.y = 2 / visible.height;
    // Nothing is cut off for its depth.
    view.zAxis.z = 0;
    view.position = {-1 - visible.x * view.xAxis.x, -1 - visible.y * view.yAxis.y};
    return view;
}

// The window's context must be current already, since the constructor asks it for its samples and
// sets its state.
Renderer::Renderer(Window& window) : window_(window), context_(++lastContext), outer_(current) {
    int samples = 0;
    glGetIntegerv(GL_SAMPLES, &samples);
    smooth_ = samples > 1;
    isSoftware_ = IsSoftwareRenderer(DeviceName());
    glEnable(GL_BLEND);
    // Suits premultiplied colours: the source already contains its alpha and is added as it is.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    // Rows are packed without gaps. With the default of 4, a one-channel row of 5 pixels would be
    // taken for 8 bytes.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    current = this;
}

std::string Renderer::DeviceName() {
    const auto* const name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    // OpenGL gives null when the name can't be had, and a std::string must not be built from that.
    return name ? name : "";
}

Renderer::~Renderer() {
    // Programs that were never built have the handle 0, which glDeleteProgram ignores.
    for (const Program& program : {plain_, textless_, highlight_, mask_}) glDeleteProgram(program.handle);
    current = outer_;
}

// Throws when there is none; ask Exists first where that may happen.
Renderer& Renderer::Current() {
    if (!current) throw std::logic_error("There is no renderer.");
    return *current;
}

bool Renderer::Exists() {
    return current != nullptr;
}

int Renderer::Width() const {
    return window_.Width();
}

int Renderer::Height() const {
    return window_.Height();
}

Renderer::Program Renderer::Build(const char* variant) const {
    Program program;
    program.handle = glCreateProgram();
    for (const unsigned shader :
         {Compile(GL_VERTEX_SHADER, variant, VertexShader), Compile(GL_FRAGMENT_SHADER, variant, FragmentShader)}) {
        glAttachShader(program.handle, shader);
        // The shader is only marked here; it lives on until the program that holds it is deleted.
        glDeleteShader(shader);
    }
    glLinkProgram(program.handle);
    int linked = 0;
    glGetProgramiv(program.handle, GL_LINK_STATUS, &linked);
    if (!linked) {
        std::string log(1000, '\0');
        int length = 0;
        glGetProgramInfoLog(program.handle, static_cast<GLsizei>(log.size()), &length, log.data());
        throw std::runtime_error("The graphics driver refuses a shader: " +
                                 log.substr(0, static_cast<std::size_t>(length)));
    }
    // A variant that doesn't use a uniform gets -1 for it, and setting -1 is silently ignored. So
    // one Program layout serves all variants.
    const auto uniform = [&](const char* name) { return glGetUniformLocation(program.handle, name); };
    program.axes = uniform("axes");
    program.offset = uniform("offset");
    program.bandColor = uniform("bandColor");
    program.band = uniform("band");
    program.leastOpaque = uniform("leastOpaque");
    glUseProgram(program.handle);
    // Fixed for the life of the program: Draw binds pictures to unit 0 and fields to unit 1. The
    // program must be in use for this.
    glUniform1i(uniform("picture"), 0);
    glUniform1i(uniform("field"), 1);
    return program;
}

// The shape of the view follows the surface that is drawn to, so a camera with a target ignores
// the shape of the window.
void Renderer::Begin(const Camera& camera) {
    const float width = static_cast<float>(camera.target ? camera.target->Width() : Width());
    const float height = static_cast<float>(camera.target ? camera.target->Height() : Height());
    Begin(camera.View(width / height), camera.clearColor, camera.target);
}

void Renderer::Begin(const Transform& view, std::optional<Color> clear, const TextureRef& target) {
    passes_.push_back(target ? Pass{view, target, target->Width(), target->Height()}
                             : Pass{view, target, Width(), Height(), window_.Left(), window_.Bottom()});
    // No clearing is mixed in as a colour of -1, which keeps it apart from clearing with an
    // ordinary colour such as transparent black.
    if (compares_) {
        MixValues(fingerprint_, view, clear.value_or(Color{-1, -1, -1, -1}), target.get(), passes_.back().width,
                  passes_.back().height);
    }
    // A pass without clearing leaves no step of its own; its lists carry the view with them.
    if (Holds()) {
        if (clear) held_.push_back({view, clear, nullptr});
        return;
    }
    // Enter comes first, because clearing affects the framebuffer that is bound.
    Enter(passes_.back());
    if (clear) Clear(passes_.back(), *clear);
}

// glClear ignores the viewport but heeds the scissor. So the whole window gets the margin colour
// first, and the scissor then limits the second fill to the picture. This relies on Enter having
// switched the scissor off.
void Renderer::Clear(const Pass& pass, Color color) {
    const auto fill = [](Color with) {
        // The clear colour is premultiplied like everything else in the framebuffer.
        glClearColor(with.r * with.a, with.g * with.a, with.b * with.a, with.a);
        glClear(GL_COLOR_BUFFER_BIT);
    };
    if (!pass.target && window_.HasMargins()) {
        fill(MarginColor);
        glEnable(GL_SCISSOR_TEST);
        glScissor(pass.left, pass.bottom, pass.width, pass.height);
    }
    fill(color);
    glDisable(GL_SCISSOR_TEST);
}

// Needs an open pass. Entering the outer one again restores its framebuffer and viewport, which
// the inner pass replaced.
void Renderer::End() {
    passes_.pop_back();
    if (!passes_.empty()) Enter(passes_.back());
}

// Steps left from a frame that was not drawn are dropped. The fingerprint isn't reset here but
// where a frame ends, in DrawFrameIfChanged or PutFrameOff.
void Renderer::HoldFrame() {
    held_.clear();
    holding_ = compares_ = true;
}

bool Renderer::DrawFrameIfChanged() {
    holding_ = false;
    const std::size_t frame = std::exchange(fingerprint_, 0);
    // The steps stay in held_ until the next HoldFrame, so Capture can still draw the frame that
    // was skipped.
    if (shown_ == frame) return false;
    DrawHeld();
    shown_ = frame;
    return true;
}

// Ends a held frame without drawing it. If it matches the shown one there is nothing to catch up
// on; otherwise Invalidate is called. Either way the next fingerprint starts from 0.
void Renderer::PutFrameOff() {
    holding_ = false;
    if (shown_ != std::exchange(fingerprint_, 0)) Invalidate();
}

void Renderer::DrawHeld() {
    // Both are off during the replay, so that Begin and Draw really draw, and neither add to held_
    // while the loop walks it nor mix the frame in twice. The old values come back afterwards,
    // because Capture may call this in the middle of a held frame.
    const bool holding = std::exchange(holding_, false), compares = std::exchange(compares_, false);
    for (const Held& step : held_) {
        Begin(step.view, step.clear);
        if (step.list) Draw(*step.list);
        End();
    }
    held_.clear();
    holding_ = holding;
    compares_ = compares;
}

// Lists of the world are filled anew in every frame, so it is their content that tells whether anything has moved.
void Renderer::Note(const DrawList& list) {
    MixAll(fingerprint_, list.corners_);
    MixAll(fingerprint_, list.sorted_);
    MixAll(fingerprint_, list.clips_);
    MixAll(fingerprint_, list.highlights_);
    for (const auto& [state, firstIndex, indexCount] : list.batches_)
        MixValues(fingerprint_, state.picture, state.field, state.clip, state.mask, indexCount);
    for (const DrawList::Highlight& style : list.highlights_) {
        // With a cycle of 0.5 and a pause of 2, the times 1 and 2 both give 0.5, so a frame at
        // rest keeps its fingerprint during the pause. Between 0 and 0.5 the value moves and the
        // frame is drawn. The lower limits match those in Draw.
        const double cycle = std::max(style.cycle, 0.01f);
        // Between two rounds there is no band to be seen.
        MixValues(fingerprint_, std::min(std::fmod(time_, cycle + std::max(style.pause, 0.0f)), cycle));
    }
    for (const TextureRef& texture : list.textures_) {
        MixValues(fingerprint_, texture.get(), texture->wrap_);
        // Addresses don't show that pixels have changed. A texture that is not on this card yet,
        // or has a changed area that isn't empty, therefore calls Invalidate. The area is empty
        // when its left edge, at 0, equals its right edge, at 2.
        const bool newPixels = texture->context_ != context_ || texture->changed_[0] != texture->changed_[2];
        if (newPixels) Invalidate();
    }
}

void Renderer::Enter(const Pass& pass) {
    // Uploading comes before binding: for a new target it creates the framebuffer that the next
    // line binds.
    if (pass.target) Upload(*pass.target);
    glBindFramebuffer(GL_FRAMEBUFFER, pass.target ? pass.target->framebuffer_ : 0);
    glViewport(pass.left, pass.bottom, pass.width, pass.height);
    // Nothing of the clips and masks of another pass may cut into this one.
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_STENCIL_TEST);
}

// The variant is recognised by the address of the program, so pass the member itself, never a
// copy. A pass must be open, since its view is set here.
void Renderer::Use(Program& program) {
    // Compiling takes a while, and most screens need one or two of the four.
    if (!program.handle)
        program = Build(&program == &highlight_  ? "#define HIGHLIGHT\n"
                        : &program == &mask_     ? "#define MASK\n"
                        : &program == &textless_ ? "#define TEXTLESS\n"
                                                 : "");
    // Set at each use, because a program keeps its uniforms and may last have served a pass with
    // another view.
    const Transform& view = passes_.back().view;
    // Three numbers for each axis, one column of the matrix after the other, as OpenGL expects
    // without transposing.
    const std::array<float, 9> axes{view.xAxis.x, view.xAxis.y, view.xAxis.z, view.yAxis.x, view.yAxis.y,
                                    view.yAxis.z, view.zAxis.x, view.zAxis.y, view.zAxis.z};
    glUseProgram(program.handle);
    glUniformMatrix3fv(program.axes, 1, GL_FALSE, axes.data());
    glUniform3f(program.offset, view.position.x, view.position.y, view.position.z);
}

void Renderer::Draw(DrawList& list) {
    if (passes_.empty()) throw std::logic_error("Drawing begins with Renderer::Begin.");
    // Comes before batches_ and the other contents are read.
    list.Finish();
    if (list.batches_.empty()) return;
    if (compares_) Note(list);
    if (Holds()) {
        // Only the address is kept, so the list must live and stay unchanged until the held frame
        // has been drawn or dropped.
        held_.push_back({passes_.back().view, std::nullopt, &list});
        return;
    }
    Upload(list);
    // Needed although Upload binds it too: for a list that is already uploaded, Upload returns
    // before doing so.
    glBindVertexArray(list.vertexArray_);

    // Matches what Enter and the end of this method leave behind, so the first batch sets only
    // what it needs.
    DrawList::State now;  // no clip, no mask
    const Program* used = nullptr;
    for (const DrawList::Batch& batch : list.batches_) {
        const DrawList::State& state = batch.state;
        // ApplyMask switches the scissor off and draws with another program. Forgetting both makes
        // the lines below set them again, even for a batch with the same clip as the one before.
        if (state.mask != now.mask) {
            ApplyMask(list, state.mask);
            used = nullptr;
            now.clip = -1;
        }
        if (state.clip != now.clip) ApplyClip(list, state.clip);
        if (state.highlight >= 0) {
            const auto& style = list.highlights_[static_cast<std::size_t>(state.highlight)];
            // The lower limits prevent a division by zero, here and in the shader.
            const float cycle = std::max(style.cycle, 0.01f);
            const float width = std::max(style.width, 0.001f);
            // The remainder is taken in double, so the band still moves smoothly when time_ has
            // grown large. With a cycle of 0.5 and a width of 0.1 the band is at -0.1 for moment
            // 0, at 0.5 for 0.25 and at 1.1 for 0.5; during the pause it runs on, out of sight.
            const double moment = std::fmod(time_, static_cast<double>(cycle + std::max(style.pause, 0.0f)));
            // From just before the beginning to just behind the end.
            const float at = static_cast<float>(moment) / cycle * (1 + 2 * width) - width;
            // Used anew for each batch, as the next one may have another colour and place for its
            // band.
            Use(highlight_);
            glUniform4f(highlight_.bandColor, style.color.r, style.color.g, style.color.b, style.color.a);
            glUniform4f(highlight_.band, at, width, style.bothSides, 0);
            used = &highlight_;
        } else {
            // A graphics card skips what a pixel doesn't need; a processor works it out all the same.
            Program& program = state.field || !isSoftware_ ? plain_ : textless_;
            // The view can't change within one call, so a program still in use needs no new
            // uniforms.
            if (used != &program) Use(program);
            used = &program;
        }
        if (state.picture) Bind(0, *state.picture);
        if (state.field) Bind(1, *state.field);
        DrawIndices(batch);
        now = state;
    }
    // Back to the state that the next call takes for granted at its start.
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_STENCIL_TEST);
    // The index buffer belongs to the bound vertex array, so none is left open for a later binding
    // to change.
    glBindVertexArray(0);
}

void Renderer::DrawIndices(const DrawList::Batch& batch) {
    // Counted in bytes from the start of the bound index buffer: index 6 begins at byte 24.
    const auto offset = static_cast<std::size_t>(batch.firstIndex) * sizeof(std::uint32_t);
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(batch.indexCount), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(offset));
    ++counters_.drawCalls;
}

// The clip is a rectangle in the coordinates of the list, while the scissor wants whole pixels of
// the framebuffer. So two opposite corners go through the view of the pass. A negative number
// means no clip.
void Renderer::ApplyClip(const DrawList& list, std::int32_t clip) {
    if (clip < 0) {
        glDisable(GL_SCISSOR_TEST);
        return;
    }
    const Rect& rect = list.clips_[static_cast<std::size_t>(clip)];
    const Pass& pass = passes_.back();
    const auto pixel = [&pass](Vec2 point) {
        const Vec3 at = pass.view.Point(Vec3(point));
        const auto place = [](float along, int length) {
            // From -1 to 1 into pixels: -0.5 with a length of 800 gives 200. Clamping keeps the
            // clip inside the pass, and a rectangle wholly beside it shrinks to no width, so
            // nothing is drawn.
            const float pixels = (along + 1) / 2 * static_cast<float>(length);
            return static_cast<int>(std::lround(std::clamp(pixels, 0.0f, static_cast<float>(length))));
        };
        return std::array<int, 2>{pass.left + place(at.x, pass.width), pass.bottom + place(at.y, pass.height)};
    };
    const auto a = pixel(rect.Min()), b = pixel(rect.Max());
    glEnable(GL_SCISSOR_TEST);
    // A view may turn an axis round and swap the corners; OpenGL refuses a negative width or
    // height.
    glScissor(std::min(a[0], b[0]), std::min(a[1], b[1]), std::abs(b[0] - a[0]), std::abs(b[1] - a[1]));
}

void Renderer::ApplyMask(const DrawList& list, std::int32_t mask) {
    // The scissor would limit both the clearing of the stencil and the shape of the mask, so it
    // goes first. Draw sets the clip again afterwards.
    glDisable(GL_SCISSOR_TEST);
    if (mask < 0) {
        glDisable(GL_STENCIL_TEST);
        return;
    }
    glEnable(GL_STENCIL_TEST);
    glClear(GL_STENCIL_BUFFER_BIT);
    // The shape leaves no colour, only its mark in the stencil.
    glBlendFunc(GL_ZERO, GL_ONE);
    Use(mask_);
    // With several samples a pixel may be covered in part.
    const bool smooth = smooth_ && !passes_.back().target;
    // With several samples, alpha decides how many of them are marked, so nearly everything passes
    // and the edge is smooth. Otherwise a pixel is in or out, and half opaque is the border.
    // Targets have a single sample.
    glUniform1f(mask_.leastOpaque, smooth ? 0.01f : 0.5f);
    if (smooth) glEnable(GL_SAMPLE_ALPHA_TO_COVERAGE);
    const int depth = DrawMask(list, mask);
    glDisable(GL_SAMPLE_ALPHA_TO_COVERAGE);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    // From here on a pixel is drawn only where all masks left their mark, and drawing leaves the
    // marks alone.
    glStencilFunc(GL_EQUAL, depth, 0xff);
    glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
}

// Counts in the stencil how many of a mask and those around it cover a pixel; only where all do is anything drawn.
int Renderer::DrawMask(const DrawList& list, std::int32_t mask) {
    if (mask < 0) return 0;
    const DrawList::Mask& shape = list.masks_[static_cast<std::size_t>(mask)];
    // The outermost mask is drawn first. For one mask inside another, the outer raises 0 to 1, the
    // inner raises 1 to 2 only where it finds 1, and the result 2 is what the content has to meet.
    const int depth = DrawMask(list, shape.parent);
    // Set after the recursion, which leaves the test of the parent behind. A pixel that was raised
    // no longer equals depth, so overlapping triangles of one shape count once.
    glStencilFunc(GL_EQUAL, depth, 0xff);
    glStencilOp(GL_KEEP, GL_KEEP, GL_INCR);
    if (shape.placed.state.picture) Bind(0, *shape.placed.state.picture);
    DrawIndices(shape.placed);
    return depth + 1;
}

// The unit is made active first, because Upload binds the texture to whichever unit is active.
void Renderer::Bind(int unit, Texture& texture) {
    glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));
    // Has to run before Upload, which sets context_. Textures without levels_ are not entered
    // here, so they don't count towards the budget and are not thrown out by it.
    if (texture.context_ != context_ && !texture.levels_.empty()) MakeRoomFor(texture);
    Upload(texture);
    glBindTexture(GL_TEXTURE_2D, texture.handle_);
    if (const auto found = residents_.find(&texture); found != residents_.end()) found->second.drawnAt = time_;
}

// Atlases stay open, so in time the pictures of every screen would pile up on the card. Beyond a budget those leave it
// that were drawn longest ago; they come back when they are drawn again. What is in use stays, whatever it takes.
void Renderer::MakeRoomFor(Texture& texture) {
    // 192 MiB: room for twelve pictures of 2048 by 2048 at four bytes a pixel, without their
    // smaller levels.
    constexpr std::size_t Budget = 192 << 20;
    constexpr double InUseSeconds = 5;
    // Packed textures count in full: many drivers unpack them.
    std::size_t bytes = 0;
    for (int level = 0; level < std::ssize(texture.levels_); ++level)
        bytes += Texture::LevelSize(texture.width_, texture.height_, level, TextureFormat::Rgba);
    // Entered before the sum, so that the new texture counts as well. Its age is 0, which keeps
    // the loop below from removing it.
    residents_[&texture] = {bytes, time_};

    std::size_t total = 0;
    for (const auto& [other, resident] : residents_) total += resident.bytes;
    while (total > Budget) {
        const auto oldest =
            std::ranges::min_element(residents_, {}, [](const auto& entry) { return entry.second.drawnAt; });
        // If even the oldest was drawn less than five seconds ago, so were all others, and the
        // budget is exceeded for now.
        if (time_ - oldest->second.drawnAt < InUseSeconds) return;
        // Everything needed from the entry is taken before Forget, which erases it and leaves the
        // iterator invalid.
        total -= oldest->second.bytes;
        Texture& leaving = *oldest->first;
        Forget(leaving);
        // Its handle now belongs to another context, where the same number may stand for a
        // different texture here.
        if (leaving.context_ != context_) continue;
        glDeleteTextures(1, &leaving.handle_);
        // Without a context the next Bind takes it for new and uploads it again from levels_.
        leaving.handle_ = leaving.context_ = 0;
    }
}

// The entries are bare addresses and may exist in several renderers, so the whole chain is
// searched.
void Renderer::Forget(Texture& texture) {
    for (Renderer* renderer = current; renderer; renderer = renderer->outer_) renderer->residents_.erase(&texture);
}

// Brings the card up to date in up to three steps: create the texture with its levels, set how it
// wraps, and copy the changed area. With none of them due it returns without binding anything.
void Renderer::Upload(Texture& texture) {
    const GLenum format = texture.channels_ == 4 ? GL_RGBA : GL_RED;
    const GLenum stored = texture.channels_ == 4 ? GL_RGBA8 : GL_R8;
    const bool fresh = texture.context_ != context_;
    // A reference, so filling changed_ further down is seen by the check for changed pixels.
    const auto& changed = texture.changed_;
    if (!fresh && changed[0] == changed[2] && texture.wrap_ == texture.appliedWrap_) return;

    if (fresh) {
        texture.context_ = context_;
        glGenTextures(1, &texture.handle_);
    }
    glBindTexture(GL_TEXTURE_2D, texture.handle_);
    if (fresh || texture.wrap_ != texture.appliedWrap_) {
        const GLint wrap = texture.wrap_ == TextureWrap::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
        texture.appliedWrap_ = texture.wrap_;
    }
    if (fresh) {
        ++counters_.texturesUploaded;
        const bool levels = texture.mipmaps_ || texture.levels_.size() > 1;
        // A filter that reads smaller levels needs them to exist; a texture with a single level
        // would be incomplete and show black.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, levels ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
        // OpenGL expects levels down to a single pixel unless told where they end: with three
        // levels the last is 2, with none the limit is 0.
        if (!texture.mipmaps_)
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL,
                            std::max(0, static_cast<GLint>(texture.levels_.size()) - 1));
        if (texture.levels_.empty())
            glTexImage2D(GL_TEXTURE_2D, 0, static_cast<GLint>(stored), texture.width_, texture.height_, 0, format,
                         GL_UNSIGNED_BYTE, nullptr);
        for (std::size_t i = 0; i < texture.levels_.size(); ++i) {
            const auto level = static_cast<GLint>(i);
            // Each level halves the sides: 256 becomes 64 at level 2.
            const GLsizei width = texture.width_ >> level, height = texture.height_ >> level;
            if (texture.format_ == TextureFormat::Blocks) {
                const auto size = Texture::LevelSize(texture.width_, texture.height_, level, texture.format_);
                glCompressedTexImage2D(GL_TEXTURE_2D, level, GL_COMPRESSED_RGBA8_ETC2_EAC, width, height, 0,
                                       static_cast<GLsizei>(size), texture.levels_[i]);
            } else {
                glTexImage2D(GL_TEXTURE_2D, level, static_cast<GLint>(stored), width, height, 0, format,
                             GL_UNSIGNED_BYTE, texture.levels_[i]);
            }
        }
        if (texture.mipmaps_) glGenerateMipmap(GL_TEXTURE_2D);
        // The new storage holds nothing of pixels_ yet, so all of the used area counts as changed
        // and is copied below.
        texture.changed_ = texture.used_;
    }
    if (changed[0] != changed[2]) {
        // The area is cut out of rows as long as the whole texture. In one 1024 wide, an area
        // starting at (10, 2) begins at pixel 2 * 1024 + 10 = 2058. The length goes back to 0
        // afterwards, since other uploads have no such gaps.
        glPixelStorei(GL_UNPACK_ROW_LENGTH, texture.width_);
        const std::size_t first = static_cast<std::size_t>(changed[1]) * static_cast<std::size_t>(texture.width_) +
                                  static_cast<std::size_t>(changed[0]);
        glTexSubImage2D(GL_TEXTURE_2D, 0, changed[0], changed[1], changed[2] - changed[0], changed[3] - changed[1],
                        format, GL_UNSIGNED_BYTE,
                        &texture.pixels_[first * static_cast<std::size_t>(texture.channels_)]);
        glPixelStorei(GL_UNPACK_ROW_LENGTH, 0);
    }
    texture.changed_ = {};

    // A target gets a stencil too, so masks work inside it. The new framebuffer stays bound, which
    // is why Enter and Capture bind theirs after uploading.
    if (fresh && texture.isTarget_) {
        glGenRenderbuffers(1, &texture.stencil_);
        glBindRenderbuffer(GL_RENDERBUFFER, texture.stencil_);
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, texture.width_, texture.height_);
        glGenFramebuffers(1, &texture.framebuffer_);
        glBindFramebuffer(GL_FRAMEBUFFER, texture.framebuffer_);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture.handle_, 0);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, texture.stencil_);
        // New storage has undefined content; a target starts out transparent.
        glClearColor(0, 0, 0, 0);
        glClear(GL_COLOR_BUFFER_BIT);
    }
}

void Renderer::Upload(DrawList& list) {
    using Corner = DrawList::Corner;
    // Vertex arrays and buffers belong to one context. In a new one they are made again, and the
    // content has to follow.
    if (list.context_ != context_) {
        list.context_ = context_;
        list.uploaded_ = false;
        glGenVertexArrays(1, &list.vertexArray_);
        glGenBuffers(1, &list.vertexBuffer_);
        glGenBuffers(1, &list.indexBuffer_);
        glBindVertexArray(list.vertexArray_);
        glBindBuffer(GL_ARRAY_BUFFER, list.vertexBuffer_);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, list.indexBuffer_);
        struct Attribute {
            int count;
            GLenum type;
            std::size_t offset;
        };
        // The order is that of the locations in the vertex shader. Bytes are normalised, so 255
        // arrives as 1; for floats that setting has no effect.
        const std::array<Attribute, 6> attributes{{{3, GL_FLOAT, offsetof(Corner, x)},
                                                   {4, GL_UNSIGNED_BYTE, offsetof(Corner, color)},
                                                   {2, GL_FLOAT, offsetof(Corner, u)},
                                                   {4, GL_UNSIGNED_BYTE, offsetof(Corner, effect)},
                                                   {4, GL_UNSIGNED_BYTE, offsetof(Corner, cover)},
                                                   {1, GL_FLOAT, offsetof(Corner, along)}}};
        for (unsigned i = 0; i < attributes.size(); ++i) {
            glEnableVertexAttribArray(i);
            glVertexAttribPointer(i, attributes[i].count, attributes[i].type, GL_TRUE, sizeof(Corner),
                                  reinterpret_cast<const void*>(attributes[i].offset));
        }
    }
    if (list.uploaded_) return;
    list.uploaded_ = true;
    ++counters_.listsUploaded;
    glBindVertexArray(list.vertexArray_);
    // The vertex array brings its index buffer with it, but not this binding, which must be set
    // before the data goes in.
    glBindBuffer(GL_ARRAY_BUFFER, list.vertexBuffer_);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(list.corners_.size() * sizeof(Corner)), list.corners_.data(),
                 GL_DYNAMIC_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(list.sorted_.size() * sizeof(std::uint32_t)),
                 list.sorted_.data(), GL_DYNAMIC_DRAW);
}

// For the window, the held frame is drawn first and thereby used up; with nothing held, the pixels
// are read as they are. The colours stay premultiplied.
Image Renderer::Capture(const TextureRef& target) {
    if (target)
        Upload(*target);
    else
        DrawHeld();
    Image image(target ? target->Width() : Width(), target ? target->Height() : Height());
    glBindFramebuffer(GL_FRAMEBUFFER, target ? target->framebuffer_ : 0);
    std::vector<std::uint8_t> pixels(image.pixels.size());
    // Leaves out the margins around the picture in the window.
    glReadPixels(target ? 0 : window_.Left(), target ? 0 : window_.Bottom(), image.width, image.height, GL_RGBA,
                 GL_UNSIGNED_BYTE, pixels.data());
    const std::size_t row = static_cast<std::size_t>(image.width) * 4;
    // OpenGL gives the bottom row first and Image wants the top one: with a height of 3, row 0
    // comes from row 2.
    for (int y = 0; y < image.height; ++y)
        std::memcpy(image.At(0, y), pixels.data() + row * static_cast<std::size_t>(image.height - 1 - y), row);
    // A window has no transparency.
    if (!target)
        for (std::size_t i = 3; i < image.pixels.size(); i += 4) image.pixels[i] = 255;
    // Reading has changed the framebuffer, so a pass that is still open gets its own back.
    if (!passes_.empty()) Enter(passes_.back());
    return image;
}

}  // namespace engine
