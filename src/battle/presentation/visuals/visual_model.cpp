/*
 * Builds the node tree of a model from a key. FigureFor turns the key into a figure's name, with
 * substitutes for what isn't drawn; Instantiate takes that figure from a Cast loaded beforehand or
 * loads it itself, and then builds a root, a body and the parts of the kind. A Cast loads many
 * figures together and passes them through ShareTexture. Both are coroutines, so what they depend
 * on can change at each wait, and the parent is checked only after the last one.
 */
#include "battle/presentation/visuals/visual_model.h"

#include <algorithm>
#include <array>

#include "battle/presentation/visuals/visual_utils.h"
#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "engine/motion/animator.h"
#include "engine/motion/figure_sheet.h"
#include "engine/motion/particles.h"
#include "engine/motion/world_figure.h"
#include "engine/text/font.h"
#include "engine/world/world_graphic.h"
#include "engine/world/world_label.h"

namespace battle {
namespace {

using engine::Animator;
using engine::FigureModel;
using engine::Node;
using engine::Ref;
using engine::Vec3;
using engine::WorldFigure;
using VisualModels::Kind;

// Changed only by ModelCounter, so it follows the life of the nodes: a released model counts until
// its component is destroyed.
int modelCount = 0;

/// Counts the models that are there.
class ModelCounter final : public engine::Component {
public:
    ModelCounter() { ++modelCount; }
    ~ModelCounter() override { --modelCount; }
};

/// Figures are drawn about two units high; on the field a hero stands on a tile of one.
constexpr float HeroSize = 0.66f;
// Runners take less room, and are to be seen among their enemies.
constexpr float RunnerSize = 0.9f;
constexpr float EnemySize = 0.6f;
constexpr float PropSize = 0.8f;
constexpr float BarrierSize = 0.72f;

/// An enemy of a kind that nobody has drawn looks like one of these, always the same.
constexpr std::array<std::string_view, 6> CommonEnemies{"imp", "rat", "skeleton", "slime", "wolf", "zombie"};

std::string FigureFor(Kind kind, const std::string& key) {
    std::string figure = engine::FindFigure(key);
    // A figure of its own always wins. A hero gets no substitute: the name stays empty, and
    // Instantiate throws.
    if (!figure.empty() || kind == Kind::Hero) return figure;
    if (kind == Kind::Prop) return "prop_barrel";
    const std::string name = key.substr(0, key.find('_'));
    uint32_t sum = 0;
    // The hash uses only the part before the first underscore, so variants of one enemy share a
    // look. The cast to unsigned keeps the sum the same where char is signed.
    for (const char letter : name) sum = sum * 31 + static_cast<unsigned char>(letter);
    // The rest of the key is carried over. For "ab_2" the sum is 97 * 31 + 98 = 3105, which leaves
    // 3 when divided by 6, so "slime_2" is looked up. The result can still be empty.
    return engine::FindFigure(std::string(CommonEnemies[sum % CommonEnemies.size()]) + key.substr(name.size()));
}

WorldFigure& AddFigure(VisualModel& model, Node& parent, const std::shared_ptr<const FigureModel>& figure, float size) {
    Node& mesh = parent.AddChild("Mesh");
    // The size sits on the mesh node and not on the body, so animators can set the body's scale to
    // 1 without changing the figure's size.
    mesh.SetScale({size, size, size});
    auto& shown = mesh.Add<WorldFigure>();
    shown.SetFacesCamera(true);
    shown.SetModel(figure);
    // Called more than once for a model, this keeps the last mesh, while Renderers collects every
    // figure.
    model.Mesh = &mesh;
    model.Renderers.emplace_back(&shown);
    return shown;
}

void AddAnimator(VisualModel& model, WorldFigure& figure, const char* controller) {
    auto& animator = figure.Owner().Add<Animator>();
    animator.SetControllerKey(controller);
    model.Controller = &animator;
    // Both are needed: the controller must know the trigger, and the figure must have a clip to
    // show for it.
    model.UseDeathAnim = animator.HasParameter("Dead") && figure.Player().FindClip("die");
}

float ClipLength(const FigureModel& figure, const char* clip, float without) {
    const auto* const found = figure.FindClip(clip);
    return found ? found->length : without;
}

/// Where the bar of a figure hangs: above its head, which the camera shows from above.
Vec3 AboveHead(const FigureModel& figure, float size) {
    // The offset runs along z, which is up on the screen for a camera that looks from above.
    // Bounds from 0 to 2 at size 0.6 give 2 * 0.6 * 1.2 + 0.1 = 1.54.
    return {0, 0, (figure.bounds.y + figure.bounds.height) * size * 1.2f + 0.1f};
}

void BuildHero(VisualModel& model, Node& body, const std::shared_ptr<const FigureModel>& figure) {
    model.IsPlayerControllable = figure->name.ends_with("_shooter") || figure->name.starts_with("hero_shooter");
    const float size = model.IsPlayerControllable ? RunnerSize : HeroSize;
    AddAnimator(model, AddFigure(model, body, figure, size), model.IsPlayerControllable ? "runner" : "hero");
    model.TagOffset = AboveHead(*figure, size);
}

void BuildEnemy(VisualModel& model, Node& body, const std::shared_ptr<const FigureModel>& figure) {
    AddAnimator(model, AddFigure(model, body, figure, EnemySize), "enemy");
    model.TagOffset = AboveHead(*figure, EnemySize);
    model.StandardAnimSpeed = 0.8f;
    // A figure without an attack clip gets 0.1 as its time, and one without a finish clip gets 0.
    model.AttackExeTime = ClipLength(*figure, "attack", 0.1f);
    model.AttackBackTime = ClipLength(*figure, "finish", 0);
}

engine::WorldSprite& AddPicture(Node& body, const char* key, float height, Vec3 position) {
    Node& node = body.AddChild(key);
    node.SetPosition(position);
    auto& picture = node.Add<engine::WorldSprite>();
    picture.SetFacesCamera(true);
    picture.SetHeight(height);
    picture.SetSpriteKey(key);
    return picture;
}

/// The board between a fence's posts that carries its number: what it gives is blue, what it takes is red.
void AddBoard(VisualModel& model, Node& body, Vec3 position) {
    const auto add = [&](uint32_t color) {
        auto& board = AddPicture(body, "fence_board", 0.56f, position);
        // One below the label's order, so that the number is drawn over its board.
        board.SetOrder(DrawOrder::Labels - 1);
        board.SetColor(engine::Color::FromHex(color));
        return Ref<Node>(&board.Owner());
    };
    model.HpPositiveObjs.push_back(add(0x3FA8FF));
    model.HpNegativeObjs.push_back(add(0xF0485C));
    // Both boards lie in the same place, so just one may be active. The blue one shows at first;
    // PropVisual2d swaps them by the sign of the hit points.
    model.HpNegativeObjs.back()->SetActive(false);
}

/// What looks out of a barrel, by a word in its key.
struct Load {
    std::string_view word;
    const char* picture;
    int count;
};
constexpr Load Loads[] = {
    {"furion", "hero_furion_ui", 1},     {"ignatia", "hero_pyromancer_ui", 1}, {"gift_hero", "hero_pyromancer_ui", 1},
    {"aurora", "hero_cryomancer_ui", 1}, {"minion1", "hero_archer_ui", 1},     {"minion2", "hero_archer_ui", 2},
    {"minions", "hero_archer_ui", 2},    {"minion3", "hero_archer_ui", 3},     {"upgrade", "barrel_upgrade", 1},
};

void AddLoad(Node& body, std::string_view key) {
    // The first entry whose word occurs anywhere in the key decides, so order matters for a key
    // with two of the words. A key with none gets no picture.
    const auto* const load =
        std::ranges::find_if(Loads, [&](const Load& one) { return key.find(one.word) != std::string_view::npos; });
    if (load == std::end(Loads)) return;
    const float height = load->count == 1 ? 0.9f : 0.66f;
    // Two pictures stand at -0.21 and 0.21, three at -0.21, 0 and 0.21. A single one is placed at
    // 0 directly, since count - 1 would be a divisor of zero.
    for (int i = 0; i < load->count; ++i) {
        // Side by side; the middle one of three stands behind the others.
        const float across =
            load->count == 1 ? 0 : 0.42f * (static_cast<float>(i) / static_cast<float>(load->count - 1) - 0.5f);
        const float behind = load->count == 3 && i == 1 ? 0.3f : 0;
        // Larger pictures are pushed further along z: a single one of 0.9 stands at 1.525, a pair
        // of 0.66 at 1.345.
        AddPicture(body, load->picture, height, {across, 0.5f, 0.85f + height * 0.75f + behind});
    }
}

void BuildProp(VisualModel& model, Node& body, const std::shared_ptr<const FigureModel>& figure, std::string_view key) {
    AddAnimator(model, AddFigure(model, body, figure, PropSize), "prop");
    const bool isFence = figure->name.starts_with("prop_gate") || figure->name.starts_with("prop_fence");
    Node& sign = body.AddChild("HpText");
    // A fence carries its number higher up, where its board goes as well; AddBoard takes this very
    // position.
    sign.SetPosition({0, 0.5f, isFence ? 0.72f : 0.14f});
    auto& label = sign.Add<engine::WorldLabel>();
    engine::TextStyle style;
    style.size = 0.42f;
    style.bold = true;
    style.outlineWidth = 0.04f;
    style.outlineColor = engine::Color::FromHex(0x2A2348);
    label.SetStyle(style);
    label.SetFacesCamera(true);
    label.SetOrder(DrawOrder::Labels);
    model.HpText = &label;
    // Makes PropVisual2d write a plus before numbers that aren't negative, which only fences need.
    model.HpSignEnabled = isFence;
    if (isFence)
        AddBoard(model, body, sign.Position());
    else
        AddLoad(body, key);
}

/// A wall as wide as the field, which crumbles in three stages.
void BuildBarrier(VisualModel& model, Node& body, const std::shared_ptr<const FigureModel>& figure) {
    // Ordered from the most ruined to the whole wall. The last entry must stay the whole one,
    // because the end of the method shows just that stage.
    static constexpr std::pair<float, const char*> Stages[] = {{0.3f, "ruined"}, {0.65f, "cracked"}, {1.0f, "idle"}};
    for (const auto& [share, clip] : Stages) {
        Node& stage = body.AddChild(clip);
        // Three figures side by side make up the width, each with a node of its own, so a barrier
        // has nine figures in all.
        for (const float across : {-1.7f, 0.0f, 1.7f}) {
            Node& part = stage.AddChild("Part");
            part.SetPosition({across, 0, 0});
            AddFigure(model, part, figure, BarrierSize).Player().Play(clip);
        }
        auto& hit = stage.AddChild("Hit").Add<engine::WorldParticles>();
        hit.Owner().SetPosition({0, 0.2f, 0.6f});
        hit.SetOrder(DrawOrder::Effects);
        hit.SetEffectKey("wall_hit");
        model.States.push_back({share, &stage, &hit});
    }
    // Compares addresses to find the last stage, so it has to run after the list is complete.
    for (const auto& state : model.States) state.Visual->SetActive(&state == &model.States.back());
}

}  // namespace

bool VisualModels::HasLocation(std::string_view key) {
    // Asks for the key's own figure, without substitutes: an unknown enemy gives false here,
    // though Instantiate may still find it a common look.
    return !engine::FindFigure(key).empty();
}

engine::Task<std::shared_ptr<const VisualModels::Cast>> VisualModels::Cast::Load(
    std::vector<std::pair<Kind, std::string>> keys, engine::CancellationToken token) {
    std::map<std::string, engine::AssetHandle<FigureModel>> loads;
    for (const auto& [kind, key] : keys) {
        const std::string name = FigureFor(kind, key);
        // Several keys can lead to one figure, which is loaded once. All loads are requested
        // before the first is awaited, so they needn't wait for one another.
        if (!name.empty() && !loads.contains(name)) loads[name] = engine::Assets::Current().Load<FigureModel>(name);
    }
    std::vector<std::string> names;
    std::vector<std::shared_ptr<const FigureModel>> figures;
    for (const auto& [name, load] : loads) {
        engine::Task<> loaded = WithToken(load.Wait(), token);
        co_await loaded;
        // A figure that failed is left out and does not end the whole cast. Find then returns null
        // for it, and Instantiate tries to load it by itself.
        if (!load.Succeeded()) continue;
        names.push_back(name);
        figures.push_back(load.Result());
    }
    engine::Task<std::vector<std::shared_ptr<const FigureModel>>> sharing =
        engine::Compute([figures] { return engine::ShareTexture(figures); });
    const std::vector<std::shared_ptr<const FigureModel>> shared = co_await sharing;
    // The token isn't handed to the computation, so a cancellation during it is noticed only here.
    token.ThrowIfCancelled();
    auto cast = std::make_shared<Cast>();
    // Names and figures were added in pairs, and this relies on ShareTexture returning its results
    // in the same order and number.
    for (std::size_t i = 0; i < names.size(); ++i) cast->figures_[names[i]] = shared[i];
    co_return std::shared_ptr<const Cast>(std::move(cast));
}

std::shared_ptr<const FigureModel> VisualModels::Cast::Find(const std::string& figure) const {
    // Expects the figure's name as FigureFor gives it, not the key that was asked for.
    const auto found = figures_.find(figure);
    return found == figures_.end() ? nullptr : found->second;
}

engine::Task<Ref<VisualModel>> VisualModels::Instantiate(Kind kind, std::string key, Vec3 worldPosition,
                                                         Ref<Node> parent, engine::CancellationToken token,
                                                         std::shared_ptr<const Cast> cast) {
    const std::string name = FigureFor(kind, key);
    if (name.empty()) throw engine::AssetError("There is no model '" + key + "'.");
    std::shared_ptr<const FigureModel> figure = cast ? cast->Find(name) : nullptr;
    if (figure) {
        // A figure at hand waits for a frame too, so callers meet the same delay on both paths and
        // can cancel during it.
        co_await engine::NextFrame(token);
    } else {
        engine::AssetHandle<FigureModel> load = engine::Assets::Current().Load<FigureModel>(name);
        engine::Task<> loaded = WithToken(load.Wait(), token);
        co_await loaded;
        if (!load.Succeeded()) throw engine::AssetError("The model '" + key + "' can't be shown.");
        figure = load.Result();
        // Else the first frame that shows it would have to unpack it.
        engine::Task<> unpacked = WithToken(figure->texture.Prepare(), token);
        co_await engine::NextFrame(token);
        co_await unpacked;
    }
    // The parent may have gone during the waits. That ends the task as cancelled and not as an
    // error, because nothing is wrong with the model.
    if (!parent || parent->IsDying()) throw engine::TaskCancelled();

    Node& root = parent->AddChild(key);
    root.SetWorldPosition(worldPosition);
    auto& model = root.Add<VisualModel>();
    // Sits on the root, so the count drops when the whole model goes.
    root.Add<ModelCounter>();
    Node& body = root.AddChild("Body");
    // Set before the kind's parts are added, and kept free of any size, as visuals turn and scale
    // this node.
    model.Body = &body;
    switch (kind) {
        case Kind::Hero:
            BuildHero(model, body, figure);
            break;
        case Kind::Enemy:
            BuildEnemy(model, body, figure);
            break;
        case Kind::Prop:
            BuildProp(model, body, figure, key);
            break;
        case Kind::Barrier:
            BuildBarrier(model, body, figure);
            break;
    }
    co_return Ref<VisualModel>(&model);
}

void VisualModels::Release(const Ref<VisualModel>& model) {
    // Discards the root with everything below it; an empty reference is ignored.
    if (model) model->Owner().Discard();
}

int VisualModels::Count() {
    return modelCount;
}

}  // namespace battle
