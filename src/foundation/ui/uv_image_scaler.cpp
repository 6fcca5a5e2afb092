/*
 * Works out which part of the original's sprite lies under a picture and gives the picture that
 * texture and part. Both rectangles are first brought into world space, where they can be
 * compared. The result holds for the moment of the call, so a move or a new size needs another
 * one.
 */
#include "foundation/ui/uv_image_scaler.h"

#include "foundation/ui/ui_utils.h"

namespace foundation {
namespace {

engine::Rect Around(engine::Vec2 center, engine::Vec2 size) {
    return {center.x - size.x / 2, center.y - size.y / 2, size.x, size.y};
}

// What the picture covers when it keeps its sprite's proportions.
engine::Vec2 Fitted(const engine::Picture& picture, engine::Vec2 size) {
    if (!picture.KeepsAspect() || !picture.GetSprite() || size.x <= 0 || size.y <= 0) return size;
    const engine::Vec2 drawn = picture.GetSprite()->size;
    const float goal = drawn.x / drawn.y, ratio = size.x / size.y;
    // A sprite twice as wide as high, in a box of 100 by 100, covers 100 by 50.
    return ratio < goal ? engine::Vec2{size.x, size.y * ratio / goal} : engine::Vec2{size.x * goal / ratio, size.y};
}

}  // namespace

void UVImageScaler::SetUVRect() {
    if (!Image || !OriginalImage || !OriginalImage->GetSprite()) return;
    const engine::RectTransform& box = Image->Box();
    const engine::RectTransform& originalBox = OriginalImage->Box();
    const engine::Rect window = Around(UIUtils::GetCenter(box).Xy(), UIUtils::GetSize(box));
    const engine::Rect whole =
        Around(UIUtils::GetCenter(originalBox).Xy(), Fitted(*OriginalImage, UIUtils::GetSize(originalBox)));
    if (whole.width <= 0 || whole.height <= 0) return;
    // The original may itself be a part of a larger texture.
    const engine::Sprite& sprite = *OriginalImage->GetSprite();
    // Texture units for each unit of space. If 200 units show 0 to 0.5, a window 40 from the left
    // and 100 wide starts at 0.1 and spans 0.25.
    const engine::Vec2 scale = sprite.uv.Size() / whole.Size();
    const engine::Vec2 place = sprite.uv.Min() + (window.Min() - whole.Min()) * scale;
    Image->SetTexture(sprite.texture, {place.x, place.y, window.width * scale.x, window.height * scale.y});
}

}  // namespace foundation
