#include "ui/screens/onboarding/guide.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>
#include <typeinfo>

#include "analytics/catalogue/analytics_wrapper.h"
#include "engine/core/frame_loop.h"
#include "foundation/storage/local_persistence_player.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_client.h"
#include "ui/components/input/disposable_action.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/onboarding/onboarding_view.h"

namespace ui {
namespace {

// Without its namespaces.
std::string ClassNameOf(const ViewController& screen) {
    const std::unique_ptr<char, decltype(&std::free)> whole(
        abi::__cxa_demangle(typeid(screen).name(), nullptr, nullptr, nullptr), &std::free);
    const std::string name = whole ? whole.get() : screen.ToString();
    return name.substr(name.rfind(':') + 1);
}

bool ShowsSomething(const GuideRow& row) {
    return row.Dark != Dark::None || row.Hand != Hand::None || !row.Say.empty();
}

// What has opened later than the first chapter is explained once on each screen, and holds the player only then:
// whoever leaves it for another time still finds the hand, and is free to pass it over. The first lessons build on each
// other.
constexpr OnboardingStep FirstOptionalStep = OnboardingStep::WorldTowerUnlocked;

std::string MarkOf(const ViewController& screen, OnboardingStep step) {
    return "lesson_" + ClassNameOf(screen) + "_" + std::string(base::EnumName(step));
}

// Several lessons may show themselves at once, and only the last of them is seen.
Task<> RememberIfSeen(ViewController* screen, OnboardingView* overlay, std::string mark, CancellationToken turn) {
    overlay->LatestLesson = mark;
    co_await RealDelay(0.3f, turn);
    auto& memory = screen->Provider().LocalPersistence();
    if (overlay->LatestLesson == mark && !memory.GetViewSeen(mark)) memory.SetViewSeen(mark, true);
}

void LetGo(std::vector<GuideRow>& rows) {
    std::erase_if(rows, [](const GuideRow& row) { return row.TapAfter.has_value(); });
    for (GuideRow& row : rows) {
        row.Dark = Dark::None;
        if (row.Hand != Hand::None) row.Say.clear();
    }
}

// The overlay outlasts a screen by a frame, and must not ask what is gone where its elements are.
Spot WhileAlive(Spot spot, CancellationToken life) {
    if (!spot) return spot;
    return [spot = std::move(spot), life = std::move(life)] { return life.IsCancelled() ? Spot() : spot; };
}

}  // namespace

Guide::Guide(ViewController& screen, OnboardingStep step, OnboardingView& overlay, CancellationToken turn)
    : screen_(&screen), step_(step), overlay_(&overlay), turn_(std::move(turn)) {}

void Guide::Run(std::vector<GuideRow> rows, std::function<void()> atEnd) const {
    Play(std::move(rows), std::move(atEnd)).Forget();
}

Task<> Guide::Play(std::vector<GuideRow> rows, std::function<void()> atEnd) const {
    return PlayRows(*this, std::move(rows), std::move(atEnd));
}

Task<> Guide::PlayRows(Guide guide, std::vector<GuideRow> rows, std::function<void()> atEnd) {
    guide.turn_.ThrowIfCancelled();
    // The press that a row waits for may close the screen, and the next row still has to report it.
    const Lifetime::Hold hold = guide.screen_->KeepAlive();
    const DisposableAction giveBack(guide.screen_->LifeToken(), std::move(atEnd));
    if (guide.screen_->Provider().LocalPersistence().GetViewSeen(MarkOf(*guide.screen_, guide.step_))) LetGo(rows);
    for (GuideRow& row : rows) {
        guide.turn_.ThrowIfCancelled();
        if (row.If && !row.If()) continue;
        const Task<> played = guide.PlayRow(std::move(row));
        co_await played;
    }
}

Task<> Guide::PlayRow(GuideRow row) const {
    auto& overlay = static_cast<OnboardingView&>(*overlay_);
    const auto backLock = overlay.LockBackKey(row.NoBack);
    if (row.Clear) overlay.HideAll();
    if (row.Lock > 0) {
        const auto lock = overlay.LockTouches();
        co_await RealDelay(row.Lock, turn_);
    }
    if (row.Pause > 0) co_await RealDelay(row.Pause, turn_);
    if (row.Do) row.Do();
    if (row.Complete) screen_->Provider().PlayerClient().CompleteOnboardingStep(step_);

    if (ShowsSomething(row)) {
        if (!screen_->Wireframe().IsTopMostVC(*screen_)) {
            // The turn is over in a frame, unless the screen is back by then.
            const Task<> back = engine::Until([this] { return screen_->Wireframe().IsTopMostVC(*screen_); }, turn_);
            co_await back;
        }
        if (row.At && !row.At.Bounds()) co_return;
        for (Spot* spot : {&row.At, &row.To, &row.SayAt}) *spot = WhileAlive(*spot, screen_->LifeToken());
        Show(row);
    }
    if (!row.Report.empty())
        analytics::AnalyticsWrapper::Onboarding(std::string(base::EnumName(step_)), ClassNameOf(*screen_), row.Report);

    if (row.TapAfter) {
        const auto lock = overlay.LockTouches();
        co_await RealDelay(*row.TapAfter, turn_);
        const Task<> tapped = overlay.GetLockTouchClickTask(turn_);
        co_await tapped;
    }
    if (row.Until) {
        const Task<> done = overlay.GetActionTask(row.Until, turn_);
        co_await done;
    }
    turn_.ThrowIfCancelled();
    if (row.TapAfter || row.Until) overlay.HideAll();
}

void Guide::Show(const GuideRow& row) const {
    auto& overlay = static_cast<OnboardingView&>(*overlay_);
    const Spot lit = row.To ? Spot::Around(row.At, row.To) : row.At;
    if (step_ >= FirstOptionalStep) RememberIfSeen(screen_, &overlay, MarkOf(*screen_, step_), turn_).Forget();
    overlay.HideAll();
    if (row.Dark != Dark::None) overlay.ShowDarkOverlay(lit, row.Dark == Dark::Dim);
    switch (row.Hand) {
        case Hand::None:
            break;
        case Hand::Tap:
        case Hand::TapFlipped:
            overlay.ShowClickAnim(row.At, row.Hand == Hand::TapFlipped, row.HandAfter);
            break;
        case Hand::Drag:
            overlay.ShowDragAnim(row.At, row.To);
            break;
        case Hand::Swipe:
            overlay.ShowSwipeAnim(row.At);
            break;
    }
    if (!row.Say.empty()) overlay.ShowBalloon(row.Speaker, row.SayAt ? row.SayAt : lit, row.Say, row.TapAfter);
}

}  // namespace ui
