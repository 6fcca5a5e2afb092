#pragma once

#include <memory>
#include <string>
#include <vector>

#include "ui/framework/controller.h"

namespace ui {

// A part of a screen with parts, observers and tokens of its own. An override of a step calls this class's first.
class ViewControllerComponent : public Controller, public IViewControllerComponent {
public:
    ViewControllerComponent() : Controller(nullptr) {}
    // For one that needs the context before it is added.
    explicit ViewControllerComponent(UIContext& context) : Controller(&context) {}

    void OnAdded(Controller& owner) override { BelongTo(owner); }
    void PresentImplementation() override;
    void DismissImplementation() override;
    void FocusIn() override;
    void FocusOut(bool willDismiss) override;
};

// A whole controller as a part of another. Whether its view is seen is the owner's business.
class ViewControllerAsComponent final : public IViewControllerComponent {
public:
    explicit ViewControllerAsComponent(ScreenPtr<> controller) : controller_(controller.Shared()) {}
    // For one that is a member of the owner.
    explicit ViewControllerAsComponent(ui::ViewController& member) : controller_(std::shared_ptr<void>(), &member) {}

    ui::ViewController& ViewController() const { return *controller_; }

    void OnAdded(Controller& owner) override;
    void PresentImplementation() override;
    void DismissImplementation() override;
    void FocusIn() override;
    void FocusOut(bool willDismiss) override;

private:
    std::shared_ptr<ui::ViewController> controller_;
};

// Shows one of several controllers at a time. Each is presented when it is first shown, and all are dismissed together.
class ViewControllerToggle final : public IViewControllerComponent {
public:
    // Throws when the key is taken.
    void AddComponent(std::string key, ViewControllerAsComponent child);
    template <class Child>
    void AddComponent(std::string key, Child&& child) {
        AddComponent(std::move(key), ViewControllerAsComponent(std::forward<Child>(child)));
    }
    void SetActiveComponent(std::string key);

    void OnAdded(Controller& owner) override;
    void PresentImplementation() override;
    void DismissImplementation() override;
    void FocusIn() override;
    void FocusOut(bool willDismiss) override;

private:
    struct ComponentInfo {
        std::string Key;
        ViewControllerAsComponent Component;
        bool HasPresented = false;
    };

    // Null for the empty key; throws for one that wasn't added.
    ComponentInfo* Find(const std::string& key);
    void ShowActive();

    std::vector<ComponentInfo> infos_;
    Controller* owner_ = nullptr;
    std::string activeKey_;
    bool isPresented_ = false;
};

}  // namespace ui
