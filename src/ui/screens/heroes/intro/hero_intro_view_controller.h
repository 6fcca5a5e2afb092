#pragma once

#include "ui/framework/factory/screen_roles.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/heroes/intro/hero_intro_view.h"

namespace ui {

// Presents a hero who has just joined the club, or whom the player has asked about. It can be left when that is over.
class HeroIntroViewController final : public ViewControllerOf<HeroIntroView>, public IHeroIntro {
public:
    HeroIntroViewController(HeroIntroView& view, UIContext& context);

    // Once it is on the stack.
    void StartHeroIntro(metagame::HeroPtr hero, bool isNew) override;

private:
    void FocusIn() override { view_->HideFlash(); }
    void DismissImplementation() override;
    void CloseIfTakenBack();
    Task<> RefuseUnknownHero();
    Task<> Run(bool isNew);
    Task<> ShowStory();
    Task<> Share();

    metagame::HeroPtr hero_;
    bool hasJoined_ = false;
};

}  // namespace ui
