#pragma once

#include <cstdint>
#include <string_view>

#include "engine/ui/label.h"
#include "ui/components/club/club_badge.h"
#include "ui/framework/view.h"

namespace ui {

// A card that celebrates a club, and can come out of black.
class VictoryCelebrationView final : public CanvasView {
public:
    Ref<ClubBadge> homeClubBadge;
    Ref<Label> homeClubName;
    Ref<Picture> fade;

    void SetTeamInfo(std::string_view clubName, std::uint64_t badgeId);
    void ToBlack() { fade->SetAlpha(1); }
    void FadeOut();
};

}  // namespace ui
