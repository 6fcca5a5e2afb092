/*
 * Presents an offer of buffs on cards, lets the player select and confirm one, and reports each
 * step through the offer's callbacks. Show stores the offer and opens the panel after a delay;
 * once it has popped in, auto-select may choose the first card and start a countdown that confirms
 * it. The stored offer is the shared state: hiding empties it, after which clicks on cards find
 * nothing to choose.
 */
#include "ui/screens/battle/view/gameplay_buffs_view.h"

#include <cmath>

#include "engine/motion/node_tweens.h"
#include "engine/views/element.h"
#include "foundation/localization/game_localization_extensions.h"
#include "foundation/util/text_case.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/colors.h"

namespace ui {

ELEMENT(GameplayBuffCardView, Widget, body, effectImage, effectBgImage, targetImage, tierEmblem, tierLabel, valueLabel,
        descLabel, selectButton, confirmButton, glowImage)
ELEMENT(GameplayBuffsView, Widget, root, panel, autoSelectView, cardViews)

namespace {

metagame::TierType TierOfBuff(battle::BuffRarityType rarity) {
    switch (rarity) {
        case battle::BuffRarityType::Rare:
            return metagame::TierType::R;
        case battle::BuffRarityType::Elite:
            return metagame::TierType::E;
        case battle::BuffRarityType::Legendary:
            return metagame::TierType::L;
        // Any rarity not listed, including values added later, is shown as the lowest case here,
        // C.
        default:
            return metagame::TierType::C;
    }
}

std::string TargetSprite(const battle::BuffData& buff) {
    switch (buff.TargetType) {
        case battle::BuffTargetType::Faction:
            return GetFactionAssetKey(buff.TargetKey);
        case battle::BuffTargetType::Class:
            return GetClassAssetKey(buff.TargetKey);
        case battle::BuffTargetType::Type:
            return GetTypeAssetKey(buff.TargetKey);
        // Other target types get the faction icon for "all", and their TargetKey is not used.
        default:
            return GetFactionAssetKey("all");
    }
}

}  // namespace

void GameplayBuffCardView::Setup(const battle::BuffData& buff) {
    const metagame::TierType tier = TierOfBuff(buff.RarityType);
    const std::string effect = base::ToText(buff.EffectType);
    // Rounds instead of cutting off, so a product just below 15 still reads as 15. With the
    // default rounding mode a tie goes to the even number: 0.125 gives 12.
    const int percent = static_cast<int>(std::nearbyint(buff.BaseValue.ToFloat() * 100));
    effectImage->SetSprite(GetBuffEffectAssetKey(effect));
    effectBgImage->SetSprite(GetBuffEffectBgAssetKey(tier));
    targetImage->SetSprite(TargetSprite(buff));
    tierEmblem->Setup(tier);
    tierLabel->SetText(foundation::ToLocalizedTierName(static_cast<int>(tier)));
    tierLabel->SetColor(Colors::Tier::GetColorByTierNumber(static_cast<int>(tier)));
    valueLabel->SetText("+" + std::to_string(percent) + "%");
    descLabel->SetKey("gameplay_buff_" + foundation::ToLower(effect), percent);
    SetSelected(false);
}

void GameplayBuffCardView::SetSelected(bool selected) {
    // Ends the earlier scaling first, or quick changes of selection would leave two tweens working
    // on the same card.
    KillTweens(*body);
    ScaleTo(*body, selected ? 1.2f : 1, 0.15f).Ease(Ease::OutBack).Unscaled();
    confirmButton->SetVisible(selected);
    glowImage->SetColor(selected ? ThemeColor("gold") : Color{1, 1, 1, 0.25f});
}

void GameplayBuffsView::OnCreated() {
    for (std::size_t i = 0; i < cardViews.size(); ++i) {
        cardViews[i]->selectButton->OnClick().Add([this, i] { OnCardClicked(i); });
        cardViews[i]->confirmButton->OnClick().Add([this, i] { OnConfirmClicked(i); });
    }
    // The countdown takes the same way as a tap on the first card's confirm button.
    autoSelectView->OnCooldownFinished = [this] { OnConfirmClicked(0); };
    autoSelectView->OnAutoSelectValueChanged = [this](bool isOn) { OnAutoSelectValueChanged(isOn); };
    Hide();
}

void GameplayBuffsView::Show(Offer offer) {
    offer_ = std::move(offer);
    for (std::size_t i = 0; i < cardViews.size(); ++i) {
        cardViews[i]->SetVisible(i < offer_.Buffs.size());
        // A hidden card keeps its old content, which does no harm to later offers because Setup
        // runs again before it is shown.
        if (i < offer_.Buffs.size()) cardViews[i]->Setup(offer_.Buffs[i]);
    }
    autoSelectView->SetVisible(false);
    autoSelectView->SetCooldownDuration(offer_.AutoSelectSeconds);
    // A pop-in that was cut short may have left the panel enlarged.
    panel->SetScale({1, 1, 1});
    // Before the first wave the camera has its say.
    showAnim_ = Sequence(*this)
                    .Interval(offer_.IsFirstWave ? 1.5f : 0.3f)
                    .Call([this] { root->SetActive(true); })
                    .Append(ScaleTo(*panel, 1.05f, 0.1f).Ease(Ease::OutSine).Loops(2, LoopKind::Yoyo))
                    .Call([this] { OnPoppedIn(); })
                    .Unscaled();
}

void GameplayBuffsView::OnPoppedIn() {
    // Runs when the pop-in ends. The two loops of 0.1 seconds carry the panel to 1.05 and back, so
    // this comes 0.5 seconds after Show, or 1.7 before the first wave.
    if (!offer_.CanShowAutoSelect || !offer_.IsAutoSelectOn) return;
    Select(0);
    autoSelectView->SetVisible(true);
    autoSelectView->StartSelectCooldown(false);
}

void GameplayBuffsView::Hide() {
    // Gives up a pop-in still waiting, which would otherwise activate the root after it was
    // hidden.
    showAnim_ = {};
    root->SetActive(false);
    offer_ = {};
}

void GameplayBuffsView::Select(std::size_t card) {
    for (std::size_t i = 0; i < cardViews.size(); ++i) cardViews[i]->SetSelected(i == card);
    // The index isn't checked here, so the card must lie within the offer. OnSelected must be set,
    // since calling an empty std::function throws.
    offer_.OnSelected(offer_.Buffs[card]);
}

void GameplayBuffsView::OnCardClicked(std::size_t card) {
    if (card >= offer_.Buffs.size()) return;
    Select(card);
    if (!offer_.CanShowAutoSelect) return;
    // Choosing another card during the countdown is reported as turning auto-select off; its view
    // then hides and returns when the first card is tapped.
    if (card != 0 && autoSelectView->IsCooldownActive()) offer_.OnAutoSelectChanged(false, "card-clicked");
    autoSelectView->SetVisible(card == 0);
}

void GameplayBuffsView::OnConfirmClicked(std::size_t card) {
    if (card >= offer_.Buffs.size()) return;
    // The offer is moved out because Hide clears the member. Calling OnConfirm last lets it show a
    // new offer without that being wiped, and the local copy keeps the callback alive while it
    // runs.
    const Offer offer = std::move(offer_);
    Hide();
    offer.OnConfirm(offer.Buffs[card]);
}

void GameplayBuffsView::OnAutoSelectValueChanged(bool isOn) {
    Select(0);
    // The change is reported before confirming, which empties the offer and its callbacks.
    // Switching on takes the first buff at once, without a countdown.
    offer_.OnAutoSelectChanged(isOn, isOn ? "auto-select-on" : "auto-select-off");
    if (isOn) OnConfirmClicked(0);
}

}  // namespace ui
