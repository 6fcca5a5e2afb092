#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/render/image.h"

namespace engine {

class Texture;
using TextureRef = std::shared_ptr<Texture>;

enum class TextureWrap : std::uint8_t { Clamp, Repeat };

// How pixels lie in memory: four bytes each, or 16 bytes for a block of 4 x 4 that the graphics chip reads as it is
// (ETC2 with alpha).
enum class TextureFormat : std::uint8_t { Rgba, Blocks };

// A picture that meshes are drawn with. It reaches the graphics card when it is first drawn, so textures can be made
// on any thread and without a window; drawing and dropping them is for the main thread.
class Texture {
public:
    // Pictures that are drawn at less than half their size want mipmaps, or they flicker.
    static TextureRef FromImage(const Image& image, std::string name = {}, bool mipmaps = false);
    // Pixels that lie ready in memory: for each level, beginning with the full size, RGBA rows from the bottom up. The
    // owner keeps them alive.
    static TextureRef FromLevels(int width, int height, std::vector<const std::uint8_t*> levels,
                                 std::shared_ptr<const void> owner, std::string name,
                                 TextureFormat format = TextureFormat::Rgba);
    // The bytes of a level.
    static std::size_t LevelSize(int width, int height, int level, TextureFormat format);
    // A texture to draw into; see Renderer::Begin.
    static TextureRef Target(int width, int height, std::string name = {});
    // A texture whose pixels arrive bit by bit through Update.
    static TextureRef Dynamic(int width, int height, int channels, std::string name = {});
    // The magenta check that stands in for a picture that is missing or broken.
    static const TextureRef& Missing();

    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    int Width() const { return width_; }
    int Height() const { return height_; }
    const std::string& Name() const { return name_; }
    // The picture as it was given, RGBA rows from the bottom up; null for textures that are packed, drawn into or
    // updated.
    const std::uint8_t* Pixels() const {
        return levels_.empty() || channels_ != 4 || format_ != TextureFormat::Rgba ? nullptr : levels_[0];
    }

    void SetWrap(TextureWrap wrap) { wrap_ = wrap; }

    // Replaces a part of a dynamic texture. The corner counts from the bottom left.
    void Update(int x, int y, const Image& part);

private:
    friend class Renderer;
    Texture(int width, int height, int channels, std::string name);

    int width_, height_, channels_;
    std::string name_;
    bool isTarget_ = false;
    bool mipmaps_ = false;
    TextureWrap wrap_ = TextureWrap::Clamp;
    TextureFormat format_ = TextureFormat::Rgba;

    std::vector<const std::uint8_t*> levels_;
    std::shared_ptr<const void> owner_;
    // Of a dynamic texture. Areas are left, bottom, right, top.
    std::vector<std::uint8_t> pixels_;
    std::array<int, 4> used_{}, changed_{};

    unsigned context_ = 0;  // the renderer that the following belong to
    unsigned handle_ = 0;
    unsigned framebuffer_ = 0;
    unsigned stencil_ = 0;
    TextureWrap appliedWrap_ = TextureWrap::Clamp;
};

}  // namespace engine
