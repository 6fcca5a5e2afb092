#pragma once

#include <any>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <utility>
#include <vector>

#include "engine/scene/component.h"
#include "engine/scene/node.h"
#include "engine/scene/ref.h"
#include "engine/ui/optional_ref.h"
#include "engine/ui/view_event.h"
#include "engine/views/value.h"

// Tells view files about a component type: its base, then every member that a file may name. What a member is decides
// how a file uses it:
//
//     Ref<Label> title;                         id="title" puts the element's label here; the file has to have one
//     OptionalRef<Node> badge;                  one that may be missing
//     std::vector<Ref<Picture>> stars;          all elements with id="stars", in their order
//     std::map<std::string, Ref<Node>> panels;  id="panels[gold]"
//     float fadeTime;  void SetSpeed(float);    fadeTime="0.3"  speed="2"
//     ViewEvent<> OnClick;                      onClick="OnBuy" calls the method OnBuy of an element around it
//     void OnBuy();                             such a method
//
// It stands in the type's .cpp file, inside its namespace:
//
//     ELEMENT(ShopView, View, title, stars, panels, fadeTime, OnBuy)
//
// clang-format off
#define ELEMENT(Type, Base, ...)                                                          \
    static const ::engine::ElementType Type##Element(#Type, #Base, typeid(Type),          \
                                                     ::engine::detail::FactoryOf<Type>(), \
                                                     {HC_FOR_EACH(HC_MEMBER, Type, __VA_ARGS__)});
#define HC_MEMBER(Type, member) ::engine::detail::DescribeMember<Type, &Type::member>(#member),
// clang-format on

#define HC_PARENS ()
#define HC_EXPAND(...) HC_EXPAND3(HC_EXPAND3(HC_EXPAND3(HC_EXPAND3(__VA_ARGS__))))
#define HC_EXPAND3(...) HC_EXPAND2(HC_EXPAND2(HC_EXPAND2(HC_EXPAND2(__VA_ARGS__))))
#define HC_EXPAND2(...) HC_EXPAND1(HC_EXPAND1(HC_EXPAND1(HC_EXPAND1(__VA_ARGS__))))
#define HC_EXPAND1(...) __VA_ARGS__
#define HC_FOR_EACH(macro, type, ...) __VA_OPT__(HC_EXPAND(HC_FOR_EACH_STEP(macro, type, __VA_ARGS__)))
#define HC_FOR_EACH_STEP(macro, type, first, ...) \
    macro(type, first) __VA_OPT__(HC_FOR_EACH_AGAIN HC_PARENS(macro, type, __VA_ARGS__))
#define HC_FOR_EACH_AGAIN() HC_FOR_EACH_STEP

namespace engine {

// One name that view files can use on a component.
struct ElementMember {
    enum class Role { Attribute, Part, Event, Handler };

    std::string name;
    Role role;
    // Attribute: takes its value from a text; throws ValueError.
    void (*set)(Component&, std::string_view text) = nullptr;
    // Part: takes what it needs from an element; false when that has no such component.
    bool (*bind)(Component&, Node& element, std::string_view key) = nullptr;
    // Part, Event: as if no file had named it.
    void (*unbind)(Component&) = nullptr;
    // Whether a part that has to be there is missing.
    bool (*misses)(const Component&) = nullptr;
    // Handler: the method as a std::function. Event: calls such a function; false when it takes other arguments.
    std::any (*handler)(Component&) = nullptr;
    bool (*connect)(Component&, const std::any& handler) = nullptr;
};

// What view files know of a component type.
class ElementType {
public:
    using Factory = Component& (*)(Node&);

    ElementType(std::string_view name, std::string_view base, const std::type_info& type, Factory factory,
                std::vector<ElementMember> members);
    ElementType(const ElementType&) = delete;
    ElementType& operator=(const ElementType&) = delete;

    // Null for a name or a type that was never described.
    static const ElementType* Find(std::string_view name);
    static const ElementType* Find(const std::type_info& type);
    // In alphabetical order.
    static std::vector<const ElementType*> All();

