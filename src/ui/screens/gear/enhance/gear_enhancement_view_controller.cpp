/*
 * Runs the enhancement of one piece, from picking material to showing the result. SetupGear stores
 * the id and StartAnew builds a selection from the caches, after which picks change that selection
 * and AfterPick redraws what depends on it. Confirm sends the selection to the gear client and
 * starts anew with what the caches then hold. Gear changes rebuild the selection too, while
 * currency changes only refresh the cost. SetupGear has to come first, as the other methods use
 * the selection without checking that it exists.
 */
#include "ui/screens/gear/enhance/gear_enhancement_view_controller.h"

#include "foundation/storage/player_run.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/heroes/gear/metagame_gear_cache.h"
#include "metagame/heroes/gear/metagame_gear_client.h"
#include "ui/components/sound.h"
#include "ui/framework/screen.h"
#include "ui/screens/gear/slots/gear_slot_button.h"

namespace ui {

SCREEN(GearEnhancementViewController, "GearEnhancementView")

GearEnhancementViewController::GearEnhancementViewController(GearEnhancementView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    // The toggle is read at the moment of the click; switching it does not undo mythic picks made
    // before.
    OnClick(view.autoSelectButton, [this] { AfterPick(selection_->AutoSelect(SparesMythic())); });
    OnClick(view.confirmButton, &GearEnhancementViewController::Confirm);
    TipRegister().AddMessageTip("grade_description_label", *view.gradeInfoButton);
    AddCacheObserverCallback(Provider().GearCache(), &GearEnhancementViewController::OnGearChanged);
    AddCacheObserverCallback(Provider().CurrenciesCache(), &GearEnhancementViewController::UpdateCostInfo);
}

void GearEnhancementViewController::SetupGear(std::string gearId) {
    gearId_ = std::move(gearId);
    StartAnew();
}

// Drops all picks and reads piece, tokens and spare gear again. The screen closes if the piece is
// gone.
void GearEnhancementViewController::StartAnew() {
    const metagame::GearPtr gear = Provider().GearCache().GetGear(gearId_);
    if (!gear) return Close();
    const auto& purse = Provider().CurrenciesCache();
    // The selection holds a reference to the config and so cannot be assigned, only built in
    // place. It takes a copy of the piece, which stays as it was when the cache changes;
    // OnGearChanged and Confirm compare against that copy.
    selection_.emplace(Provider().ConfigCache().GearConfig(), *gear,
                       std::vector{purse.GetCurrencyByType(metagame::Currencies::CommonEnhancementToken),
                                   purse.GetCurrencyByType(metagame::Currencies::RareEnhancementToken)},
                       Provider().GearCache().GetUnequippedGears());

    view_->itemView->Setup(gear);
    ShowGearName(*view_->gearNameText, *gear);
    view_->scrollerGrid->Setup<GearEnhancementButton>(
        selection_->Entries().size(),
        [this](GearEnhancementButton& cell, int index) { FillCell(cell, static_cast<std::size_t>(index)); });
    AfterPick({});
}

// A new log-in replaces all gear, and leaves what is picked as it was.
void GearEnhancementViewController::OnGearChanged() {
    const metagame::GearPtr gear = Provider().GearCache().GetGear(gearId_);
    // Different experience means the piece itself was enhanced, so the old picks no longer fit and
    // are dropped.
    if (!gear || gear->Exp() != selection_->Gear().Exp()) return StartAnew();
    // Has to be a copy, because StartAnew replaces the selection that the picks are read from.
    const EnhancementSelection before = *selection_;
    StartAnew();
    selection_->PickAgain(before);
    AfterPick({});
}

void GearEnhancementViewController::FillCell(GearEnhancementButton& cell, std::size_t index) {
    const EnhancementSelection::Entry& entry = selection_->Entries().at(index);
    // The handlers keep the index and not the entry, since a reference to an entry would dangle
    // once the selection is rebuilt.
    cell.itemView->Setup(entry.Item, Guard([this, index] { AfterPick(selection_->Add(index, SparesMythic())); }), {},
                         ItemViewConfig::HideAmount | ItemViewConfig::HideNewIcon);
    cell.WhenClicked(*cell.decrementButton, Guard([this, index] {
        selection_->Remove(index);
        AfterPick({});
    }));
    cell.UpdateView(entry);
}

// Takes the answer of Add or AutoSelect. A refusal has changed nothing, so it is shown as a tip
// and the redraw is skipped; an empty text means the selection may have changed.
void GearEnhancementViewController::AfterPick(std::string_view refusal) {
    if (!refusal.empty()) return Tips().ShowAlertMessageTip(std::string(refusal));
    int index = 0;
    for (const EnhancementSelection::Entry& entry : selection_->Entries()) {
        // An entry without a cell at the moment gives null and is passed over; FillCell draws its
        // current count when it gets one.
        if (auto* cell = view_->scrollerGrid->GetView<GearEnhancementButton>(index++)) cell->UpdateView(entry);
    }
    view_->ShowPreview(*selection_, TipRegister());
    UpdateCostInfo();
}

void GearEnhancementViewController::UpdateCostInfo() {
    const metagame::Currency cost = selection_->Cost();
    view_->costInfo->Setup(Provider().CurrenciesCache().GetCurrencyAmount(cost.Type()), cost, TipRegister());
}

// Checks that something is picked and can be paid for, asks before mythic gear is used up, then
// enhances and judges success by the piece's experience.
Task<> GearEnhancementViewController::Confirm() {
    if (!selection_->HasSelectedAny()) co_return Tips().ShowAlertMessageTip("select_gear_to_enhance");
    const metagame::EnhanceGearInfo info = selection_->ToInfo();
    if (!Provider().CurrenciesCache().HasEnoughCurrency(info.CostCurrency))
        co_return Tips().ShowAlertMessageTip("not_enough_currency");

    // Lives until the coroutine ends, so the screen stays busy while the question is open as well.
    const auto busy = BeBusy();
    if (info.IsConsumingMythicGear) {
        const Task<bool> answer = Popups().ShowConfirmationPopup("notice", "confirm_consume_mythic_item", "btn_cancel",
                                                                 "btn_confirm", DismissCancellationToken());
        const bool sure = co_await answer;
        if (!sure) co_return;
    }

    // What was there before the question may be gone after it; the client then leaves the piece as it is.
    const std::int32_t expBefore = selection_->Gear().Exp();
    const metagame::RewardsOutput refund = Provider().GearClient().EnhanceGear(info);
    const metagame::GearPtr gear = Provider().GearCache().GetGear(gearId_);
    if (!gear || gear->Exp() == expBefore) co_return Tips().ShowAlertMessageTip("insufficient_resources");

    StartAnew();  // with the tokens that came back
    Rewards().Play(refund);
    view_->PlayEnhancementVFX();
    PlaySound(foundation::EVENTS::PLAY_SFX_ENHANCE_GEAR);
}

void GearEnhancementViewController::HandleOnboardingStep(OnboardingStep step, const Guide& guide) {
    if (!IsGearEnhanceStep(step)) return;
    // Auto-select is pointed out only while nothing is picked; with picks in place the guide can
    // go straight to the confirm button.
    const auto hasPicked = [this] { return selection_->HasSelectedAny(); };
    guide.Run({{.If = std::not_fn(hasPicked),
                .At = view_->autoSelectButton,
                .Dark = Dark::Block,
                .Hand = Hand::Tap,
                .Until = view_->autoSelectButton},
               {.At = view_->confirmButton, .Dark = Dark::Block, .Hand = Hand::Tap, .Until = view_->confirmButton},
               {.Do = [&run = Provider().ThisRun()] { run.HasCompletedGearEnhance = true; }, .Complete = true}});
}

}  // namespace ui
