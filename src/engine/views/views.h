#pragma once

#include <filesystem>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/task.h"
#include "engine/scene/node.h"

namespace engine {

class ElementType;
class ViewFile;

// Something in a view file is wrong. The message begins with file and line.
class ViewError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// Makes nodes from the XML files in assets/views. How such a file is written stands in src/engine/README.md.
class Views {
public:
    Views();
    ~Views();
    Views(const Views&) = delete;
    Views& operator=(const Views&) = delete;

    static Views& Current();

    // The view of a class, from the file of the same name; all its parts are in place and its OnCreated has run.
    template <class T>
    T& Create(Node& parent) {
        return *Create(NameOf(typeid(T)), parent).template Get<T>();
    }
    // The same for any file. Throws ViewError.
    Node& Create(std::string_view name, Node& parent);

    // Another node like one that came from a view file, as the file has it; active and last among its siblings, or
    // below another parent.
    Node& Copy(const Node& node, Node* parent = nullptr);
    template <class T>
    T& Copy(const T& component, Node* parent = nullptr) {
        return *Copy(component.Owner(), parent).template Get<T>();
    }

    // Looks whether files have changed since they were read, the theme among them. Views on the screen that they had a
    // part in are built anew below their roots, which stay and are created once more. An error is logged and leaves the
    // view as it was.
    void ReloadChanged();

    // Has a worker read all files, so that no screen waits for its own.
    Task<> ReadAhead();

    // All view files, by name.
    std::vector<std::string> Names() const;

private:
    friend class ViewBuilder;

    bool ThemeHasChanged();
    static std::string_view NameOf(const std::type_info& type);
    // Null when there is no such file.
    std::shared_ptr<const ViewFile> Find(const std::string& name);

    std::unordered_map<std::string, std::shared_ptr<const ViewFile>> files_;
    std::vector<Ref<Node>> roots_;
    std::filesystem::file_time_type themeTime_;
    Views* outer_;
};

}  // namespace engine
