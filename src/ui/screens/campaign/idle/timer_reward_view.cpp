/*
 * Animates one counter of an idle reward: a bar that fills over its period, icons that fly off
 * when the period ends, and the change to a higher rate. Setup supplies the figures, UpdateTime
 * the seconds, and OnUpdate moves the bar between those. While the increase plays, it owns the
 * rate label and the period, so Setup leaves them alone, the bar stays empty and no new flight
 * starts.
 */
#include "ui/screens/campaign/idle/timer_reward_view.h"

#include <algorithm>
#include <cmath>

#include "engine/core/random.h"
#include "engine/motion/node_tweens.h"
#include "engine/motion/ui_tweens.h"
#include "engine/views/element.h"
#include "metagame/framework/constants/ui_assets.h"

namespace ui {

ELEMENT(TimerRewardView, Widget, root, commonPanel, increasePanel, highlightPanel, flyingIcons, currencyImage,
        animationImages, rateLabel, increaseRateLabel, fill, glow, upgradeParticles)

void TimerRewardView::Setup(const IdleRewardSlot& slot, std::int32_t rate, std::int64_t cooldown, bool animEnabled) {
    rateText_ = slot.RateText;
    animEnabled_ = animEnabled;
    const std::string icon = metagame::UIAssets::GetIcon(slot.Type);
    currencyImage->SetSprite(icon);
    for (const auto& image : animationImages) image->SetSprite(icon);
    // The increase knows the newer figures.
    if (increasing_) return;
    cooldown_ = cooldown;
    rateLabel->SetKey(rateText_, rate);
}

void TimerRewardView::UpdateTime(std::int32_t rewardsTime, bool isPileFull) {
    isPileFull_ = isPileFull;
    const std::int64_t gatheredBefore = gatheredIndex_;
    // Done before the early return, so that the index follows a changed period even when the
    // seconds are the same.
    RefreshGatheredIndex(rewardsTime);
    if (std::exchange(seconds_, rewardsTime) == rewardsTime) return;
    const bool endsPeriod = cooldown_ > 0 && rewardsTime > 0 && rewardsTime % cooldown_ == 0;
    // An exact multiple or a higher count marks an ended period. With a period of 60, going from
    // 59 to 61 is caught by the count, which rises from 0 to 1; a fall back to 0 triggers neither.
    const bool hasGathered = endsPeriod || gatheredIndex_ > gatheredBefore;
    if (isPileFull) {
        // What has come last is there without a flight.
        if (hasGathered) GatheringEnded.Raise();
        return;
    }
    if (hasGathered) PlayGatheringAnim();
    secondsAt_ = FrameLoop::Current().Time();
    RefreshTime();
}

void TimerRewardView::RefreshGatheredIndex(std::int32_t rewardsTime) {
    gatheredIndex_ = cooldown_ > 0 ? rewardsTime / cooldown_ : 0;
}

void TimerRewardView::OnUpdate() {
    if (!isPileFull_) RefreshTime();
}

void TimerRewardView::RefreshTime() {
    if (cooldown_ <= 0 || increasing_) return fill->SetFillAmount(0);
    // At most one second is added, so a late update halts the bar instead of letting it run ahead.
    const double since = std::min(FrameLoop::Current().Time() - secondsAt_, 1.0);
    const double share = (since + static_cast<double>(seconds_ % cooldown_)) / static_cast<double>(cooldown_);
    // In steps that can be seen: between them the screen is not drawn anew.
    constexpr double Steps = 120;
    // With 30 seconds of 60 gone and 0.25 more, 60.5 steps round down to 60, which fills half.
    fill->SetFillAmount(static_cast<float>(std::floor(std::min(share, 1.0) * Steps) / Steps));
}

// It plays again and again on a hub that is left alone, so the tween is made once.
void TimerRewardView::PlayGatheringAnim() {
    if (!animEnabled_ || gathering_.IsPlaying() || increasing_) return;
    GatheringStarted.Raise();
    // A kept tween starts over here; the first time there is none yet, and it is built below.
    gathering_.Restart();
    scatter_.clear();
    for (const auto& image : animationImages) {
        // Unseen until the flight starts, as the root shrinks for 0.12 seconds first.
        image->Owner().SetScale({});
        // New offsets for each flight, one per image: the kept tween calls ShowFlight, which reads
        // them anew and uses the same index for both lists.
        scatter_.push_back({Chance().Range(-50, 50), Chance().Range(-30, 30)});
    }
    flyingIcons->SetActive(true);
    if (gathering_) return;
    gathering_ = Sequence(*this)
                     .Append(ScaleTo(*root, 0.8f, 0.12f).Ease(Ease::InSine))
                     .Append(Animate(*this, 0.0f, 1, 0.6f, [this](float v) { ShowFlight(v); }).Ease(Ease::Linear))
                     .Join(ScaleTo(*root, 1, 0.072f).Ease(Ease::OutSine))
                     .Keep()
                     .OnComplete([this] {
                         flyingIcons->SetActive(false);
                         GatheringEnded.Raise();
                     });
}

// The icons swing away before they fall into their place.
void TimerRewardView::ShowFlight(float share) {
    const Vec3 from = flyingIcons->ToLocal(currencyImage->Box().WorldCenter());
    // With no target, the icons only scatter around their own image.
    const Vec3 to = Destiny ? flyingIcons->ToLocal(RectTransform::Of(*Destiny).WorldCenter()) : from;
    // The swing goes from 0 to 1 but stays below 0 until share passes 0.875: at 0.5 it is -0.75,
    // so vertically the icons first move away from the target.
    const float swing = share * share * (8 * share - 7), size = Lerp(1.0f, 1.2f, share);
    for (std::size_t i = 0; i < scatter_.size(); ++i) {
        Node& icon = animationImages[i]->Owner();
        icon.SetPosition(
            {Lerp(from.x, to.x + scatter_[i].x, share), from.y + (to.y + scatter_[i].y - from.y) * swing, 0});
        icon.SetScale({size, size, size});
    }
}

Task<> TimerRewardView::PlayIncreaseRewardAnim(std::int64_t cooldown, std::int32_t oldRate, std::int32_t newRate,
                                               float delay) {
    if (!animEnabled_ || increasing_) return DoneTask();
    cooldown_ = cooldown;
    rateLabel->SetKey(rateText_, oldRate);
    increaseRateLabel->SetText("+" + foundation::Localize(rateText_, newRate - oldRate));
    const float height = Box().Height();
    const auto slide = [](Node& panel, float y, float seconds) {
        return MoveAnchoredTo(RectTransform::Of(panel), {0, y}, seconds);
    };
    const auto flash = [this](float alpha, float size) {
        glow->SetAlpha(alpha);
        glow->Owner().SetScale({size, size, size});
    };
    increasePanel->SetActive(true);
    // The common panel leaves upwards by 1.525, the increase takes its place until 4.725, and then
    // the common one returns from below. The slides rely on the other two panels resting one
    // height beneath, where RestPanels puts them.
    increasing_ =
        Sequence(*this)
            .CallAt(0, [this] { upgradeParticles->Play(); })
            .Insert(0.5f, ShakePosition(*root, 0.71f, {.strength = {5, 5, 0}}))
            .Insert(1.125f, Animate(*this, 0.0f, 1, 0.2f, [=](float v) { flash(v, v); }).Ease(Ease::Linear))
            .Insert(1.125f, ScaleTo(*root, 1.23f, 0.08f).Ease(Ease::OutSine))
            .Insert(1.32f,
                    Animate(*this, 0.0f, 1, 0.4f, [=](float v) { flash(1 - v, 1 + 0.4f * v); }).Ease(Ease::OutSine))
            .Insert(1.325f, slide(*commonPanel, height, 0.2f).Ease(Ease::InSine))
            .Insert(1.41f, ScaleTo(*root, 1, 0.3f).Ease(Ease::OutBack))
            .Insert(1.525f, slide(*increasePanel, 0, 0.2f).Ease(Ease::OutSine))
            .CallAt(1.725f,
                    [this, newRate, height] {
                        // The panel has slid a full height away by now, so the new rate and the
                        // jump to below do not show.
                        rateLabel->SetKey(rateText_, newRate);
                        RectTransform::Of(*commonPanel).SetAnchoredPosition({0, -height});
                    })
            .Insert(4.725f, slide(*increasePanel, height, 0.2f).Ease(Ease::InSine))
            .Insert(4.925f, slide(*commonPanel, 0, 0.2f).Ease(Ease::OutBack))
            .Insert(4.925f, slide(*highlightPanel, height, 0.4f).Ease(Ease::Linear))
            .Interval(0.5f)
            .Delay(delay)
            .OnComplete([this] { RestPanels(); });
    return increasing_.Wait();
}

void TimerRewardView::RestPanels() {
    RectTransform::Of(*commonPanel).SetAnchoredPosition({});
    for (Node* panel : {increasePanel.Get(), highlightPanel.Get()}) {
        // One height below, where the next increase starts its slides.
        RectTransform::Of(*panel).SetAnchoredPosition({0, -Box().Height()});
    }
    increasePanel->SetActive(false);
    glow->SetAlpha(0);
}

}  // namespace ui
