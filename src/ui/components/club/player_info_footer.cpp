/*
 * Shows a line with the player's id and the version, either on creation or, with
 * requireManualShow, once Show is called.
 */
#include "ui/components/club/player_info_footer.h"

#include "analytics/app_info.h"
#include "engine/device/device.h"
#include "engine/device/platform.h"
#include "engine/views/element.h"
#include "foundation/localization/localization_extensions.h"
#include "foundation/storage/local_persistence_device.h"

namespace ui {

void PlayerInfoFooter::OnCreated() {
    // A Show that came before creation has set wasManuallyShown_, so the line isn't hidden again
    // here.
    if (!requireManualShow)
        Show();
    else if (!wasManuallyShown_)
        Hide();
}

void PlayerInfoFooter::Show() {
    wasManuallyShown_ = true;
    // The text is put together only here, so a change of language shows after the next Show.
    versionLabel->SetText(foundation::Localize("player_id", foundation::LocalPersistenceDevice::CachedShortPlayerId()) +
                          " - " + analytics::AppInfo::Get().FullVersionString());
    versionLabel->SetVisible(true);
}

void PlayerInfoFooter::CopyPlayerId() {
    Device::Current().Platform().SetClipboard(foundation::LocalPersistenceDevice::CachedShortPlayerId());
}

ELEMENT(PlayerInfoFooter, Widget, versionLabel, requireManualShow, CopyPlayerId)

}  // namespace ui
