#include "ui/components/display/header_roller.h"

#include <cmath>

#include "engine/views/element.h"

namespace ui {

using namespace engine;

void HeaderRoller::SetHeader(const TextKey& header) {
    for (const auto& label : headers) label->SetKey(header);
    round_ = 0;
    fadeIn_ = Animate<float>(*this, 0, 1, 0.25f, [this](float share) {
                  SetAlpha(share * CurrentAlpha());
              }).Ease(Ease::OutSine);
}

void HeaderRoller::SetColor(Color color) {
    color_ = color;
    SetAlpha(CurrentAlpha());
}

void HeaderRoller::SetAlpha(float alpha) {
    for (const auto& label : headers) label->SetColor(color_.WithAlpha(alpha));
}

// After one round the second copy stands where the first one began, so that the jump back can't be seen.
void HeaderRoller::OnUpdate() {
    if (!isPlaying_ || headers.size() < 2) return;
    round_ = std::fmod(round_ + FrameLoop::Current().DeltaTime() / animDuration, 1.0f);
    const float spacing = headers[1]->Owner().Position().x - headers[0]->Owner().Position().x;
    row->SetAnchoredPosition({-round_ * spacing, 0});
}

ELEMENT(HeaderRoller, Widget, headers, row, animDuration, fixedAlpha, SetHeader, SetColor)

}  // namespace ui
