#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/geometry.h"
#include "engine/scene/scene.h"
#include "engine/ui/canvas.h"
#include "engine/ui/keyboard.h"
#include "engine/ui/layout_queue.h"
#include "engine/ui/pointer.h"

namespace engine {

// The screen as the device describes it, in pixels from the bottom left corner.
struct Screen {
    Vec2 size{1080, 1920};
    Rect safeArea{0, 0, 1080, 1920};  // free of notches, cameras and rounded corners
    float keyboardHeight = 0;         // covered by the on-screen keyboard and its field

    bool operator==(const Screen&) const = default;
};

// The interface of the game: everything below its root canvas, laid out, drawn and touched once a frame.
//
// Its space has (0, 0) in the middle of the screen, and the unit in which views are designed: a screen is at least as
// wide and as high as the theme's canvas, and larger along the side where it is longer.
class Ui {
public:
    explicit Ui(Scene& scene);
    ~Ui();
    Ui(const Ui&) = delete;
    Ui& operator=(const Ui&) = delete;

    static Ui& Current();
    static bool Exists();

    // The canvas that views stand on.
    Node& Root() const { return *root_; }
    Scene& Home() const { return scene_; }

    const Screen& GetScreen() const { return screen_; }
    void SetScreen(const Screen& screen);
    // The size, the safe area or the keyboard has changed.
    Event<>& ScreenChanged() { return screenChanged_; }

    Vec2 CanvasSize() const { return canvasSize_; }
    float PixelsPerUnit() const { return pixelsPerUnit_; }
    Vec2 ToScreen(Vec2 point) const { return point * pixelsPerUnit_ + screen_.size / 2; }
    Vec2 FromScreen(Vec2 pixel) const { return (pixel - screen_.size / 2) / pixelsPerUnit_; }

    // The topmost element that takes touches at a point; null if there is none.
    Node* Hit(Vec2 point);
    // All of them, from the top down.
    std::vector<Node*> HitAll(Vec2 point);

    // Every graphic that is drawn, from the bottom up.
    struct Shown {
        Graphic* graphic;
        Rect clip;  // what the screen and the masks around it leave
        float opacity;
        bool touchable;
    };
    std::vector<Shown> AllShown();

    // The element that gets what is typed.
    Node* Selected() const { return selected_.Get(); }
    void Select(Node* node);

    Pointers& Input() { return pointers_; }
    Keyboard& Keys() { return keyboard_; }
    LayoutQueue& Layout() { return layout_; }

    // Shows the current state; the pass has to be open when there is a renderer. Called once a frame, after the layout.
    void Draw();
    // How often any canvas had to be put together anew: a screen at rest leaves this alone.
    std::uint64_t RebuildCount() const { return rebuilds_; }

private:
    friend class Canvas;
    struct Unit {
        Canvas* canvas;
        int order;
    };
    struct Surroundings {
        Canvas* canvas;
        float opacity;
        bool touchable;
        std::int16_t clip;
    };

    void Add(Canvas& canvas);
    void Remove(Canvas& canvas);
    // Lets a canvas that nothing surrounds cover the screen.
    void Fit(Canvas& canvas) const;
    // Goes through all that is to be seen, in the order of drawing.
    void Collect();
    void Visit(const Node& node, Surroundings around);
    template <class F>
    void VisitHits(Vec2 point, F visit);

    Scene& scene_;
    Screen screen_;
    Vec2 canvasSize_;
    float pixelsPerUnit_ = 1;
    Event<> screenChanged_;
    std::vector<Canvas*> canvases_;
    std::vector<Unit> units_;
    std::uint64_t rebuilds_ = 0;
    LayoutQueue layout_;
    Pointers pointers_;
    Keyboard keyboard_;
    Ref<Node> selected_;
    Ref<Node> root_;
    std::vector<Subscription> phases_;
    Ui* outer_;
};

}  // namespace engine
