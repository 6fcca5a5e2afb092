#pragma once

#include <utility>

#include "engine/scene/ref.h"

namespace engine {

// A part that a view file may leave out. Without a plain Ref's part a view doesn't load.
template <class T>
class OptionalRef : public Ref<T> {
public:
    using Ref<T>::Ref;
    OptionalRef(Ref<T> other) : Ref<T>(std::move(other)) {}
};

}  // namespace engine
