#pragma once

#include <exception>
#include <memory>
#include <string_view>

#include "engine/assets/assets.h"
#include "engine/views/value.h"

namespace engine {

// Attributes that take an asset (a figure, an effect, an animator's controller) are written as its key.
template <class T>
requires requires {
    AssetType<T>::folder;
}
void Parse(std::string_view text, std::shared_ptr<const T>& value) {
    try {
        value = text.empty() ? nullptr : Assets::Current().Get<T>(text);
    } catch (const std::exception& error) {
        throw ValueError(error.what());
    }
}

}  // namespace engine
