/*
 * Turns PNG data into premultiplied RGBA pixels and back through libpng's simplified interface.
 * ReadPng loads a whole file and hands it to DecodePng, which checks the size, reads straight
 * colours and multiplies them by their alpha. WritePng saves what EncodePng makes, and EncodePng
 * takes the alpha out again on a copy, so the caller's image stays as it is. Both directions
 * round, so translucent colours may come back changed.
 */
#include "engine/render/image.h"

#include <png.h>

#include <algorithm>
#include <fstream>
#include <iterator>

namespace engine {

namespace {

constexpr std::uint32_t LongestSide = 8192;

// Adding 127 before the division rounds to the nearest value: 200 at alpha 128 gives 25727 / 255 =
// 100. The product is worked out as int, so it cannot overflow a byte.
std::uint8_t Scale(std::uint8_t value, std::uint8_t alpha) {
    return static_cast<std::uint8_t>((value * alpha + 127) / 255);
}

void Premultiply(Image& image) {
    for (std::size_t i = 0; i < image.pixels.size(); i += 4) {
        std::uint8_t* pixel = &image.pixels[i];
        for (int c = 0; c < 3; ++c) pixel[c] = Scale(pixel[c], pixel[3]);
    }
}

bool IsOpaque(const std::vector<std::uint8_t>& pixels) {
    for (std::size_t i = 3; i < pixels.size(); i += 4) {
        if (pixels[i] != 255) return false;
    }
    return true;
}

// Undoes Premultiply, rounding again: 100 at alpha 128 gives 25564 / 128 = 199, where 200 went in.
// Alpha 0 is left out because it would divide by zero, 255 because nothing changes. A colour above
// its alpha would pass 255 and is held there.
std::vector<std::uint8_t> Straight(const Image& image) {
    std::vector<std::uint8_t> pixels = image.pixels;
    if (image.channels == 4)
        for (std::size_t i = 0; i < pixels.size(); i += 4)
            for (std::size_t c = i; c < i + 3; ++c)
                if (const int alpha = pixels[i + 3]; alpha > 0 && alpha < 255)
                    pixels[c] = static_cast<std::uint8_t>(std::min(255, (pixels[c] * 255 + alpha / 2) / alpha));
    return pixels;
}

}  // namespace

// The factors are widened before they are multiplied, so that a large picture doesn't overflow
// int. The pixels start as zeros.
Image::Image(int imageWidth, int imageHeight, int imageChannels)
    : width(imageWidth),
      height(imageHeight),
      channels(imageChannels),
      pixels(static_cast<std::size_t>(imageWidth) * static_cast<std::size_t>(imageHeight) *
             static_cast<std::size_t>(imageChannels)) {}

Image DecodePng(std::span<const std::uint8_t> data, const std::string& name) {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&png, data.data(), data.size()))
        throw ImageError(name + ": not a readable PNG file: " + png.message);
    // Checked before the pixels get their memory: the largest picture let through takes 8192 *
    // 8192 * 4 bytes, which is 256 MiB.
    if (png.width > LongestSide || png.height > LongestSide) {
        png_image_free(&png);
        throw ImageError(name + ": the picture is larger than 8192 pixels");
    }
    png.format = PNG_FORMAT_RGBA;
    Image image(static_cast<int>(png.width), static_cast<int>(png.height));
    if (!png_image_finish_read(&png, nullptr, image.pixels.data(), 0, nullptr)) {
        const std::string why = png.message;
        png_image_free(&png);
        throw ImageError(name + ": the picture is broken: " + why);
    }
    Premultiply(image);
    return image;
}

Image ReadPng(const std::filesystem::path& file) {
    std::ifstream in(file, std::ios::binary);
    if (!in) throw ImageError(file.string() + ": cannot be read");
    const std::vector<char> data{std::istreambuf_iterator<char>(in), {}};
    return DecodePng({reinterpret_cast<const std::uint8_t*>(data.data()), data.size()}, file.string());
}

std::vector<std::uint8_t> EncodePng(const Image& image) {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    png.width = static_cast<png_uint_32>(image.width);
    png.height = static_cast<png_uint_32>(image.height);
    png.format = image.channels == 4 ? PNG_FORMAT_RGBA : PNG_FORMAT_GRAY;
    png.flags = PNG_IMAGE_FLAG_FAST;
    std::vector<std::uint8_t> pixels = Straight(image);
    if (image.channels == 4 && IsOpaque(pixels)) {
        png.format = PNG_FORMAT_RGB;
        // Closes the gaps in place: bytes 4, 5, 6 move to 3, 4, 5. Writing never overtakes
        // reading, and the leftover tail is ignored because the format now has three bytes a
        // pixel.
        std::size_t to = 0;
        for (std::size_t from = 0; from < pixels.size(); ++from) {
            if (from % 4 != 3) pixels[to++] = pixels[from];
        }
    }
    // An upper bound that depends on the format, so it comes after that choice. Writing replaces
    // it with the true length.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(png);
    std::vector<std::uint8_t> data(size);
    if (!png_image_write_to_memory(&png, data.data(), &size, 0, pixels.data(), 0, nullptr))
        throw ImageError(std::string("The picture cannot be written as PNG: ") + png.message);
    data.resize(size);
    return data;
}

void WritePng(const Image& image, const std::filesystem::path& file) {
    const std::vector<std::uint8_t> data = EncodePng(image);
    std::ofstream out(file, std::ios::binary);
    out.write(reinterpret_cast<const char*>(data.data()), static_cast<std::streamsize>(data.size()));
    // Closing writes out what is still buffered, so that a late failure shows in the check below.
    out.close();
    if (!out) throw ImageError(file.string() + ": cannot be written");
}

}  // namespace engine
