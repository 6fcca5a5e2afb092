#pragma once

namespace engine {
class Node;
}

namespace ui {

// Whether the player is being told that something went wrong: by an error popup, or by the failed state in the
// place of a screen's contents. One failure gets one message, so general ones ask here first.
bool IsFailureShown(const engine::Node& root);

}  // namespace ui
