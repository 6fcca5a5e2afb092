#pragma once

#include <string>
#include <vector>

#include "engine/motion/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "ui/components/assets/sprite_handlers.h"
#include "ui/screens/campaign/tab/strip/stage_strip_layout.h"

namespace ui {

enum class StageState { Passed, Current, Ahead };

// A stage as the strip knows it.
struct StageData {
    int Id = 0, Chapter = 0, Stage = 0;
    StageKind Kind = StageKind::Simple;
    bool Boss = false;
    std::string Code, ChapterName;
    int FriendsCount = 0;
    std::string TopFriendId, TopFriendLetter;
};

// One stage of the strip, and the friends who stand at it.
class CampaignMenuScrollItem final : public Widget {
public:
    Ref<Node> root, tweenRoot;
    Ref<Picture> mark, wonMark, wonGlow;
    Ref<AssetSpriteHandler> trophyImage;
    Ref<Label> codeLabel, friendLabel;
    Ref<Button> friendsButton;
    std::vector<Ref<Node>> friendsImages;  // from the back to the front

    void Show(const StageData& stage, StageState state);
    void ShowFriends(const StageData& stage, StageState state);
    // The row rises to the right.
    void Place(float x, float displacementFromCenter);
    void SetRootScale(float scale) { root->SetScale({scale, scale, scale}); }
    // The current look gives way to a medal, which stays until the next Show.
    Tween PlayWonStageAnim();
};

}  // namespace ui
