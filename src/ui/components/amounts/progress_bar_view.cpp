/*
 * Sets or animates a bar to the share of amount in total and switches between a complete and an
 * incomplete image. Fill jumps, PlayFill runs there over animationSeconds, and both pass the
 * outcome to ShowLook, where a forced look wins.
 */
#include "ui/components/amounts/progress_bar_view.h"

#include <algorithm>

#include "engine/views/element.h"

namespace ui {

using namespace engine;

float ProgressBarView::GetBarRatio(std::int64_t amount, std::int64_t total) {
    // A total of 0 would divide by zero and counts as empty. Otherwise 3 of 10 gives 0.3, and 12
    // of 10 is held to 1.
    return total == 0 ? 0 : std::clamp(static_cast<float>(amount) / static_cast<float>(total), 0.0f, 1.0f);
}

void ProgressBarView::Fill(std::int64_t amount, std::int64_t total) {
    // A fill still running would go on overwriting the value set below.
    KillTweens(*bar);
    fillResult_ = {};
    bar->SetValue(GetBarRatio(amount, total));
    ShowLook(bar->Value() >= 1);
}

void ProgressBarView::Show(std::int64_t amount, std::int64_t total) {
    Fill(amount, total);
    progressText->SetText(foundation::ToShortNumber(amount) + "/" + foundation::ToShortNumber(total));
}

Task<> ProgressBarView::PlayFill(std::int64_t amount, std::int64_t total, CancellationToken token, Ease ease) {
    const float ratio = GetBarRatio(amount, total);
    fillResult_ = {animationSeconds};
    // Judged by the target, so the look changes as the fill starts, not when the bar arrives.
    ShowLook(ratio >= 1);
    return bar->FillTo(ratio, animationSeconds).Ease(ease).WaitForCompletion(std::move(token));
}

void ProgressBarView::Force(bool complete) {
    forcedComplete_ = complete;
    ShowLook(complete);
}

void ProgressBarView::ShowLook(bool complete) {
    completeImage->SetActive(forcedComplete_.value_or(complete));
    incompleteImage->SetActive(!completeImage->ActiveSelf());
}

ELEMENT(ProgressBarView, Widget, bar, incompleteImage, completeImage, progressText, animationSeconds)

}  // namespace ui
