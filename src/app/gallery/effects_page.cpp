/*
 * Lists the keys of the assets found under "effects" and plays the one whose row index reaches
 * OnEffect. Cell filler and handler both look into designs_, which is const, so a row's index
 * keeps naming the same effect.
 */
#include "app/gallery/name_tile.h"
#include "engine/assets/assets.h"
#include "engine/motion/particles.h"
#include "engine/ui/list_view.h"
#include "engine/views/element.h"

namespace app {

using namespace engine;

class EffectsPage : public Widget {
public:
    Ref<Particles> effect;
    Ref<ListView> effects;

    void OnCreated() override {
        effects->Show<NameTile>(designs_.size(),
                                [this](NameTile& tile, int index) { tile.name->SetText(designs_[index]->key); });
    }

    void OnEffect(int index) {
        effect->SetEffectKey(designs_[index]->key);
        effect->Play();
    }

private:
    const std::vector<const AssetLocation*> designs_ = Assets::Current().List("effects");
};
ELEMENT(EffectsPage, Widget, effect, effects, OnEffect)

}  // namespace app
