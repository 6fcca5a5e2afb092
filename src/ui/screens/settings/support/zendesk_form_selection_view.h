#pragma once

#include <functional>
#include <vector>

#include "engine/ui/optional_ref.h"
#include "ui/screens/settings/support/form_widgets.h"

namespace services {
class ZendeskFormSelectionModel;
struct ZendeskField;
}  // namespace services

namespace ui {

class SmartInputField;
class ToggleButton;

// A field of a form. Its view file gives it one of the three controls.
class SupportQuestion final : public Widget {
public:
    Ref<foundation::SmartText> question, description;
    OptionalRef<DropdownField> choice;
    OptionalRef<SmartInputField> answer;
    OptionalRef<ToggleButton> checkbox;
};

// The choice of the form, its message, and a control for each of its fields.
class ZendeskFormSelectionView final : public Widget {
public:
    Ref<DropdownField> formSelectionDropdown;
    Ref<MessageField> messageField;
    Ref<Node> fields;

    // Follows the model until it is released. `unfold` offers the options of a dropdown that is pressed.
    void Init(services::ZendeskFormSelectionModel& model, std::function<Task<>(Ref<DropdownField>)> unfold);
    // The model may go afterwards.
    void Release();

private:
    void DrawSelector();
    void SetFormFields();
    void AddField(const services::ZendeskField& field);
    void UnfoldWhenPressed(DropdownField& field, std::vector<Subscription>& subscriptions);

    services::ZendeskFormSelectionModel* model_ = nullptr;
    std::function<Task<>(Ref<DropdownField>)> unfold_;
    std::vector<Ref<Node>> activeFields_;
    std::vector<Subscription> subscriptions_, fieldSubscriptions_;
};

}  // namespace ui
