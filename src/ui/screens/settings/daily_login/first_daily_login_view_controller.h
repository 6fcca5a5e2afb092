#pragma once

#include <vector>

#include "metagame/progression/quests/quest.h"
#include "ui/components/lists/list_row.h"
#include "ui/framework/view_controller.h"

namespace engine {
class Label;
class Picture;
}  // namespace engine
namespace foundation {
class SmartText;
}

namespace ui {

class AssetHeroDetailsUIHandler;
class Countdown;
class ItemView;
class QuestViewControllerHelper;
class ScrollerGrid;
class SimpleWalletView;

class DailyGiftCard final : public Widget, public ListRow {
public:
    Ref<Picture> ground;
    Ref<Label> day;
    std::vector<Ref<ItemView>> rewards;
    Ref<Button> collectButton;
    Ref<Countdown> opensIn;
    Ref<Node> locked, waiting, claimed;
};

class FirstDailyLoginView final : public CanvasView {
public:
    Ref<SimpleWalletView> simpleWalletView;
    Ref<ScrollerGrid> days;
    // The last gift has a card of its own below the others, with the hero that it brings.
    Ref<DailyGiftCard> lastDay;
    Ref<AssetHeroDetailsUIHandler> heroImage;
    Ref<foundation::SmartText> heroName;
};

// A gift for each day of a club's first week.
class FirstDailyLoginViewController final : public ViewControllerOf<FirstDailyLoginView> {
public:
    FirstDailyLoginViewController(FirstDailyLoginView& view, UIContext& context);

private:
    void PresentImplementation() override;
    void DismissImplementation() override;
    void Draw();
    void DrawDay(DailyGiftCard& card, int index);
    void ShowHeroOf(const metagame::Quest::Mission& mission);
    Task<> OnQuestMissionItemCollectPressed(metagame::Quest::MissionPtr mission);

    QuestViewControllerHelper& helper_;
};

}  // namespace ui
