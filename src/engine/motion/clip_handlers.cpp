/*
 * Runs the component method that a clip event names, looking it up in the element types from the
 * node upwards.
 */
#include "engine/motion/clip_handlers.h"

#include <any>
#include <functional>

#include "engine/motion/clip.h"
#include "engine/scene/node.h"
#include "engine/views/element.h"

namespace engine {

void CallHandler(Node& node, const ClipEvent& event) {
    for (const Node* place = &node; place; place = place->Parent()) {
        for (const auto& component : place->Components()) {
            const ElementType* const type = ElementType::Find(typeid(*component));
            const ElementMember* const member = type ? type->FindMember(event.name) : nullptr;
            if (!member || member->role != ElementMember::Role::Handler) continue;
            const std::any handler = member->handler(*component);
            // The casts need the exact signature; a handler of any other kind is passed over and
            // the search goes on. Returning with the call means the components, which the handler
            // may have changed, aren't walked any further.
            if (const auto* plain = std::any_cast<std::function<void()>>(&handler)) return (*plain)();
            if (const auto* counted = std::any_cast<std::function<void(int)>>(&handler)) return (*counted)(event.value);
        }
    }
}

}  // namespace engine
