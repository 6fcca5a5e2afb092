#pragma once

#include <string>

namespace ui {

// What the ways to more event coins ask of the quest screen.
class IQuestScreen {
public:
    virtual ~IQuestScreen() = default;
    virtual void SelectTabByQuestId(const std::string& questId) = 0;
};

}  // namespace ui
