/*
 * Shows every model in a list and the chosen one large, with buttons for its moves. Rows and
 * OnFigure share the indexes of models_, which never changes after construction.
 */
#include "engine/assets/assets.h"
#include "engine/motion/figure.h"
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
        figures->Show<FigureTile>(models_.size(), [this](FigureTile& tile, int index) {
            const std::string& key = models_[index]->key;
            tile.portrait->SetKey(key);
            // The key's prefix alone decides the framing: "hero_yeti" is shown as a portrait, a
            // key without "hero_" as the whole figure.
            tile.portrait->SetFit(key.starts_with("hero_") ? FigureFit::Portrait : FigureFit::Whole);
        });
    }

    void OnFigure(int index) {
        hero->SetKey(models_[index]->key);
        name->SetText(models_[index]->key);
    }

    // Walk and victory play on their own. The other moves, dying included, name "idle" as what
    // follows, so the figure is ready for the next button.
    void OnWalk() { hero->Player().Play("walk"); }
    void OnAttack() { hero->Player().PlayThen("attack", "idle"); }
    void OnUltimate() { hero->Player().PlayThen("ultimate", "idle"); }
    void OnHit() { hero->Player().PlayThen("hit", "idle"); }
    void OnDie() { hero->Player().PlayThen("die", "idle"); }
    void OnVictory() { hero->Player().Play("victory"); }

private:
    const std::vector<const AssetLocation*> models_ = Assets::Current().List("models");
};
ELEMENT(FiguresPage, Widget, hero, figures, name, OnFigure, OnWalk, OnAttack, OnUltimate, OnHit, OnDie, OnVictory)

}  // namespace app
