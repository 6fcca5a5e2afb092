/*
 * Proposes a team for each waiting solo bounty and sends the ones that fit in a single request.
 * Propose rebuilds the slots and the teams together from the caches, and the rows and the dispatch
 * button then read them by a shared index. A team that falls short is still shown, with a mark,
 * and is left out of the dispatch.
 */
#include "ui/screens/bounties/dispatch/bounty_dispatch_all_view_controller.h"

#include "foundation/time/safe_clock.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/lists/item_sorters.h"
#include "metagame/progression/bounties/metagame_bounty_cache.h"
#include "metagame/progression/bounties/metagame_bounty_client.h"
#include "ui/framework/keep_drawn.h"
#include "ui/framework/screen.h"
#include "ui/screens/bounties/dispatch/bounty_dispatch_view_controller.h"

namespace ui {

ELEMENT(BountyMissionDispatchAllItem, Widget, heading, team, refusedMark)
ELEMENT(BountyDispatchAllView, CanvasView, scroller, dispatchButton)
SCREEN(BountyDispatchAllViewController, "BountyDispatchAllView")

BountyDispatchAllViewController::BountyDispatchAllViewController(BountyDispatchAllView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    OnClick(view.dispatchButton, &BountyDispatchAllViewController::OnDispatchAll);
    // Propose starts from the caches each time and replaces both lists, so it can be run again
    // whenever the screen must be redrawn.
    KeepDrawn(*this, [this] { Propose(); });
}

void BountyDispatchAllViewController::Propose() {
    bountySlots_ = Provider().BountyCache().GetSoloSlots();
    // The time is read once, so all slots are judged at the same moment.
    std::erase_if(bountySlots_, [now = Provider().SafeClock().Now()](const BountySlot& slot) {
        return slot.GetState(now) != BountySlotState::Waiting;
    });
    const metagame::HeroList heroes = GetAvailableHeroes();
    std::vector<BountyRules::Candidate> candidates;
    // Candidates hold views of the strings, not copies, so `heroes` must live until the proposals
    // are made. Its order must stay as well: a proposal names heroes by their place in it.
    for (const metagame::HeroPtr& hero : heroes) candidates.push_back({hero->HeroKey(), hero->Faction(), hero->Tier()});
    proposals_.clear();
    // There is one proposal per slot, even if it is empty, so proposals_[i] belongs to
    // bountySlots_[i].
    for (const BountyRules::Proposal& proposal : BountyRules::ProposeHeroes(bountySlots_, candidates)) {
        metagame::HeroList& team = proposals_.emplace_back();
        for (const std::size_t place : proposal) team.push_back(heroes[place]);
    }
    // Rows are filled by index from the members, not from local lists, so the two members must not
    // get out of step.
    view_->scroller->Setup<BountyMissionDispatchAllItem>(bountySlots_.size(),
                                                         Guard([this](BountyMissionDispatchAllItem& row, int index) {
                                                             SetMissionItem(static_cast<std::size_t>(index), row);
                                                         }));
}

metagame::HeroList BountyDispatchAllViewController::GetAvailableHeroes() const {
    metagame::HeroList heroes = Provider().HeroCache().GetAllHeroes();
    // Trial heroes and those already away are removed before sorting, so no proposal can contain
    // them.
    std::erase_if(heroes, [&board = Provider().BountyCache()](const metagame::HeroPtr& hero) {
        return hero->IsTrial() || board.IsHeroOnBounty(*hero);
    });
    std::ranges::stable_sort(heroes, metagame::HeroPowerSorter.IsBefore,
                             [](const metagame::HeroPtr& hero) -> const metagame::Hero& { return *hero; });
    // The proposals prefer heroes at the front, so the order is turned round to spare the strong
    // ones.
    std::ranges::reverse(heroes);
    return heroes;
}

// The number of heroes has to match exactly: two heroes for three seats don't fit, even if they
// meet all the requirements.
bool BountyDispatchAllViewController::Fits(std::size_t index) const {
    const BountySlot& slot = bountySlots_[index];
    return std::ssize(proposals_[index]) == slot.PlayerHeroSlotsAmount &&
           slot.FulfillAllRequirements(proposals_[index]);
}

void BountyDispatchAllViewController::SetMissionItem(std::size_t index, BountyMissionDispatchAllItem& row) {
    const BountySlot& slot = bountySlots_[index];
    row.heading->Setup(slot, BountyRules::StarsInProposal(slot.BountyRank), Context());
    row.team->Show(slot, proposals_[index]);
    row.refusedMark->SetActive(!Fits(index));
}

void BountyDispatchAllViewController::OnDispatchAll() {
    // Checked before anything is sent, as the slots were copied when the proposals were made.
    if (TellIfExpired(*this, bountySlots_)) return Close();
    base::OrderedMap<std::string, metagame::HeroList> valid;
    bool missesRequirement = false;
    for (std::size_t i = 0; i < bountySlots_.size(); ++i) {
        if (Fits(i)) valid[bountySlots_[i].SlotID] = proposals_[i];
        // Collected over all bounties, but read only if none can be sent. One team that misses a
        // requirement is then enough to choose that message over the one about missing heroes.
        missesRequirement |= !bountySlots_[i].FulfillAllRequirements(proposals_[i]);
    }
    // One fitting team is enough to go on: with three of five fitting, those three are sent and
    // the popup closes.
    if (valid.Empty())
        return Tips().ShowAlertMessageTip(missesRequirement ? "bounty_missing_requirement" : "bounty_missing_heroes");
    Provider().BountyClient().DispatchHeroes(valid, {}, {});
    Close();
}

}  // namespace ui
