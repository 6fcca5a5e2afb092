#include "ui/framework/sharing.h"

#include <utility>

#include "engine/device/device.h"
#include "ui/framework/tips/i_tip_shower.h"
#include "ui/framework/ui_context.h"

namespace ui {

Task<bool> Share(UIContext& context, ShareContent content) {
    const CancellationToken life = context.Token();
    const Task<ShareResult> sheet = Device::Current().Platform().Share(std::move(content));
    const ShareResult result = co_await sheet;
    // The sheet may answer when the screens have long gone.
    if (result == ShareResult::Copied && !life.IsCancelled()) context.TipShower().ShowAlertMessageTip("share_copied");
    co_return HasShared(result);
}

}  // namespace ui
