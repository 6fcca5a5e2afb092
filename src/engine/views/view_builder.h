#pragma once

#include <memory>
#include <optional>
#include <pugixml.hpp>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/node.h"
#include "engine/ui/rect_transform.h"
#include "engine/views/element.h"
#include "engine/views/view_file.h"

namespace engine {

class Views;

// One use of a view file: what its elements were built with.
struct ViewScope {
    std::shared_ptr<const ViewFile> file;
    // The element of another file that includes this one, and where that stands.
    pugi::xml_node include;
    std::shared_ptr<ViewScope> outer;
    // What the file's root element has become.
    Node* root = nullptr;
    // For the outermost file: the node below which the view was made.
    Ref<Node> madeIn;
    // Attributes of the including element that this file has used for its own.
    std::set<std::string, std::less<>> parameters;
    // The names of its slots; the one for everything else has an empty name.
    std::set<std::string, std::less<>> slots;
};

// Remembers which element of which file a node was made from.
class ViewOrigin final : public Component {
public:
    ViewOrigin(std::shared_ptr<ViewScope> viewScope, pugi::xml_node viewElement)
        : Component(static_cast<unsigned char>(UiKind::Origin)), scope(std::move(viewScope)), element(viewElement) {}

    static ViewOrigin* Find(const Node& node);

    std::shared_ptr<ViewScope> scope;
    pugi::xml_node element;
    // For the root of an included file: the element that includes it, which makes the whole of it again.
    std::shared_ptr<ViewScope> outerScope;
    pugi::xml_node outerElement;
};

// Turns elements of view files into nodes.
class ViewBuilder {
public:
    explicit ViewBuilder(Views& views) : views_(views) {}

    using Scope = std::shared_ptr<ViewScope>;

    // A whole file, as a child of the parent. Its components are created when all parts are in place.
    Node& BuildFile(std::shared_ptr<const ViewFile> file, Node& parent);
    // One element as its file has it. Its own id, and those of parts of elements around it, stay with the original.
    Node& BuildCopy(const ViewOrigin& origin, Node& parent);
    // New contents for the root of a file; the node and its components stay.
    void Rebuild(Node& root, std::shared_ptr<const ViewFile> file);

private:
    // The value of an attribute and where it was written: an included file may take it from the element that includes
    // it.
    struct Value {
        std::string text;
        Scope scope;
        pugi::xml_node element;
        std::string attribute;
        Node* node;  // whose surroundings in that file have the methods it may name

        [[noreturn]] void Fail(const std::string& message) const { scope->file->Fail(element, attribute, message); }
    };
    // An attribute that names another element or a method.
    struct Reference {
        Component* owner;
        const ElementMember* member;
        Value value;
    };
    struct Id {
        Value value;
        Node* node;
        bool used;
    };
    struct Made {
        Component* component;
        const ElementType* type;
        Scope scope;
        pugi::xml_node element;
    };
    using Names = std::set<std::string, std::less<>>;

    template <class Build>
    Node& Run(Build build);
    Node& BuildElement(pugi::xml_node element, Node& parent, const Scope& scope);
    Node& BuildIncluded(std::shared_ptr<const ViewFile> file, pugi::xml_node element, Node& parent, const Scope& scope);
    // With a slot's name, only the children that ask for it.
    void BuildChildren(pugi::xml_node element, Node& parent, const Scope& scope,
                       std::optional<std::string_view> slot = {});
    Component& AddComponent(std::string_view type, Node& node, const Value& cause);
    // Gives an element's attributes to its node, apart from those that the file which it includes has used.
    void Apply(pugi::xml_node element, Node& node, const Scope& scope, const Names& used);
    void ApplyAttribute(const std::string& name, const Value& value, Node& node);
    void ApplyMember(Component& component, const ElementMember& member, const Value& value);
    void Connect(Component& component, const ElementMember& event, const Value& value);
    void Bind(const Value& id, Node& node);
    void Finish();
    // False when the value is a parameter that was not given.
    static bool Resolve(Value& value);
    // Goes outwards from a node, through the elements of one use of a file, until the visitor returns true.
    template <class Visit>
    static bool VisitOwners(Node* node, const ViewScope& scope, const Node* last, Visit visit);

    Views& views_;
    Node* first_ = nullptr;  // the first node that was made
    Node* reused_ = nullptr;
    bool copying_ = false;
    bool startsInactive_ = false;
    std::vector<Id> ids_;
    std::vector<Reference> references_;
    std::vector<Made> made_;
};

}  // namespace engine
