/*
 * Fills a badge editor with the parts that the player may use, and turns the outcome back into
 * ids. The constructor translates the cached ids into asset keys, and the editor works with keys
 * alone. Confirm reads the chosen parts, looks up their ids, hands them to ChangeClubBadge and
 * answers.
 */
#include "ui/screens/social/identity/choose_club_badge_popup_view_controller.h"

#include "metagame/framework/constants/club_badge_parts.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/portrait/metagame_portrait_cache.h"
#include "ui/components/frames/frame.h"
#include "ui/framework/screen.h"
#include "ui/screens/social/identity/badge_editor.h"
#include "ui/screens/social/identity/club_identity.h"

namespace ui {

ELEMENT(ChooseClubBadgePopupView, CanvasView, editor, confirmButton)
SCREEN(ChooseClubBadgePopupViewController, "ChooseClubBadgePopupView")

namespace {

// The general symbol, then the faces of the heroes whom the player has met, the newest first.
std::vector<std::string> SymbolsWithinReach(const metagame::MetagamePortraitCache& portraits) {
    std::vector<std::string> general, faces;
    for (const auto& symbol : metagame::ClubBadgeSymbols().All()) {
        // A symbol that has no hero key is open to everyone; a face counts only when the player's
        // portraits include its hero.
        const auto hero = metagame::GetHeroKeyForSymbolKey(symbol.AssetKey);
        if (!hero)
            general.push_back(symbol.AssetKey);
        else if (portraits.GetAllPortraits().Find(std::string(*hero)))
            faces.push_back(symbol.AssetKey);
    }
    // The faces go in backwards, while the general symbols keep the table's order: A and B with
    // faces X and Y become A, B, Y, X.
    general.insert(general.end(), faces.rbegin(), faces.rend());
    return general;
}

}  // namespace

ChooseClubBadgePopupViewController::ChooseClubBadgePopupViewController(ChooseClubBadgePopupView& view,
                                                                       UIContext& context)
    : ViewControllerOf(view, context) {
    using namespace metagame;
    const MetagamePlayerCache& player = Provider().PlayerCache();
    const ClubBadgeInfo badge = player.ClubBadgeInfo();
    // Null makes BadgePartChoice start on the dice, so a club without a badge on the server opens
    // with a drawn one. The pointer is read only while the choice is being constructed.
    const auto current = [&player](const ClubBadgeParts& parts, std::int32_t id) {
        return player.IsServerClubBadgeSet() ? &parts.GetAssetKey(id) : nullptr;
    };
    // The number after the current key is how many leading sprites the dice pass over: none of the
    // shapes, but the first pattern and the first symbol. A current symbol that isn't within reach
    // also starts on the dice.
    view_->editor->Setup(
        {.Shape = {AssetKeysOf(ClubBadgeShapes()), current(ClubBadgeShapes(), badge.ShapeId), 0, Chance()},
         .Pattern = {AssetKeysOf(ClubBadgePatterns()), current(ClubBadgePatterns(), badge.PatternId), 1, Chance()},
         .Symbol = {SymbolsWithinReach(Provider().PortraitCache()), current(ClubBadgeSymbols(), badge.SymbolId), 1,
                    Chance()}});
    view.Owner().GetInChildren<Frame>(true)->shade->Get<Button>()->SetInteractable(false);
    OnClick(view_->confirmButton, &ChooseClubBadgePopupViewController::Confirm);
}

void ChooseClubBadgePopupViewController::Confirm() {
    // The binding goes by position, so these names must keep the order of the members in Parts.
    // With two of them swapped it would still compile, and look up keys in the wrong table.
    const auto& [shape, pattern, symbol] = view_->editor->Chosen();
    ChangeClubBadge(Context(),
                    {.ShapeId = metagame::ClubBadgeShapes().GetIdFromAssetKey(shape.AssetKey()),
                     .SymbolId = metagame::ClubBadgeSymbols().GetIdFromAssetKey(symbol.AssetKey()),
                     .PatternId = metagame::ClubBadgePatterns().GetIdFromAssetKey(pattern.AssetKey())},
                    {.Shape = shape.IsRandom(), .Symbol = symbol.IsRandom(), .Pattern = pattern.IsRandom()});
    // Doesn't wait for the server: a refusal shows up later as a tip, when the popup has already
    // answered.
    Answer();
}

}  // namespace ui
