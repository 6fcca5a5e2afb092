#include "engine/assets/assets.h"
#include "engine/audio/audio_output.h"
#include "engine/audio/audio_source.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/list_view.h"
#include "engine/ui/slider.h"
#include "engine/views/element.h"

namespace app {

using namespace engine;

class SoundTile : public Widget {
public:
    Ref<Label> name;
};
ELEMENT(SoundTile, Widget, name)

class SoundsPage : public Widget {
public:
    Ref<AudioSource> speaker;
    Ref<ListView> sounds;

    void OnCreated() override {
        const std::vector<const AssetLocation*> clips = Assets::Current().List("sounds");
        sounds->Show<SoundTile>(static_cast<int>(clips.size()), [this, clips](SoundTile& tile, int index) {
            const std::string& key = clips[static_cast<std::size_t>(index)]->key;
            tile.name->SetText(key);
            Button& button = *tile.Owner().Get<Button>();
            button.OnClick().Clear();
            button.OnClick().Add([this, key] {
                speaker->SetClipKey(key);
                speaker->Play();
            });
        });
    }

    void OnStop() { speaker->Stop(); }
    // The slider gives decibels.
    void OnVolume(float decibels) {
        if (AudioOutput::Exists()) AudioOutput::Current().Mixer().SetParameter("MasterVolume", decibels);
    }
};
ELEMENT(SoundsPage, Widget, speaker, sounds, OnStop, OnVolume)

}  // namespace app
