/*
 * Turns a key into a picture by trying sprites first, then textures, then the fallback, and
 * disables the picture when it ends up without a sprite.
 */
#include "ui/components/assets/sprite_handlers.h"

#include "engine/assets/assets.h"
#include "engine/views/element.h"

namespace ui {

Picture& AssetSpriteHandler::Image() const {
    return *Owner().Get<Picture>();
}

void AssetSpriteHandler::OnCreated() {
    // A picture without a sprite would be a plain rectangle.
    Image().SetEnabled(Image().GetSprite() != nullptr);
}

void AssetSpriteHandler::SetSprite(std::string_view newSpriteName) {
    // No name is stored until the first key, so even an empty first key gets past this and reaches
    // the fallback. Set the fallback before the key that needs it, as the same key again changes
    // nothing.
    if (spriteName_ == newSpriteName) return;
    spriteName_ = newSpriteName;
    Assets& assets = Assets::Current();
    Picture& image = Image();
    if (assets.Find(AssetType<Sprite>::folder, newSpriteName)) {
        image.SetSpriteKey(newSpriteName);
    } else if (assets.Find(AssetType<Texture>::folder, newSpriteName)) {
        image.SetTexture(assets.Get<Texture>(newSpriteName));
    } else {
        image.SetSpriteKey(fallback_);
    }
    image.SetEnabled(image.GetSprite() != nullptr);
}

void AssetSpriteHandler::ReleaseAsset() {
    // Forgets the key, or SetSprite with the same one would return early and leave the picture
    // empty.
    spriteName_.reset();
    Image().SetSprite(nullptr);
    Image().SetEnabled(false);
}

ELEMENT(AssetSpriteHandler, Widget, SetSprite, SetFallback)

}  // namespace ui
