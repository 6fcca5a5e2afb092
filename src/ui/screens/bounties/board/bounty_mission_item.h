#pragma once

#include "ui/components/amounts/progress_bar_view.h"
#include "ui/components/lists/list_row.h"
#include "ui/screens/bounties/bounty_widgets.h"

namespace ui {

// A bounty on the board: open, under way, or back and waiting to be collected.
class BountyMissionItem final : public Widget, public ListRow {
public:
    Ref<Picture> card;
    Ref<BountyHeading> heading;
    Ref<foundation::SmartText> bountyDuration;
    Ref<ProgressBarView> bountyTimeProgress;
    Ref<Button> dispatchButton, collectButton;
    Ref<Node> awayMark, stripes;

    void Setup(const BountySlot& slot, UIContext& context);
    void UpdateState(std::int64_t now);

private:
    BountySlot slot_;
    std::int64_t startTime_ = 0;
};

}  // namespace ui
