#pragma once

#include <string>
#include <vector>

#include "engine/ui/label.h"
#include "engine/ui/list_view.h"

namespace engine {

// A choice among a few texts, which unfold when it is pressed.
class Dropdown final : public Widget {
public:
    // The chosen text, and the list of all; its cells are buttons with a label.
    Ref<Label> label;
    Ref<ListView> list;

    ViewEvent<int>& OnChanged() { return changed_; }

    const std::vector<std::string>& Options() const { return options_; }
    // Chooses the first one, without telling anybody.
    void SetOptions(std::vector<std::string> options);
    // -1: there are no options.
    int Index() const { return index_; }
    // Tells the listeners, if it is a change.
    void SetIndex(int index);
    void SetIndexSilently(int index);

    void OnToggle();
    void OnChoose(int index);
    void OnCreated() override;
    void OnDisabled() override;

private:
    std::vector<std::string> options_;
    int index_ = -1;
    ViewEvent<int> changed_;
};

}  // namespace engine
