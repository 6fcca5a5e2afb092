#include "ui/components/input/faction_filter_view.h"

#include <algorithm>

#include "engine/views/element.h"
#include "metagame/heroes/hero/factions.h"
#include "metagame/heroes/lists/item_filters.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/framework/tips/i_tip_shower.h"

namespace ui {

FactionFilterView::FactionFilterView()
    : heroFilter_(std::make_shared<metagame::HeroFilterByFactionTypeClass>("all", "all", "all")) {}

void FactionFilterView::Setup(ITipShower* tipShower) {
    SetupRow(factionButtons, metagame::Factions::FactionListWithAll, GetFactionAssetKey, *factionGlow,
             [this, tipShower](const std::string& key, bool notify) {
                 const bool refused = notify && lockedFactionNames_.contains(key);
                 if (!refused)
                     heroFilter_->SetFaction(key, notify);
                 else if (tipShower)
                     tipShower->ShowAlertMessageTip("tower_faction_wrong_heroes_selection_tooltip");
                 return !refused;
             });
    SetupRow(typeButtons, metagame::Heroes::TypesWithAll, GetTypeAssetKey, *typeGlow,
             [this](const std::string& key, bool notify) {
                 heroFilter_->SetClass(key, notify);
                 return true;
             });
    SetupRow(classButtons, metagame::Heroes::ClassesWithAll, GetClassAssetKey, *roleGlow,
             [this](const std::string& key, bool notify) {
                 heroFilter_->SetRole(key, notify);
                 return true;
             });
    touchedOutside_ = clickInterceptor->ClickBegan.Subscribe([this](Vec2) {
        if (opened_ && !clickInterceptor->IsValidLastPosition(*content)) OnToggleButtonClicked();
    });
    heroFilter_->Notify();
}

void FactionFilterView::SetupRow(const std::vector<Ref<FilterButton>>& buttons, std::span<const std::string_view> keys,
                                 std::string (*iconOf)(std::string_view), Node& glow, const Choose& choose) {
    for (std::size_t i = 0; i < std::min(buttons.size(), keys.size()); ++i) {
        buttons[i]->Owner().SetName(std::string(keys[i]));
        buttons[i]->Setup(std::string(keys[i]), i == 0 ? "" : iconOf(keys[i]), glow,
                          [&buttons, i, choose](bool notify) {
                              if (!choose(buttons[i]->Key(), notify)) return false;
                              for (std::size_t other = 0; other < buttons.size(); ++other)
                                  buttons[other]->SetAlpha(i == 0 || other == i ? 1 : 0.5f);
                              return true;
                          });
    }
    buttons.front()->ForceClick(false);
}

void FactionFilterView::SelectFaction(std::string_view factionName) {
    const auto found =
        std::ranges::find_if(factionButtons, [&](const auto& button) { return button->Key() == factionName; });
    if (found != factionButtons.end()) (*found)->ForceClick(true);
}

void FactionFilterView::SetLockedFactions(const std::vector<std::string>& factionNames) {
    lockedFactionNames_ = {factionNames.begin(), factionNames.end()};
    for (const auto& button : factionButtons) button->SetGrayScale(lockedFactionNames_.contains(button->Key()));
}

void FactionFilterView::OnToggleButtonClicked() {
    opened_ = !opened_;
    toggleArrow->SetScale({1, opened_ ? -1.0f : 1.0f, 1});
    moreRows->SetActive(opened_);
    toggleAnim_ =
        Animate<float>(*this, content->Height(), opened_ ? openedHeight : closedHeight, opened_ ? 0.2f : 0.12f,
                       [this](float height) { content->SetSize(Axis::Vertical, height); })
            .Ease(opened_ ? Ease::OutBack : Ease::OutCubic)
            .Unscaled();
}

ELEMENT(FactionFilterView, Widget, content, toggleArrow, moreRows, factionGlow, typeGlow, roleGlow, clickInterceptor,
        factionButtons, typeButtons, classButtons, closedHeight, openedHeight, OnToggleButtonClicked)

}  // namespace ui
