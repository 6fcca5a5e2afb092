/*
 * Declares the chapter card and the controller that drives it. Presenting the controller starts
 * the view's Play, and the back button leads through Leave to Finish and then to closing.
 */
#pragma once

#include <vector>

#include "engine/motion/tween.h"
#include "foundation/ui/smart_text.h"
#include "ui/framework/view_controller.h"

namespace engine {
class CanvasGroup;
class Particles;
class Picture;
}  // namespace engine

namespace ui {

class AssetSpriteHandler;
struct ChapterUnlock;

class NewChapterView final : public CanvasView {
public:
    Ref<CanvasGroup> whole;
    Ref<Node> card, unlockPanel;
    Ref<AssetSpriteHandler> previousImage, chapterImage;
    Ref<foundation::SmartText> previousLevelText, currentLevelText, chapterName, unlockText;
    Ref<Picture> unlockIcon;
    Ref<Particles> burst;

    void Setup(int previousChapter, int newChapter, const ChapterUnlock* unlock);
    // The old chapter's card turns over and shows the new one.
    void Play();
    // Fades away.
    Task<> Finish();
    // True during the entrance and during the exit, as both are kept in the same handle.
    bool IsPlaying() const { return motion_.IsActive(); }

private:
    void ShowSide(bool isNew);

    Tween motion_;
};

// Celebrates the entry into a chapter.
class NewChapterViewController final : public ViewControllerOf<NewChapterView> {
public:
    using ViewControllerOf::ViewControllerOf;

    void Setup(int previousChapter, int newChapter);

private:
    void PresentImplementation() override;
    // The override can't wait for a coroutine, so the task is let go and runs on by itself.
    void BackButtonImplementation() override { Leave().Forget(); }
    Task<> Leave();
};

}  // namespace ui
