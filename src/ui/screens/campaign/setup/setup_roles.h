#pragma once

#include <memory>

#include "ui/framework/forward.h"

namespace metagame {
class Hero;
}

// What the match setup asks of the screens of other families. Their controllers derive from these.
namespace ui {

class IHeroDetailsScreen {
public:
    virtual ~IHeroDetailsScreen() = default;
    virtual void Setup(std::shared_ptr<metagame::Hero> hero) = 0;
};

// Defined beside the support screens.
Task<> ShowCustomerSupport(UIContext& context);

}  // namespace ui
