/*
 * Finds the asset files below a list of root folders and loads them by key. A scan fills a table
 * of places, from which both ways of loading, at once in LoadNow or as a coroutine in Store::Run,
 * take the file to give to a type's loader. Results are shared through a cache of weak pointers,
 * while atlases lie in a global table of their own that keeps them open. That table has a mutex
 * because loaders reach it from worker threads; the rest of the store has none and must stay out
 * of them.
 */
#include "engine/assets/assets.h"

#include <algorithm>
#include <fstream>
#include <mutex>
#include <set>
#include <system_error>
#include <unordered_map>

#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "engine/device/files.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

// The instance made last. Each one remembers its predecessor in outer_ and puts it back at its
// end, so they have to end in the reverse order of their making.
Assets* current = nullptr;

// Atlases are shared by all their sprites and stay open: their pixels are read from the file when they are drawn.
std::mutex atlasMutex;
std::unordered_map<std::string, std::shared_ptr<const SpriteAtlas>> atlases;

std::shared_ptr<const SpriteAtlas> SharedAtlas(const fs::path& file) {
    const std::lock_guard lock(atlasMutex);
    auto& atlas = atlases[file.native()];
    // Read with the lock held, so that two threads never read the same atlas twice. When reading
    // throws, the entry stays null and the next call tries again.
    if (!atlas) atlas = ReadAtlas(file);
    return atlas;
}

}  // namespace

struct Assets::Store {
    struct Hash : std::hash<std::string_view> {
        using is_transparent = void;
    };
    // The transparent hash and comparison let a string_view be looked up without making a string.
    template <class T>
    using Names = std::unordered_map<std::string, T, Hash, std::equal_to<>>;

    std::vector<fs::path> roots;
    Names<std::vector<AssetLocation>> locations;
    // The type belongs to the key, as one name may be loaded as several types. The pointers are
    // weak: the cache shares what is in use but keeps nothing alive.
    std::map<std::pair<std::type_index, std::string>, std::weak_ptr<void>> loaded;
    Names<SpriteRef> missing;
    // The latest first. Screens come back with the same few figures, and each takes milliseconds to unpack.
    std::vector<std::shared_ptr<void>> recentFigures;

    // Holds the latest assets of the "models" folder strongly, which the weak cache doesn't. One
    // used again moves to the front; a thirteenth pushes out the one unused for longest.
    std::shared_ptr<void> Used(std::string_view folder, std::shared_ptr<void> asset) {
        constexpr std::size_t FiguresKept = 12;
        if (folder != "models") return asset;
        std::erase(recentFigures, asset);
        recentFigures.insert(recentFigures.begin(), asset);
        if (recentFigures.size() > FiguresKept) recentFigures.pop_back();
        return asset;
    }

    // The first place found for a key and folder stays. As the roots are scanned in order, an
    // earlier root hides the same asset in a later one; equal keys in different folders live side
    // by side.
    void Add(AssetLocation location) {
        auto& places = locations[location.key];
        const auto same = std::find_if(places.begin(), places.end(),
                                       [&](const AssetLocation& other) { return other.folder == location.folder; });
        if (same == places.end()) places.push_back(std::move(location));
    }

    void Scan() {
        locations.clear();
        for (const fs::path& root : roots) {
            std::error_code error;
            std::vector<fs::path> files;
            for (fs::recursive_directory_iterator entry(root, error), end; entry != end && !error;
                 entry.increment(error))
                if (entry->is_regular_file(error)) files.push_back(entry->path());
            // The order of a folder's files differs from device to device.
            std::sort(files.begin(), files.end());
            for (const fs::path& file : files) {
                // Only the first folder below the root counts: "images/ui/star.png" gets the
                // folder "images" and the key "star", however deep it lies.
                const std::string folder = file.lexically_relative(root).begin()->string();
                if (folder == "sprites") {
                    if (file.extension() == ".atlas") ScanAtlas(file);
                } else {
                    Add({file.stem().string(), folder, file});
                }
            }
        }
    }

