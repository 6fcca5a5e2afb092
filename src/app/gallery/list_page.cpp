/*
 * Fills a list with 10,000 numbered tiles and glides to its start or middle. A tile's look follows
 * from its index alone, so no data is stored for the cells.
 */
#include <array>

#include "engine/ui/label.h"
#include "engine/ui/list_view.h"
#include "engine/ui/picture.h"
#include "engine/views/element.h"

namespace app {

using namespace engine;

class HeroTile : public Widget {
public:
    Ref<Picture> card, icon;
    Ref<Label> number;

    void Show(int index) {
        static constexpr std::array Icons{"iconSword", "iconShield", "iconBolt", "iconHeart", "iconCrown"};
        // The icons repeat every five tiles: index 7 gives 7 % 5 = 2, "iconBolt", under the number
        // 8.
        const auto kind = static_cast<std::size_t>(index) % Icons.size();
        icon->SetSpriteKey(Icons[kind]);
        icon->SetColor(Color::FromHex(0x0C73F3));
        number->SetText(std::to_string(index + 1));
    }
};
ELEMENT(HeroTile, Widget, card, icon, number)

class ListPage : public Widget {
public:
    Ref<ListView> heroes;

    void OnCreated() override {
        heroes->Show<HeroTile>(10'000, [](HeroTile& tile, int index) { tile.Show(index); });
    }
    void OnFirst() { heroes->GlideTo(0, 0.5f); }
    // Indexes start at 0, so this is the tile that reads 5000.
    void OnMiddle() { heroes->GlideTo(4999, 0.5f, {.view = 0.5f, .cell = 0.5f}); }
};
ELEMENT(ListPage, Widget, heroes, OnFirst, OnMiddle)

}  // namespace app
