#include "engine/assets/assets.h"
#include "engine/motion/particles.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/list_view.h"
#include "engine/views/element.h"

namespace app {

using namespace engine;

class EffectTile : public Widget {
public:
    Ref<Label> name;
};
ELEMENT(EffectTile, Widget, name)

class EffectsPage : public Widget {
public:
    Ref<Particles> effect;
    Ref<ListView> effects;

    void OnCreated() override {
        const std::vector<const AssetLocation*> designs = Assets::Current().List("effects");
        effects->Show<EffectTile>(static_cast<int>(designs.size()), [this, designs](EffectTile& tile, int index) {
            const std::string& key = designs[static_cast<std::size_t>(index)]->key;
            tile.name->SetText(key);
            Button& button = *tile.Owner().Get<Button>();
            button.OnClick().Clear();
            button.OnClick().Add([this, key] {
                effect->SetEffectKey(key);
                effect->Play();
            });
        });
    }
};
ELEMENT(EffectsPage, Widget, effect, effects)

}  // namespace app
