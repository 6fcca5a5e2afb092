/*
 * Declares the tab where the player chooses a wished hero and summons for it. The view is a bare
 * set of widget references, and the behaviour sits in the controller, whose button handlers,
 * summoning and crystal animation are tasks that can span several frames. Pricing and sending of
 * summons are left to a shared helper component.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/motion/particles.h"
#include "engine/ui/picture.h"
#include "foundation/ui/smart_text.h"
#include "metagame/heroes/hero/hero.h"
#include "ui/components/buttons/price_button.h"
#include "ui/components/items/item_view.h"
#include "ui/components/wallet/simple_wallet_view_controller.h"
#include "ui/framework/tab_view_controller.h"
#include "ui/screens/summon/stargazing/stargazing_prizes.h"

namespace ui {

// Forward declarations suffice for the references below; a source that calls into these two types
// has to include their headers itself.
class AssetHeroDetailsUIHandler;
class SummonHelper;

class StargazingView final : public CanvasView {
public:
    Ref<Button> infoButton, changeHeroButton, probabilityButton, crystalButton;
    Ref<PriceButton> summonButtonLeft, summonButtonRight;
    Ref<Picture> darkOverlay;
    Ref<Node> crystalLight;
    Ref<Particles> starParticles;
    Ref<AssetHeroDetailsUIHandler> heroFigure;
    Ref<ItemView> heroItemView;
    Ref<foundation::SmartText> heroNameText;
    std::vector<Ref<ItemView>> itemViews;
};

// The player wishes for an elite hero, and looks for it in the crystal.
class StargazingViewController final : public TabViewController<StargazingView>, public ISimpleWalletUICurrencies {
public:
    StargazingViewController(StargazingView& view, UIContext& context);

    std::string Name() const override;
    std::string Icon() const override { return "crystalBall"; }
    std::vector<std::string> SimpleWalletItemTypes() const override { return {"hard", "currency_scroll_stargazing"}; }

private:
    void PresentImplementation() override;
    void DismissImplementation() override;
    void UpdateView();
    std::string WishedHero() const;
    std::vector<StargazingPrize> Prizes() const;
    int HeroAfter() const;  // so many summons without luck, and the next brings the hero

    Task<> SummonNHeroes(int summonAmount);
    Task<> PlayCrystalAnimation(CancellationToken token);
    Task<> OnInfoButtonClicked();
    Task<> OnProbabilityButtonClicked();
    Task<> OnChangeHeroButtonClicked();
    // The pointer to choice owns nothing, so that controller must stay alive for as long as the
    // task uses it.
    Task<> SaveWish(metagame::HeroPtr hero, ViewController* choice);
    metagame::HeroPtr MakeHeroToShow(const std::string& heroKey) const;

    // A reference member can't be reseated, so the constructor has to bind it.
    SummonHelper& helper_;
};

}  // namespace ui
