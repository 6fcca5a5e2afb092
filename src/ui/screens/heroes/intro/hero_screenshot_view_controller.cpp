#include "ui/screens/heroes/intro/hero_screenshot_view_controller.h"

#include <filesystem>

#include "analytics/catalogue/analytics_wrapper.h"
#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "engine/device/device.h"
#include "engine/motion/ui_tweens.h"
#include "engine/render/renderer.h"
#include "foundation/localization/game_localization_extensions.h"
#include "foundation/storage/local_persistence_player.h"
#include "foundation/util/deep_link.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/framework/screen.h"

namespace ui {

namespace {

// Empty when there is no picture to be had, or no room for it.
std::string SaveScreen() {
    if (!Renderer::Exists()) return {};
    try {
        const std::filesystem::path folder = Device::Current().Folders().temporary;
        std::filesystem::create_directories(folder);
        const std::filesystem::path file = folder / "hero.png";
        WritePng(Renderer::Current().Capture(), file);
        return file.string();
    } catch (const std::runtime_error& error) {
        LogWarning("The hero's picture can't be saved: {}", error.what());
        return {};
    }
}

// The sheet may answer when the screen has long gone, and even the game.
Task<ShareResult> ShareHeroImage(std::string file, foundation::LocalPersistencePlayer* player, CancellationToken game) {
    using analytics::AnalyticsWrapper;
    const std::string link = foundation::DeepLink::GameLink;
    AnalyticsWrapper::ShareHeroClicked();
    const Task<ShareResult> sheet = Device::Current().Platform().Share(
        {.text = foundation::Localize("share_hero_title") + " " + link, .link = link, .file = std::move(file)});
    const ShareResult result = co_await sheet;
    if (!HasShared(result)) {
        AnalyticsWrapper::ShareHeroNotShared();
    } else {
        AnalyticsWrapper::ShareHeroShared();
        if (!game.IsCancelled()) player->MarkSharedNewHeroWithFriend();
    }
    co_return result;
}

}  // namespace

ELEMENT(HeroScreenshotView, CanvasView, background, hero3d, nameLabel, clubName, clubId, rank, emblems, figures,
        clubBadge, flash)
SCREEN(HeroScreenshotViewController, "HeroScreenshotView")

void HeroScreenshotViewController::Setup(const metagame::Hero& hero) {
    const auto& player = Provider().PlayerCache();
    view_->clubBadge->Setup(player.ClubBadgeMask());
    view_->clubName->SetPlayerText(player.Name());
    view_->clubId->SetPlayerText("#" + player.PublicId().substr(0, 8));

    view_->background->SetSprite(GetFactionBackgroundKey(hero));
    view_->hero3d->Set3dAsset(ToHeroUIAssetName(hero));
    view_->nameLabel->SetText(foundation::ToLocalizedHeroName(hero.HeroKey()));
    view_->rank->Show(hero);
    view_->emblems->Show(hero, TipRegister());
    view_->figures->Show(hero, TipRegister());
    view_->figures->atkLabel->SetText(std::to_string(hero.PowerATK()));
    view_->figures->defLabel->SetText(std::to_string(hero.PowerDEF()));
}

bool HeroScreenshotViewController::HasCopiedText() const {
    return sharing_ && sharing_.Succeeded() && sharing_.Result() == ShareResult::Copied;
}

Task<> HeroScreenshotViewController::TakePicture() {
    const auto busy = BeBusy();
    const CancellationToken dismissed = DismissCancellationToken();
    co_await FadeTo(*view_->flash, 0, 0.3f).Wait(dismissed);
    co_await EndOfFrame(dismissed);
    savedFile_ = SaveScreen();
    if (!savedFile_.empty()) sharing_ = ShareHeroImage(savedFile_, &Provider().LocalPersistence(), Context().Token());
    co_await Delay(0.5, dismissed);
    Close();
}

}  // namespace ui
