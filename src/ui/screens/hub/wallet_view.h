/*
 * Declares the wallet strip's elements and the plain snapshot of values from which Setup fills
 * them.
 */
#pragma once

#include <cstdint>
#include <string>

#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/picture.h"
#include "ui/framework/view.h"

namespace ui {

class ClubBadge;
class CountingNumber;

// The strip at the top of the hub.
class WalletView final : public CanvasView {
public:
    // WalletViewController fills this with designated initialisers, which C++ accepts only in the
    // order of declaration, so moving a field here means moving it there too.
    struct Club {
        std::string Name, PublicId;
        std::uint64_t BadgeMask;
        std::int64_t Soft, Hard, Power;
        std::int32_t Level;
        float LevelProgress;  // from 0 to 1
    };

    Ref<CountingNumber> labelSoft, labelHard;
    Ref<Label> labelName, labelTag, labelLevel, labelPower;
    Ref<Node> imageSoft, imageHard, imageBadge;
    Ref<Picture> sliderExperience;
    Ref<ClubBadge> clubBadge;
    Ref<Button> buttonStore, buttonProfile, buttonIconSoft, buttonIconHard, buttonLevel, buttonPower;

    void Setup(const Club& club);
};

}  // namespace ui
