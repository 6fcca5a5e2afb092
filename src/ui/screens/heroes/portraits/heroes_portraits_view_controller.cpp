#include <algorithm>

#include "engine/core/frame_loop.h"
#include "engine/ui/scroll_view.h"
#include "metagame/heroes/portrait/metagame_portrait_cache.h"
#include "ui/components/items/portrait_box_view_controller.h"
#include "ui/components/items/portrait_button.h"
#include "ui/components/tabs/tab_bar_view.h"
#include "ui/framework/screen.h"
#include "ui/framework/tab_view_controller.h"
#include "ui/screens/heroes/portraits/portrait_details_view_controller.h"
#include "ui/screens/heroes/screens.h"

namespace ui {

class HeroesPortraitsView final : public CanvasView {
public:
    Ref<PortraitBoxView> portraitBoxView;
    Ref<TabBarView> pages;
};

// Every hero of the game as a card, also those that the player has never had.
class HeroesPortraitsViewController final : public TabViewController<HeroesPortraitsView> {
public:
    HeroesPortraitsViewController(HeroesPortraitsView& view, UIContext& context)
        : TabViewController(view, context),
          box_(AddComponent<PortraitBoxViewController>(
              *view.portraitBoxView, MakeSource(), MakePages(),
              std::vector{metagame::BadgeType::PortraitProgression, metagame::BadgeType::HasPortraitOrStoryNotSeen})) {
        Listen(box_.PortraitPressed, &HeroesPortraitsViewController::DisplayHeroDetails);
        // The box counts the pages after its first.
        Listen(view.pages->TabSelected, [this] { return ShowPage(view_->pages->SelectedTabIndex() - 1); });
    }

    std::string Name() const override { return foundation::Localize("tab_heroes_portraits"); }

private:
    ItemSource MakeSource() {
        const auto observe = [this](metagame::MetagameCache& cache, std::function<void()> changed) {
            AddCacheObserverCallback(cache, std::move(changed), ObserverType::Focus);
        };
        return {.Getter = std::make_shared<metagame::PortraitHeroesGetter>(Provider(), observe),
                .Sorter = metagame::HeroSorterByRarityAndFactionAndBaseLevel,
                .Locker = std::make_shared<metagame::PortraitLocker>(Provider().PortraitCache())};
    }

    // In the order of the view's tabs.
    static std::vector<std::shared_ptr<metagame::IItemFilter>> MakePages() {
        std::vector<std::shared_ptr<metagame::IItemFilter>> pages;
        for (const char* faction : {"all", "nature", "fire", "ice", "electro"})
            pages.push_back(std::make_shared<metagame::HeroFilterByFaction>(faction, true));
        return pages;
    }

    void PresentImplementation() override { view_->pages->SelectTab(0); }
    void FocusIn() override { box_.UpdateItems(); }

    // The first card with a dot may be far down.
    Task<> ShowPage(int page) {
        view_->portraitBoxView->ClickPage(page);
        co_await NextFrame(DismissCancellationToken());
        std::vector<PortraitButton*> cards;
        view_->portraitBoxView->Owner().CollectInChildren(cards);
        const auto lit = std::ranges::find_if(
            cards, [](const PortraitButton* card) { return card->Owner().Active() && card->badge->IsLit(); });
        if (lit != cards.end()) view_->portraitBoxView->Owner().Get<engine::ScrollView>()->Reveal((*lit)->Owner());
    }

    Task<> DisplayHeroDetails(metagame::HeroPtr hero) {
        const auto busy = BeBusy();
        if (!busy) co_return;
        const auto details = co_await CreatePortraitDetailsViewController(Factory(), DismissCancellationToken());
        details->Setup(hero);
        details->SetupPagination([page = box_.Heroes()](const metagame::Hero& shown, int offset) {
            return GetHeroInList(page, shown, offset);
        });
        co_await PresentStackFullScreen(details);
    }

    PortraitBoxViewController& box_;
};

ELEMENT(HeroesPortraitsView, CanvasView, portraitBoxView, pages)
SCREEN(HeroesPortraitsViewController, "HeroesPortraitsView")

}  // namespace ui
