#include "services/accounts/dummy_provider_login_popup.h"

#include <utility>

#include "engine/ui/input_field.h"
#include "engine/ui/label.h"
#include "engine/ui/ui.h"
#include "engine/views/element.h"
#include "engine/views/views.h"

namespace services {

ELEMENT(DummyProviderLoginPopup, Widget, area, title, idField, tokenField, OnConfirm, OnCancel)

void DummyProviderLoginPopup::Setup(const std::string& providerName, ConfirmAction confirmAction,
                                    std::function<void()> cancelAction) {
    title->SetPlayerText("Login into " + providerName);
    confirmAction_ = std::move(confirmAction);
    cancelAction_ = std::move(cancelAction);
}

void DummyProviderLoginPopup::OnConfirm() {
    if (confirmAction_) confirmAction_(idField->Text(), tokenField->Text());
}

void DummyProviderLoginPopup::OnCancel() {
    if (cancelAction_) cancelAction_();
}

void DummyProviderLoginPopup::OnResized() {
    const engine::Vec2 screen = Box().Size();
    const float scale = GUISizer::Scale(screen.x, screen.y);
    if (area) area->SetScale({scale, scale, 1});
}

void DummyProviderLoginViewController::Setup(const std::string& providerName,
                                             DummyProviderLoginPopup::ConfirmAction confirmAction,
                                             std::function<void()> cancelAction) {
    LoadView().Setup(providerName, std::move(confirmAction), std::move(cancelAction));
}

void DummyProviderLoginViewController::Present() {
    LoadView().SetVisible(true);
}

void DummyProviderLoginViewController::Dismiss() {
    if (!view_) return;
    view_->SetVisible(false);
    view_->Owner().Destroy();
    view_ = {};
}

DummyProviderLoginPopup& DummyProviderLoginViewController::LoadView() {
    if (!view_) {
        view_ = &engine::Views::Current().Create<DummyProviderLoginPopup>(engine::Ui::Current().Root());
        view_->SetVisible(false);
    }
    return *view_;
}

}  // namespace services
