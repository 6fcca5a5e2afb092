/*
 * Shows the sprites whose key contains the searched text. OnSearch rebuilds found_ and then shows
 * the list anew, and the first filling takes the same path.
 */
#include "engine/assets/assets.h"
#include "engine/ui/input_field.h"
#include "engine/ui/label.h"
#include "engine/ui/list_view.h"
#include "engine/ui/picture.h"
#include "engine/views/element.h"

namespace app {

using namespace engine;

class SpriteTile : public Widget {
public:
    Ref<Picture> picture;
    Ref<Label> name;

    void Show(const std::string& key) {
        const SpriteRef sprite = Assets::Current().GetSprite(key);
        // A sprite with a border is made to be stretched between its edges, so just those without
        // one keep their proportions.
        picture->SetKeepAspect(!sprite->HasBorder());
        picture->SetSprite(sprite);
        name->SetPlayerText(key);
    }
};
ELEMENT(SpriteTile, Widget, picture, name)

// Every sprite that views can name.
class SpritesPage : public Widget {
public:
    Ref<ListView> sprites;
    Ref<InputField> search;

    void OnCreated() override { OnSearch(""); }
    void OnSearch(const std::string& text) {
        // The cells read found_ by index, so it is refilled before Show is given the new count.
        // Matching heeds case: "Sword" finds "iconSword", "sword" doesn't.
        found_.clear();
        for (const AssetLocation* place : Assets::Current().List("sprites"))
            if (place->key.find(text) != std::string::npos) found_.push_back(place->key);
        sprites->Show<SpriteTile>(static_cast<int>(found_.size()), [this](SpriteTile& tile, int index) {
            tile.Show(found_[static_cast<std::size_t>(index)]);
        });
    }

private:
    std::vector<std::string> found_;
};
ELEMENT(SpritesPage, Widget, sprites, search, OnSearch)

}  // namespace app
