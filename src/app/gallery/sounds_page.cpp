/*
 * Lists the assets under "sounds", plays the chosen one and sets the master volume. One speaker
 * serves all rows, so OnSound gives it the new clip before playing, and OnStop needs no index.
 */
#include "app/gallery/name_tile.h"
#include "engine/assets/assets.h"
#include "engine/audio/audio_output.h"
#include "engine/audio/audio_source.h"
#include "engine/ui/list_view.h"
#include "engine/views/element.h"

namespace app {

using namespace engine;

class SoundsPage : public Widget {
public:
    Ref<AudioSource> speaker;
    Ref<ListView> sounds;

    void OnCreated() override {
        sounds->Show<NameTile>(clips_.size(),
                               [this](NameTile& tile, int index) { tile.name->SetText(clips_[index]->key); });
    }

    void OnSound(int index) {
        speaker->SetClipKey(clips_[index]->key);
        speaker->Play();
    }
    void OnStop() { speaker->Stop(); }
    // The slider gives decibels.
    void OnVolume(float decibels) {
        // Without an audio output there is no mixer to ask for, so the slider then does nothing.
        if (AudioOutput::Exists()) AudioOutput::Current().Mixer().SetParameter("MasterVolume", decibels);
    }

private:
    // Read once and const, so the rows' indexes stay valid in OnSound.
    const std::vector<const AssetLocation*> clips_ = Assets::Current().List("sounds");
};
ELEMENT(SoundsPage, Widget, speaker, sounds, OnSound, OnStop, OnVolume)

}  // namespace app
