#include "app/startup/warm_up.h"

#include "engine/assets/theme.h"
#include "engine/core/frame_loop.h"
#include "engine/text/font_face.h"
#include "engine/views/views.h"
#include "foundation/localization/culture.h"

namespace app {

namespace {

void DrawCommonLetters(const engine::Font& font) {
    engine::FontFace& face = font.Form(false, false);
    for (char32_t letter = '!'; letter <= 'z'; ++letter) face.Picture(face.GlyphOf(letter));
}

}  // namespace

engine::Task<> WarmUp(engine::Views& views) {
    views.ReadAhead().Forget();
    // The first culture of a run takes 5 ms to make, any other a tenth of that.
    engine::OnWorker([] { foundation::Culture("en"); }).Forget();
    for (const char* font : {"title", "body"}) {
        co_await engine::NextFrame();
        DrawCommonLetters(*engine::Theme::Current().FindFont(font));
    }
}

}  // namespace app
