#pragma once

#include "ui/components/amounts/counting_number.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/components/tabs/tab_bar_view.h"
#include "ui/components/time/countdown.h"
#include "ui/framework/view.h"
#include "ui/screens/gear/slots/gear_slot_button.h"
#include "ui/screens/heroes/common/hero_facts.h"
#include "ui/screens/heroes/common/neighbours.h"
#include "ui/screens/heroes/details/level_up_info_feedback.h"
#include "ui/screens/heroes/level_up/hero_level_up_popups.h"
#include "ui/screens/heroes/portraits/portrait_progression_view.h"

namespace foundation {
class LocalPersistencePlayer;
}

namespace ui {

// Buttons to the left and right of the hero, which slide in from the sides.
class HeroWings final : public Widget {
public:
    Ref<RectTransform> leftWing, rightWing;

    void SlideIn();
    void SlideOut();
    void Hide();

private:
    Tween MoveTo(float distance);

    OwnedTween slide_;
};

// How strong a hero was before something was done to it.
struct HeroStrength {
    explicit HeroStrength(const metagame::Hero& hero) : Attack(hero.PowerATK()), Defense(hero.PowerDEF()) {}

    std::int32_t Attack, Defense;
};

// A hero on a podium, with its gear or its skills around it. It serves the player's own heroes and the collection.
class HeroDetailsView final : public CanvasView {
public:
    enum Tab { GearTab, SkillsTab, StoryTab };

    Ref<AssetSpriteHandler> backgroundImage;
    Ref<AssetHeroDetailsUIHandler> hero3d;
    Ref<Picture> heroGlowImage, powerBgImage;
    Ref<foundation::SmartText> nameLabel, levelLabel, levelUpWarning, descriptionLabel;
    Ref<CountingNumber> powerLabel;
    Ref<HeroRank> rank;
    Ref<HeroEmblems> emblems;
    Ref<HeroFigures> figures;
    Ref<TabBarView> tabBarView;
    Ref<HeroWings> gearWings, skillWings;
    std::map<std::string, Ref<GearSlotButton>> gearButtons;  // by slot
    std::vector<Ref<SkillButton>> skillButtons;
    Ref<SmartButton> previousButton, nextButton, levelUpButton, equipGearButton, removeGearButton, backButton,
        resetButton, infoButton, trialInfoButton;
    Ref<HeroLevelUpCostsInfo> costsInfo;
    Ref<Node> ownedContainer, levelUpContainer, trialContainer;
    Ref<Countdown> trialCountdown;
    Ref<PortraitProgressionView> progressionContainer;
    std::vector<Ref<LevelUpInfoFeedback>> levelUpInfoFeedbacksPool;

    // It plays each skill's unlocking once, as `player` remembers.
    void SetupHero(const metagame::HeroPtr& hero, const metagame::GearList& unequippedGears, TipRegister& tips,
                   foundation::LocalPersistencePlayer& player);
    void SetupPagination(const FindNeighbour& findNeighbour);
    // Without a warning the costs are shown.
    void SetupLevelButton(std::string_view label, std::string_view warning, ButtonType type);
    void ShowTab(Tab tab);

    // These come when the hero has changed already.
    void PlayLevelUp(HeroStrength before);
    void PlayEquipGear(HeroStrength before, const metagame::GearList& gears);
    void PlayRemoveGear(HeroStrength before);
    void CleanupFeedbacks();

private:
    void ShowSkills(TipRegister& tips);
    void ShowGears(const metagame::GearList& unequippedGears);
    void AnimateUnlockSkill();
    void ShowStatsInfoFeedback(HeroStrength before, float delay, float readTime);

    metagame::HeroPtr hero_;
    foundation::LocalPersistencePlayer* player_ = nullptr;
    Tab tab_ = GearTab;
    std::size_t nextFeedback_ = 0;
};

}  // namespace ui
