#pragma once

#include "engine/ui/label.h"
#include "engine/ui/picture.h"
#include "metagame/social/friends/friends.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/components/lists/list_row.h"
#include "ui/framework/view.h"

namespace ui {

class PlayerRow;

// A gift on its way in or out: a heart with an arrow while it waits, a grey one otherwise, with a tick if it is done.
class GiftButton final : public BasicButton {
public:
    Ref<Picture> ground, heart;
    Ref<Node> arrow, check;

    void Show(bool waits, bool isDone);
};

// A player in any of the lists of friends. Each list shows its own group of buttons.
class FriendsItem final : public Widget, public ListRow {
public:
    enum class Kind { Friend, Request, Add, Blocked };

    Ref<PlayerRow> row;
    Ref<Label> powerLabel, campaignLabel;
    Ref<foundation::SmartText> friendStatus;
    Ref<Node> giftExchangeGroup, friendRequestGroup, friendAddGroup, friendBlockedGroup, loadingGroup;
    Ref<GiftButton> receiveButton, givenButton;
    Ref<Button> versusButton, acceptButton, denyButton, addButton, unblockButton;

    // While the server is asked about the player, the row shows that instead of its buttons.
    void Setup(Kind kind, const metagame::Friend& player, const metagame::MetagameProvider& provider,
               bool isProcessing = false);
};

}  // namespace ui
