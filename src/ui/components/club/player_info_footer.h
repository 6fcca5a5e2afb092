#pragma once

#include "engine/ui/label.h"

namespace ui {

using namespace engine;

// The player's short id and the game's version, for whoever asks for help. A press copies the id.
class PlayerInfoFooter final : public Widget {
public:
    Ref<Label> versionLabel;
    bool requireManualShow = false;

    // Writes the line anew.
    void Show();
    void Hide() { versionLabel->SetVisible(false); }
    void CopyPlayerId();

    void OnCreated() override;

private:
    bool wasManuallyShown_ = false;
};

}  // namespace ui
