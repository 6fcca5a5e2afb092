#pragma once

#include <string>

namespace analytics {

// What the catalogue needs to know of the player.
class IPlayerDataProvider {
public:
    virtual ~IPlayerDataProvider() = default;
    virtual std::string PublicId() const = 0;
};

}  // namespace analytics
