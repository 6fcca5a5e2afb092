#pragma once

#include "engine/device/platform.h"
#include "ui/components/club/club_badge.h"
#include "ui/components/heroes/asset_hero_ui_handler.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/heroes/common/hero_facts.h"

namespace ui {

class HeroScreenshotView final : public CanvasView {
public:
    Ref<AssetSpriteHandler> background;
    Ref<AssetHeroDetailsUIHandler> hero3d;
    Ref<foundation::SmartText> nameLabel, clubName, clubId;
    Ref<HeroRank> rank;
    Ref<HeroEmblems> emblems;
    Ref<HeroFigures> figures;
    Ref<ClubBadge> clubBadge;
    Ref<Picture> flash;
};

// A poster of a hero and its club. It takes its own picture, hands that to the share sheet, and goes.
class HeroScreenshotViewController final : public ViewControllerOf<HeroScreenshotView> {
public:
    using ViewControllerOf::ViewControllerOf;

    void Setup(const metagame::Hero& hero);
    // Empty until the picture is on the device.
    const std::string& SavedFile() const { return savedFile_; }
    // For want of a share sheet.
    bool HasCopiedText() const;

private:
    void PresentImplementation() override { TakePicture().Forget(); }
    Task<> TakePicture();

    std::string savedFile_;
    Task<ShareResult> sharing_;
};

}  // namespace ui
