#pragma once

#include "engine/ui/label.h"
#include "metagame/social/mailbox/mailbox_entry.h"
#include "ui/framework/view_controller.h"

namespace ui {

class ItemList;
class SmartButton;

class MailboxMessageView final : public CanvasView {
public:
    Ref<Label> title, message, sender, expiration;
    Ref<Node> itemBoxHolder;
    Ref<ItemList> rewardsList;
    Ref<SmartButton> btnCollect, btnConfirm;
};

// One letter, and what it brings.
class MailboxMessageViewController final : public ViewControllerOf<MailboxMessageView> {
public:
    MailboxMessageViewController(MailboxMessageView& view, UIContext& context, metagame::MailboxEntryPtr entry);

private:
    void PresentImplementation() override;

    void Draw();
    // Also while the letter is open: its time may run out meanwhile.
    void DrawExpiry();
    bool LeadsToGuildBoss() const;
    Task<> Collect();
    Task<> GoToGuildBoss();

    metagame::MailboxEntryPtr entry_;
};

}  // namespace ui
