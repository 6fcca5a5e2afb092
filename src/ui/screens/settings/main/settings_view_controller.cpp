/*
 * Shows the player's club and the device's settings, and opens the popups and pages that lead on
 * from there. The constructor draws the starting state, then attaches the handlers, and a player
 * cache observer redraws the club when that cache changes. Sound, music, vibration and frame rate
 * take effect or are stored as soon as they are pressed, with no step to confirm them. A change of
 * language is stored too, but then restarts the game.
 */
#include "ui/screens/settings/main/settings_view_controller.h"

#include <algorithm>
#include <array>
#include <cctype>

#include "engine/device/device.h"
#include "foundation/audio/audio_manager.h"
#include "foundation/storage/local_persistence_device.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/config/metagame_feature_flag_config.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "services/haptics/device_haptic.h"
#include "services/network/site.h"
#include "services/quality/quality_listeners.h"
#include "ui/components/buttons/select_button.h"
#include "ui/components/buttons/toggle_button.h"
#include "ui/components/club/club_badge.h"
#include "ui/components/sound.h"
#include "ui/framework/popups/generic_options.h"
#include "ui/framework/popups/screens.h"
#include "ui/framework/root/i_app_delegate.h"
#include "ui/framework/screen.h"
#include "ui/screens/campaign/setup/setup_roles.h"
#include "ui/screens/settings/main/offered_languages.h"
#include "ui/screens/settings/screens.h"
#include "ui/screens/social/screens.h"

