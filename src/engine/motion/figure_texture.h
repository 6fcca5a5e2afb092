#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/core/task.h"
#include "engine/render/texture.h"

namespace engine {

// The picture of a figure's pieces. A hero's has eight megabytes, so it stays packed until somebody wants to show it.
// Copies share it.
class FigureTexture {
public:
    struct Size {
        int width = 0, height = 0, levels = 0;
    };

    FigureTexture(TextureRef ready = {}) : texture_(std::move(ready)) {}
    // From what tools/figures has packed; none when that is damaged.
    static std::optional<FigureTexture> FromPacked(Size size, std::string_view packed, std::string name);

    // Unpacks it if need be. For any thread.
    const TextureRef& Get() const;
    // Has a worker unpack it, and ends when Get() takes no time. For the main thread.
    Task<> Prepare() const;
    // Whether Get() takes no time.
    bool IsReady() const;

private:
    struct Pixels;

    TextureRef texture_;
    std::shared_ptr<Pixels> pixels_;
};

}  // namespace engine
