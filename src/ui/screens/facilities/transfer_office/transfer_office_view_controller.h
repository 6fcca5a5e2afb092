#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "metagame/heroes/summon/summon_result.h"
#include "ui/components/lists/indicators_panel.h"
#include "ui/components/wallet/simple_wallet_view_controller.h"
#include "ui/framework/tab_view_controller.h"
#include "ui/screens/facilities/transfer_office/tavern_token_bar.h"
#include "ui/screens/facilities/transfer_office/transfer_card.h"
#include "ui/screens/facilities/transfer_office/transfer_card_scroll.h"
#include "ui/screens/onboarding/guide.h"

namespace ui {

class SummonHelper;

class TransferOfficeView final : public CanvasView {
public:
    Ref<TransferCardScroll> transferCardScroll;
    Ref<IndicatorsPanel> indicatorsPanel;
    Ref<TavernTokenBar> tavernTokenBar;
};

// Where heroes are summoned: a card for each kind of summon, above the way to the next prize.
class TransferOfficeViewController final : public TabViewController<TransferOfficeView>,
                                           public ISimpleWalletUICurrencies,
                                           public IOnboardingViewController {
public:
    TransferOfficeViewController(TransferOfficeView& view, UIContext& context);

    std::string Name() const override;
    std::string Icon() const override { return "placeTransferOffice"; }
    // Nobody leaves in the middle of a summon.
    bool HandleBackButton() override { return IsBusy(); }
    std::vector<std::string> SimpleWalletItemTypes() const override;
    void HandleOnboardingStep(OnboardingStep step, const Guide& guide) override;

private:
    enum class Refresh { Idle, Running, Failed };

    void PresentImplementation() override;
    void UpdateView();
    void SetupTransferCard(TransferCard& card, int index);
    void SetupFactionCard(TransferCard& card);
    void WhenPressed(TransferCard& card, Button& button, std::function<void()> handler);
    Task<> RefreshFactionSummon();
    void ShowFactionRefresh(Refresh state);
    Task<> ShowOddsView(std::string summonType);

    // transfer_office_summon.cpp
    Task<> SummonNHeroes(int summonAmount, std::string summonType);
    // Nothing when something stood in the way; the player has been told what.
    Task<std::optional<metagame::SummonResult>> TrySummon(int summonAmount, std::string summonType);
    Task<> ShowSummonOneHeroCelebration(metagame::HeroPtr hero);
    Task<> WrapUp(std::string summonType, std::vector<metagame::SummonResult> results, int previousTavernTokens);

    SummonHelper& helper_;
    // Those that are offered, a card for each.
    std::vector<std::string> summonTypes_;
    Refresh factionRefresh_ = Refresh::Idle;
    Locker factionRefreshing_;
};

}  // namespace ui
