/*
 * Lets the player choose the heroes for one bounty and send them. Setup must come before
 * presenting, as it stores the slot and makes one empty place per seat. A press on a seat opens
 * the hero list, and a press on a hero fills or empties a place in selectedHeroes_, which the team
 * widget is redrawn from. The dispatch button and the onboarding guide both ask FindObstacle
 * whether the team may go.
 */
#include "ui/screens/bounties/dispatch/bounty_dispatch_view_controller.h"

#include "foundation/localization/game_localization_extensions.h"
#include "metagame/framework/player/metagame_player_client.h"
#include "metagame/progression/bounties/metagame_bounty_cache.h"
#include "metagame/progression/bounties/metagame_bounty_client.h"
#include "ui/framework/screen.h"

namespace ui {

namespace {

// What the badges ask for, in words.
std::string DescribeRequirements(const BountySlot& slot) {
    using foundation::Localize;
    std::string lines;
    for (const auto& [name, amount] : slot.RarityRequirements) {
        // A name that is no tier gets no line, just as the proposals pass over it.
        if (const auto tier = base::EnumFromName<metagame::TierType>(name)) {
            const std::string tierName = foundation::ToLocalizedTierName(static_cast<std::int32_t>(*tier));
            // Each entry brings its own line break in front, so the list starts on a new line
            // below the sentence it is put into.
            lines += "\n" + Localize("bounty_needs_tier", amount, tierName);
        }
    }
    for (const auto& [faction, amount] : slot.FactionRequirements)
        lines += "\n" + Localize("bounty_needs_faction", amount, foundation::ToLocalizedFactionName(faction));
    return lines.empty() ? Localize("bounty_needs_nothing") : Localize("bounty_needs", lines);
}

}  // namespace

ELEMENT(BountyDispatchView, CanvasView, bountyMissionName, bountyMissionDescription, bountyDuration, bountyRewardsList,
        team, heroesContainer, chooseSeatHint, requirementsText, heroesItemBox, factionFilterView, dispatchButton)
SCREEN(BountyDispatchViewController, "BountyDispatchView")

// The board goes on fetching behind its popups, so the new bounties may be there already.
bool TellIfExpired(Controller& screen, const std::vector<BountySlot>& slots) {
    const metagame::MetagameBountyCache& board = screen.Provider().BountyCache();
    // Slots are compared by ID, because the caller holds copies. Each is looked for in the list of
    // its own kind, solo or team.
    const auto isGone = [&board](const BountySlot& slot) {
        const std::vector<BountySlot> current = slot.IsSoloSlot() ? board.GetSoloSlots() : board.GetTeamSlots();
        return std::ranges::count(current, slot.SlotID, &BountySlot::SlotID) == 0;
    };
    // A board that is due for a refresh counts as expired even while the old IDs are still in the
    // cache. One missing slot is enough to expire the whole list.
    if (!board.ShouldRefresh() && std::ranges::none_of(slots, isGone)) return false;
    screen.Tips().ShowAlertMessageTip("bounty_expired");
    return true;
}

BountyDispatchViewController::BountyDispatchViewController(BountyDispatchView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    const auto filter = std::make_shared<metagame::MultipleItemFilters>();
    // The filter takes heroes out of the list altogether: those outside the chosen faction, and
    // trial heroes.
    filter->AddHeroFilter(view.factionFilterView->HeroFilter())
        .AddHeroFilter(std::make_shared<metagame::HeroFilterByNotTrial>());
    const auto locker = std::make_shared<metagame::ComposedItemLocker>();
    // Locked heroes stay in the list, unlike filtered ones, and a press on one is answered with a
    // message in OnHeroPressed. The locks cover heroes who share a key with a chosen one and
    // heroes already on a bounty.
    locker->With(std::make_shared<metagame::SameHeroKeyItemLocker>())
        .With(std::make_shared<metagame::HeroOnBountyItemLocker>(Provider().BountyCache()));
    // The getter registers its cache callbacks through this controller instead of observing the
    // caches on its own.
    const auto whilePresented = [this](metagame::MetagameCache& cache, std::function<void()> changed) {
        AddCacheObserverCallback(cache, std::move(changed));
    };
    heroesBox_ = &AddComponent<ItemBoxViewController>(
        *view.heroesItemBox, nullptr,
        ItemSource{.Getter = std::make_shared<metagame::PlayerHeroesGetter>(Provider(), whilePresented),
                   .Filter = filter,
                   .Sorter = metagame::HeroTierAndPowerSorter,
                   .Locker = locker},
        ItemViewConfig::ShowLevel | ItemViewConfig::UseResonatedLevel);
    Listen(heroesBox_->ItemPressed, &BountyDispatchViewController::OnHeroPressed);
    OnClick(view.dispatchButton, &BountyDispatchViewController::OnDispatchClicked);
}

void BountyDispatchViewController::Setup(BountySlot slot) {
    slot_ = std::move(slot);
    // One null per seat, friends' seats included: three of the player's and one for a friend make
    // four. The length stays fixed from here on, and a place's index is its seat.
    selectedHeroes_.assign(static_cast<std::size_t>(slot_.PlayerHeroSlotsAmount + slot_.FriendHeroSlotsAmount), {});
}

void BountyDispatchViewController::PresentImplementation() {
    // Without Setup, or for a bounty without seats, there is nothing to choose. The methods below
    // count on at least one place.
    if (selectedHeroes_.empty()) return Close();
    view_->factionFilterView->Setup();
    view_->bountyMissionName->SetKey(slot_.MissionName);
    view_->bountyMissionDescription->SetText(foundation::ToLocalizedDesc(slot_.MissionName));
    view_->bountyDuration->SetKey("bounty_duration", foundation::ToTimer(slot_.Duration));
    view_->requirementsText->SetText(DescribeRequirements(slot_));
    view_->bountyRewardsList->Show(slot_.Rewards, Context());
    // This has to come before the loop, since it creates the seats that the loop listens to.
    view_->team->Show(slot_, selectedHeroes_);
    // Goes by the places, not by Seats(), which may hold hidden seats beyond this bounty's.
    for (std::size_t seat = 0; seat < selectedHeroes_.size(); ++seat) {
        // A second press on the chosen seat lets go of it. `seat` is captured by value, so each
        // handler keeps its own number.
        Listen(view_->team->Seats()[seat]->SlotClicked,
               [this, seat] { UpdateSelectedSlot(selectedSlot_ == seat ? std::nullopt : std::optional(seat)); });
    }
    // Starts with no seat chosen, which hides the hero list and shows the hint.
    UpdateSelectedSlot({});
}

void BountyDispatchViewController::UpdateSelectedSlot(std::optional<std::size_t> seat) {
    selectedSlot_ = seat;
    view_->heroesContainer->SetActive(seat.has_value());
    view_->chooseSeatHint->SetActive(!seat);
    // An empty optional equals no index, so without a chosen seat all marks go off.
    for (std::size_t index = 0; const Ref<BountyHeroSlot>& shown : view_->team->Seats())
        shown->selectedMark->SetActive(seat == index++);
}

// Being selected is tested before being locked, so a seated hero can be taken out whatever the
// lock says. The cast to Hero relies on the box being fed from the player's heroes alone. The team
// is redrawn in every case.
void BountyDispatchViewController::OnHeroPressed(const ItemPressedInfo& pressed) {
    if (pressed.IsSelected)
        UnselectItem(*pressed.Item);
    else if (pressed.IsLocked)
        Tips().ShowAlertMessageTip("bounty_invalid_hero");
    else
        TrySelectHero(std::static_pointer_cast<metagame::Hero>(pressed.Item));
    view_->team->Show(slot_, selectedHeroes_);
}

void BountyDispatchViewController::TrySelectHero(const metagame::HeroPtr& hero) {
    // Falls back to the first seat if none is chosen.
    auto seat = selectedHeroes_.begin() + static_cast<std::ptrdiff_t>(selectedSlot_.value_or(0));
    // A taken seat is not overwritten; the hero goes to the first empty one. With A, nobody and B
    // seated and the third seat chosen, the new hero gets the second.
    if (*seat) seat = std::ranges::find(selectedHeroes_, nullptr);
    if (seat == selectedHeroes_.end()) return Tips().ShowAlertMessageTip("bounty_heroes_full");
    *seat = hero;
    // Follows the seating, so that a hero turned away for lack of room isn't marked in the box.
    // Selection and places must change together.
    heroesBox_->SelectItem(*hero, /*lockingEnabled=*/true);
}

void BountyDispatchViewController::UnselectItem(const metagame::IItem& hero) {
    for (metagame::HeroPtr& seated : selectedHeroes_) {
        // The place is set to null, not erased, so the other heroes keep their seats.
        if (seated && seated->Id() == hero.Id()) seated = nullptr;
    }
    heroesBox_->UnselectItem(hero, /*lockingEnabled=*/true);
}

// Gives the key of the message to show, or null if the team may go.
const char* BountyDispatchViewController::FindObstacle() const {
    // Looked at first, so the requirements are checked on a full team without nulls. All seats
    // count here, friends' included.
    if (std::ranges::count(selectedHeroes_, nullptr) > 0) return "bounty_missing_heroes";
    return slot_.FulfillAllRequirements(selectedHeroes_) ? nullptr : "bounty_missing_requirement";
}

void BountyDispatchViewController::OnDispatchClicked() {
    // Comes before the check of the team, as an expired bounty can't be saved by choosing other
    // heroes.
    if (TellIfExpired(*this, {slot_})) return Close();
    if (const char* obstacle = FindObstacle()) return Tips().ShowAlertMessageTip(obstacle);
    // Needs a name to last until the end of the method, across both client calls and Close; an
    // unnamed temporary would be gone after this line.
    const auto deaf = DisableCacheObserverForThisMethod();
    Provider().PlayerClient().CompleteOnboardingStep(OnboardingStep::BountiesUnlocked, {}, {});
    Provider().BountyClient().DispatchHeroes(slot_.SlotID, selectedHeroes_, {}, {});
    Close();
}

void BountyDispatchViewController::HandleOnboardingStep(OnboardingStep step, const Guide& guide) {
    if (step != OnboardingStep::BountiesUnlocked) return;
    const Ref<BountyTeam> team = view_->team;
    // Looked up when the guide reaches the step, because the rows may not be there yet when the
    // guide starts.
    const auto firstHero = [this] { return view_->heroesItemBox->scrollerGrid->GetView<ItemView>(0); };
    const auto hasSeat = [this] { return selectedSlot_.has_value(); };
    // The same test that the dispatch button makes, so the guide points at the button once the
    // team would pass.
    const auto canGo = [this] { return !FindObstacle(); };
    // The order follows the screen: the hero list is hidden until a seat is chosen, so the step
    // for the seat must precede those for the list. front() needs a seat to exist, which
    // presenting the screen has seen to.
    guide.Run(
        {{.Lock = 0.35f},
         {.At = team->requirementsHolder, .Dark = Dark::Dim, .Say = "onboarding_bounty_board_4", .TapAfter = 0.6f},
         {.At = team->Seats().front(), .Dark = Dark::Block, .Hand = Hand::TapFlipped, .Until = hasSeat},
         {.At = view_->heroesContainer, .Dark = Dark::Dim, .Say = "onboarding_bounty_board_5", .TapAfter = 0.6f},
         {.At = firstHero, .Dark = Dark::Dim, .Hand = Hand::Tap, .Until = heroesBox_->ItemPressed},
         // The player fills the other seats alone.
         {.Until = canGo},
         {.At = view_->dispatchButton, .Dark = Dark::Block, .Hand = Hand::Tap, .Until = view_->dispatchButton}});
}

}  // namespace ui
