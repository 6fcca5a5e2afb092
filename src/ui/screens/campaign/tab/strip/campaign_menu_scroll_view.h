#pragma once

#include <string>
#include <vector>

#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "foundation/ui/smart_text.h"
#include "metagame/progression/stages/metagame_stages_config.h"
#include "metagame/social/friends/friends.h"
#include "ui/screens/campaign/tab/strip/campaign_menu_scroll_item.h"

namespace ui {

// The stages of a chapter on a sloping road, below the chapter's plate. It returns to the current stage by itself. A
// chapter is short, so every stage has its cell.
class CampaignMenuScrollView final : public Widget {
public:
    Ref<foundation::SmartText> chapterNameText, stageNumberText, leftFriendLabel, rightFriendLabel;
    Ref<AssetSpriteHandler> trophyImage;
    Ref<Node> matchStagePanel, chapterPanel, victoryPanel, sliderBosses, sliderPin, leftFriends, rightFriends;
    Ref<Picture> roadBehind;
    Ref<ScrollView> scroller;
    Ref<Slider> slider;
    // Slides a little with the row.
    Ref<Widget> Background;
    // With the friend's player id.
    Event<std::string> FriendClicked;

    // Shows nothing new when the stage is not among them.
    void Setup(int stageId, const std::vector<const metagame::MetagameStagesConfig::StageConfig*>& stages);
    void SetupFriends(const metagame::FriendList& friends);
    // From the stage that is shown as the current one. Done at once for a stage of another chapter.
    Task<> PlayNextStageAnim(int nextStageId);

    void OnScrolled();
    void OnSlider(float percentage);
    void OnUpdate() override;
    void OnResized() override { ShowStages(); }
    void OnDisabled() override { ScrollTo(layout_.CenterPosition); }

private:
    // The number of stages when there is none.
    std::size_t IndexOf(int stageId) const;
    StageState StateOf(std::size_t index) const;
    StageStripLayout LayOut(std::size_t current) const;
    void ShowStages();
    void ShowInfo(const StageData& stage);
    void ShowBossMarks();
    void ShowLayout(StageStripLayout layout);
    void ShowFriendsOutOfSight();
    void ScrollTo(float position);

    std::vector<StageData> stages_;
    std::vector<Ref<CampaignMenuScrollItem>> items_;
    std::vector<Ref<Picture>> bossMarks_;
    std::size_t current_ = 0;
    StageStripLayout layout_;
    double lastScrollingTime_ = 0;
    Tween nextStageAnim_, centralizeAnim_;
};

}  // namespace ui
