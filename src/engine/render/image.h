#pragma once

#include <cstddef>
#include <cstdint>
#include <filesystem>
#include <span>
#include <stdexcept>
#include <string>
#include <vector>

namespace engine {

// A picture that could not be read. The message names the file and what is wrong with it.
class ImageError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// Pixels in memory, top row first. Colours are stored premultiplied with their alpha.
struct Image {
    int width = 0;
    int height = 0;
    int channels = 4;  // 4: red, green, blue, alpha; 1: coverage or distance
    std::vector<std::uint8_t> pixels;

    Image() = default;
    Image(int imageWidth, int imageHeight, int imageChannels = 4);

    std::uint8_t* At(int x, int y) { return pixels.data() + Offset(x, y); }
    const std::uint8_t* At(int x, int y) const { return pixels.data() + Offset(x, y); }

private:
    std::size_t Offset(int x, int y) const {
        return (static_cast<std::size_t>(y) * static_cast<std::size_t>(width) + static_cast<std::size_t>(x)) *
               static_cast<std::size_t>(channels);
    }
};

// PNG in, PNG out. What is opaque is written without transparency. Reading refuses pictures with a side above 8192
// pixels.
Image DecodePng(std::span<const std::uint8_t> data, const std::string& name);
Image ReadPng(const std::filesystem::path& file);
std::vector<std::uint8_t> EncodePng(const Image& image);
void WritePng(const Image& image, const std::filesystem::path& file);

}  // namespace engine
