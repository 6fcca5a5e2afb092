// The match setup screen: choosing and placing heroes. Nothing is saved before Play.

#include <algorithm>

#include "engine/ui/ui.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/heroes/deck/metagame_deck_cache.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/progression/match/attack_pattern_config.h"
#include "ui/components/heroes/hero_slots_helper.h"
#include "ui/framework/screen.h"
#include "ui/screens/campaign/screens.h"
#include "ui/screens/campaign/setup/faction_bonus_info_popup.h"
#include "ui/screens/campaign/setup/match_setup_rules.h"
#include "ui/screens/campaign/setup/match_setup_view_controller.h"
#include "ui/screens/campaign/setup/setup_roles.h"
#include "ui/screens/heroes/screens.h"

namespace ui {

using metagame::HeroList;
using metagame::HeroPtr;

// Toggles a hero in the current deck: one that is placed leaves, another takes the first free
// place. In a deck of A, free, B, free, a new hero lands at index 1. Locked heroes stand in
// another deck and have to be removed there.
void MatchSetupViewController::OnHeroPressed(const ItemPressedInfo& pressed) {
    if (pressed.IsLocked) return Tips().ShowAlertMessageTip("star_already_in_team");
    HeroList& deck = PlayerHeroes();
    // Compared by id, since OnHeroCacheUpdated may have replaced the objects in the deck.
    const auto placed =
        std::ranges::find_if(deck, [&](const HeroPtr& hero) { return hero && hero->Id() == pressed.Item->Id(); });
    if (placed != deck.end()) {
        placed->reset();
    } else {
        const auto free = std::ranges::find(deck, nullptr);
        if (free == deck.end()) return Tips().ShowAlertMessageTip("team_is_full");
        *free = Provider().HeroCache().GetHero(pressed.Item->Id());
    }
    RefreshPlayerHeroes();
}

Task<> MatchSetupViewController::OnHeroHold(ItemPressedInfo held, BasicButtonHoldState state) {
    const HeroPtr hero = Provider().HeroCache().GetHero(held.Item->Id());
    // A hold reports several states, and only its start opens the page. During the guide, or while
    // another action is running, it does nothing.
    if (state != BasicButtonHoldState::Started || !hero || isGuided_ || IsBusy()) co_return;
    const auto details = co_await CreateHeroDetailsViewController(Factory(), DismissCancellationToken());
    details.As<IHeroDetailsScreen>()->Setup(hero);
    co_await PresentStackFullScreen(details);
}

void MatchSetupViewController::OnMatchSlotClicked(int slot) {
    if (isGuided_) return;
    PlayerHeroes().at(static_cast<std::size_t>(slot)).reset();
    RefreshPlayerHeroes();
}

// Either place may be free; the swap then simply moves the hero and leaves the other place empty.
void MatchSetupViewController::OnMatchSlotSwapped(int source, int target) {
    std::swap(PlayerHeroes().at(static_cast<std::size_t>(source)), PlayerHeroes().at(static_cast<std::size_t>(target)));
    RefreshPlayerHeroes();
}

void MatchSetupViewController::OnMatchSlotDragged(int slot, int swapSlotId, MatchSetupSlot::DragMode dragMode) {
    // Handled before the hero is looked up, so the tiles vanish even when the slot is empty by
    // then.
    if (dragMode == MatchSetupSlot::DragMode::PointerUp) return view_->HideAllAttackRangeTiles();
    const HeroPtr& hero = PlayerHeroes().at(static_cast<std::size_t>(slot));
    if (dragMode != MatchSetupSlot::DragMode::Dragging || !hero) return;
    const auto& patterns = Provider().ConfigCache().AttackPatternConfig().Patterns;
    // The range is drawn from the place the hero would go to, not from the one it is leaving. A
    // pattern that the config lacks draws nothing.
    if (const auto* tiles = patterns.Find(hero->Metadata().AttackPatternId))
        view_->ShowAttackRangeTiles(HeroSlotsHelper::ToEngineInvertedOrder(swapSlotId), *tiles);
}

void MatchSetupViewController::OnHeroCacheUpdated() {
    for (MatchInfo& info : matchInfos_) {
        for (HeroPtr& hero : info.PlayerHeroes) {
            // Covers the decks out of sight too. Should the cache give null for an id, the place
            // becomes free.
            if (hero) hero = Provider().HeroCache().GetHero(hero->Id());
        }
    }
    RefreshPlayerHeroes();
}

// A hero's page leads from here to the gym. The teams that wait below may differ from those that are saved.
void MatchSetupViewController::OnHeroAscends(const metagame::Hero& risen, const std::vector<std::string>& usedUp) {
    const metagame::MetagameHeroCache& owned = Provider().HeroCache();
    std::vector<std::vector<std::string>> teams;
    for (const MatchInfo& info : matchInfos_)
        teams.push_back(metagame::MetagameDeckCache::GetHeroIds(info.PlayerHeroes));
    // Each place points at a string inside teams, so TakeOverPlaces can change the ids where they
    // stand. The lists must therefore not grow or shrink until the ids have been turned back into
    // heroes below.
    std::vector<metagame::DeckPlace> places;
    for (int deck = 0; auto& team : teams) {
        for (std::string& heroId : team) places.push_back({{}, deck, &heroId});
        ++deck;
    }
    metagame::TakeOverPlaces(places, risen, usedUp, owned.GetAllHeroes());
    for (std::size_t deck = 0; deck < teams.size(); ++deck) {
        std::ranges::transform(teams[deck], matchInfos_[deck].PlayerHeroes.begin(),
                               [&](const std::string& heroId) { return owned.GetHero(heroId); });
    }
}

Task<> MatchSetupViewController::OnClearDeckClicked() {
    const bool all = matchType_ == battle::MatchType::PvpLegends;
    const std::string question = all ? "remove_stars_from_all_formations" : "remove_stars_from_current_formation";
    const bool sure = co_await Popups().ShowConfirmationPopup(question, DismissCancellationToken());
    if (!sure) co_return;
    for (MatchInfo& info : matchInfos_) {
        // The address tells the current deck from the others. The places are set to null and not
        // erased, because slots are found by their index.
        if (all || &info == &CurrentMatchInfo()) std::ranges::fill(info.PlayerHeroes, nullptr);
    }
    RefreshPlayerHeroes();
}

Task<> MatchSetupViewController::OnTeamBonusPressed(bool isVisitor) {
    const auto popup = co_await CreateFactionBonusInfoPopupViewController(Factory(), DismissCancellationToken());
    popup->Setup(isVisitor, GetTeamFactions(GetTeam(isVisitor)));
    co_await PresentStackPopup(popup);
}

void MatchSetupViewController::SetCurrentMatchInfo(int matchIndex) {
    // Has to be set before the refresh, which goes by it to tell the heroes to select from those
    // to lock.
    currentMatchInfoIndex_ = static_cast<std::size_t>(matchIndex);
    RefreshPlayerHeroes();
    // With three decks, the first two show the text for the next team and the third shows the
    // mode's own.
    view_->SetPlayButtonText(IsLastMatchIndex() ? PlayButtonText() : "btn_next_team");
    view_->SetSelectedDeckNumberButton(matchIndex);
}

bool MatchSetupViewController::TrySelectNextDeck() {
    if (IsLastMatchIndex()) return false;
    SetCurrentMatchInfo(static_cast<int>(currentMatchInfoIndex_) + 1);
    // From here on the button begins the battle.
    if (IsLastMatchIndex()) engine::Ui::Current().Input().BecameAnother(view_->playButton->Owner());
    return true;
}

// Draws list, pitch, bonus and buttons anew from matchInfos_, so a change to a team shows only
// after this has run. Heroes of the current deck are selected, those of the other decks locked,
// which is what OnHeroPressed refuses.
void MatchSetupViewController::RefreshPlayerHeroes() {
    // The list holds its updates back while items change one by one and is brought up to date once
    // at the end. All marks are cleared first, or a hero just removed would stay selected.
    heroesBox_->SetUpdateItemsEnabled(false);
    heroesBox_->UnselectAndUnlockAllItems();
    for (int deck = 0; const MatchInfo& info : matchInfos_) {
        for (const HeroPtr& hero : info.PlayerHeroes) {
            if (!hero) continue;
            if (&info == &CurrentMatchInfo())
                heroesBox_->SelectItem(*hero, true);
            else
                heroesBox_->LockItem(*hero);
        }
        // A single free place is enough for the dot. The count goes up for each deck, full or not,
        // to stay in step with the buttons.
        view_->SetDeckNumberButtonNotificationDotVisible(deck++, std::ranges::count(info.PlayerHeroes, nullptr) > 0);
    }
    heroesBox_->SetUpdateItemsEnabled(true);
    heroesBox_->UpdateItems();

    view_->SetHomeTeam(PlayerHeroes());
    const std::vector<std::string> factions = GetTeamFactions(PlayerHeroes());
    view_->SetHomeTeamBonus(!IsCampaignBefore(5), factions, GetTeamBonusType(factions));
    // Before the last deck the button only moves on, so it works even with empty teams. On the
    // last one, a single empty team anywhere disables it.
    view_->EnablePlayButton(!IsLastMatchIndex() || !FindEmptyDeck());
}

metagame::TeamBonusType MatchSetupViewController::GetTeamBonusType(const std::vector<std::string>& teamFactions) const {
    return Provider().ConfigCache().HeroConfig().GetTeamBonusType(teamFactions);
}

// Gives the first deck without any hero. With five places, four free ones do not count as empty,
// but five do.
std::optional<int> MatchSetupViewController::FindEmptyDeck() const {
    const auto empty = std::ranges::find_if(matchInfos_, [](const MatchInfo& info) {
        return std::ranges::count(info.PlayerHeroes, nullptr) == std::ssize(info.PlayerHeroes);
    });
    if (empty == matchInfos_.end()) return {};
    return static_cast<int>(empty - matchInfos_.begin());
}

// Partly filled teams pass; only a team with no hero at all is refused, and the player is taken to
// it.
bool MatchSetupViewController::ValidateDeckFormations() {
    const std::optional<int> empty = FindEmptyDeck();
    if (!empty) return true;
    // It may be another than the one in sight.
    SetCurrentMatchInfo(*empty);
    Tips().ShowAlertMessageTip("gameplay_start_empty_team_desc");
    return false;
}

}  // namespace ui
