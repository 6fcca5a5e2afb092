#pragma once

#include <functional>
#include <optional>

#include "engine/ui/canvas.h"
#include "engine/ui/picture.h"
#include "foundation/time/safe_clock.h"
#include "foundation/ui/smart_text.h"
#include "ui/components/amounts/progress_bar_view.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/components/items/item_list.h"
#include "ui/screens/quests/common/quest_rules.h"

namespace ui {

// What a screen tells a row beside its mission.
struct MissionRowSetup {
    std::vector<metagame::Reward> Rewards = {};
    // A mission under way gets a button that only explains, instead of "Go".
    bool ShowIncompleteButton = false;
    std::function<void()> Go = {}, Incomplete = {}, Collect = {};
};

// The row of a mission: its name, how far it has come, and the button that fits.
class BaseQuestMissionItem : public Widget {
public:
    Ref<Picture> card;
    Ref<CanvasGroup> canvasGroup;
    Ref<foundation::SmartText> nameText;
    Ref<ProgressBarView> progressBar;
    Ref<SmartButton> goButton, collectButton;
    Ref<Node> doneMark;
    float collectedAlpha = 0.5f;
    bool fadeLockedMissions = false;

    // Also puts back whatever an animation has moved.
    virtual void Setup(const metagame::Quest::Mission& mission, MissionRowSetup setup, UIContext& context);
    // Where the mission's points fly from.
    virtual Node& ProgressIconImageTransform() { return Owner(); }
    // Shrinks it away, until the next Setup.
    Task<> PlayHide(float seconds, Ease ease, CancellationToken token);

    void OnGoPressed() { Run(setup_.Go); }
    void OnIncompletePressed() { Run(setup_.Incomplete); }
    void OnCollectPressed() { Run(setup_.Collect); }

protected:
    void ShowCount(std::int64_t progress, std::int64_t milestone);

    MissionRowSetup setup_;

private:
    // A copy, as it may set this row up anew.
    static void Run(std::function<void()> action) {
        if (action) action();
    }
};

// For missions that bring points.
class ProgressQuestMissionItem final : public BaseQuestMissionItem {
public:
    Ref<foundation::SmartText> progressRewardText, lockedText;
    Ref<Node> progressIcon, lockMark;

    void Setup(const metagame::Quest::Mission& mission, MissionRowSetup setup, UIContext& context) override;
    Node& ProgressIconImageTransform() override { return *progressIcon; }
};

// For missions that bring items.
class QuestMissionItem final : public BaseQuestMissionItem {
public:
    // In the assembly's look the bar goes on counting, and never turns green.
    enum class VisualMode { Default, AssemblyOfHeroes };

    Ref<ItemList> itemList;
    Ref<SmartButton> incompleteButton, lockedButton;
    VisualMode visualMode = VisualMode::Default;

    void Setup(const metagame::Quest::Mission& mission, MissionRowSetup setup, UIContext& context) override;
    void OnUpdate() override { UpdateLockedButtonTimer(); }

private:
    void UpdateLockedButtonTimer();

    // While the mission waits for a day or an hour.
    std::optional<foundation::SafeClock> safeClock_;
    std::int64_t lockedTimerFinishAt_ = 0, shownSeconds_ = 0;
};

}  // namespace ui
