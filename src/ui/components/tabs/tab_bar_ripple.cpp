/*
 * Plays a ripple as two tweens in one slot: growth on Press, then the fade in Hide. The fade
 * starts when the finger is up and the growth has ended, whichever comes last; visible_ tells
 * whether the finger is still down.
 */
#include "ui/components/tabs/tab_bar_ripple.h"

#include "engine/motion/node_tweens.h"
#include "engine/motion/ui_tweens.h"
#include "engine/ui/picture.h"
#include "engine/views/element.h"

namespace ui {

using namespace engine;

void TabBarRipple::OnEnabled() {
    visible_ = false;
    anim_ = {};
    Owner().Get<Picture>()->SetEnabled(false);
}

void TabBarRipple::Press() {
    // A second press without a release in between changes nothing.
    if (std::exchange(visible_, true)) return;
    Picture& picture = *Owner().Get<Picture>();
    picture.SetEnabled(true);
    picture.SetAlpha(opacity);
    Owner().SetScale({0, 0, 0});
    anim_ = ScaleTo(Owner(), 1, 0.25f).Ease(Ease::OutCirc).Unscaled().OnComplete([this] {
        if (!visible_) Hide();
    });
}

void TabBarRipple::Release() {
    if (std::exchange(visible_, false) && !anim_->IsPlaying()) Hide();
}

void TabBarRipple::Hide() {
    Picture& picture = *Owner().Get<Picture>();
    anim_ =
        FadeTo(picture, 0, 0.17f).Ease(Ease::OutCirc).Unscaled().OnComplete([&picture] { picture.SetEnabled(false); });
}

ELEMENT(TabBarRipple, Widget, opacity)

}  // namespace ui
