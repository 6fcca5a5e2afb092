/*
 * Opens sample views over the whole screen and gives their pieces values to show. KitPage makes
 * one sample at a time under the interface's root, from the tag of the pressed button, and closes
 * it on a back request. KitSample sits in such a view and fills whatever pieces it has when it
 * starts. Its single pieces are optional and its vectors may be empty, so one class serves samples
 * with different contents.
 */
#include "app/gallery/mechanisms_sample.h"
#include "engine/ui/list_view.h"
#include "engine/ui/ui.h"
#include "engine/views/element.h"
#include "engine/views/views.h"
#include "foundation/storage/local_persistence_volatile.h"
#include "metagame/heroes/hero/metagame_hero_config.h"
#include "ui/components/amounts/amount_bar.h"
#include "ui/components/amounts/cost_info.h"
#include "ui/components/amounts/counting_number.h"
#include "ui/components/amounts/progress_bar_view.h"
#include "ui/components/buttons/price_button.h"
#include "ui/components/buttons/select_button.h"
#include "ui/components/display/team_bonus_view.h"
#include "ui/components/input/faction_filter_view.h"
#include "ui/components/input/smart_input_field.h"
#include "ui/components/tabs/tab_bar_view.h"
#include "ui/components/time/countdown.h"

namespace app {

using namespace engine;

// Opens the kit's samples over the whole screen. Each is the view file that its button is named after.
class KitPage : public Widget {
public:
    std::vector<Ref<Button>> samples;

    void OnCreated() override {
        // The button's tag doubles as the name of the view file, so a new sample needs a tagged
        // button and no code here.
        for (const auto& button : samples) button->OnClick().Add([this, view = button->Owner().Tag()] { Open(view); });
    }

    void OnUpdate() override {
        if (!foundation::LocalPersistenceVolatile::BackRequested()) return;
        // Cleared before anything else, so one request closes one thing and isn't met again in the
        // next frame.
        foundation::LocalPersistenceVolatile::SetBackRequested(false);
        auto* stack = open_ ? open_->Get<MechanismsSample>() : nullptr;
        // A sample with its own stack of screens gets the request first. When it has nothing left
        // to go back from, or the sample has no stack, the whole sample closes.
        if (!stack || !stack->GoBack()) Close();
    }

    // The open sample hangs under the interface's root, not under this page, so it wouldn't go
    // along by itself.
    void OnDestroyed() override { Close(); }

private:
    void Open(const std::string& view) {
        // Keeps at most one sample open, since open_ can remember only one.
        Close();
        open_ = &Views::Current().Create(view, Ui::Current().Root());
    }

    void Close() {
        if (open_) open_->Destroy();
    }

    Ref<Node> open_;
};
ELEMENT(KitPage, Widget, samples)

// Gives the pieces of a sample something to show.
class KitSample : public Widget {
public:
    std::vector<Ref<ui::TabBarView>> tabs;
    std::vector<Ref<ui::ProgressBarView>> bars;
    std::vector<Ref<ui::PriceButton>> prices;
    std::vector<Ref<ui::Countdown>> timers;
    OptionalRef<ui::AmountBar> amount;
    OptionalRef<ui::CountingNumber> total;
    OptionalRef<ui::SmartInputField> field;
    OptionalRef<ui::SelectButtonGroup> choices;
    OptionalRef<ui::TeamBonusView> bonus;
    OptionalRef<ui::CostBarView> costs;
    OptionalRef<ui::FactionFilterView> filter;

    void OnStart() override {
        // A row of five tabs starts on its middle one, index 2, and any other row on its first.
        for (const auto& row : tabs) row->SelectTab(row->ButtonViewsCount() == 5 ? 2 : 0);
        // The gallery has no club whose state could light them.
        std::vector<ui::BadgeDot*> dots;
        Owner().CollectInChildren(dots);
        // The last dot found gets the soft badge and the others the normal one. Without dots the
        // body never runs, so back() isn't asked of an empty vector.
        for (const ui::BadgeDot* dot : dots) (dot == dots.back() ? dot->badgeSoft : dot->badge)->SetActive(true);
        std::int64_t done = 10;
        // Each bar gets the present value and leaves two thirds, rounded down, for the next: 10,
        // 6, 4, 2, 1, 0, out of 10.
        for (const auto& bar : bars) bar->Show(std::exchange(done, done * 2 / 3), 10);
        std::int64_t price = 300;
        // Prices grow ninefold, 300, 2700, 24,300, beside a fixed 1000, so the first lies below
        // that amount and the rest above it.
        for (const auto& button : prices) button->SetPrice("iconHard", std::exchange(price, price * 9), 1000);
        const foundation::SafeClock clock;
        // 12,345 seconds are 3 hours, 25 minutes and 45 seconds, enough to fill all three places.
        for (const auto& timer : timers) timer->Run(clock, clock.Now() + 12'345);
        if (field) field->Setup({.Text = "The Mighty Owls", .MinCharacters = 3, .MaxCharacters = 16});
        if (choices) choices->Setup(false, {}, 1);
        if (bonus) bonus->Setup(false, {"fire", "fire", "fire", "ice", "light"}, metagame::TeamBonusType::Team_3);
        if (filter) {
            filter->Setup();
            filter->SetLockedFactions({"dark"});
        }
        if (costs) {
            costs->costInfos[0]->currencyImage->SetSprite("iconSoft");
            costs->costInfos[0]->UpdateCost(1200, 50'000);
        }
        // Everything below needs the amount bar, so this must stay the last piece or later ones
        // would be skipped.
        if (!amount) return;
        // The callback uses total without a test: a view with an amount needs a total as well. For
        // a value of 8 it counts to 8 * 1250 = 10,000.
        amount->Setup(1, 20, [this](ui::AmountBar::ValueChangeInfo now) { total->CountTo(now.Value * 1250); });
        amount->SetCurrentValue(8);
        amount->NotifyValueChanged(false, false);
    }
};
ELEMENT(KitSample, Widget, tabs, bars, prices, timers, amount, total, field, choices, bonus, costs, filter)

}  // namespace app
