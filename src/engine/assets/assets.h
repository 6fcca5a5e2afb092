#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeindex>
#include <utility>
#include <vector>

#include "engine/assets/sprite_atlas.h"
#include "engine/core/event.h"
#include "engine/core/task.h"
#include "engine/render/sprite.h"

namespace engine {

// An asset that is missing or broken. The message names its key or file.
class AssetError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// Where an asset lies.
struct AssetLocation {
    std::string key;
    std::string folder;          // "sprites", "images", "views", "figures", "sounds", …
    std::filesystem::path file;  // of a sprite: the atlas that it is in
};

// Tells Assets how to load a type. Specialise it next to the type:
//
//     template <>
//     struct AssetType<Figure> {
//         static constexpr std::string_view folder = "figures";
//         static std::shared_ptr<const Figure> Load(const AssetLocation& location);  // throws when it is broken
//     };
//
// Load may run on a worker thread.
template <class T>
struct AssetType;

// What loading gives: the pointer that AssetType<T>::Load returns.
template <class T>
using AssetRef = decltype(AssetType<T>::Load(std::declval<const AssetLocation&>()));

// A load that was asked for, free of its type.
struct AssetLoad {
    std::string key;
    bool done = false;
    bool released = false;
    std::shared_ptr<void> result;
    Event<> completed;
};

Task<> WaitForLoad(std::shared_ptr<AssetLoad> load);

// A load that was asked for. Copies share it; the asset lives for as long as a handle or its user holds it.
template <class T>
class AssetHandle {
public:
    AssetHandle() = default;
    explicit AssetHandle(std::shared_ptr<AssetLoad> load) : load_(std::move(load)) {}

    // Asked for and not released yet.
    bool IsValid() const { return load_ && !load_->released; }
    bool IsDone() const { return IsValid() && load_->done; }
    bool Succeeded() const { return IsDone() && load_->result; }
    // Null unless it succeeded.
    AssetRef<T> Result() const {
        if (!Succeeded()) return nullptr;
        return std::static_pointer_cast<typename AssetRef<T>::element_type>(load_->result);
    }

    // Raised when the load has ended, whatever the outcome; never after a release.
    Event<>& Completed() const { return load_->completed; }
    // Ends when the load has or is released; look at Succeeded then.
    Task<> Wait() const { return WaitForLoad(load_); }

    // Gives the asset back. Harmless when done twice.
    void Release() {
        if (!IsValid()) return;
        load_->released = true;
        load_->result.reset();
        load_->completed.Clear();
    }

private:
    std::shared_ptr<AssetLoad> load_;
};

// Everything that the game loads by key. A key is a file's name without folder and ending; sprites keep theirs although
// they are packed into atlases. One exists at a time: Current().
class Assets {
public:
    // Folders that hold assets; the first that has a file wins. Unless given, those that the build noted beside the
    // program.
    explicit Assets(std::vector<std::filesystem::path> roots = DefaultRoots());
    ~Assets();
    Assets(const Assets&) = delete;
    Assets& operator=(const Assets&) = delete;

    static Assets& Current();
    static bool Exists();
    static std::vector<std::filesystem::path> DefaultRoots();

    // Every asset of that name, whatever its type; none when the key is unknown.
    std::span<const AssetLocation> Locations(std::string_view key) const;
    bool Has(std::string_view key) const { return !Locations(key).empty(); }
    // The place in one folder, or null.
    const AssetLocation* Find(std::string_view folder, std::string_view key) const;
    // What a folder holds, by key.
    std::vector<const AssetLocation*> List(std::string_view folder) const;

    // Starts a load. It ends in the continuation phase of a later frame, never within the call. A missing or broken
    // asset is logged and leaves the handle done without success.
    template <class T>
    AssetHandle<T> Load(std::string_view key) {
        return AssetHandle<T>(Start(typeid(T), AssetType<T>::folder, key, &LoadAs<T>));
    }
    // Loads at once. Throws AssetError when the asset is missing or broken.
    template <class T>
    AssetRef<T> Get(std::string_view key) {
        return std::static_pointer_cast<typename AssetRef<T>::element_type>(
            LoadNow(typeid(T), AssetType<T>::folder, key, &LoadAs<T>));
    }

    // A sprite at once, by key or by atlas and key. For one that is missing or broken a magenta check stands in, and
    // the log says so once.
    SpriteRef GetSprite(std::string_view key);
    SpriteRef GetSprite(std::string_view atlas, std::string_view key);

    // Looks at the folders again and forgets what was loaded, so that edited files are read anew.
    void Refresh();

    // Gives back the memory of atlases of which no sprite is in use. They are read again when they are needed.
    void ReleaseUnused();

private:
    using Loader = std::function<std::shared_ptr<void>(const AssetLocation&)>;
    template <class T>
    static std::shared_ptr<void> LoadAs(const AssetLocation& location) {
        using Plain = std::remove_const_t<typename AssetRef<T>::element_type>;
        return std::const_pointer_cast<Plain>(AssetType<T>::Load(location));
    }
    std::shared_ptr<AssetLoad> Start(std::type_index type, std::string_view folder, std::string_view key,
                                     Loader loader);
    std::shared_ptr<void> LoadNow(std::type_index type, std::string_view folder, std::string_view key,
                                  const Loader& loader);

    struct Store;
    std::shared_ptr<Store> store_;
    Assets* outer_;
};

template <>
struct AssetType<SpriteAtlas> {
    static constexpr std::string_view folder = "atlases";
    static std::shared_ptr<const SpriteAtlas> Load(const AssetLocation& location);
};
template <>
struct AssetType<Sprite> {
    static constexpr std::string_view folder = "sprites";
    static std::shared_ptr<const Sprite> Load(const AssetLocation& location);
};
// PNG files below assets/images.
template <>
struct AssetType<Texture> {
    static constexpr std::string_view folder = "images";
    static std::shared_ptr<Texture> Load(const AssetLocation& location);
};

// A file as it is, from assets/data.
struct DataFile {
    std::string text;
    std::filesystem::path file;
};
template <>
struct AssetType<DataFile> {
    static constexpr std::string_view folder = "data";
    static std::shared_ptr<const DataFile> Load(const AssetLocation& location);
};

}  // namespace engine
