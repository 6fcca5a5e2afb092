/*
 * Names the types that the UI's headers only refer to, so that they needn't include the
 * definitions, and opens the engine namespace to all of ui.
 */
#pragma once

#include <memory>
#include <vector>

#include "engine/core/task.h"

namespace metagame {
class IItem;
class MetagameCache;
class MetagameProvider;
struct RewardsOutput;
using ListedItems = std::vector<std::shared_ptr<IItem>>;
}  // namespace metagame

namespace ui {

using namespace engine;

class IAppDelegate;
class IMatchLoadingShower;
class IRewardAnimator;
class ITapFeedback;
class ITipShower;
class PopupShower;
class SceneWireframe;
class UIContext;
class UIFlow;
class VCPresenter;
class View;
class ViewController;
class ViewControllerFactory;
class ViewLoader;

}  // namespace ui
