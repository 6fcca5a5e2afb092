#pragma once

#include <cstdint>

#include "engine/ui/slider.h"
#include "foundation/ui/smart_text.h"

namespace ui {

// How far something has come, with a text on it. It turns green when it is full.
class ProgressBarView final : public engine::Widget {
public:
    struct FillResult {
        float AnimationTime = 0;
    };

    engine::Ref<engine::ProgressBar> bar;
    engine::Ref<engine::Node> incompleteImage, completeImage;
    engine::Ref<foundation::SmartText> progressText;
    float animationSeconds = 0.3f;

    void SetKey(const engine::TextKey& key) { progressText->SetKey(key); }
    void SetText(std::string_view text) { progressText->SetText(text); }
    void Fill(std::int64_t amount, std::int64_t total);
    // Fills, and says "3/10".
    void Show(std::int64_t amount, std::int64_t total);
    // Ends cancelled when the token is, or when another fill takes over.
    engine::Task<> PlayFill(std::int64_t amount, std::int64_t total, engine::CancellationToken token = {},
                            engine::Ease ease = engine::Ease::Linear);
    FillResult GetFillResult() const { return fillResult_; }
    static float GetBarRatio(std::int64_t amount, std::int64_t total);

    // From then on the look no longer follows the fill.
    void SetStateToComplete() { Force(true); }
    void SetStateToIncomplete() { Force(false); }

private:
    void Force(bool complete);
    void ShowLook(bool complete);

    std::optional<bool> forcedComplete_;
    FillResult fillResult_;
};

}  // namespace ui
