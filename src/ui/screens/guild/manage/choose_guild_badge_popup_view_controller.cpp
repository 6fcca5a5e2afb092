/*
 * Translates between the ids of a badge and the parts of the editor: Setup turns ids into asset
 * keys, and Chosen turns the selected parts back into ids. Confirming only answers the popup, so
 * the result has to be read through Chosen.
 */
#include "ui/screens/guild/manage/choose_guild_badge_popup_view_controller.h"

#include <algorithm>

#include "metagame/framework/constants/club_badge_parts.h"
#include "metagame/social/guild/guild_badge_symbols.h"
#include "metagame/social/guild/metagame_guild_cache.h"
#include "ui/framework/screen.h"
#include "ui/screens/guild/common/guild_components.h"
#include "ui/screens/social/identity/badge_editor.h"

namespace ui {

ELEMENT(ChooseGuildBadgePopupView, CanvasView, editor, confirmButton)
SCREEN(ChooseGuildBadgePopupViewController, "ChooseGuildBadgePopupView")

ChooseGuildBadgePopupViewController::ChooseGuildBadgePopupViewController(ChooseGuildBadgePopupView& view,
                                                                         UIContext& context)
    : ViewControllerOf(view, context) {
    // Without a guild the check would close the popup soon after it gains focus, so it is added
    // only for a player who has one.
    if (Provider().GuildCache().HasGuild()) AddComponent<CheckHasGuildComponent>(context);
    OnClick(view.confirmButton, [this] { Answer(); });
}

void ChooseGuildBadgePopupViewController::Setup(const metagame::ClubBadgeInfo& badge) {
    using namespace metagame;
    view_->editor->Setup(
        {.Shape = {AssetKeysOf(ClubBadgeShapes()), &ClubBadgeShapes().GetAssetKey(badge.ShapeId), 0, Chance()},
         .Pattern = {AssetKeysOf(ClubBadgePatterns()), &ClubBadgePatterns().GetAssetKey(badge.PatternId), 1, Chance()},
         .Symbol = {GuildBadgeSymbols::GetSymbolAssetKeys(), &GuildBadgeSymbols::GetSymbolAssetKey(badge.SymbolId), 1,
                    Chance()}});
}

metagame::ClubBadgeInfo ChooseGuildBadgePopupViewController::Chosen() const {
    const BadgeEditor::Parts& parts = view_->editor->Chosen();
    // Shape and symbol are found by position. The key lists passed in Setup must therefore keep
    // the order that these index lookups count in.
    return {.ShapeId = metagame::ClubBadgeShapes().GetIdFromIndex(parts.Shape.Index()),
            .SymbolId = metagame::GuildBadgeSymbols::GetSymbolIdFromIndex(parts.Symbol.Index()),
            .PatternId = metagame::ClubBadgePatterns().GetIdFromAssetKey(parts.Pattern.AssetKey())};
}

}  // namespace ui
