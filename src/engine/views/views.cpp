/*
 * Keeps parsed view files by name, has ViewBuilder make nodes from them, and rebuilds living views
 * when a file or the theme changes. Find reads a file at its first use, and ReadAhead fills the
 * same files_ from a worker's results. Create notes the root of what it builds in roots_, and
 * ReloadChanged goes through those roots. Which files a node came from is told by its ViewOrigin,
 * whose scopes lead outwards from an included file to the one that includes it.
 */
#include "engine/views/views.h"

#include <algorithm>
#include <set>

#include "engine/assets/assets.h"
#include "engine/assets/theme.h"
#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "engine/views/element.h"
#include "engine/views/elements.h"
#include "engine/views/view_builder.h"
#include "engine/views/view_file.h"

namespace engine {

namespace {

constexpr std::string_view Folder = "views";
Views* g_current = nullptr;

// The use of a file that a node was made with, apart from the files around it that were included.
const ViewScope* WholeOf(const Node& node) {
    // Null for a node without an origin. If file A includes B, a node from B starts at B's scope,
    // and outer leads to A's, which is returned.
    const ViewOrigin* origin = ViewOrigin::Find(node);
    const ViewScope* scope = origin ? origin->scope.get() : nullptr;
    while (scope && scope->outer) scope = scope->outer.get();
    return scope;
}

// Whether any of the files had a part in a view.
bool Uses(const Node& node, const ViewScope* whole, const std::set<std::string>& files) {
    // A node of another whole ends the descent, together with all that is below it: it belongs to
    // a different view, which is judged from its own root.
    if (WholeOf(node) != whole) return false;
    for (const ViewScope* scope = ViewOrigin::Find(node)->scope.get(); scope; scope = scope->outer.get()) {
        if (files.contains(scope->file->Name())) return true;
    }
    for (std::size_t i = 0; i < node.ChildCount(); ++i) {
        if (Uses(node.Child(i), whole, files)) return true;
    }
    return false;
}

// A view that was made elsewhere and moved in, as a tab is, belongs to somebody who counts on its staying.
bool HoldsGuest(const Node& node) {
    for (std::size_t i = 0; i < node.ChildCount(); ++i) {
        const Node& child = node.Child(i);
        const ViewScope* whole = WholeOf(child);
        // A guest is the root of its own use of a file and sits below another node than the one it
        // was made in. A view created right here has this node as madeIn and is no guest, but is
        // searched for guests in turn.
        if (whole && whole->root == &child && whole->madeIn.Get() != &node) return true;
        if (HoldsGuest(child)) return true;
    }
    return false;
}

// Runs inside Compute, so it gets paths alone and leaves files_ to the caller. A broken file is
// missing from the result, and Find reads it again and throws when somebody asks for it.
std::vector<std::shared_ptr<const ViewFile>> ReadIntactFiles(const std::vector<std::filesystem::path>& paths) {
    std::vector<std::shared_ptr<const ViewFile>> files;
    for (const std::filesystem::path& path : paths) {
        try {
            files.push_back(std::make_shared<const ViewFile>(path));
        } catch (const ViewError&) {
            // Whoever needs the file is told.
        }
    }
    return files;
}

}  // namespace

// The previous instance is put back by the destructor, so nested ones must end in the reverse
// order of their making.
Views::Views() : outer_(std::exchange(g_current, this)) {
    DescribeEngineElements();
}

// False the first time it is asked, and as long as the theme's file stays the same.
bool Views::ThemeHasChanged() {
    const AssetLocation* location = Assets::Current().Find("theme", "theme");
    std::error_code error;
    const auto time = location ? std::filesystem::last_write_time(location->file, error) : themeTime_;
    const auto before = std::exchange(themeTime_, time);
    // The default time marks the first call, which just stores what it finds. On an error
    // last_write_time gives its minimum value, which is stored too, so a theme file that comes
    // back counts as changed.
    return !error && before != time && before != std::filesystem::file_time_type();
}

Views::~Views() {
    g_current = outer_;
}

Views& Views::Current() {
    return *g_current;
}

std::string_view Views::NameOf(const std::type_info& type) {
    const ElementType* element = ElementType::Find(type);
    if (!element) throw ViewError(std::string(type.name()) + " is no element: its .cpp file needs an ELEMENT line");
    return element->Name();
}

std::vector<std::string> Views::Names() const {
    std::vector<std::string> names;
    for (const AssetLocation* file : Assets::Current().List(Folder)) names.push_back(file->key);
    return names;
}

std::shared_ptr<const ViewFile> Views::Find(const std::string& name) {
    const auto known = files_.find(name);
    if (known != files_.end()) return known->second;
    const AssetLocation* location = Assets::Current().Find(Folder, name);
    auto file = location ? std::make_shared<const ViewFile>(location->file) : nullptr;
    // A name without a file is stored as null, and later calls return that null without asking
    // Assets. If the ViewFile constructor throws, nothing is stored and the next call tries again.
    return files_.emplace(name, std::move(file)).first->second;
}

Task<> Views::ReadAhead() {
    std::vector<std::filesystem::path> paths;
    for (const AssetLocation* location : Assets::Current().List(Folder)) {
        if (!files_.contains(location->key)) paths.push_back(location->file);
    }
    auto reading = Compute([paths] { return ReadIntactFiles(paths); });
    const auto files = co_await reading;
    // An entry that Find made while the worker was reading stays, because try_emplace doesn't
    // replace it.
    for (const auto& file : files) files_.try_emplace(file->Name(), file);
}

Node& Views::Create(std::string_view name, Node& parent) {
    auto file = Find(std::string(name));
    if (!file) throw ViewError("there is no view file '" + std::string(name) + "'");
    Node& root = ViewBuilder(*this).BuildFile(std::move(file), parent);
    // Dead references are cleared out when the vector is full, not at each call. With 8 places and
    // 3 dead ones, 5 remain and the new root fits without an allocation.
    if (roots_.size() == roots_.capacity()) std::erase_if(roots_, [](const Ref<Node>& known) { return !known; });
    roots_.emplace_back(&root);
    return root;
}

Node& Views::Copy(const Node& node, Node* parent) {
    const ViewOrigin* origin = ViewOrigin::Find(node);
    if (!origin) throw ViewError("'" + node.Name() + "' doesn't come from a view file and can't be copied");
    // Without a parent the copy goes beside the node, which must then have a parent itself.
    return ViewBuilder(*this).BuildCopy(*origin, parent ? *parent : *node.Parent());
}

void Views::ReloadChanged() {
    std::set<std::string> changed;
    for (auto& [name, file] : files_) {
        if (!file || !file->HasChanged()) continue;
        try {
            // Assigned after the new file has parsed. If that throws, the old one stays with its
            // old time, so the next call tries again and logs again.
            file = std::make_shared<const ViewFile>(file->Path());
            changed.insert(name);
        } catch (const ViewError& error) {
            LogError("{}", error.what());
        }
    }
    if (ThemeHasChanged()) {
        try {
            Theme::Reload();
            // No scope names the theme, so every known file counts as changed. If Reload throws,
            // the new time is already stored, and the theme is tried again after its next change.
            for (const auto& [name, file] : files_) changed.insert(name);
        } catch (const AssetError& error) {
            LogError("{}", error.what());
        }
    }
    if (changed.empty()) return;
    // A copy, because an OnCreated that calls Create changes roots_ during the loop.
    const std::vector<Ref<Node>> roots = roots_;
    for (const Ref<Node>& root : roots) {
        // Checked at each root's turn, since rebuilding one view may have destroyed another that
        // was inside it.
        if (!root || !Uses(*root, WholeOf(*root), changed)) continue;
        if (HoldsGuest(*root)) {
            LogInfo("view {} holds others and stays as it is", root->Name());
            continue;
        }
        try {
            const auto file = Find(WholeOf(*root)->file->Name());
            // A trial, so that a mistake doesn't tear down what is on the screen.
            Node& trial = ViewBuilder(*this).BuildFile(file, *root->Parent());
            trial.SetActive(false);
            trial.Destroy();
            // Reached when the trial has thrown no ViewError, so the old parts stay until the new
            // file has proved that it can be built.
            ViewBuilder(*this).Rebuild(*root, file);
            // Whoever fills the parts when they are made has to do it again.
            for (std::size_t i = 0; i < root->Components().size(); ++i) root->Components()[i]->OnCreated();
            LogInfo("view {} reloaded", file->Name());
        } catch (const ViewError& error) {
            LogError("{}", error.what());
        }
    }
}

}  // namespace engine
