#pragma once

#include <string>

#include "base/record.h"
#include "foundation/time/date_time.h"

namespace services {

// What the device shows while the game is closed. The texts are finished ones, not keys.
struct GameNotification {
    std::string Title{}, Message{};
    std::string AnalyticsId{};  // several may carry the same
    foundation::DateTime FireUtcDate{};
    // With a picture from the web or from the package,
    std::string PictureTitle{}, PictureText{}, PictureUrl{}, PictureName{}, PictureExtension{};
    // or in a style of its own.
    std::string BackgroundImage{}, BackgroundIcon{}, NotificationIcon{}, TitleColor{}, DescriptionColor{};
    FIELDS(Title, Message, PictureTitle, PictureText, PictureUrl, PictureName, PictureExtension, BackgroundImage,
           BackgroundIcon, NotificationIcon, TitleColor, DescriptionColor)
};

}  // namespace services
