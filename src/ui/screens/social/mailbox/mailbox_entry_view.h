#pragma once

#include <cstdint>
#include <vector>

#include "engine/ui/label.h"
#include "engine/ui/picture.h"
#include "metagame/social/mailbox/mailbox_entry.h"
#include "ui/components/buttons/basic_button.h"
#include "ui/components/lists/list_row.h"
#include "ui/framework/view.h"

namespace ui {

class AssetSpriteHandler;
class ItemList;

// A letter in the list.
class MailboxEntryView final : public Widget, public ListRow {
public:
    Ref<Button> button;
    Ref<CanvasGroup> canvasGroup;
    Ref<Picture> card;
    Ref<AssetSpriteHandler> icon;
    Ref<Label> title, sender, labelExpire, labelCreate, moreRewards;
    Ref<ItemList> rewardsList;
    Ref<Node> doneMark;

    void Setup(metagame::MailboxEntryPtr entry, UIContext& context, std::int64_t now);
    void UpdateTimer(std::int64_t now);

private:
    metagame::MailboxEntryPtr entry_;
};

// Hides the label for a letter that keeps.
void ShowMailExpiry(Label& label, const metagame::MailboxEntry& entry, std::int64_t now);
// What to tell when none of these could be claimed: a hero may be waiting for room.
const char* WhyNothingCame(const std::vector<metagame::MailboxEntryPtr>& entries, metagame::MetagameProvider& provider);

}  // namespace ui