    void ScanAtlas(const fs::path& file) {
        Add({file.stem().string(), "atlases", file});
        try {
            for (const auto& [name, sprite] : SharedAtlas(file)->sprites) Add({name, "sprites", file});
        } catch (const std::exception& error) {
            // A broken atlas costs only its own sprites; the scan goes on with the next file.
            LogError("{}", error.what());
        }
    }

    std::shared_ptr<void> Cached(std::type_index type, std::string_view key) {
        const auto found = loaded.find({type, std::string(key)});
        return found == loaded.end() ? nullptr : found->second.lock();
    }

    const AssetLocation& Place(std::string_view folder, std::string_view key) const {
        if (const auto found = locations.find(key); found != locations.end())
            for (const AssetLocation& location : found->second)
                if (location.folder == folder) return location;
        throw AssetError("There is no asset \"" + std::string(key) + "\" in " + std::string(folder) + ".");
    }

    // Loads what Assets::Load was asked for, and ends there in any case.
    static Task<> Run(std::shared_ptr<Store> store, std::shared_ptr<AssetLoad> load, std::type_index type,
                      std::string folder, Loader loader) {
        // Kept to tell at the end whether the load is still in the frame that asked for it.
        const std::uint64_t begun = FrameLoop::Current().Frame();
        std::shared_ptr<void> result = store->Cached(type, load->key);
        try {
            if (!result) {
                // A copy, because Refresh may clear the table while the worker is busy. LoadNow
                // can do with a reference, as it doesn't suspend.
                const AssetLocation place = store->Place(folder, load->key);
                Task<std::shared_ptr<void>> work = Compute([place, loader] { return loader(place); });
                result = co_await work;
                // Somebody else may have asked for the same and be served already.
                if (auto other = store->Cached(type, load->key))
                    result = std::move(other);
                else
                    store->loaded[{type, load->key}] = result;
            }
        } catch (const TaskCancelled&) {
            co_return;  // the program is ending
        } catch (const std::exception& error) {
            LogError("{}", error.what());
        }
        // A quick worker may be done before the call returns.
        if (FrameLoop::Current().Frame() == begun) co_await NextFrame();
        // Release has already dropped the listeners, so nobody is told and the result goes unless
        // someone else holds it.
        if (load->released) co_return;
        // Result and done are set before the event is raised, so that listeners already find the
        // handle finished.
        load->result = std::move(result);
        load->done = true;
        load->completed.Raise();
    }
};

Assets::Assets(std::vector<fs::path> roots) : store_(std::make_shared<Store>()), outer_(current) {
    store_->roots = std::move(roots);
    store_->Scan();
    // Comes after the scan: if that throws, no destructor runs, and current would be left pointing
    // at a dead object.
    current = this;
}

Assets::~Assets() {
    current = outer_;
}

Assets& Assets::Current() {
    if (!current) throw std::logic_error("There are no assets.");
    return *current;
}

bool Assets::Exists() {
    return current != nullptr;
}

std::vector<fs::path> Assets::DefaultRoots() {
    std::error_code error;
    const fs::path program = fs::read_symlink("/proc/self/exe", error).parent_path();
    std::vector<fs::path> roots;
    std::ifstream list(program / "assets.path");
    // Each line is taken relative to the program's folder: for a program in /game/bin, "../assets"
    // gives /game/assets. An absolute line stands as it is.
    for (std::string line; std::getline(list, line);) roots.push_back((program / line).lexically_normal());
    // A finished game carries its assets with it.
    if (roots.empty()) roots.push_back(program / "assets");
    return roots;
}

void Assets::Refresh() {
    {
        // The block ends before Scan, which takes the same mutex through SharedAtlas and would
        // otherwise wait for itself. The atlases have to go first, or the scan would find the old
        // ones again.
        const std::lock_guard lock(atlasMutex);
        atlases.clear();
    }
    store_->loaded.clear();
    store_->missing.clear();
    store_->Scan();
}

void Assets::ReleaseUnused() {
    // Goes first, since a kept figure may be the last user of a sprite.
    store_->recentFigures.clear();
    const std::lock_guard lock(atlasMutex);
    std::erase_if(atlases, [](const auto& entry) {
        const auto& atlas = entry.second;
        // A count of 1 means that only the table, or only the atlas, holds it. Both are checked
        // because a sprite can be held without its atlas.
        return atlas.use_count() == 1 && std::all_of(atlas->sprites.begin(), atlas->sprites.end(),
                                                     [](const auto& sprite) { return sprite.second.use_count() == 1; });
    });
}

