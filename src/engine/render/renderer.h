#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/render/draw_list.h"
#include "engine/render/image.h"
#include "engine/render/texture.h"

namespace engine {

struct Camera;
class Window;

// The view that shows this rectangle of a list's space.
Transform ViewOf(const Rect& visible);

// Draws lists into the window or into textures. One exists at a time, on the main thread: Current().
//
//     renderer.Begin(ViewOf({0, 0, 1080, 1920}), Color{0, 0, 0, 1});
//     renderer.Draw(background);
//     renderer.Draw(canvas);
//     renderer.End();
class Renderer {
public:
    explicit Renderer(Window& window);
    ~Renderer();
    Renderer(const Renderer&) = delete;
    Renderer& operator=(const Renderer&) = delete;

    static Renderer& Current();
    static bool Exists();

    // Begins a pass into the window or a target texture. Without a clear colour what is there stays. Passes may be
    // nested: after the inner one's end the outer goes on.
    void Begin(const Transform& view, std::optional<Color> clear = {}, const TextureRef& target = {});
    void Begin(const Camera& camera);
    void Draw(DrawList& list);
    void End();

    // Spares the work for a picture that the window shows already. Between the two calls, what goes into the window is
    // held back; it is drawn at the end, and only if it differs from the frame before. Returns whether it was.
    // The lists have to live until the frame is dropped: Capture draws a frame that was left out.
    void HoldFrame();
    bool DrawFrameIfChanged();
    // Instead of the second: there is no hurry. If the frame differs, the next is drawn in any case.
    void PutFrameOff();
    void DropFrame() { held_.clear(); }
    // The window has lost what it showed: the next frame is drawn in any case.
    void Invalidate() { shown_.reset(); }

    // What has been drawn so far, into the window or a target texture.
    Image Capture(const TextureRef& target = {});

    // Materials that move go by this, and so does the age of textures; in seconds.
    void SetTime(double seconds) { time_ = seconds; }

    // The graphics chip's name, as its driver has it.
    static std::string DeviceName();
    // The size in pixels of the window's screen.
    int Width() const;
    int Height() const;

    // Since the last reset; to find out why a screen is slow.
    struct Counters {
        int drawCalls = 0;
        int listsUploaded = 0;
        int texturesUploaded = 0;
    };
    const Counters& GetCounters() const { return counters_; }
    void ResetCounters() { counters_ = {}; }

    // Tells the graphics objects of this renderer from those of earlier ones.
    unsigned Context() const { return context_; }

private:
    friend class Texture;

    // A texture on the graphics card that could be sent there again.
    struct Resident {
        std::size_t bytes;
        double drawnAt;
    };
    struct Pass {
        Transform view;
        TextureRef target;
        int width, height;
        int left = 0, bottom = 0;  // of the screen in the window
    };
    struct Program {
        unsigned handle = 0;
        int axes = -1, offset = -1, bandColor = -1, band = -1, leastOpaque = -1;
    };

    // A step of a frame that is held back: the window is cleared, or a list is drawn into it.
    struct Held {
        Transform view;
        std::optional<Color> clear;
        DrawList* list;
    };

    bool Holds() const { return holding_ && !passes_.back().target; }
    void DrawHeld();
    void Note(const DrawList& list);
    Program Build(const char* variant) const;
    void Enter(const Pass& pass);
    void Clear(const Pass& pass, Color color);
    void Use(Program& program);
    void Bind(int unit, Texture& texture);
    void Upload(Texture& texture);
    void MakeRoomFor(Texture& texture);
    static void Forget(Texture& texture);
    void Upload(DrawList& list);
    void ApplyClip(const DrawList& list, std::int32_t clip);
    void ApplyMask(const DrawList& list, std::int32_t mask);
    int DrawMask(const DrawList& list, std::int32_t mask);
    void DrawIndices(const DrawList::Batch& batch);

    Window& window_;
    unsigned context_;
    bool smooth_ = false;  // the window has several samples for each pixel
    bool isSoftware_ = false;
    Program plain_, textless_, highlight_, mask_;
    std::vector<Pass> passes_;
    std::vector<Held> held_;
    std::unordered_map<Texture*, Resident> residents_;
    bool holding_ = false;
    bool compares_ = false;             // frames are held, so what is drawn is noted
    std::size_t fingerprint_ = 0;       // of all that was drawn or held since the last frame
    std::optional<std::size_t> shown_;  // that of the frame in the window
    double time_ = 0;
    Counters counters_;
    Renderer* outer_;
};

}  // namespace engine
