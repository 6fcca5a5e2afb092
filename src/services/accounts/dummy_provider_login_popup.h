#pragma once

#include <functional>
#include <string>

#include "engine/scene/ref.h"
#include "engine/ui/widget.h"

namespace engine {
class InputField;
class Label;
}  // namespace engine

namespace services {

// Fits what was laid out for a reference screen into the real one.
namespace GUISizer {

inline constexpr float WIDTH = 1024, HEIGHT = 768;

constexpr float Scale(float width, float height) {
    return width * HEIGHT < height * WIDTH ? width / WIDTH : height / HEIGHT;
}

}  // namespace GUISizer

// Asks a developer for an id and a token. It lies over everything and knows nothing of the game's screens.
class DummyProviderLoginPopup final : public engine::Widget {
public:
    using ConfirmAction = std::function<void(const std::string& id, const std::string& token)>;

    engine::Ref<engine::Node> area;
    engine::Ref<engine::Label> title;
    engine::Ref<engine::InputField> idField, tokenField;

    void Setup(const std::string& providerName, ConfirmAction confirmAction, std::function<void()> cancelAction);
    void OnConfirm();
    void OnCancel();
    void OnResized() override;

private:
    ConfirmAction confirmAction_;
    std::function<void()> cancelAction_;
};

class DummyProviderLoginViewController {
public:
    DummyProviderLoginViewController() = default;
    DummyProviderLoginViewController(const DummyProviderLoginViewController&) = delete;
    DummyProviderLoginViewController& operator=(const DummyProviderLoginViewController&) = delete;
    ~DummyProviderLoginViewController() { Dismiss(); }

    void Setup(const std::string& providerName, DummyProviderLoginPopup::ConfirmAction confirmAction,
               std::function<void()> cancelAction);
    void Present();
    // What was typed goes with it.
    void Dismiss();
    bool IsPresented() const { return static_cast<bool>(view_); }

private:
    DummyProviderLoginPopup& LoadView();

    engine::Ref<DummyProviderLoginPopup> view_;
};

}  // namespace services