    const std::string& Name() const { return name_; }
    const ElementType* Base() const;
    // Null for a type that only serves as a base.
    Factory GetFactory() const { return factory_; }
    const std::vector<ElementMember>& Members() const { return members_; }
    // Looks in the bases too.
    const ElementMember* FindMember(std::string_view name) const;

private:
    std::string name_, baseName_;
    // Looked up at its first use: it may be described after this type.
    mutable const ElementType* base_ = nullptr;
    Factory factory_;
    std::vector<ElementMember> members_;
};

namespace detail {

template <class Type>
constexpr ElementType::Factory FactoryOf() {
    constexpr bool isComponent = std::is_base_of_v<Component, Type>;
    static_assert(isComponent, "View files are made of components: derive the class from Component or Widget");
    if constexpr (isComponent && std::is_default_constructible_v<Type>) {
        return [](Node& node) -> Component& { return node.Add<Type>(); };
    } else {
        return nullptr;
    }
}

// How a member is spelled in a view file: SetFadeTime, OnClick and fadeTime_ are fadeTime, onClick and fadeTime.
std::string AttributeName(std::string_view member);

template <class T>
T* PartIn(Node& element) {
    if constexpr (std::is_same_v<T, Node>)
        return &element;
    else
        return element.Get<T>();
}

// Fields that refer to parts of a view.
template <class T>
struct Parts {
    static constexpr bool known = false;
};
template <class T>
struct Parts<Ref<T>> {
    static constexpr bool known = true;
    using Type = T;
    static void Put(Ref<T>& field, T* part, std::string_view) { field = part; }
    static bool Misses(const Ref<T>& field) { return !field; }
};
template <class T>
struct Parts<OptionalRef<T>> {
    static constexpr bool known = true;
    using Type = T;
    static void Put(Ref<T>& field, T* part, std::string_view) { field = part; }
    static bool Misses(const Ref<T>&) { return false; }
};
template <class T>
struct Parts<std::vector<Ref<T>>> {
    static constexpr bool known = true;
    using Type = T;
    static void Put(std::vector<Ref<T>>& field, T* part, std::string_view) { field.emplace_back(part); }
    static bool Misses(const std::vector<Ref<T>>&) { return false; }
};
template <class K, class T>
struct Parts<std::map<K, Ref<T>>> {
    static constexpr bool known = true;
    using Type = T;
    static void Put(std::map<K, Ref<T>>& field, T* part, std::string_view key) { field[ParseValue<K>(key)] = part; }
    static bool Misses(const std::map<K, Ref<T>>&) { return false; }
};

// Events that view files connect to methods.
template <class T>
struct Events {
    static constexpr bool known = false;
};
template <class... Args>
struct Events<ViewEvent<Args...>> {
    static constexpr bool known = true;
    static bool Connect(ViewEvent<Args...>& event, const std::any& handler) {
        if (const auto* exact = std::any_cast<std::function<void(Args...)>>(&handler))
            event.Bind(*exact);
        else if (const auto* plain = std::any_cast<std::function<void()>>(&handler))
            event.Bind([call = *plain](Args...) { call(); });
        else if (const auto* task = std::any_cast<std::function<Task<>()>>(&handler))
            event.Bind([call = *task](Args...) { call().Forget(); });
        else
            return false;
        return true;
    }
};
template <>
struct Events<AsyncEvent> {
    static constexpr bool known = true;
    static bool Connect(AsyncEvent& event, const std::any& handler) {
        const auto* task = std::any_cast<std::function<Task<>()>>(&handler);
        if (task) event.Bind(*task);
        return task != nullptr;
    }
};

template <class Type, auto Member, class Value>
ElementMember DescribeField(std::string_view name) {
    using Role = ElementMember::Role;
    if constexpr (Parts<Value>::known) {
        return {
            .name = AttributeName(name),
            .role = Role::Part,
            .bind =
                [](Component& owner, Node& element, std::string_view key) {
                    auto* part = PartIn<typename Parts<Value>::Type>(element);
                    if (part) Parts<Value>::Put(static_cast<Type&>(owner).*Member, part, key);
                    return part != nullptr;
                },
            .unbind = [](Component& owner) { static_cast<Type&>(owner).*Member = Value(); },
            .misses =
                [](const Component& owner) { return Parts<Value>::Misses(static_cast<const Type&>(owner).*Member); }};
    } else if constexpr (Events<Value>::known) {
        return {.name = AttributeName(name),
                .role = Role::Event,
                .unbind = [](Component& owner) { (static_cast<Type&>(owner).*Member).Unbind(); },
                .connect =
                    [](Component& owner, const std::any& handler) {
                        return Events<Value>::Connect(static_cast<Type&>(owner).*Member, handler);
                    }};
    } else {
        return {
            .name = AttributeName(name), .role = Role::Attribute, .set = [](Component& owner, std::string_view text) {
                static_cast<Type&>(owner).*Member = ParseValue<Value>(text);
            }};
    }
}

template <class Type, auto Member, class Result, class... Args>
ElementMember DescribeMethod(std::string_view name) {
    using Role = ElementMember::Role;
    using Returned = std::remove_reference_t<Result>;
    if constexpr (Events<Returned>::known) {
        return {.name = AttributeName(name),
                .role = Role::Event,
                .unbind = [](Component& owner) { (static_cast<Type&>(owner).*Member)().Unbind(); },
                .connect =
                    [](Component& owner, const std::any& handler) {
                        return Events<Returned>::Connect((static_cast<Type&>(owner).*Member)(), handler);
                    }};
    } else {
        if constexpr (sizeof...(Args) == 1 && std::is_void_v<Result>) {
            if (name.starts_with("Set")) {
                return {.name = AttributeName(name),
                        .role = Role::Attribute,
                        .set = [](Component& owner, std::string_view text) {
                            (static_cast<Type&>(owner).*Member)(ParseValue<std::remove_cvref_t<Args>...>(text));
                        }};
            }
        }
        return {.name = std::string(name), .role = Role::Handler, .handler = [](Component& owner) -> std::any {
                    // The element that raises the event may outlive the one that listens.
                    const Ref<Type> listener = &static_cast<Type&>(owner);
                    return std::function<Result(Args...)>([listener](Args... args) -> Result {
                        if (!listener) return Result();
                        return (listener.Get()->*Member)(std::forward<Args>(args)...);
                    });
                }};
    }
}

template <class Type, auto Member, class C, class Value>
ElementMember Describe(Value C::*, std::string_view name) {
    return DescribeField<Type, Member, Value>(name);
}
template <class Type, auto Member, class C, class Result, class... Args>
ElementMember Describe(Result (C::*)(Args...), std::string_view name) {
    return DescribeMethod<Type, Member, Result, Args...>(name);
}

template <class Type, auto Member>
ElementMember DescribeMember(std::string_view name) {
    return Describe<Type, Member>(Member, name);
}

}  // namespace detail

}  // namespace engine
