/*
 * Passes the values of controls on to others: to a bar, to a label, to a button that is enabled or
 * not, and to the slider, which two handlers move by one.
 */
#include <fmt/format.h>

#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/slider.h"
#include "engine/views/element.h"

namespace app {

using namespace engine;

class ValuesPage : public Widget {
public:
    Ref<ProgressBar> volume;
    Ref<Slider> amount;
    Ref<Label> amountText;
    Ref<Button> play;

    void OnVolume(float value) { volume->SetValue(value); }
    void OnAmount(float value) { amountText->SetText(fmt::format("{} / 10", value)); }
    // Goes by what the slider holds at the moment: from 7 it asks for 6.
    void OnLess() { amount->SetValue(amount->Value() - 1); }
    void OnMore() { amount->SetValue(amount->Value() + 1); }
    void OnAgreed(bool agreed) { play->SetInteractable(agreed); }
};
ELEMENT(ValuesPage, Widget, volume, amount, amountText, play, OnVolume, OnAmount, OnLess, OnMore, OnAgreed)

}  // namespace app
