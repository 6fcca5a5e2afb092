#pragma once

#include <string_view>
#include <vector>

#include "engine/scene/ref.h"
#include "engine/ui/label.h"

namespace foundation {

// A number in a row of labels with one digit each, for counters that run fast. Places that the number doesn't need show
// `empty`; a number with more digits than labels loses those that have no place.
class DigitLabel final : public engine::Component {
public:
    std::vector<engine::Ref<engine::Label>> SingleDigitLabels;

    // The first label shows the ones.
    void SetValueAlignRight(int value, std::string_view empty = {});
    // The first label shows the highest digit.
    void SetValueAlignLeft(int value, std::string_view empty = {});

private:
    void Show(std::string_view digits, std::string_view empty);
};

}  // namespace foundation
