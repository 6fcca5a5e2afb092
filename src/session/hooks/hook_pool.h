#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <typeindex>
#include <utility>
#include <vector>

#include "session/hooks/hook_serializer.h"

namespace session {

// What others want called when something happens in the metagame. A hook takes pointers to what it wants to know: each
// is the first of the given arguments of that type, else the message of that type in the payload that the server sent
// along, else null. It returns a message for the server, or null.
//
//     pool.AddHook([](const Player* player, const protos::Gift* gift) -> session::MessagePointer { ... });
//     std::string results = pool.CallHooks(answer.additional_payload(), player);
class HookPool {
public:
    explicit HookPool(std::shared_ptr<const IHookSerializer> serializer) : serializer_(std::move(serializer)) {}
    HookPool(const HookPool&) = delete;
    HookPool& operator=(const HookPool&) = delete;

    template <class Hook>
    void AddHook(Hook hook) {
        Add(std::function(std::move(hook)));
    }

    // Calls every hook in the order in which they came and returns what they returned, packed by the pool's serializer.
    // Throws when a hook needs the payload and it can't be read; hooks after that one are not called.
    template <class... Arguments>
    std::string CallHooks(std::string_view payload, const Arguments&... arguments) const {
        return Call({{typeid(Arguments), &arguments}...}, payload);
    }
    // Without a payload.
    template <class... Arguments>
    std::string CallHooksWith(const Arguments&... arguments) const {
        return Call({{typeid(Arguments), &arguments}...}, serializer_->Marshal({}));
    }

private:
    struct Given {
        std::type_index Type;
        const void* Value;
    };
    using Call_ = std::function<MessagePointer(const std::vector<Given>&, std::string_view payload)>;

    // The value for one place of a hook's parameter list.
    template <class Parameter>
    std::shared_ptr<const Parameter> Find(const std::vector<Given>& given, std::string_view payload) const {
        for (const Given& argument : given) {
            // Belongs to the caller.
            if (argument.Type == typeid(Parameter))
                return {MessagePointer(), static_cast<const Parameter*>(argument.Value)};
        }
        if constexpr (std::is_base_of_v<google::protobuf::Message, Parameter>) {
            return std::static_pointer_cast<const Parameter>(
                UnmarshalOrExplain(*serializer_, payload, Parameter::default_instance()));
        }
        return nullptr;
    }

    template <class... Parameters>
    void Add(std::function<MessagePointer(const Parameters*...)> hook) {
        hooks_.push_back([this, hook = std::move(hook)](const std::vector<Given>& given, std::string_view payload) {
            const std::tuple<std::shared_ptr<const Parameters>...> found{Find<Parameters>(given, payload)...};
            return std::apply([&](const auto&... values) { return hook(values.get()...); }, found);
        });
    }

    std::string Call(const std::vector<Given>& given, std::string_view payload) const {
        std::vector<MessagePointer> results;
        for (const Call_& hook : hooks_) {
            if (MessagePointer result = hook(given, payload)) results.push_back(std::move(result));
        }
        return serializer_->Marshal(results);
    }

    std::shared_ptr<const IHookSerializer> serializer_;
    std::vector<Call_> hooks_;
};

}  // namespace session
