/*
 * Draws one bounty as a row of the board. Setup keeps a copy of the slot, fills in what time
 * doesn't change and ends with UpdateState. That method works out the state from the slot and the
 * given time, so it can be called again as time passes without another Setup.
 */
#include "ui/screens/bounties/board/bounty_mission_item.h"

#include "foundation/storage/local_persistence_player.h"
#include "foundation/time/safe_clock.h"
#include "ui/framework/screen.h"
#include "ui/framework/ui_context.h"

namespace ui {

ELEMENT(BountyMissionItem, Widget, card, heading, bountyDuration, bountyTimeProgress, dispatchButton, collectButton,
        awayMark, stripes)

void BountyMissionItem::Setup(const BountySlot& slot, UIContext& context) {
    slot_ = slot;
    // The heroes may have been sent from another device.
    startTime_ = context.Provider().LocalPersistence().GetBountyStartTime(slot.SlotID, slot.FinishTime - slot.Duration);
    heading->Setup(slot, BountyRules::StarsOnBoard(slot.BountyRank), context);
    bountyDuration->SetKey("bounty_duration", foundation::ToTimer(slot.Duration));
    UpdateState(context.Provider().SafeClock().Now());
}

// Switches each widget on or off in every state, so nothing is left over when the row changes
// state or is set up for another bounty.
void BountyMissionItem::UpdateState(std::int64_t now) {
    const BountySlotState state = slot_.GetState(now);
    const bool isAway = state == BountySlotState::OnGoing, isBack = state == BountySlotState::ToCollect;
    card->SetSpriteKey(isBack ? "cardGold" : "card");
    bountyDuration->SetVisible(state == BountySlotState::Waiting);
    dispatchButton->SetVisible(state == BountySlotState::Waiting);
    awayMark->SetActive(isAway);
    stripes->SetActive(isAway);
    collectButton->SetVisible(isBack);
    bountyTimeProgress->SetVisible(isAway || isBack);
    if (isBack) {
        bountyTimeProgress->Fill(1, 1);
        bountyTimeProgress->SetKey("completed");
    } else if (isAway) {
        // With a start of 1000, a finish of 4600 and now at 1900, the bar gets 900 of 3600 and the
        // text counts down from 2700.
        bountyTimeProgress->Fill(now - startTime_, slot_.FinishTime - startTime_);
        bountyTimeProgress->SetText(foundation::ToTimer(slot_.FinishTime - now));
    }
}

}  // namespace ui
