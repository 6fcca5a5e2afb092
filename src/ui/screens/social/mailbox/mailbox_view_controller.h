/*
 * Declares the mailbox screen: the view holds references to its scroller, its state display and
 * two buttons, while the controller keeps the entries between calls and declares its click
 * handlers as tasks that can wait.
 */
#pragma once

#include <vector>

#include "metagame/social/mailbox/mailbox_entry.h"
#include "ui/framework/view_controller.h"

namespace ui {

class ScrollerGrid;
class StateView;

class MailboxView final : public CanvasView {
public:
    Ref<ScrollerGrid> scroller;
    Ref<StateView> state;
    Ref<Button> collectAllButton, deleteAllButton;
};

// The club's letters, the newest first.
class MailboxViewController final : public ViewControllerOf<MailboxView> {
public:
    MailboxViewController(MailboxView& view, UIContext& context);

private:
    void FocusIn() override;

    Task<> Setup();
    void Show(std::vector<metagame::MailboxEntryPtr> entries);
    void UpdateTimers();
    Task<> OnEntryClicked(metagame::MailboxEntryPtr entry);
    Task<> OnCollectAll();
    Task<> OnDeleteAll();

    std::vector<metagame::MailboxEntryPtr> entries_;
    Locker fetching_;
};

}  // namespace ui
