/*
 * Shows one floor of a tower as current, complete or still to come, and animates the two changes
 * between those states. Setup puts the whole item into a state at once, while the animations touch
 * just the parts that visibly change. They start from what Setup has shown, and a further Setup
 * settles the rest, such as the begin button.
 */
#include "ui/screens/campaign/towers/challenge_item.h"

#include "engine/motion/node_tweens.h"
#include "engine/motion/ui_tweens.h"
#include "engine/views/element.h"
#include "ui/components/theme_color.h"

namespace ui {

ELEMENT(ChallengeItem, Widget, challengeTitles, visitorSlots, beginButton, infoButton, clearedGroup, headerCurrentGroup,
        heroesGroup, bgOpened, bgClosed, headerGlowImage, brickImage, backgroundImage, fog)
ELEMENT(ChallengeBrickHeader, Widget, brickImage)

void ChallengeItem::Setup(Status status, const std::string& title,
                          const std::vector<std::shared_ptr<metagame::Enemy>>& enemies, const TowerLook& look) {
    // A fade or scale still running would go on changing the values set below.
    KillTweens(*this);
    const bool isCurrent = status == Status::Current, isComplete = status == Status::Complete;
    const auto show = [](CanvasGroup& group, bool shown) {
        // The animations leave groups at alpha 0, so showing one again takes more than making it
        // visible.
        group.SetAlpha(1);
        group.SetVisible(shown);
    };
    for (const auto& label : challengeTitles) label->SetText(title);
    beginButton->SetVisible(isCurrent);
    show(*headerCurrentGroup, isCurrent);
    show(*heroesGroup, !isComplete);
    show(*clearedGroup, isComplete);
    clearedGroup->Owner().SetScale({1, 1, 1});
    bgClosed->SetActive(!isComplete);
    bgOpened->SetActive(isComplete);
    fog->SetVisible(status == Status::Future);

    const SlotLook slotLook{.ShowBase = isCurrent, .ShowInfo = isCurrent, .Fog = status == Status::Future};
    // Slots beyond the list of enemies are set up with null, so that a reused item does not keep
    // its former enemies.
    for (std::size_t slot = 0; slot < visitorSlots.size(); ++slot)
        visitorSlots[slot]->Setup(static_cast<int>(slot), slot < enemies.size() ? enemies[slot].get() : nullptr,
                                  slotLook);

    headerGlowImage->SetColor(ThemeColor(look.Glow));
    brickImage->SetColor(ThemeColor(look.Brick));
    backgroundImage->SetColor(ThemeColor(look.Background));
    fog->SetColor(ThemeColor(look.Fog));
}

Tween ChallengeItem::AnimateClearLevel() {
    clearedGroup->SetVisible(true);
    clearedGroup->SetAlpha(0);
    clearedGroup->Owner().SetScale({2, 2, 2});
    // The steps run one after another. The cleared sign lands at 0.7 s, the backgrounds change at
    // that moment, and the pause brings the whole to 1 s.
    return Sequence(*this)
        .Append(FadeTo(*heroesGroup, 0, 0.2f))
        .Append(FadeTo(*headerCurrentGroup, 0, 0.2f))
        .Append(FadeTo(*clearedGroup, 1, 0.1f))
        .Append(ScaleTo(clearedGroup->Owner(), 1, 0.2f))
        .Call([this] {
            bgClosed->SetActive(false);
            bgOpened->SetActive(true);
        })
        .Interval(0.3f);
}

Tween ChallengeItem::AnimateActivateCurrent() {
    headerCurrentGroup->SetVisible(true);
    headerCurrentGroup->SetAlpha(0);
    // The item's fog thins out for 0.6 s before the slots lose theirs, and the header follows in
    // 0.3 s. The begin button stays as it was.
    return Sequence(*this)
        .Append(FadeTo(*fog, 0, 0.6f))
        .Call([this] {
            for (const auto& slot : visitorSlots) slot->RemoveFog();
        })
        .Append(FadeTo(*headerCurrentGroup, 1, 0.3f));
}

}  // namespace ui
