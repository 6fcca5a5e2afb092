/*
 * Shows changes in attack and defence as coloured lines that fade in, stay for the reading time,
 * then rise and fade out. One owned motion drives the label, and Show begins with Stop, so the
 * same object can be used again at any moment.
 */
#include "ui/screens/heroes/details/level_up_info_feedback.h"

#include <fmt/format.h>

#include <cstdlib>

#include "engine/motion/ui_tweens.h"
#include "engine/views/element.h"
#include "foundation/localization/localization_extensions.h"
#include "foundation/util/text_utils.h"

namespace ui {

using namespace engine;

ELEMENT(LevelUpInfoFeedback, Widget, label, incrementColor, decrementColor)

void LevelUpInfoFeedback::Show(std::int32_t atkDelta, std::int32_t defDelta, float delay, float readTime) {
    Stop();
    label->SetText(Line("atk", atkDelta) + Line("def", defDelta));
    motion_ = Sequence(*this)
                  .Interval(delay)
                  .Call([this] { label->SetVisible(true); })
                  .Append(FadeTo(*label, 1, 0.1f))
                  .Interval(readTime)
                  .Append(MoveAnchoredTo(label->Box(), {0, 200}, 0.4f).Ease(Ease::OutQuad))
                  .Join(FadeTo(*label, 0, 0.4f).Ease(Ease::OutQuad))
                  .Call([this] { label->SetVisible(false); });
}

void LevelUpInfoFeedback::Stop() {
    // The motion is dropped before the label is reset, so that it can't move or show it again.
    motion_ = {};
    label->SetVisible(false);
    label->SetAlpha(0);
    label->Box().SetAnchoredPosition({0, 0});
}

// An unchanged stat gives no line: deltas 12 and 0 make a single line for attack. Any stat other
// than "atk" is treated as defence.
std::string LevelUpInfoFeedback::Line(std::string_view stat, std::int32_t delta) const {
    if (delta == 0) return {};
    const char* key = stat == "atk" ? (delta > 0 ? "levelup_hero_atk_increment" : "levelup_hero_atk_decrement")
                                    : (delta > 0 ? "levelup_hero_def_increment" : "levelup_hero_def_decrement");
    // The number is shown without its sign; the text key and the colour tell a gain from a loss.
    return foundation::TextUtils::ApplyColor(foundation::Localize(key, foundation::ToMiddleNumber(std::abs(delta))),
                                             delta > 0 ? incrementColor : decrementColor) +
           "\n";
}

}  // namespace ui
