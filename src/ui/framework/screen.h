#pragma once

// What the .cpp file of nearly every screen needs.

#include "engine/ui/button.h"
#include "engine/views/element.h"
#include "foundation/localization/localization_extensions.h"
#include "foundation/ui/smart_text.h"
#include "metagame/framework/metagame_provider.h"
#include "ui/framework/factory/view_controller_factory.h"
#include "ui/framework/popups/popup_shower.h"
#include "ui/framework/reply.h"
#include "ui/framework/root/i_reward_animator.h"
#include "ui/framework/tips/tip_register.h"
#include "ui/framework/view_controller.h"
