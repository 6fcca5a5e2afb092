// Founds a guild: a name, a badge and a price. It answers yes when the guild exists.

#include "foundation/util/text_utils.h"
#include "metagame/economy/items/items.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/constants/club_badge_parts.h"
#include "metagame/social/guild/guild_badge_symbols.h"
#include "metagame/social/guild/metagame_guild_cache.h"
#include "metagame/social/guild/metagame_guild_client.h"
#include "metagame/social/guild/metagame_guild_config.h"
#include "ui/components/amounts/currency_info.h"
#include "ui/framework/screen.h"
#include "ui/screens/guild/common/guild_texts.h"
#include "ui/screens/guild/manage/guild_identity_form.h"
#include "ui/screens/guild/screens.h"

namespace ui {

class CreateGuildPopupView final : public GuildIdentityView {
public:
    Ref<Label> spendText;
    Ref<CurrencyInfo> costInfo;
};
ELEMENT(CreateGuildPopupView, GuildIdentityView, spendText, costInfo)

class GuildCreationPopupViewController final : public ViewControllerOf<CreateGuildPopupView> {
public:
    GuildCreationPopupViewController(CreateGuildPopupView& view, UIContext& context)
        : ViewControllerOf(view, context),
          form_(AddComponent<GuildIdentityForm>(context, view)),
          cost_(std::make_shared<metagame::Currency>(Provider().ConfigCache().GuildConfig().CreationCost)) {
        // Starts from an empty name and a random badge, so there is a badge to found the guild
        // with even if the player never picks one.
        form_.Setup("", {.ShapeId = metagame::ClubBadgeShapes().GetRandomId(),
                         .SymbolId = metagame::GuildBadgeSymbols::GetRandomSymbolId(),
                         .PatternId = metagame::ClubBadgePatterns().GetRandomId()});
        view.spendText->SetText(
            foundation::Localize("spend_x", foundation::Localize(metagame::GetNameLocalizationKey(*cost_))));
        view.costInfo->Setup(*cost_, TipRegister());
        OnClick(view.confirmButton, &GuildCreationPopupViewController::OnCreateClicked);
        // A guild that the player had applied to may say yes before. The search welcomes them there.
        AddCacheObserverCallback(Provider().GuildCache(), [this] {
            // Answers no, because a guild that turns up in the cache this way was not founded
            // here.
            if (Provider().GuildCache().HasGuild()) Answer(false);
        });
    }

private:
    void PresentImplementation() override { LearnIfAlone().Forget(); }

    // Runs without being awaited while the popup is presented. Until the reply has come, warning_
    // is empty and OnCreateClicked asks without it.
    Task<> LearnIfAlone() {
        const auto asking = Provider().GuildClient().GetGuildsForLonePlayer(DismissCancellationToken());
        const auto found = co_await asking;
        // A failed request isn't reported here; it only leaves the warning out.
        if (!found) co_return;
        std::string names;
        for (const metagame::GuildPtr& guild : found.Data) {
            if (!guild->IsTypeOpen()) continue;
            names += (names.empty() ? "" : ", ") + foundation::TextUtils::PlayerText(guild->Name);
            // Built anew for each open guild from the names gathered so far, so the last round
            // lists them all and supplies the hours. With A open, C closed and B open, the names
            // end as "A, B". If no guild is open, the warning stays empty.
            warning_ = "\n\n" + foundation::Localize("guild_create_alone", guild->HourTimeToRejoin(), names);
        }
    }

    Task<> OnCreateClicked() {
        if (!form_.IsValid()) co_return;
        // Founding puts a guild in the cache, and the observer from the constructor would then
        // answer no. Held to the end of the method, this leaves the answer to the last line.
        const auto quiet = DisableCacheObserverForThisMethod();
        const CancellationToken dismissed = DismissCancellationToken();
        const Task<bool> asking = Popups().ShowSpendCurrencyPopup(
            foundation::Localize("spend_currency_to_create_guild", WithSeparators(cost_->Amount()),
                                 metagame::GetTextAssetTag(*cost_)) +
                warning_,
            cost_, dismissed);
        const bool pays = co_await asking;
        // Declining to pay leaves this popup open, with the name and the badge as they were.
        if (!pays) co_return;
        const Task<> founded =
            Call(Provider().GuildClient().CreateGuild(form_.GuildName(), form_.BadgeMask(), dismissed));
        // Awaited before answering, so that yes isn't given while the request is still under way.
        co_await founded;
        Answer();
    }

    // Bound in the initialiser list, so the component exists before the constructor's body fills
    // it through Setup.
    GuildIdentityForm& form_;
    // Shared because the popup that asks for the payment is handed this same pointer.
    std::shared_ptr<metagame::Currency> cost_;
    std::string warning_;  // for who plays alone
};
SCREEN_AS(CreateCreateGuildPopupViewController, GuildCreationPopupViewController, "CreateGuildPopupView")

}  // namespace ui
