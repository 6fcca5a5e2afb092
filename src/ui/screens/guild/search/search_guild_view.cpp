/*
 * Draws the search for guilds: a scrolling list with one row for each guild found, and a loading
 * or empty state. HideScrollItems covers the time of a request and ShowGuilds ends it with the
 * results. A click on a row is passed on as GuildClicked.
 */
#include "ui/screens/guild/search/search_guild_view.h"

#include "engine/motion/ui_tweens.h"
#include "engine/views/element.h"
#include "ui/components/club/club_badge.h"
#include "ui/components/lists/list_row.h"
#include "ui/screens/guild/common/guild_texts.h"

namespace ui {

class SearchGuildItem final : public Widget, public ListRow {
public:
    Ref<Button> selfButton;
    Ref<ClubBadge> badge;
    Ref<Label> nameText, levelText, membersText, activityPointsText;

    void Setup(const metagame::Guild& guild) {
        badge->Setup(guild.BadgeMask);
        nameText->SetPlayerText(guild.Name);
        levelText->SetText(foundation::Localize("level_long_indicator", guild.Level()));
        membersText->SetText(OutOf(guild.MembersCount, guild.MaxMembers()));
        activityPointsText->SetText(std::to_string(guild.ActivityPoints));
    }
};
ELEMENT(SearchGuildItem, Widget, selfButton, badge, nameText, levelText, membersText, activityPointsText)
ELEMENT(SearchGuildView, CanvasView, createGuildButton, refreshButton, searchButton, searchInputField, canvasGroup,
        scroller, state, simpleWalletView)

void SearchGuildView::ShowGuilds(std::vector<metagame::GuildPtr> guilds) {
    state->ShowIfEmpty(guilds.empty());
    scroller->SetVisible(true);
    // The callback holds its own copy of the list, as rows may be filled after this function has
    // returned.
    scroller->Setup<SearchGuildItem>(guilds.size(), true, [this, guilds](SearchGuildItem& row, int index) {
        const metagame::GuildPtr guild = guilds[static_cast<std::size_t>(index)];
        row.Setup(*guild);
        // The guild is captured for this setup of the row, so the click gives the guild that the
        // row shows.
        row.WhenClicked(*row.selfButton, [this, guild] { GuildClicked.Raise(guild); });
    });
    // Starts from invisible, so each new result fades in.
    canvasGroup->SetAlpha(0);
    fadeIn_ = FadeTo(*canvasGroup, 1, 0.3f);
}

void SearchGuildView::HideScrollItems() {
    scroller->SetVisible(false);
    state->ShowLoading();
}

}  // namespace ui
