#pragma once

#include <functional>
#include <utility>
#include <vector>

#include "engine/core/cancellation.h"
#include "engine/ui/button.h"

namespace ui {

using namespace engine;

// For the class of a cell, beside its widget base: whatever a fill starts ends when the list takes the cell back.
//
//     class MailRow : public Widget, public ListRow { … };
//     row.WhenClicked(*row.collect, [this, id] { Collect(id); });
class ListRow {
public:
    virtual ~ListRow() = default;

    void Keep(Subscription subscription) { held_.push_back(std::move(subscription)); }
    void WhenClicked(Button& button, std::function<void()> handler) {
        Keep(button.OnClick().Subscribe(std::move(handler)));
    }
    // For what waits on behalf of the present use.
    CancellationToken UseToken() const { return use_.Token(); }

    void Recycle() {
        held_.clear();
        std::exchange(use_, {}).Cancel();
    }

private:
    std::vector<Subscription> held_;
    CancellationSource use_;
};

}  // namespace ui
