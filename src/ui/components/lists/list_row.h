#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/cancellation.h"
#include "engine/ui/button.h"

namespace ui {

using namespace engine;

// For the class of a cell, beside its widget base: whatever a fill starts ends when the list takes the cell back.
//
//     class MailRow : public Widget, public ListRow { … };
//     row.IsAbout(id);
//     row.WhenClicked(*row.collect, [this, id] { Collect(id); });
class ListRow {
public:
    virtual ~ListRow() = default;

    void Keep(Subscription subscription) { held_.push_back(std::move(subscription)); }
    void WhenClicked(Button& button, std::function<void()> handler) {
        Keep(button.OnClick().Subscribe(std::move(handler)));
    }
    // Whom or what the row shows now, where its buttons cost something or concern somebody: when another one takes its
    // place in the list, a press that was meant for the former does nothing.
    void IsAbout(std::string_view id);
    // For what waits on behalf of the present use.
    CancellationToken UseToken() const { return use_.Token(); }

    void Recycle() {
        held_.clear();
        std::exchange(use_, {}).Cancel();
    }

private:
    std::string id_;
    std::vector<Subscription> held_;
    CancellationSource use_;
};

}  // namespace ui
