/*
 * Greets the player by the name being typed and keeps the page clear of the on-screen keyboard.
 * Screen changes, real or pretended, all end in MakeRoom, which reads the height back from Ui.
 */
#include "engine/ui/input_field.h"
#include "engine/ui/ui.h"
#include "engine/views/element.h"

namespace app {

using namespace engine;

class FieldsPage : public Widget {
public:
    Ref<InputField> name;
    Ref<Label> greeting;
    Ref<RectTransform> page, keyboard;

    void OnEnabled() override {
        screen_ = Ui::Current().ScreenChanged().Subscribe([this] { MakeRoom(); });
        check_ = name->OnCheck().Subscribe([](std::string_view, char32_t character, bool& accepted) {
            const bool isLetter = character >= 128 || std::isalnum(static_cast<int>(character));
            // The flag is only ever narrowed, so a refusal from elsewhere stands. Codes from 128
            // up pass untested, as std::isalnum is defined for byte values only.
            accepted &= isLetter;
        });
        MakeRoom();
    }

    // The pretended height is stored in the shared Ui, so it would outlast this page.
    void OnDisabled() override { OnPretend(false); }

    // A desktop has no keyboard on its screen.
    void OnPretend(bool shown) {
        Ui& ui = Ui::Current();
        Screen screen = ui.GetScreen();
        screen.keyboardHeight = shown ? 0.4f * screen.size.y : 0;
        ui.SetScreen(screen);
    }

    void OnName(const std::string& text) { greeting->SetPlayerText("Hello " + text); }
    void OnNameDone(const std::string& text) {
        if (text.empty()) greeting->SetText("Who are you?");
    }

private:
    void MakeRoom() {
        const Ui& ui = Ui::Current();
        // The screen counts pixels, the layout units: 400 pixels at 2 pixels per unit make 200
        // units.
        const float height = ui.GetScreen().keyboardHeight / ui.PixelsPerUnit();
        keyboard->SetSize(Axis::Vertical, height);
        page->SetOffsets({0, height}, {0, 0});
    }

    Subscription screen_, check_;
};
ELEMENT(FieldsPage, Widget, name, greeting, page, keyboard, OnName, OnNameDone, OnPretend)

}  // namespace app
