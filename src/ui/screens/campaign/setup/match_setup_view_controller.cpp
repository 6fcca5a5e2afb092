/*
 * Prepares the team choice for one match or a row of matches and connects the view, the hero list
 * and the hero cache to their handlers. The constructor comes first and knows no stage; Setup then
 * fills matchInfos_, with a stage, a deck and the opponents for each match, and picks the deck to
 * begin with. Presenting without any match closes the screen. matchInfos_ and
 * currentMatchInfoIndex_ are shared by nearly everything here, and CurrentMatchInfo throws if the
 * index has no match. The hero list keeps one filter object, to which the mode adds its own limits
 * later.
 */
#include "ui/screens/campaign/setup/match_setup_view_controller.h"

#include <algorithm>

#include "foundation/util/text_utils.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/framework/player/metagame_player_client.h"
#include "metagame/heroes/deck/metagame_deck_cache.h"
#include "metagame/heroes/hero/factions.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/hero/metagame_hero_client.h"
#include "metagame/progression/gauntlet/metagame_gauntlet_cache.h"
#include "metagame/progression/match/metagame_match_client.h"
#include "services/telemetry/vesko.h"
#include "ui/components/heroes/hero_slots_helper.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/framework/screen.h"
#include "ui/framework/vc_presenter.h"
#include "ui/screens/campaign/screens.h"
#include "ui/screens/campaign/setup/match_setup_rules.h"

