/*
 * Builds trees of nodes from the elements of view files, with the components and attributes
 * written there. Run frames a build: BuildElement makes a node, its component, its attributes and
 * then its children, and passes an element that names another view file to BuildIncluded. A
 * ViewScope for each use of a file carries its parameters, slots and root. Ids, references and
 * added components collect in lists, which Finish settles once the tree stands. No method clears
 * these lists or first_, so a builder serves one build.
 */
#include "engine/views/view_builder.h"

#include <algorithm>
#include <cctype>

#include "engine/ui/canvas.h"
#include "engine/ui/layout_group.h"
#include "engine/views/box_attributes.h"
#include "engine/views/views.h"

namespace engine {

namespace {

// Components that come with their attributes: whoever writes alpha="0.5" gets a CanvasGroup.
constexpr const char* Companions[] = {"LayoutElement", "CanvasGroup", "Intent"};

// How many letters have to be changed, added or dropped to make one word of another.
std::size_t Distance(std::string_view a, std::string_view b) {
    // One row of the edit distance table is enough: after round i, row[j] is the distance between
    // the first i letters of a and the first j of b. "widht" and "width" are 2 apart, as two
    // letters change.
    std::vector<std::size_t> row(b.size() + 1);
    for (std::size_t i = 0; i <= b.size(); ++i) row[i] = i;
    for (std::size_t i = 1; i <= a.size(); ++i) {
        std::size_t diagonal = std::exchange(row[0], i);
        for (std::size_t j = 1; j <= b.size(); ++j) {
            const bool same = std::tolower(a[i - 1]) == std::tolower(b[j - 1]);
            // Here row[j - 1] already belongs to this round, while row[j] and diagonal are still
            // from the last one. The exchange hands the old row[j] on as the next diagonal before
            // it is lost.
            diagonal = std::exchange(row[j], std::min({row[j - 1] + 1, row[j] + 1, diagonal + !same}));
        }
    }
    return row.back();
}

// " (did you mean 'width'?)", if anything is close.
std::string Suggestion(std::string_view wrong, const std::vector<std::string>& known) {
    const auto closest = std::min_element(known.begin(), known.end(), [&](const std::string& a, const std::string& b) {
        return Distance(wrong, a) < Distance(wrong, b);
    });
    // Up to half the letters, rounded down, may be wrong: "widht" has 5, so a distance of 2 still
    // passes. A single letter allows 0, which leaves a difference in case.
    if (closest == known.end() || Distance(wrong, *closest) > wrong.size() / 2) return {};
    return " (did you mean '" + *closest + "'?)";
}

std::vector<std::string> KnownElements(const Views& views) {
    std::vector<std::string> names = views.Names();
    for (const ElementType* type : ElementType::All()) names.push_back(type->Name());
    return names;
}

std::vector<std::string> KnownAttributes(const Node& node) {
    // Names that Apply, ApplyToNode and the box take without looking at a component. They are kept
    // by hand and feed suggestions, so a name left out here costs a hint but still works as an
    // attribute.
    std::vector<std::string> names{"id",     "name", "active", "tag",    "layer", "scale",  "rotation", "with",
                                   "anchor", "pos",  "pivot",  "margin", "width", "height", "size"};
    const auto add = [&](const ElementType* type) {
        for (; type; type = type->Base()) {
            for (const ElementMember& member : type->Members()) names.push_back(member.name);
        }
    };
    for (const auto& component : node.Components()) add(ElementType::Find(typeid(*component)));
    // Companions count even if the node lacks them, because ApplyAttribute would add them on
    // demand.
    for (const char* companion : Companions) add(ElementType::Find(companion));
    return names;
}

// Attributes that every element has, apart from those of its place.
bool ApplyToNode(Node& node, const std::string& name, std::string_view text) {
    // False means that the name is not one of these, and Apply tries the box and the components
    // next. A text that does not parse throws ValueError, which Apply turns into an error with its
    // place.
    if (name == "name")
        node.SetName(std::string(text));
    else if (name == "tag")
        node.SetTag(std::string(text));
    else if (name == "layer")
        node.SetLayer(ParseValue<int>(text));
    else if (name == "scale")
        node.SetScale(ParseValue<Vec3>(text));
    else if (name == "rotation")
        node.SetEulerAngles({0, 0, ParseValue<float>(text)});
    else
        return false;
    return true;
}

}  // namespace

ViewOrigin* ViewOrigin::Find(const Node& node) {
    for (const auto& component : node.Components()) {
        // The kind stands in for a dynamic cast, so no other component class may be constructed
        // with UiKind::Origin. Nodes that no builder made give null.
        if (IsUiKind(*component, UiKind::Origin)) return static_cast<ViewOrigin*>(component.get());
    }
    return nullptr;
}

template <class Build>
Node& ViewBuilder::Run(Build build) {
    try {
        Node& root = build();
        Finish();
        // The root was switched off when it was made, and goes on only after Finish has connected
        // everything. A root with active="false" is also switched on first, then off.
        root.SetActive(true);
        if (startsInactive_) root.SetActive(false);
        return root;
    } catch (...) {
        // Takes everything built so far with it. During Rebuild, first_ is the root that was to be
        // kept, so a file with an error costs that node too.
        if (first_) first_->Destroy();
        throw;
    }
}

Node& ViewBuilder::BuildFile(std::shared_ptr<const ViewFile> file, Node& parent) {
    return Run([&]() -> Node& {
        // This scope has no outer one and an empty include, so a parameter in the outermost file
        // counts as not given and falls back to its default.
        const auto scope = std::make_shared<ViewScope>();
        scope->file = std::move(file);
        scope->madeIn = &parent;
        return BuildElement(scope->file->Root(), parent, scope);
    });
}

Node& ViewBuilder::BuildCopy(const ViewOrigin& origin, Node& parent) {
    copying_ = true;
    return Run([&]() -> Node& {
        // The root of an included file is made from the including element, so that the attributes
        // and children written there are applied again. The copy shares the original's scope.
        Node& copy = origin.outerScope ? BuildElement(origin.outerElement, parent, origin.outerScope)
                                       : BuildElement(origin.element, parent, origin.scope);
        // A copy starts active even if its element says active="false", so a hidden element can
        // serve as a pattern.
        startsInactive_ = false;
        return copy;
    });
}

void ViewBuilder::Rebuild(Node& root, std::shared_ptr<const ViewFile> file) {
    root.SetActive(false);
    for (std::size_t i = 0; i < root.ChildCount(); ++i) root.Child(i).Destroy();
    for (const auto& component : root.Components()) {
        for (const ElementType* type = ElementType::Find(typeid(*component)); type; type = type->Base()) {
            for (const ElementMember& member : type->Members()) {
                // The components outlive the children, so their members have to let go of the old
                // parts before the new file binds its own.
                if (member.unbind) member.unbind(*component);
            }
        }
    }
    // Makes BuildElement take this node for the first element instead of adding a child. The root
    // needs a parent and a ViewOrigin, as both are used unchecked.
    reused_ = &root;
    BuildFile(std::move(file), *root.Parent());
}

Node& ViewBuilder::BuildElement(pugi::xml_node element, Node& parent, const Scope& scope) {
    const std::string name = element.name();
    const bool isRoot = element == scope->file->Root();
    // The root of ShopView.xml is the component ShopView; anywhere else <ShopView> means that file.
    if (!isRoot || name != scope->file->Name()) {
        // View files come before component types: if both have the name, the file is included.
        if (auto file = views_.Find(name)) return BuildIncluded(std::move(file), element, parent, scope);
    }
    Node& node = reused_ && !first_ ? *reused_ : parent.AddChild(name);
    if (!first_) {
        first_ = &node;
        node.SetActive(false);
    }
    // A copy works in the original's scope, whose root must stay the original one: Finish searches
    // it for elements outside the copy.
    if (isRoot && !copying_) scope->root = &node;
    if (&node == reused_) {
        ViewOrigin::Find(node)->scope = scope;
        ViewOrigin::Find(node)->element = element;
    } else {
        node.Add<ViewOrigin>(scope, element);
    }
    RectTransform::Of(node);
    // The component comes before the attributes, which look for their members on the node's
    // components. A plain Node gets none.
    if (name != "Node") AddComponent(name, node, {name, scope, element, {}, &node});
    Apply(element, node, scope, {});
    // Children come last, since Bind looks for the owner of an id among the components of the
    // nodes above, including those that "with" has added.
    BuildChildren(element, node, scope);
    return node;
}

Node& ViewBuilder::BuildIncluded(std::shared_ptr<const ViewFile> file, pugi::xml_node element, Node& parent,
                                 const Scope& scope) {
    // If A contains B and B contains A, the second A finds its own file two scopes out and fails
    // here instead of recursing without end. Files are compared by pointer.
    for (const ViewScope* around = scope.get(); around; around = around->outer.get()) {
        if (around->file == file) scope->file->Fail(element, {}, Quoted(file->Name()) + " would contain itself");
    }
    const auto inner = std::make_shared<ViewScope>();
    inner->file = std::move(file);
    inner->include = element;
    inner->outer = scope;
    // The included file has a new scope even within a copy, so its root and ids are recorded as in
    // a normal build.
    const bool copying = std::exchange(copying_, false);
    Node& node = BuildElement(inner->file->Root(), parent, inner);
    copying_ = copying;
    // If the including element is the root of its own file, one node is the root of both scopes.
    // VisitOwners allows for this.
    if (element == scope->file->Root() && !copying_) scope->root = &node;
    node.SetName(element.name());
    ViewOrigin& origin = *ViewOrigin::Find(node);
    // With several files nested root in root, each outer call overwrites this, so the outermost
    // including element remains and a copy covers the whole.
    origin.outerScope = scope;
    origin.outerElement = element;
    // Must follow the building of the inner file, which fills in parameters. If that file reads
    // $title, the title given here is spent and is not applied to the root as well.
    Apply(element, node, scope, inner->parameters);
    // Without an unnamed slot in the file, children that ask for no slot go directly below its
    // root.
    if (!inner->slots.contains("")) BuildChildren(element, node, scope, "");
    for (const pugi::xml_node child : element.children()) {
        const pugi::xml_attribute slot = child.attribute("slot");
        // Slots are known only after the file was built. One that an "if" left out was not
        // recorded, so asking for it fails.
        if (slot && !inner->slots.contains(slot.value())) {
            scope->file->Fail(child, "slot", Quoted(element.name()) + " has no slot " + Quoted(slot.value()));
        }
    }
    return node;
}

void ViewBuilder::BuildChildren(pugi::xml_node element, Node& parent, const Scope& scope,
                                std::optional<std::string_view> slot) {
    for (const pugi::xml_node child : element.children()) {
        if (child.type() != pugi::node_element) {
            if (child.type() == pugi::node_pcdata) {
                scope->file->Fail(child, {}, "text belongs into an attribute: text=\"...\"");
            }
            continue;
        }
        // A missing attribute reads as empty text, so the empty slot name selects the children
        // that ask for none.
        if (slot && *slot != child.attribute("slot").value()) continue;
        if (const pugi::xml_attribute condition = child.attribute("if")) {
            Value given{condition.value(), scope, child, "if", &parent};
            // The child is dropped if its parameter was not given or the text is exactly "false";
            // other texts keep it.
            if (!Resolve(given) || given.text == "false") continue;
        }
        if (std::string_view(child.name()) == "Slot") {
            // Here stands what the including element contains.
            const std::string_view name = child.attribute("name").value();
            scope->slots.emplace(name);
            // A slot makes no node of its own. Its contents are built in the outer scope, so their
            // parameters and ids belong to the file that wrote them. In the outermost file it
            // stays empty.
            if (scope->outer) BuildChildren(scope->include, parent, scope->outer, name);
        } else {
            BuildElement(child, parent, scope);
        }
    }
}

Component& ViewBuilder::AddComponent(std::string_view name, Node& node, const Value& cause) {
    const ElementType* type = ElementType::Find(name);
    if (!type) cause.Fail("there is no element " + Quoted(name) + Suggestion(name, KnownElements(views_)));
    if (!type->GetFactory()) cause.Fail(Quoted(name) + " only serves as a base of others");
    Component* component = nullptr;
    // A rebuilt root still has its components, so one of the same type is used again rather than
    // added twice.
    if (&node == reused_) {
        for (const auto& known : node.Components()) {
            if (ElementType::Find(typeid(*known)) == type) component = known.get();
        }
    }
    if (!component) component = &type->GetFactory()(node);
    // Kept for Finish, which checks that each of these has the parts it needs.
    made_.push_back({component, type, cause.scope, cause.element});
    return *component;
}

bool ViewBuilder::Resolve(Value& value) {
    // A default also holds when the including file only hands on a parameter that it was not given.
    std::optional<Value> fallback;
    // Each round moves one file outwards, so the loop ends at the outermost one at the latest. A
    // '$' without a letter after it, as in "$5", is plain text.
    while (value.text.size() > 1 && value.text[0] == '$' && std::isalpha(static_cast<unsigned char>(value.text[1]))) {
        // "$name" or "$name|default"
        const std::size_t bar = value.text.find('|');
        // In "$title|Shop" the bar is at 6, so 5 letters from position 1 give "title" and the
        // default is "Shop". Without a bar the length runs past the end and substr cuts it off
        // there.
        const std::string parameter = value.text.substr(1, bar - 1);
        const pugi::xml_attribute given = value.scope->include.attribute(parameter.c_str());
        value.scope->parameters.insert(parameter);
        if (bar != std::string::npos) {
            fallback = value;
            fallback->text.erase(0, bar + 1);
        }
        if (!given) {
            // The default is that of the last file that gave one: if "$title|Shop" leads to
            // title="$heading" and heading is missing, the result is "Shop". It is taken as it
            // stands, without another lookup.
            if (fallback) value = *fallback;
            return fallback.has_value();
        }
        // The text was written on the including element, so errors cite that place and the search
        // for methods starts at the node which that element became.
        value = {given.value(), value.scope->outer, value.scope->include, parameter, value.scope->root};
    }
    return true;
}

void ViewBuilder::Apply(pugi::xml_node element, Node& node, const Scope& scope, const Names& used) {
    BoxAttributes box;
    const auto apply = [&](pugi::xml_attribute attribute) {
        const std::string name = attribute.name();
        if (used.contains(name) || name == "slot" || name == "if") return;
        Value value{attribute.value(), scope, element, name, &node};
        // An attribute whose parameter was not given counts as not written.
        if (!Resolve(value)) return;
        try {
            // The value may come from elsewhere under another name.
            if (name == "id") {
                Bind(value, node);
            } else if (name == "active") {
                const bool active = ParseValue<bool>(value.text);
                // The first node must stay off until Finish is through, so its wish is only noted
                // for Run.
                if (&node == first_)
                    startsInactive_ = !active;
                else
                    node.SetActive(active);
            } else if (name == "with") {
                for (const std::string_view type : SplitValues(value.text, ' ')) AddComponent(type, node, value);
            } else if (!ApplyToNode(node, name, value.text) && !box.Take(name, value.text)) {
                ApplyAttribute(name, value, node);
            }
        } catch (const ValueError& error) {
            value.Fail(error.what());
        }
    };
    // The other attributes may belong to the components that "with" adds, and refine what the style sets.
    constexpr const char* First[] = {"with", "style"};
    for (const char* name : First) {
        if (const pugi::xml_attribute attribute = element.attribute(name)) apply(attribute);
    }
    for (const pugi::xml_attribute attribute : element.attributes()) {
        const std::string_view name = attribute.name();
        if (name != First[0] && name != First[1]) apply(attribute);
    }
    // The box takes effect once, after its attributes have been gathered in whatever order they
    // were written.
    box.Apply(node);
}

void ViewBuilder::ApplyAttribute(const std::string& name, const Value& value, Node& node) {
    // Type.attribute names a component, which is added if need be.
    std::string_view member = name;
    std::string_view wanted;
    // "CanvasGroup.alpha" splits into the type CanvasGroup and the member alpha. Without a dot,
    // the first component that has the member gets the value.
    if (const std::size_t dot = name.find('.'); dot != std::string::npos) {
        wanted = member.substr(0, dot);
        member.remove_prefix(dot + 1);
    }
    for (std::size_t i = 0; i < node.Components().size(); ++i) {
        Component& component = *node.Components()[i];
        const ElementType* type = ElementType::Find(typeid(component));
        if (!type || (!wanted.empty() && type->Name() != wanted)) continue;
        if (const ElementMember* found = type->FindMember(member)) return ApplyMember(component, *found, value);
    }
    if (!wanted.empty()) {
        Component& added = AddComponent(wanted, node, value);
        // Find cannot give null here, because AddComponent has already failed for an unknown type.
        if (const auto* found = ElementType::Find(wanted)->FindMember(member)) return ApplyMember(added, *found, value);
    } else {
        // A companion is added by the first attribute that needs it; later ones find it in the
        // loop above. Each name in Companions must be a registered type.
        for (const char* companion : Companions) {
            const ElementMember* found = ElementType::Find(companion)->FindMember(member);
            if (found) return ApplyMember(AddComponent(companion, node, value), *found, value);
        }
    }
    value.Fail("<" + std::string(value.element.name()) + "> has no attribute " + Quoted(name) +
               Suggestion(member, KnownAttributes(node)));
}

void ViewBuilder::ApplyMember(Component& component, const ElementMember& member, const Value& value) {
    switch (member.role) {
        case ElementMember::Role::Attribute:
            member.set(component, value.text);
            break;
        case ElementMember::Role::Event:
        case ElementMember::Role::Part:
            // Later, when everything is in place: values that the file sets call nobody.
            references_.push_back({&component, &member, value});
            break;
        case ElementMember::Role::Handler:
            // Methods are what the value of an event attribute names; they cannot be given a value
            // themselves.
            value.Fail(Quoted(member.name) + " is a method");
    }
}

template <class Visit>
bool ViewBuilder::VisitOwners(Node* node, const ViewScope& scope, const Node* last, Visit visit) {
    // The last node is still visited. If the walk does not meet it, it goes on to the top of the
    // tree.
    for (; node; node = node == last ? nullptr : node->Parent()) {
        const ViewOrigin* origin = ViewOrigin::Find(*node);
        const ViewScope* place = origin ? origin->scope.get() : nullptr;
        // The root of an included file is an element of the including file too.
        while (place && place != &scope && place->root == node) place = place->outer.get();
        // Nodes of other files are passed over without ending the walk, since contents of a slot
        // have them between themselves and their owners.
        if (place != &scope) continue;
        for (const auto& component : node->Components()) {
            const ElementType* type = ElementType::Find(typeid(*component));
            if (type && visit(*component, *type)) return true;
        }
    }
    return false;
}

void ViewBuilder::Connect(Component& component, const ElementMember& event, const Value& value) {
    const bool connected =
        VisitOwners(value.node, *value.scope, value.scope->root, [&](Component& owner, const ElementType& type) {
            const ElementMember* handler = type.FindMember(value.text);
            if (!handler || handler->role != ElementMember::Role::Handler) return false;
            // The nearest method of that name decides. If it does not fit the event, the build
            // fails rather than trying one further out.
            if (!event.connect(component, handler->handler(owner))) {
                value.Fail("the method " + Quoted(value.text) + " of " + type.Name() + " does not take what " +
                           event.name + " gives");
            }
            return true;
        });
    if (connected) return;
    // The second walk gathers the methods within reach, for the suggestion alone.
    std::vector<std::string> methods;
    VisitOwners(value.node, *value.scope, value.scope->root, [&](Component&, const ElementType& type) {
        for (const ElementType* base = &type; base; base = base->Base()) {
            for (const ElementMember& member : base->Members()) {
                if (member.role == ElementMember::Role::Handler) methods.push_back(member.name);
            }
        }
        return false;
    });
    value.Fail("no element around has a method " + Quoted(value.text) + Suggestion(value.text, methods));
}

void ViewBuilder::Bind(const Value& id, Node& node) {
    const std::string_view text = id.text;
    const std::size_t bracket = text.find('[');
    const std::string name(text.substr(0, bracket));
    std::string_view key;
    if (bracket != std::string_view::npos) {
        if (text.back() != ']') id.Fail("'[' without ']' in " + Quoted(text));
        // In "slots[gold]" the bracket is at 5 of 11 letters, so 4 letters from position 6 give
        // the key "gold". The node is then named "slots", without the key.
        key = text.substr(bracket + 1, text.size() - bracket - 2);
    }
    node.SetName(name);
    // Ids in a copy count as used from the start, so one that finds no owner there is no error.
    ids_.push_back({id, &node, copying_});
    if (copying_ && &node == first_) return;
    const bool bound = VisitOwners(
        node.Parent(), *id.scope, copying_ ? first_ : id.scope->root, [&](Component& owner, const ElementType& type) {
            const ElementMember* part = type.FindMember(name);
            return part && part->role == ElementMember::Role::Part && part->bind(owner, node, key);
        });
    if (bound) ids_.back().used = true;
}

void ViewBuilder::Finish() {
    // References go first: they mark ids as used, which the second loop checks, and fill parts,
    // which the third one checks.
    for (const Reference& reference : references_) {
        const Value& value = reference.value;
        if (reference.member->role == ElementMember::Role::Event) {
            Connect(*reference.owner, *reference.member, value);
            continue;
        }
        Node* target = nullptr;
        for (Id& id : ids_) {
            // Ids match within one use of a file. If several elements share a name, as with
            // "slots[a]" and "slots[b]", the first one built is taken.
            if (id.value.scope != value.scope || id.node->Name() != value.text) continue;
            target = id.node;
            id.used = true;
            break;
        }
        // A copy may refer to what stands around the original.
        if (!target && copying_ && value.scope->root) target = value.scope->root->Find(value.text);
        if (!target) value.Fail("there is no element with the id " + Quoted(value.text));
        if (!reference.member->bind(*reference.owner, *target, {})) {
            value.Fail(Quoted(value.text) + " is no element of the kind that " + value.attribute + " needs");
        }
    }
    for (const Id& id : ids_) {
        if (id.used) continue;
        std::string wrongKind;
        // Tells two errors apart: an owner has a part of this name but did not accept the node, or
        // no owner knows the name.
        VisitOwners(id.node->Parent(), *id.value.scope, id.value.scope->root, [&](Component&, const ElementType& type) {
            const ElementMember* part = type.FindMember(id.node->Name());
            if (part && part->role == ElementMember::Role::Part) wrongKind = type.Name();
            return !wrongKind.empty();
        });
        if (!wrongKind.empty()) {
            id.value.Fail("<" + std::string(id.value.element.name()) + "> is not what " + wrongKind + " needs as " +
                          Quoted(id.value.text));
        }
        id.value.Fail("nothing uses the id " + Quoted(id.value.text) +
                      "; an element that only needs a name has name=\"...\"");
    }
    for (const Made& made : made_) {
        for (const ElementType* type = made.type; type; type = type->Base()) {
            for (const ElementMember& member : type->Members()) {
                // Members without a misses function are optional here. The base types are checked
                // too, as their parts belong to the same component.
                if (!member.misses || !member.misses(*made.component)) continue;
                made.scope->file->Fail(made.element, {},
                                       made.type->Name() + " needs an element with the id " + Quoted(member.name));
            }
        }
    }
}

}  // namespace engine