namespace ui {

using foundation::AudioManager;
using foundation::LocalPersistenceDevice;

ELEMENT(SettingsView, CanvasView, clubBadge, clubName, clubCustomizationPanel, sfxToggle, musicToggle, vibrationToggle,
        fpsToggle, clubNameButton, clubBadgeButton, languageButton, accountRecoveryButton, serverButton,
        redemptionCodeButton, supportButton, termsButton, privacyButton)
SCREEN(SettingsViewController, "SettingsView")

namespace {

// The place of a rate here is also the place of its button in fpsToggle, so the view needs a
// button for each entry.
constexpr std::array<std::int32_t, 2> FpsTable = {30, 60};

}  // namespace

SettingsViewController::SettingsViewController(SettingsView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    // The flags are read once, while the screen is built: one that changes later doesn't show
    // until the screen is made again.
    const metagame::MetagameFeatureFlagCache& flags = Provider().FeatureFlagCache();
    view.clubCustomizationPanel->SetActive(flags.IsClubCustomizationUnlocked());
    view.accountRecoveryButton->SetVisible(flags.IsAccountRecoveryUnlocked());
    view.redemptionCodeButton->SetVisible(flags.IsRedemptionCodeEnabled());
    SetupSwitches();
    DrawClub();
    // The name and badge popups don't report back to this screen. What they change shows here when
    // it reaches the player cache.
    AddCacheObserverCallback(Provider().PlayerCache(), &SettingsViewController::DrawClub);

    OnClick(view.clubNameButton,
            [this] { return PresentStackPopup(CreateChooseClubNamePopupViewController(Factory())); });
    OnClick(view.clubBadgeButton,
            [this] { return PresentStackPopup(CreateChooseClubBadgePopupViewController(Factory())); });
    OnClick(view.languageButton, &SettingsViewController::OnLanguageClicked);
    OnClick(view.accountRecoveryButton,
            [this] { return PresentStackPopup(CreateAccountSettingsViewController(Factory())); });
    OnClick(view.serverButton, [this] { return PresentStackPopup(CreateServerSettingsViewController(Factory())); });
    OnClick(view.redemptionCodeButton,
            [this] { return PresentStackPopup(CreateRedemptionCodePopupViewController(Factory())); });
    OnClick(view.supportButton, [this] { return ShowCustomerSupport(Context()); });
    OnClick(view.termsButton, [this] { OpenPolicy("/policy-center/terms-of-use/"); });
    OnClick(view.privacyButton, [this] { OpenPolicy("/policy-center/privacy-policy/"); });
}

void SettingsViewController::SetupSwitches() {
    // The states are set before the listeners are attached below, so showing the stored values
    // can't run the handlers.
    view_->sfxToggle->SetState(AudioManager::IsSoundEnabled());
    view_->musicToggle->SetState(AudioManager::IsMusicEnabled());
    view_->vibrationToggle->SetState(LocalPersistenceDevice::Vibration());
    // The tap is heard after the change, so also when it brings the sound back. The vibration speaks for itself.
    view_->sfxToggle->onClickSound = view_->vibrationToggle->onClickSound = {};
    Listen(view_->sfxToggle->OnToggle(), [](bool enabled) {
        AudioManager::Instance()->EnableSfx(enabled);
        PlaySound(foundation::EVENTS::PLAY_SFX_UI_MAIN_TAP);
    });
    Listen(view_->musicToggle->OnToggle(), &SettingsViewController::OnMusicClicked);
    Listen(view_->vibrationToggle->OnToggle(), [](bool enabled) {
        LocalPersistenceDevice::SetVibration(enabled);
        services::DeviceHaptic::PlayHaptic(services::HapticPattern::MediumImpact);
    });

    // Until the player presses one, the device's own rate goes on counting.
    SelectButtonGroup& rates = *view_->fpsToggle;
    // The callback is empty because the click handlers below do the storing. Whatever isn't 60
    // selects the first button: a target of 45 shows as 30.
    rates.Setup(
        false, [](int) {}, services::QualityListenerFrameRate::TargetFPSGameplay() == FpsTable[1] ? 1 : 0);
    for (std::size_t i = 0; i < FpsTable.size(); ++i) {
        rates.buttons[i]->SetText(std::to_string(FpsTable[i]));
        OnClick(rates.buttons[i], [i] { LocalPersistenceDevice::SetFps(FpsTable[i]); });
    }
}

// Reads both values afresh from the cache and keeps none, so it can serve for the first drawing
// and for each later change.
void SettingsViewController::DrawClub() {
    view_->clubName->SetPlayerText(Provider().PlayerCache().Name());
    view_->clubBadge->Setup(Provider().PlayerCache().ClubBadgeInfo());
}

// Besides storing the switch, this acts on the music at hand. It is enabled before it is resumed,
// so that the resuming already finds it allowed.
void SettingsViewController::OnMusicClicked(bool enabled) {
    AudioManager& audio = *AudioManager::Instance();
    audio.EnableMusic(enabled);
    if (enabled)
        audio.ResumeCurrentMusic();
    else
        audio.StopCurrentMusic();
}

Task<> SettingsViewController::OnLanguageClicked() {
    const auto popup = co_await CreateGenericOptionsViewController(Factory(), DismissCancellationToken());
    // Without a site to fetch pages from, the list holds only the languages that the game ships.
    const auto languages = OfferedLanguages(Provider().ConfigCache().FeatureFlagConfig().AvailableLanguages,
                                            /*canFetch=*/!services::Site::PolicySiteBaseUrl.empty());
    std::vector<std::string> names;
    // Stays -1 when the stored language isn't among those offered; then no choice counts as the
    // current one, and each leads to a restart.
    int selected = -1;
    for (const foundation::LocalizationLanguage& language : languages) {
        // The size before the push is the index that this language is about to get: with two names
        // in the list, the third is 2.
        if (language.Id == LocalPersistenceDevice::Language()) selected = static_cast<int>(names.size());
        names.push_back(language.DisplayName);
    }
    // The list is copied into the callback, in the order of the names, so an index from the popup
    // fits it even if this coroutine has ended.
    const auto choose = [this, languages, selected, options = popup.Get()](int index) {
        if (index == selected) return options->Close();
        // The language must be stored before the restart, as the new start is what applies it.
        // Choosing the one in use has already returned above, and so restarts nothing.
        LocalPersistenceDevice::SetLanguage(languages[static_cast<std::size_t>(index)].Id);
        Context().AppDelegate().RestartGame();
    };
    popup->GetView().ShowBanner("settingsLanguages");
    popup->Setup("settings_language", names, Guard(choose), selected);
    co_await PresentStackPopup(popup);
}

// Takes a path within the site. Where the site gives no link for it, the player gets a tip and
// nothing is opened.
void SettingsViewController::OpenPolicy(const std::string& page) {
    const std::string link = services::Site::Page(page);
    if (link.empty()) return Tips().ShowAlertMessageTip("settings_page_unavailable");
    Device::Current().Platform().OpenLink(link);
}

}  // namespace ui
