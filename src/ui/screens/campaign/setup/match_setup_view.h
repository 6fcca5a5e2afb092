#pragma once

#include <span>
#include <string>
#include <vector>

#include "metagame/heroes/hero/hero.h"
#include "metagame/progression/stages/stage_parts.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/components/display/team_bonus_view.h"
#include "ui/components/heroes/hero_range_view.h"
#include "ui/components/heroes/match_setup_slot.h"
#include "ui/components/input/faction_filter_view.h"
#include "ui/components/items/item_box_view.h"
#include "ui/screens/campaign/setup/match_setup_widgets.h"

namespace ui {

// The pitch with both line-ups, and the heroes to choose from. It draws what it is given and keeps nothing of the game.
class MatchSetupView final : public CanvasView {
public:
    Ref<ItemBoxView> heroesBoxView;
    Ref<FactionFilterView> factionFilterView;
    Ref<foundation::SmartText> stageLabel;
    Ref<SmartButton> playButton, clearDeckButton;
    Ref<AssetSpriteHandler> field;
    Ref<Node> visitorSlotsPanel;
    std::vector<Ref<MatchSetupSlot>> homeSlots, visitorSlots;
    Ref<TeamBonusView> homeTeamBonusView, visitorTeamBonusView;
    Ref<BasicButton> homeTeamBonusButton, visitorTeamBonusButton;
    std::vector<Ref<DeckNumberButton>> deckNumberButtons;
    std::vector<Ref<MatchSetupEnemySpawn>> enemySpawns;
    Ref<HeroRangeView> attackRangeTiles;

    ActionOnboarding<int> HomeSlotClicked;
    ActionOnboarding<int, int> HomeSlotSwapped;
    ActionOnboarding<int, int, MatchSetupSlot::DragMode> HomeSlotDragged;
    ActionOnboarding<> PlayButtonClicked;
    Event<int> DeckNumberClicked;

    // The pitch is the sprite that is named like the material.
    void SetStage(const std::string& stageName, std::string_view fieldMaterialKey);
    // A single deck needs no button.
    void SetNumberOfDecks(int numberOfDecks);
    void SetSelectedDeckNumberButton(int deckIndex);
    void SetDeckNumberButtonNotificationDotVisible(int deckIndex, bool isVisible);

    void SetHomeTeam(const metagame::HeroList& heroes);
    void SetVisitorTeam(const metagame::HeroList& heroes);
    void SetHomeTeamBonus(bool visible, const std::vector<std::string>& teamFactions, metagame::TeamBonusType type);
    void SetVisitorTeamBonus(bool visible, const std::vector<std::string>& teamFactions, metagame::TeamBonusType type);

    // Only its look: a grey button still answers, to say what is missing.
    void EnablePlayButton(bool enable) { playButton->SetType(enable ? ButtonType::Premium : ButtonType::Disabled); }
    void SetPlayButtonText(const std::string& key) { playButton->SetKey(key); }
    void OnPlayButtonClick() { PlayButtonClicked.Invoke(); }

    // `slotPosition` counts the pitch's columns from the left.
    void ShowAttackRangeTiles(int slotPosition, std::span<const metagame::IntVec2> tileCoords);
    void HideAllAttackRangeTiles() { attackRangeTiles->HideAll(); }

    void OnCreated() override;
};

}  // namespace ui
