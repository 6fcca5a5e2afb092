/*
 * Finds out what stands in the way of gaining or giving up heroes and puts it to the player. The
 * free functions only choose or build texts, while HeroNotices shows them in popups. Its two
 * checks return true at once when nothing is in the way, and otherwise ask. CheckPitchWithout then
 * passes on the player's answer, but CheckHasHeroSlots returns false even when the player agrees.
 */
#include "ui/screens/heroes/common/hero_notices.h"

#include <algorithm>

#include "foundation/localization/localization_extensions.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/resonation/metagame_resonation_cache.h"
#include "ui/framework/popups/info_popup.h"
#include "ui/framework/popups/screens.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/framework/screen.h"
#include "ui/screens/facilities/medical_center/medical_center_view_controller.h"
#include "ui/screens/facilities/screens.h"

namespace ui {

namespace {

// Decides both the wording of the notice and where its button leads, so that the two agree.
bool IsMoreForSale(metagame::MetagameProvider& provider) {
    return provider.ConfigCache().HeroConfig().HeroSlots.IsMoreForSale(provider.CurrenciesCache().ExtraHeroSlots());
}

}  // namespace

const char* WhyNoHeroSlots(metagame::MetagameProvider& provider) {
    return IsMoreForSale(provider) ? "notice_not_enough_hero_slots_purchase" : "notice_not_enough_hero_slots_retire";
}

std::string PitchWarning(const metagame::HeroList& heroes, const metagame::MetagameProvider& provider) {
    // The list is the club as it would be after the change. If none of its heroes has a lent
    // level, nobody is left to lose one.
    if (std::ranges::none_of(heroes, &metagame::Hero::IsResonated)) return {};
    const std::int32_t level = provider.ResonationCache().Level();
    const auto change = provider.ConfigCache().ResonationConfig().GetChange(heroes, level);
    // Only a fall is worth a warning: from 120 to 100 gives a text with both numbers, while 120 to
    // 120 gives an empty string.
    if (!change || change->Level >= level) return {};
    // Heroes on trial follow the five, too, even before there is a pitch.
    const bool isPitchUsed =
        std::ranges::any_of(heroes, [](const auto& hero) { return hero->IsResonated() && !hero->IsTrial(); });
    return foundation::Localize(isPitchUsed ? "pitch_loses_leader" : "trial_hero_loses_level", level, change->Level);
}

Task<> HeroNotices::ShowTrialHeroInfo() {
    const auto popup = co_await CreateInfoPopupViewController(Factory(), DismissCancellationToken());
    popup->AddTabInfo("trial_hero_info_header", "trial_hero_info_message");
    co_await PresentStackPopup(popup);
    co_await popup->WaitDismiss();
}

bool HeroNotices::HasFreeHeroSlot() const {
    // A club at or above its limit has no free slot: 49 heroes in 50 slots pass, 50 don't.
    return std::ssize(Provider().HeroCache().GetAllHeroes()) < Provider().CurrenciesCache().TotalHeroSlots();
}

Task<bool> HeroNotices::CheckHasHeroSlots(bool offersGym) {
    if (HasFreeHeroSlot()) co_return true;

    // Ascending is offered before buying or retiring, but only if the caller allows the gym and at
    // least one hero is ready for it.
    const bool canAscend = offersGym && std::ranges::any_of(Provider().HeroCache().GetAllHeroes(),
                                                            [](const auto& hero) { return hero->IsAutoAscendable(); });
    const Task<bool> answer = Popups().ShowConfirmationPopup(
        "notice", canAscend ? "notice_not_enough_hero_slots_ascend" : WhyNoHeroSlots(Provider()), "btn_cancel",
        canAscend ? "btn_ascend" : "go_label", DismissCancellationToken());
    const bool goes = co_await answer;
    if (!goes) co_return false;

    // Follows the same order of cases as the message above; a change to one needs the same change
    // to the other.
    if (canAscend) {
        const auto gym = co_await CreateGymViewController(Factory());
        co_await Wireframe().PresentMainHub(MainHubTab::Club, gym);
    } else if (IsMoreForSale(Provider())) {
        co_await Wireframe().PresentMainHub(MainHubTab::Heroes);
    } else {
        const auto center = co_await CreateMedicalCenterViewController(Factory());
        center->ShowRetireTab();
        co_await Wireframe().PresentMainHub(MainHubTab::Club, center);
    }
    // The player has only been taken to another screen and no slot is free yet, so the caller must
    // drop what it was about to do.
    co_return false;
}

Task<bool> HeroNotices::CheckPitchWithout(std::vector<std::string> heroIds) {
    // A list of its own, so erasing from it leaves the cache as it is.
    metagame::HeroList staying = Provider().HeroCache().GetAllHeroes();
    std::erase_if(staying, [&](const auto& hero) { return std::ranges::count(heroIds, hero->Id()) > 0; });
    const std::string warning = PitchWarning(staying, Provider());
    if (warning.empty()) co_return true;
    const Task<bool> answer = Popups().ShowConfirmationPopup(warning, DismissCancellationToken());
    co_return co_await answer;
}

}  // namespace ui
