#include "engine/assets/assets.h"
#include "engine/motion/figure.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/list_view.h"
#include "engine/views/element.h"

namespace app {

using namespace engine;

class FigureTile : public Widget {
public:
    Ref<Figure> portrait;
};
ELEMENT(FigureTile, Widget, portrait)

class FiguresPage : public Widget {
public:
    Ref<Figure> hero;
    Ref<ListView> figures;
    Ref<Label> name;

    void OnCreated() override {
        const std::vector<const AssetLocation*> models = Assets::Current().List("models");
        figures->Show<FigureTile>(static_cast<int>(models.size()), [this, models](FigureTile& tile, int index) {
            const std::string& key = models[static_cast<std::size_t>(index)]->key;
            tile.portrait->SetKey(key);
            tile.portrait->SetFit(key.starts_with("hero_") ? FigureFit::Portrait : FigureFit::Whole);
            Button& button = *tile.Owner().Get<Button>();
            button.OnClick().Clear();
            button.OnClick().Add([this, key] { Choose(key); });
        });
        Choose("hero_pyromancer");
    }

    void Choose(const std::string& key) {
        hero->SetKey(key);
        name->SetText(key);
    }

    void OnWalk() { hero->Player().Play("walk"); }
    void OnAttack() { hero->Player().PlayThen("attack", "idle"); }
    void OnUltimate() { hero->Player().PlayThen("ultimate", "idle"); }
    void OnHit() { hero->Player().PlayThen("hit", "idle"); }
    void OnDie() { hero->Player().PlayThen("die", "idle"); }
    void OnVictory() { hero->Player().Play("victory"); }
};
ELEMENT(FiguresPage, Widget, hero, figures, name, OnWalk, OnAttack, OnUltimate, OnHit, OnDie, OnVictory)

}  // namespace app
