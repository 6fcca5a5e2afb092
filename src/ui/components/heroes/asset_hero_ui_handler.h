#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/motion/figure_model.h"
#include "engine/views/views.h"
#include "ui/components/heroes/hero_visual_3d_ui.h"

namespace ui {

// The place where a screen shows a hero's figure, as high as its rectangle. T is the view around the figure; it has a
// view file and a method SetFigure(key).
//
//     <AssetHeroDetailsUIHandler id="hero" size="600"/>       hero->Set3dAsset(ToHeroUIAssetName(*shown));
template <class T>
class AssetHeroUIHandler : public Widget {
public:
    // The figure is there at once. An empty or unknown name shows a stranger.
    void Set3dAsset(std::string_view newAssetName) {
        if (assetName_ == newAssetName) return;
        ReleaseAsset();
        assetName_ = newAssetName;
        const std::string figure = FindFigure(newAssetName);
        loaded_ = &Views::Current().Create<T>(Owner());
        loaded_->SetFigure(figure.empty() ? FindFigure(FallbackName) : figure);
    }
    void ReleaseAsset() {
        if (loaded_) {
            loaded_->Owner().SetActive(false);
            loaded_->Owner().Destroy();
        }
        loaded_ = nullptr;
        assetName_.reset();
    }
    // Null while nobody is shown.
    T* HeroUI() const { return loaded_.Get(); }

    static constexpr std::string_view FallbackName = "hero_fallback_visual_ui";

private:
    std::optional<std::string> assetName_;
    Ref<T> loaded_;
};

class AssetHeroDetailsUIHandler final : public AssetHeroUIHandler<HeroVisual3dUI> {};

}  // namespace ui