namespace ui {

using battle::MatchType;

SCREEN(MatchSetupViewController, "MatchSetupView")

bool IsFormingTeam(const VCPresenter& presenter) {
    // Looks at all entries, not just the top one. The cast also succeeds for derived controllers
    // such as the PvP one.
    return std::ranges::any_of(presenter.Entries(), [](const VCInfo& entry) {
        return dynamic_cast<const MatchSetupViewController*>(entry.ViewController.Get()) != nullptr;
    });
}

MatchSetupViewController::MatchSetupViewController(MatchSetupView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    using Self = MatchSetupViewController;
    // Play is the only one of these inputs that is dropped here while the screen is busy.
    Listen(view.PlayButtonClicked, [this] {
        if (!IsBusy()) OnPlayButtonPressed();
    });
    Listen(view.HomeSlotClicked, &Self::OnMatchSlotClicked);
    Listen(view.HomeSlotSwapped, &Self::OnMatchSlotSwapped);
    Listen(view.HomeSlotDragged, &Self::OnMatchSlotDragged);
    // The member pointer calls the virtual method, so a derived screen's override runs when a deck
    // button is pressed.
    Listen(view.DeckNumberClicked, &Self::SetCurrentMatchInfo);
    OnClick(view.clearDeckButton, &Self::OnClearDeckClicked);
    OnClick(view.homeTeamBonusButton, [this] { return OnTeamBonusPressed(false); });
    OnClick(view.visitorTeamBonusButton, [this] { return OnTeamBonusPressed(true); });

    // The hero list below gets this same filter object, so filters that LoadDecks adds afterwards
    // apply to it too.
    itemFilter_->AddHeroFilter(view.factionFilterView->HeroFilter());
    // Lets the getter watch the caches it reads, but only while the screen has focus; FocusIn
    // makes up for changes in between.
    const auto whileFocused = [this](metagame::MetagameCache& cache, std::function<void()> changed) {
        CacheObserver().Add(cache, std::move(changed), ObserverType::Focus);
    };
    heroesBox_ = &AddComponent<ItemBoxViewController>(
        *view.heroesBoxView, nullptr,
        ItemSource{.Getter = std::make_shared<metagame::PlayerHeroesGetter>(Provider(), whileFocused),
                   .Filter = itemFilter_,
                   .Sorter = metagame::HeroPowerSorter,
                   .Locker = std::make_shared<metagame::SameHeroKeyItemLocker>()},
        ItemViewConfig::ShowLevel | ItemViewConfig::UseResonatedLevel);
    Keep(heroesBox_->ItemPressed.Subscribe([this](const ItemPressedInfo& pressed) { OnHeroPressed(pressed); }));
    Keep(heroesBox_->ItemHold.Subscribe(
        [this](const ItemPressedInfo& held, BasicButtonHoldState state) { OnHeroHold(held, state).Forget(); }));
    AddCacheObserverCallback(Provider().HeroCache(), &Self::OnHeroCacheUpdated, ObserverType::Focus);
    Listen(Provider().HeroCache().Ascending, &Self::OnHeroAscends);
}

// LoadDecks has to come before the rest: the sorter choice reads the current match, and the stage
// name depends on matchType_.
void MatchSetupViewController::Setup(MatchType matchType, std::vector<StageConfig> stageConfigs) {
    if (stageConfigs.empty()) return Close();
    LoadDecks(matchType, std::move(stageConfigs));
    const metagame::MetagameGauntletCache& gauntlet = Provider().GauntletCache();
    // 0 stands for no gauntlet.
    runEndsAt_ = gauntlet.HasGauntlet() ? gauntlet.UnixFinishAt() : 0;
    if (matchType == MatchType::WorldTower)
        Provider().PlayerClient().CompleteOnboardingStep(metagame::Onboarding::Step::WorldTowerUnlocked);
    // The first lessons point at places in the list.
    heroesBox_->ReplaceSorter(IsCampaignBefore(3) ? metagame::HeroSorterFirstMatch : metagame::HeroPowerSorter);

    // Name, pitch and enemy spawns come from the first stage of the row, whichever deck is
    // selected below.
    const StageConfig& first = matchInfos_.front().StageConfig;
    view_->SetStage(GetStageName(first), first.SceneId + "_material");
    ShowEnemySpawns(first);

    // Picks the first deck with an empty place. The search leaves out the last deck, so that its
    // end is still a valid choice: of three decks, a gap in the second gives 1, and three full
    // ones give 2. The list isn't empty here, so end() - 1 exists.
    const auto unfinished = std::find_if(matchInfos_.begin(), matchInfos_.end() - 1, [](const MatchInfo& info) {
        return std::ranges::count(info.PlayerHeroes, nullptr) > 0;
    });
    SetCurrentMatchInfo(static_cast<int>(unfinished - matchInfos_.begin()));
}

void MatchSetupViewController::LoadDecks(MatchType matchType, std::vector<StageConfig> stageConfigs) {
    // Set first, because UpdateMatchInfos reads it to find the saved decks.
    matchType_ = matchType;
    UpdateMatchInfos(std::move(stageConfigs));
    // The two PvP modes leave out trial heroes and a faction tower takes its own faction; other
    // modes add no filter.
    if (matchType == MatchType::PvpArena || matchType == MatchType::PvpLegends) {
        itemFilter_->AddHeroFilter(std::make_shared<metagame::HeroFilterByNotTrial>());
    } else if (battle::IsFactionTower(matchType)) {
        const std::string faction(metagame::Factions::GetFactionNameForMatchType(matchType));
        itemFilter_->AddHeroFilter(std::make_shared<metagame::HeroFilterByFaction>(faction, false));
    }
}

void MatchSetupViewController::UpdateMatchInfos(std::vector<StageConfig> stageConfigs) {
    matchInfos_.clear();
    for (StageConfig& stage : stageConfigs) {
        // The number of matches built so far serves as the deck index: 0 for the first stage, 1
        // for the second.
        const auto deck = Provider().DeckCache().GetDeckHeroes(matchType_, static_cast<int>(matchInfos_.size()));
        // Must be read before the next line moves `stage` away.
        metagame::HeroList opponents = Provider().HeroClient().GetOpponentHeroes(stage);
        matchInfos_.push_back({std::move(stage), HeroSlotsHelper::ToViewOrder(deck), std::move(opponents)});
    }
    // Keeps the selected deck where it still exists: index 2 becomes 1 when only two stages are
    // left. It needs at least one stage, as size() - 1 would wrap around on an empty list; Setup
    // turns that case away.
    currentMatchInfoIndex_ = std::min(currentMatchInfoIndex_, matchInfos_.size() - 1);
    view_->SetNumberOfDecks(static_cast<int>(matchInfos_.size()));
}

std::vector<MatchSetupViewController::StageConfig> MatchSetupViewController::GetStageConfigs() const {
    std::vector<StageConfig> stages;
    for (const MatchInfo& info : matchInfos_) stages.push_back(info.StageConfig);
    return stages;
}

// The limit itself is excluded: 3 means stages 1 and 2 of chapter 1. Needs a loaded match.
bool MatchSetupViewController::IsCampaignBefore(int stageOfFirstChapter) const {
    const StageConfig& stage = CurrentMatchInfo().StageConfig;
    return matchType_ == MatchType::Campaign && stage.Chapter == 1 && stage.Stage < stageOfFirstChapter;
}

std::string MatchSetupViewController::GetHeaderKey(MatchType matchType) {
    // Campaign gives "header_campaign".
    return "header_" + foundation::TextUtils::FromCamelToSnakeCase(base::EnumName(matchType));
}

std::string MatchSetupViewController::GetStageName(const StageConfig& stage) const {
    using foundation::Localize;
    // Towers have floors and no chapters, so only the stage number is shown.
    if (matchType_ == MatchType::WorldTower || battle::IsFactionTower(matchType_))
        return Localize("floor_n", stage.Stage);
    if (matchType_ != MatchType::Gauntlet) return Localize(GetHeaderKey(matchType_), stage.Chapter, stage.Stage);
    const metagame::MetagameGauntletCache& gauntlet = Provider().GauntletCache();
    // Without a gauntlet in the cache no stage counts as final, and the plain stage number is
    // used.
    const bool isFinal = gauntlet.HasGauntlet() && stage.Stage >= gauntlet.CalculateNumberOfStages();
    return isFinal ? Localize("final_stage") : Localize("stage_n", stage.Stage);
}

void MatchSetupViewController::ShowEnemySpawns(const StageConfig& stage) {
    const int attempts = Provider().PlayerCache().GetNumberOfTriesPerMatchType(matchType_);
    const std::vector<metagame::Enemy> enemies = Provider().HeroClient().GetStageEnemies(stage, attempts);
    // Goes by the portals of the view: each gets the preview for its own position, counted from 0.
    for (int slot = 0; const auto& spawn : view_->enemySpawns) {
        const SpawnPreview preview = GetSpawnPreview(slot++, stage.Waves, enemies);
        spawn->Setup(preview.IsBoss, preview.Faction);
    }
}

void MatchSetupViewController::PresentImplementation() {
    // Setup may not have been called, or was given no stages.
    if (matchInfos_.empty()) return Close();
    FactionFilterView& filter = *view_->factionFilterView;
    filter.Setup(&Tips());
    // Done on presenting and not in Setup, so that calling Setup again while the screen is open
    // leaves the scores alone.
    Provider().MatchClient().DeleteAllMatchesScores(matchType_, {}, {});
    if (!battle::IsFactionTower(matchType_)) return;
    const std::string_view own = metagame::Factions::GetFactionNameForMatchType(matchType_);
    std::vector<std::string> others;
    // In a faction tower every other entry of the filter is locked and the tower's own is then
    // selected, in step with the hero filter that LoadDecks added.
    for (const std::string_view faction : metagame::Factions::FactionListWithAll) {
        if (faction != own) others.emplace_back(faction);
    }
    filter.SetLockedFactions(others);
    filter.SelectFaction(own);
}

void MatchSetupViewController::DismissImplementation() {
    Wireframe().MatchLoadingShower().Hide().Forget();
}

void MatchSetupViewController::FocusIn() {
    // Heroes may have changed on the screens above, where nobody listened.
    if (!matchInfos_.empty()) OnHeroCacheUpdated();
    services::Vesko::StartMarker("MatchSetupView");
}

void MatchSetupViewController::FocusOut(bool /*willDismiss*/) {
    // The name has to match the one in FocusIn, or the marker started there is never stopped.
    services::Vesko::StopMarker("MatchSetupView");
}

}  // namespace ui
