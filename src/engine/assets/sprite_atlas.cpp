/*
 * Opens a packed atlas by mapping its file into memory and reading the text at its head. That head
 * lists pages and sprites in order, while the pixel data follows in the order of the pages. Each
 * page becomes a texture that points straight into the mapping, and each sprite gets a page and
 * its part of it. Any mistake ends in an AssetError, so a half-read atlas never gets out.
 */
#include "engine/assets/sprite_atlas.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cstdint>
#include <sstream>

#include "engine/assets/assets.h"

namespace engine {

namespace {

// A file that is read by touching its memory.
std::shared_ptr<const std::string_view> MapFile(const std::filesystem::path& path) {
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    struct stat facts {};
    // An empty file is refused here because mmap can't map a length of 0.
    if (file < 0 || fstat(file, &facts) != 0 || facts.st_size == 0) {
        if (file >= 0) close(file);
        throw AssetError(path.string() + ": cannot be read");
    }
    const auto size = static_cast<std::size_t>(facts.st_size);
    void* data = mmap(nullptr, size, PROT_READ, MAP_PRIVATE, file, 0);
    // The mapping stays valid without the descriptor.
    close(file);
    if (data == MAP_FAILED) throw AssetError(path.string() + ": cannot be read");
    // The deleter unmaps the file with the last owner, so whoever uses the bytes has to hold this
    // pointer.
    return {new std::string_view(static_cast<const char*>(data), size), [](const std::string_view* view) {
                munmap(const_cast<char*>(view->data()), view->size());
                delete view;
            }};
}

}  // namespace

// tools/atlas describes the format.
std::shared_ptr<const SpriteAtlas> ReadAtlas(const std::filesystem::path& path) {
    const auto file = MapFile(path);
    constexpr std::string_view begin = "atlas 1\n", end = "\npixels\n";
    // Limits the search for the end of the head to the first 4,000,000 bytes; a longer head counts
    // as no atlas.
    const std::size_t headEnd = file->substr(0, 4'000'000).find(end);
    if (!file->starts_with(begin) || headEnd == std::string_view::npos)
        throw AssetError(path.string() + ": this is no sprite atlas");
    std::istringstream head(std::string(file->substr(begin.size(), headEnd - begin.size())));
    // Where the next level's pixels begin. It moves on with each level, so pages have to be read
    // in the order in which their data lies.
    std::size_t at = headEnd + end.size();

    const auto atlas = std::make_shared<SpriteAtlas>();
    atlas->name = path.stem().string();
    std::vector<TextureRef> pages;
    const auto broken = [&path] { return AssetError(path.string() + ": the sprite atlas is broken"); };
    for (std::string kind; head >> kind;) {
        if (kind == "page" || kind == "blocks") {
            const TextureFormat format = kind == "blocks" ? TextureFormat::Blocks : TextureFormat::Rgba;
            int width = 0, height = 0, count = 0;
            if (!(head >> width >> height >> count) || width < 1 || width > 8192 || height < 1 || height > 8192 ||
                count < 1 || count > 8)
                throw broken();
            std::vector<const std::uint8_t*> levels;
            for (int level = 0; level < count; ++level) {
                const std::size_t size = Texture::LevelSize(width, height, level, format);
                if (at + size > file->size()) throw broken();
                levels.push_back(reinterpret_cast<const std::uint8_t*>(file->data() + at));
                at += size;
            }
            // The file goes along with the levels, which are bare pointers into its mapping.
            pages.push_back(Texture::FromLevels(width, height, std::move(levels), file, atlas->name, format));
        } else if (kind == "sprite") {
            const auto sprite = std::make_shared<Sprite>();
            std::size_t page = 0;
            float x = 0, y = 0, width = 0, height = 0;
            head >> sprite->name >> page >> x >> y >> width >> height >> sprite->size.x >> sprite->size.y >>
                sprite->pivot.x >> sprite->pivot.y >> sprite->border.left >> sprite->border.bottom >>
                sprite->border.right >> sprite->border.top;
            // A sprite can only name a page listed above it; the first page is 0.
            if (!head || page >= pages.size()) throw broken();
            sprite->texture = pages[page];
            const auto across = static_cast<float>(pages[page]->Width()),
                       up = static_cast<float>(pages[page]->Height());
            // From pixels to shares of the page: on a page of 1024 by 512, a sprite at 256, 128 of
            // size 64 by 32 gets 0.25, 0.25, 0.0625, 0.0625.
            sprite->uv = {x / across, y / up, width / across, height / up};
            // Of two sprites with one name the first stays.
            atlas->sprites.emplace(sprite->name, sprite);
        } else {
            throw broken();
        }
    }
    return atlas;
}

}  // namespace engine
