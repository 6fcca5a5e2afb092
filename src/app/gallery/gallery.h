#pragma once

namespace engine {
class Ui;
class Views;
}  // namespace engine

namespace app {

// Shows the engine's facilities, a page for each group. Its views and classes are examples for every other screen.
void ShowGallery(engine::Views& views, engine::Ui& ui);

}  // namespace app
