/*
 * Holds a picture packed with zstd and unpacks it once, on whichever thread asks first. FromPacked
 * checks the sizes, reserves the memory and makes the texture at once, with pointers into memory
 * that is still blank. Get and Prepare both end in Unpack, which fills that memory in place, so
 * the pointers stay valid. Copies share the same Pixels.
 */
#include "engine/motion/figure_texture.h"

#include <sys/mman.h>
#include <zstd.h>

#include <algorithm>
#include <atomic>
#include <mutex>
#include <new>
#include <vector>

#include "engine/core/frame_loop.h"

namespace engine {

struct FigureTexture::Pixels {
    // Beside the heap: the memory costs nothing until it is unpacked into, and the system gets it back afterwards.
    Pixels(std::string_view packedBytes, std::size_t unpackedSize) : packed(packedBytes), size(unpackedSize) {
        void* const room = mmap(nullptr, size, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS, -1, 0);
        if (room == MAP_FAILED) throw std::bad_alloc();
        // Only a hint for fewer page faults; if the system refuses, the memory works all the same.
        madvise(room, size, MADV_HUGEPAGE);
        bytes = static_cast<std::uint8_t*>(room);
    }
    ~Pixels() { munmap(bytes, size); }

    std::string packed;
    const std::size_t size;
    std::uint8_t* bytes;
    std::once_flag once;
    // Set last, so a thread that reads true also sees the finished pixels.
    std::atomic<bool> isUnpacked = false;

    void Unpack() {
        // Threads that come while another one unpacks wait here until it is done.
        std::call_once(once, [this] {
            // Any other result, error codes included, leaves a wholly transparent picture instead
            // of half of one.
            if (ZSTD_decompress(bytes, size, packed.data(), packed.size()) != size)
                std::fill_n(bytes, size, std::uint8_t{0});
            // Swapping with a temporary gives the memory back, which clear() need not do.
            std::string().swap(packed);
            isUnpacked = true;
        });
    }
};

std::optional<FigureTexture> FigureTexture::FromPacked(Size size, std::string_view packed, std::string name) {
    constexpr int LongestSide = 8192, MostLevels = 8;
    const auto [width, height, levels] = size;
    // Each level halves the sides: with 4 levels the shorter one needs at least 8 pixels. Levels
    // are checked first, which keeps the shift in range.
    if (levels < 1 || levels > MostLevels || std::max(width, height) > LongestSide ||
        std::min(width, height) < 1 << (levels - 1))
        return std::nullopt;
    std::size_t bytes = 0;
    for (int level = 0; level < levels; ++level) bytes += Texture::LevelSize(width, height, level, TextureFormat::Rgba);
    // The data must be exactly one frame that declares the size of all levels together. Nothing is
    // unpacked for this, so damage inside the frame shows only in Unpack.
    if (ZSTD_findFrameCompressedSize(packed.data(), packed.size()) != packed.size() ||
        ZSTD_getFrameContentSize(packed.data(), packed.size()) != bytes)
        return std::nullopt;

    const auto pixels = std::make_shared<Pixels>(packed, bytes);
    std::vector<const std::uint8_t*> starts{pixels->bytes};
    for (int level = 0; level + 1 < levels; ++level)
        starts.push_back(starts.back() + Texture::LevelSize(width, height, level, TextureFormat::Rgba));
    FigureTexture texture(Texture::FromLevels(width, height, std::move(starts), pixels, std::move(name)));
    texture.pixels_ = pixels;
    return texture;
}

const TextureRef& FigureTexture::Get() const {
    // A texture that was handed over ready has no pixels_, and IsReady keeps it away from this
    // call.
    if (!IsReady()) pixels_->Unpack();
    return texture_;
}

Task<> FigureTexture::Prepare() const {
    // The worker gets the pixels alone: with the texture it might be the last to hold it, and that has to end on the
    // main thread.
    return IsReady() ? DoneTask() : OnWorker([pixels = pixels_] { pixels->Unpack(); });
}

bool FigureTexture::IsReady() const {
    return !pixels_ || pixels_->isUnpacked;
}

}  // namespace engine
