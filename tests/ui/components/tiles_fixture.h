/*
 * Gives tests of item and hero views their surroundings: loaded texts, real hero and gear content,
 * and a receiver that records tips. The constructor loads the texts before it connects the labels,
 * and the configurations are read before that, as members. A test then builds views with Make and
 * heroes with NewHero, and passes tips_ wherever a view wants to show a tip.
 */
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/device/files.h"
#include "engine/ui/view_test.h"
#include "foundation/localization/localization_manager.h"
#include "foundation/ui/smart_text.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/heroes/hero/hero.h"
#include "metagame/heroes/hero/hero_enricher.h"
#include "ui/framework/tips/i_tip_shower.h"

namespace ui {

// HC_SOURCE_DIR is joined to the path as a literal, so it must be defined as a quoted string. The
// name goes without folder and extension.
template <class Config>
Config ReadContent(const std::string& name) {
    Config config;
    metagame::Configuration<Config>::Fill(config, ReadFile(HC_SOURCE_DIR "/content/" + name + ".json").value());
    return config;
}

// Writes down what it is asked to tell.
class NotedTips final : public ITipShower {
public:
    // In the order of the calls: the type for an item, the text for a message, the title for a
    // titled message. The other kinds of tips leave no trace here.
    std::vector<std::string> told;

    void ShowItemTip(std::shared_ptr<metagame::IItem> item, TipPosition, const RectTransform*, float) override {
        told.push_back(item->Type());
    }
    void ShowMessageTip(std::string message, TipPosition, const RectTransform*, float) override {
        told.push_back(message);
    }
    void ShowTitledMessageTip(std::string title, std::string, TipPosition, const RectTransform*, float) override {
        told.push_back(title);
    }
    void ShowAlertMessageTip(std::string) override {}
    void HideAlertMessageTip() override {}
    void ShowIconMessageTip(std::string, std::string, bool) override {}
    void ShowItemPopupTip(std::shared_ptr<metagame::IItem>) override {}
    void ShowItemIconsTip(metagame::ListedItems, bool, TipPosition, const RectTransform*, float) override {}
};

// Views with the game's texts, and heroes from the real content.
class Tiles : public ViewTest {
protected:
    Tiles() {
        // The texts are shared by the whole process, so what an earlier test loaded is dropped
        // first.
        foundation::LocalizationManager::Reset();
        const Task<> texts = foundation::LocalizationManager::Initialize();
        while (!texts.IsDone()) host_.RunFrame();
        foundation::ConnectLabels();
    }

    template <class T>
    T& Make(const std::string& elements) {
        // The outer node allows several elements side by side, such as a view and what covers it.
        // There must be a T among them, as the result is dereferenced.
        return *Show("<Node>" + elements + "</Node>").GetInChildren<T>();
    }
    metagame::HeroPtr NewHero(const std::string& key, metagame::TierType tier = metagame::TierType::E, int level = 1) {
        auto hero = std::make_shared<metagame::Hero>();
        // Ids count up from id1 in each test, because every test gets its own fixture.
        hero->SetId("id" + std::to_string(++made_));
        hero->SetItemInfoId(key);
        hero->SetTier(tier);
        hero->SetBaseLevel(level);
        // Comes last, since it works on the key, tier and level set above.
        metagame::HeroEnricher(heroes_, gears_).EnrichHero(*hero, level);
        return hero;
    }

    const metagame::MetagameHeroConfig heroes_ = ReadContent<metagame::MetagameHeroConfig>("hero");
    const metagame::MetagameGearConfig gears_ = ReadContent<metagame::MetagameGearConfig>("gear");
    NotedTips tips_;

private:
    int made_ = 0;
};

}  // namespace ui