// The span points into the table and is good until the next Refresh. The same holds for what Find
// and List return.
std::span<const AssetLocation> Assets::Locations(std::string_view key) const {
    const auto found = store_->locations.find(key);
    if (found == store_->locations.end()) return {};
    return found->second;
}

const AssetLocation* Assets::Find(std::string_view folder, std::string_view key) const {
    for (const AssetLocation& location : Locations(key))
        if (location.folder == folder) return &location;
    return nullptr;
}

std::vector<const AssetLocation*> Assets::List(std::string_view folder) const {
    std::vector<const AssetLocation*> list;
    for (const auto& [key, places] : store_->locations)
        for (const AssetLocation& location : places)
            if (location.folder == folder) list.push_back(&location);
    std::sort(list.begin(), list.end(), [](const auto* a, const auto* b) { return a->key < b->key; });
    return list;
}

std::shared_ptr<AssetLoad> Assets::Start(std::type_index type, std::string_view folder, std::string_view key,
                                         Loader loader) {
    const auto load = std::make_shared<AssetLoad>();
    load->key = key;
    // The coroutine shares the store, so a load under way can finish after this Assets has ended.
    Store::Run(store_, load, type, std::string(folder), std::move(loader)).Forget();
    return load;
}

std::shared_ptr<void> Assets::LoadNow(std::type_index type, std::string_view folder, std::string_view key,
                                      const Loader& loader) {
    if (auto cached = store_->Cached(type, key)) return store_->Used(folder, cached);
    const AssetLocation& place = store_->Place(folder, key);
    std::shared_ptr<void> result;
    try {
        result = loader(place);
    } catch (const AssetError&) {
        throw;
    } catch (const std::exception& error) {
        // Other exceptions are turned into AssetError, so that callers of Get need to catch only
        // that.
        throw AssetError(error.what());
    }
    store_->loaded[{type, std::string(key)}] = result;
    return store_->Used(folder, result);
}

SpriteRef Assets::GetSprite(std::string_view key) {
    if (const AssetLocation* place = Find("sprites", key)) return SharedAtlas(place->file)->Find(key);
    auto& missing = store_->missing[std::string(key)];
    if (!missing) {
        LogError("There is no sprite \"{}\".", key);
        missing = std::make_shared<Sprite>(
            Sprite{std::string(key), Texture::Missing(), {0, 0, 1, 1}, {64, 64}, {0.5f, 0.5f}, {}});
    }
    return missing;
}

SpriteRef Assets::GetSprite(std::string_view atlas, std::string_view key) {
    if (const AssetLocation* place = Find("atlases", atlas))
        if (SpriteRef sprite = SharedAtlas(place->file)->Find(key)) return sprite;
    return GetSprite(key);
}

Task<> WaitForLoad(std::shared_ptr<AssetLoad> load) {
    // A released load never becomes done, so waiting for done alone would hang after a release.
    Task<> ended = Until([load] { return load->done || load->released; });
    co_await ended;
}

std::shared_ptr<const SpriteAtlas> AssetType<SpriteAtlas>::Load(const AssetLocation& location) {
    return SharedAtlas(location.file);
}

std::shared_ptr<const Sprite> AssetType<Sprite>::Load(const AssetLocation& location) {
    return SharedAtlas(location.file)->Find(location.key);
}

std::shared_ptr<Texture> AssetType<Texture>::Load(const AssetLocation& location) {
    return Texture::FromImage(ReadPng(location.file), location.key, true);
}

std::shared_ptr<const DataFile> AssetType<DataFile>::Load(const AssetLocation& location) {
    std::optional<std::string> text = ReadFile(location.file);
    // The file was there at the scan but may have been deleted since.
    if (!text) throw AssetError(location.file.string() + ": is gone");
    return std::make_shared<DataFile>(DataFile{*std::move(text), location.file});
}

}  // namespace engine
