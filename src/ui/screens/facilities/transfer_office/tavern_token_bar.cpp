/*
 * Shows how far the token count has come towards the next prize, either at once with
 * SetTavernTokenPrize or as an animation with Play. Play walks through the stretches in order and
 * calls SetTavernTokenPrize at the start of each, so the prize and the bar's range change before
 * the bar fills.
 */
#include "ui/screens/facilities/transfer_office/tavern_token_bar.h"

#include <fmt/format.h>

#include "engine/motion/node_tweens.h"
#include "engine/views/element.h"

namespace ui {

ELEMENT(TavernTokenBar, Widget, prizeView, progressBar, infoButton)

void TavernTokenBar::SetTavernTokenPrize(std::int32_t tokens,
                                         const metagame::MetagameHeroConfig::TavernTokenPrize& prize,
                                         UIContext& context) {
    SetVisible(!prize.Rewards.empty());
    if (prize.Rewards.empty()) return;
    prizeView->Show(prize.Rewards.front(), context);
    prizeView->Owner().SetScale({1, 1, 1});
    // The bar counts from the previous prize, not from zero. With DeltaTokenAmount 30, TokenAmount
    // 50 and 42 tokens it shows 12 of 20.
    progressBar->Show(tokens - prize.DeltaTokenAmount, prize.TokenAmount - prize.DeltaTokenAmount);
}

Task<> TavernTokenBar::Play(std::vector<TokenStretch> stretches, UIContext* context, CancellationToken token) {
    for (const TokenStretch& stretch : stretches) {
        SetTavernTokenPrize(stretch.From, stretch.Prize, *context);
        // The pause comes once, before the first stretch.
        if (&stretch == &stretches.front()) co_await Delay(0.5, token);

        const std::int32_t begin = stretch.Prize.DeltaTokenAmount, total = stretch.Prize.TokenAmount - begin;
        const Task<> filled = progressBar->PlayFill(stretch.To - begin, total, token);
        // Started before the fill is awaited, so number and bar move together, and given the
        // fill's own AnimationTime.
        const Task<> counted =
            Animate<int>(*this, stretch.From - begin, stretch.To - begin, progressBar->GetFillResult().AnimationTime,
                         [this, total](int count) { progressBar->SetText(fmt::format("{}/{}", count, total)); })
                .Wait(token);
        co_await filled;
        co_await counted;
        // A stretch that ends short of its prize gets no bounce.
        if (!stretch.ReachesPrize()) continue;
        const Task<> bounced = Sequence(*this)
                                   .Interval(0.1f)
                                   .Append(ScaleTo(prizeView->Owner(), 1.25f, 0.175f))
                                   .Append(ScaleTo(prizeView->Owner(), 1, 0.175f))
                                   .Interval(0.1f)
                                   .Wait(token);
        co_await bounced;
    }
}

}  // namespace ui
