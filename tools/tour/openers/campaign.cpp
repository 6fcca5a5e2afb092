/*
 * Opens the new chapter screen, set up with 1 and 2 before the tour gets it.
 */
#include "tour/playtest/opener.h"
#include "ui/screens/campaign/tab/new_chapter_view_controller.h"

namespace tour {

const Opener newChapter("NewChapter", [](ui::ViewControllerFactory& factory) -> ui::ScreenTask<> {
    const auto screen = co_await factory.CreateNewChapterViewController();
    screen->Setup(1, 2);
    co_return screen;
});

}  // namespace tour
