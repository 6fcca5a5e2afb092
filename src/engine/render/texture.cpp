/*
 * Makes textures from images, ready-made levels or nothing, and keeps their pixels in memory; the
 * only graphics calls here are the deletions in the destructor. Rows are stored bottom first, as
 * OpenGL counts them, so pixels from an Image are flipped on the way in. A dynamic texture gathers
 * its updates as one changed rectangle beside its own copy of the pixels.
 */
#include "engine/render/texture.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cstring>
#include <utility>

#include "engine/render/renderer.h"

namespace engine {

namespace {

// Row 0 of the result is the image's last row. Rows are packed without gaps.
std::shared_ptr<std::vector<std::uint8_t>> BottomRowFirst(const Image& image) {
    const std::size_t row = static_cast<std::size_t>(image.width) * static_cast<std::size_t>(image.channels);
    auto pixels = std::make_shared<std::vector<std::uint8_t>>(image.pixels.size());
    for (int y = 0; y < image.height; ++y)
        std::memcpy(pixels->data() + row * static_cast<std::size_t>(y), image.At(0, image.height - 1 - y), row);
    return pixels;
}

}  // namespace

Texture::Texture(int width, int height, int channels, std::string name)
    : width_(width), height_(height), channels_(channels), name_(std::move(name)) {}

Texture::~Texture() {
    // Comes before the checks below, so it happens even when the renderer that made the handle is
    // gone.
    if (handle_) Renderer::Forget(*this);
    // Handles are plain numbers that a later context may give out again, so they are deleted only
    // in the context they came from.
    if (!handle_ || !Renderer::Exists() || Renderer::Current().Context() != context_) return;
    glDeleteTextures(1, &handle_);
    if (framebuffer_) glDeleteFramebuffers(1, &framebuffer_);
    if (stencil_) glDeleteRenderbuffers(1, &stencil_);
}

TextureRef Texture::FromImage(const Image& image, std::string name, bool mipmaps) {
    const auto pixels = BottomRowFirst(image);
    TextureRef texture(new Texture(image.width, image.height, image.channels, std::move(name)));
    // The level points into the flipped copy, which `owner_` keeps alive; the image itself may go
    // after this call.
    texture->levels_ = {pixels->data()};
    texture->owner_ = pixels;
    texture->mipmaps_ = mipmaps;
    return texture;
}

// Takes the levels as they are, without copying or flipping. The pointers have to stay valid as
// long as the texture, which is what `owner` is for.
TextureRef Texture::FromLevels(int width, int height, std::vector<const std::uint8_t*> levels,
                               std::shared_ptr<const void> owner, std::string name, TextureFormat format) {
    TextureRef texture(new Texture(width, height, 4, std::move(name)));
    texture->levels_ = std::move(levels);
    texture->owner_ = std::move(owner);
    texture->format_ = format;
    return texture;
}

// Blocks cover 4 by 4 pixels in 16 bytes, and begun ones count in full. Level 1 of a 10 by 6
// texture is 5 by 3: 2 * 1 * 16 = 32 bytes as blocks, 5 * 3 * 4 = 60 otherwise.
std::size_t Texture::LevelSize(int width, int height, int level, TextureFormat format) {
    const auto across = static_cast<std::size_t>(width >> level), up = static_cast<std::size_t>(height >> level);
    return format == TextureFormat::Blocks ? (across + 3) / 4 * ((up + 3) / 4) * 16 : across * up * 4;
}

TextureRef Texture::Target(int width, int height, std::string name) {
    TextureRef texture(new Texture(width, height, 4, std::move(name)));
    texture->isTarget_ = true;
    return texture;
}

TextureRef Texture::Dynamic(int width, int height, int channels, std::string name) {
    TextureRef texture(new Texture(width, height, channels, std::move(name)));
    texture->pixels_.resize(static_cast<std::size_t>(width) * static_cast<std::size_t>(height) *
                            static_cast<std::size_t>(channels));
    return texture;
}

const TextureRef& Texture::Missing() {
    // Built at the first call and shared from then on.
    static const TextureRef texture = [] {
        Image image(8, 8);
        for (int y = 0; y < 8; ++y)
            for (int x = 0; x < 8; ++x) {
                const bool dark = (x / 4 + y / 4) % 2 != 0;
                const std::uint8_t pixel[] = {std::uint8_t(dark ? 40 : 255), 0, std::uint8_t(dark ? 40 : 255), 255};
                std::memcpy(image.At(x, y), pixel, 4);
            }
        return FromImage(image, "missing");
    }();
    return texture;
}

// Changes only the copy in memory. The position counts from the bottom left; the part has to fit
// inside the texture and have as many channels.
void Texture::Update(int x, int y, const Image& part) {
    const auto channels = static_cast<std::size_t>(channels_);
    for (int row = 0; row < part.height; ++row) {
        const std::size_t at =
            static_cast<std::size_t>(y + row) * static_cast<std::size_t>(width_) + static_cast<std::size_t>(x);
        std::memcpy(&pixels_[at * channels], part.At(0, part.height - 1 - row),
                    static_cast<std::size_t>(part.width) * channels);
    }
    // With the empty pixels around it, which are looked at when its edge is drawn.
    const std::array<int, 4> area{std::max(x - 1, 0), std::max(y - 1, 0), std::min(x + part.width + 1, width_),
                                  std::min(y + part.height + 1, height_)};
    for (auto* all : {&used_, &changed_}) {
        // Areas are left, bottom, right, top, with the last two exclusive, so equal left and right
        // mean empty. This is read before the loop overwrites left. A 10 by 10 part at (20, 30) in
        // a larger texture gives 19, 29, 31, 41.
        const bool empty = (*all)[0] == (*all)[2];
        for (std::size_t i = 0; i < 4; ++i)
            (*all)[i] = empty ? area[i] : i < 2 ? std::min((*all)[i], area[i]) : std::max((*all)[i], area[i]);
    }
}

}  // namespace engine
