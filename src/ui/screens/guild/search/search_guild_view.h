/*
 * Holds the widgets of the guild search screen, where the list of guilds and the rolling ball take
 * turns in one place. Taps on a guild leave through a single event, so the controller decides what
 * opens.
 */
#pragma once

#include <functional>
#include <vector>

#include "engine/motion/tween.h"
#include "engine/ui/canvas.h"
#include "metagame/social/guild/guild.h"
#include "ui/components/display/state_view.h"
#include "ui/components/input/smart_input_field.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/components/wallet/simple_wallet_view.h"
#include "ui/framework/view.h"

namespace ui {

class SearchGuildView final : public CanvasView {
public:
    Ref<Button> createGuildButton, refreshButton, searchButton;
    Ref<SmartInputField> searchInputField;
    Ref<CanvasGroup> canvasGroup;
    Ref<ScrollerGrid> scroller;
    Ref<StateView> state;
    Ref<SimpleWalletView> simpleWalletView;

    Event<metagame::GuildPtr> GuildClicked;

    // Takes the list by value, so a controller can pass its stored list and still have it for
    // later.
    void ShowGuilds(std::vector<metagame::GuildPtr> guilds);
    // The ball rolls in the list's place.
    void HideScrollItems();

private:
    OwnedTween fadeIn_;
};

}  // namespace ui
