#pragma once

#include <functional>

#include "engine/ui/canvas.h"
#include "ui/framework/view.h"
#include "ui/framework/view_controller_component.h"
#include "ui/screens/guild/common/guild_header.h"

namespace ui {

// What the views of the hall and of the members have in common.
class GuildPageView : public CanvasView {
public:
    Ref<Label> nameText;
    Ref<ClubBadge> bannerBadge;
    Ref<GuildHeader> header;
    Ref<CanvasGroup> viewCanvasGroup;
    Ref<Node> loadingContainer;
};

// A full screen about the player's own guild: brings it in, keeps it up to date, and closes it when the guild is gone.
class GuildPage final : public ViewControllerComponent {
public:
    // `drawRest` draws what is the screen's own, and is called only while there is a guild.
    GuildPage(UIContext& context, GuildPageView& view, bool refreshGuild, std::function<void()> drawRest);

    void PresentImplementation() override;

private:
    Task<> ShowGuild();
    Task<> ShowLoading(CancellationToken token);
    Task<> GoToSearch();
    void UpdateView();

    Ref<GuildPageView> view_;
    bool refreshGuild_;
    std::function<void()> drawRest_;
};

}  // namespace ui
