#pragma once

#include <string>
#include <vector>

#include "metagame/social/friends/friends.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/campaign/map/world_map_item.h"
#include "ui/screens/onboarding/guide.h"

namespace ui {

// The list of the friends in a chapter derives from this.
class IChapterFriendsPopup {
public:
    virtual ~IChapterFriendsPopup() = default;
    virtual void Setup(int chapter, const metagame::FriendList& friendsProgress) = 0;
};

class WorldMapView final : public CanvasView {
public:
    Ref<ScrollerGrid> scroller;
    Ref<RectTransform> land, finalChapterRect;
    Ref<foundation::SmartText> finalChapterText;
    Ref<SmartButton> nextChapterButton, backButton;
    float topPadding = 0, bottomPadding = 0;
    float landRepeat = 1;  // the height after which the land's picture begins again

    // Land and signpost move with the cards.
    void HandleScrollerScrolled();
};

// The road through all chapters, the last one at the top. Here the player enters a new chapter.
class WorldMapViewController final : public ViewControllerOf<WorldMapView>, public IOnboardingViewController {
public:
    WorldMapViewController(WorldMapView& view, UIContext& context);

    void HandleOnboardingStep(OnboardingStep step, const Guide& guide) override;

private:
    struct ChapterData {
        ui::RewardRates RewardRates{};
        int FriendsCount = 0;
        std::string TopFriendLetter;
    };

    void PresentImplementation() override;

    void FillCard(WorldMapItem& card, int chapter);
    void ShowFriends(WorldMapItem& card, int chapter) const;
    void SetupFriends();
    Task<> ShowFriendsList(int chapter);
    Task<> ShowChapterInfo(int chapter);

    Task<> HandleNextChapterPressed();
    Task<> PresentNewChapter();
    void ShowAdvance(float advance);

    void CenterCurrentChapter();
    void ResetPaddings();
    // The position of the list at which the chapter is in its middle.
    float ScrollCenterPosition(int chapter) const;

    int ChaptersCount() const { return static_cast<int>(chapters_.size()); }
    int IndexOf(int chapter) const { return ChaptersCount() - chapter; }
    const ChapterData& DataOf(int chapter) const { return chapters_.at(static_cast<std::size_t>(chapter - 1)); }
    // Null while it is out of sight.
    WorldMapItem* FindCard(int chapter) const { return view_->scroller->GetView<WorldMapItem>(IndexOf(chapter)); }
    WorldMapItemProperties LookOf(int chapter) const;
    // The chapter of the stage to play next.
    int PlayerChapter() const;

    std::vector<ChapterData> chapters_;
    int currentChapter_ = 1;
    float advance_ = 0;  // how far the cards are on their way to the next chapter
    metagame::FriendList friendsProgress_;
};

}  // namespace ui
