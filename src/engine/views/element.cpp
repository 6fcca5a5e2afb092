/*
 * Keeps the registry of element types and answers searches in it by name, by C++ type and by
 * member. Each ElementType enters itself from its constructor, and links to its base only when
 * Base() is first asked. The registry holds plain pointers and views of the types' names, so a
 * registered type must stay at its address for as long as anyone searches.
 */
#include "engine/views/element.h"

#include <algorithm>
#include <cctype>
#include <cstdio>
#include <cstdlib>
#include <unordered_map>

namespace engine {

namespace {

struct Registry {
    std::unordered_map<std::string_view, const ElementType*> byName;
    // By address, of which a program has one for each type: a type_index would hash the type's name every time.
    std::unordered_map<const std::type_info*, const ElementType*> byType;
};

// Types describe themselves before main() begins, in any order.
Registry& AllTypes() {
    // Built at the first call, so it is ready for whichever static ElementType is constructed
    // first.
    static Registry registry;
    return registry;
}

}  // namespace

// The base is kept without its namespace, to match registered names: "engine::Widget" becomes
// "Widget". Without a colon, rfind gives npos, and adding 1 wraps to 0, which keeps the whole
// text.
ElementType::ElementType(std::string_view name, std::string_view base, const std::type_info& type, Factory factory,
                         std::vector<ElementMember> members)
    : name_(name), baseName_(base.substr(base.rfind(':') + 1)), factory_(factory), members_(std::move(members)) {
    // The key views name_, not the argument, so its characters live as long as the type itself.
    if (!AllTypes().byName.emplace(name_, this).second) {
        // Before main() there is nobody to catch an exception.
        std::fprintf(stderr, "Two types of elements are called %s.\n", name_.c_str());
        std::abort();
    }
    AllTypes().byType.emplace(&type, this);
}

const ElementType* ElementType::Find(std::string_view name) {
    const auto& types = AllTypes().byName;
    const auto found = types.find(name);
    return found == types.end() ? nullptr : found->second;
}

const ElementType* ElementType::Find(const std::type_info& type) {
    const auto& types = AllTypes().byType;
    const auto found = types.find(&type);
    return found == types.end() ? nullptr : found->second;
}

std::vector<const ElementType*> ElementType::All() {
    std::vector<const ElementType*> types;
    for (const auto& [name, type] : AllTypes().byName) types.push_back(type);
    // The hash map has no useful order; sorting makes the result the same on every run.
    std::ranges::sort(types, {}, &ElementType::Name);
    return types;
}

// Only a base that was found is remembered. A missing one gives null, which ends the walk in
// FindMember, and is searched for again at the next call.
const ElementType* ElementType::Base() const {
    if (!base_ && !baseName_.empty()) base_ = Find(baseName_);
    return base_;
}

// Goes from the type itself towards its bases, so a member of a derived type hides one of the same
// name further up. For a Row, "padding" is found two steps up, in LayoutGroup.
const ElementMember* ElementType::FindMember(std::string_view name) const {
    for (const ElementType* type = this; type; type = type->Base()) {
        for (const ElementMember& member : type->members_) {
            if (member.name == name) return &member;
        }
    }
    return nullptr;
}

std::string detail::AttributeName(std::string_view member) {
    // The bare name "Set" is left whole, as removing the prefix would leave no first letter to
    // change.
    if (member.starts_with("Set") && member.size() > 3) member.remove_prefix(3);
    if (member.ends_with('_')) member.remove_suffix(1);
    std::string name(member);
    // The cast matters because tolower is undefined for negative char values.
    name.front() = static_cast<char>(std::tolower(static_cast<unsigned char>(name.front())));
    return name;
}

}  // namespace engine
