/*
 * Turns what happens in the game into named events with text parameters. Most methods write their
 * values as text, gather them in Parameters and pass them to SendEvent, which adds the player's id
 * and hands the event to the analytics pipeline. SendReport takes the same way for events
 * described by a table of keys. Attribution methods go to AttributionWrapper instead and so skip
 * SendEvent's check and the added id. The only state kept here is whether loaded caches have been
 * reported.
 */
#include "analytics/catalogue/analytics_wrapper.h"

#include <fmt/format.h>

#include <utility>

#include "analytics/catalogue/player_data_provider.h"
#include "analytics/pipeline/analytics.h"
#include "analytics/pipeline/player_profile.h"
#include "analytics/services/attribution_wrapper.h"
#include "analytics/services/gdpr_helper.h"
#include "engine/core/numbers.h"
#include "engine/device/device.h"
#include "foundation/storage/local_persistence_device.h"
#include "foundation/util/composite_format.h"
#include "foundation/util/text_case.h"

namespace analytics {
namespace {

using foundation::LocalPersistenceDevice;

// Whether this run of the app has reported loaded caches before: later reports come from restarts of the game.
bool hasSentInitialCacheLoadedEvent = false;

// There is no default case, so a compiler that checks switches can point out a new provider
// without a name. A value outside the enumeration gives an empty text.
const char* NameOf(ProviderType provider) {
    switch (provider) {
        case ProviderType::GameCenter:
            return "GameCenter";
        case ProviderType::GooglePlay:
            return "GooglePlay";
        case ProviderType::Facebook:
            return "Facebook";
        case ProviderType::SignInWithApple:
            return "SignInWithApple";
        case ProviderType::DeviceId:
            return "DeviceId";
        case ProviderType::Dummy:
            return "Dummy";
        case ProviderType::Test:
            return "Test";
    }
    return "";
}

// Amounts of zero are written too, so the text has the same three parts each time:
// "soft-100,heroExp-20,dust-0".
std::string Cashback(std::int64_t soft, std::int64_t heroExp, std::int64_t dust) {
    return fmt::format("soft-{},heroExp-{},dust-{}", soft, heroExp, dust);
}

// The names stand in the order in which HC_QUEST_VIEW passes its numbers. Changing one order
// without the other would put values under the wrong names.
constexpr Report<Number, Number, Number, Number> QuestView(const char* event) {
    return {event,
            {"PrizeProgressNotCollectedFromMissions", "PrizeProgressCollectedFromMissions",
             "PrizeProgressConvertedToRewards", "PrizeProgressNotConvertedToRewards"}};
}

}  // namespace

// The pattern groups the digits by thousands and still writes a zero as "0".
GroupedNumber::GroupedNumber(std::int64_t value) : written(foundation::FormatText("{0:#,0}", value)) {}

// Pads as well as rounds: 1.5 becomes "1.50".
TwoDecimals::TwoDecimals(float value) : written(fmt::format("{:.2f}", value)) {}

// Builds the parameters from a table of keys and the arguments already written as text. Every
// index that a key uses must lie within the written array, as nothing is checked here.
void SendReport(const char* event, const Key* keys, std::size_t keyCount, std::string* written) {
    Parameters parameters;
    for (std::size_t i = 0; i < keyCount; ++i) {
        // A negative number means the argument at the key's own position. With the numbers -1, 2,
        // -1 the keys take arguments 0, 2 and 2.
        const std::size_t argument = keys[i].argument < 0 ? i : static_cast<std::size_t>(keys[i].argument);
        // The text is moved out of the array, so an argument can serve one key only.
        parameters[keys[i].name] = std::move(written[argument]);
    }
    AnalyticsWrapper::SendEvent(event, std::move(parameters));
}

// The common way out for events. Without analytics it does nothing, so callers that only send
// events need not ask whether they exist.
void AnalyticsWrapper::SendEvent(const std::string& eventId, Parameters parameters, bool oneTime) {
    if (!Analytics::Exists()) return;
    // A known id replaces any "PlayerId" from the caller. An empty one is left out, so the
    // caller's value, if there is one, stays.
    if (const std::string id = LocalPersistenceDevice::CachedPlayerId(); !id.empty()) parameters["PlayerId"] = id;
    Analytics::Current().SendEvent(eventId, parameters, oneTime);
}

// The id goes into the profile first, so that it is already there when the pipeline starts. Unlike
// SendEvent, this does not ask whether analytics exist.
void AnalyticsWrapper::Init() {
    PlayerProfile::SetPlayerId(LocalPersistenceDevice::CachedPlayerId());
    Analytics::Current().Initialize();
}

// Replaces the cached id that Init gave the profile with the one from the player's data. Events
// are not affected: SendEvent reads its id from the device's storage.
void AnalyticsWrapper::InjectDeps(const IPlayerDataProvider& player) {
    PlayerProfile::SetPlayerId(player.PublicId());
}

// Goes straight to the current analytics without SendEvent's check, so they should exist by then.
void AnalyticsWrapper::AddTrackingConsentListener(std::function<void(bool)> listener) {
    Analytics::Current().AddTrackingConsentListener(std::move(listener));
}

void AnalyticsWrapper::LogAttributionEvent(const AttributionEvent& event) {
    AttributionWrapper::LogEvent(event.SingularEventId);
}
// The number is accepted but not reported; the event is the same for every call.
void AnalyticsWrapper::AttributionIAP(std::int32_t) {
    LogAttributionEvent({"PT"});
}
// The price must already be in US dollars: the currency is fixed here and nothing is converted.
void AnalyticsWrapper::AttributionIAPRevenue(double priceUSD) {
    AttributionWrapper::LogCustomRevenueEvent("gross_revenue", "USD", priceUSD);
}
void AnalyticsWrapper::AttributionInviteFriends() {
    LogAttributionEvent({"?"});
}

// Reports the device, the settings and the server once the caches are loaded. The first call in a
// run of the app says that it is no resync, later ones say that it is.
void AnalyticsWrapper::InitialCacheLoaded(const std::string& mainPlayerId, std::int32_t serverNumber) {
    const engine::DeviceInfo& device = engine::Device::Current().Info();
    Parameters parameters{
        {"IsResync", Flag(hasSentInitialCacheLoadedEvent).written},
        {"DeviceModel", device.model},
        {"GPU", device.graphicsDevice},
        {"Language", LocalPersistenceDevice::Language()},
        {"Quality", Number(LocalPersistenceDevice::Quality()).written},
        {"FIU", Analytics::Exists() ? Analytics::Current().FirstInstallId() : ""},
        {"MainPlayerId", mainPlayerId},
        {"ServerId", Number(serverNumber).written},
    };
    // Added last, so an attribution parameter replaces one of the same name from the list above.
    for (const auto& [key, value] : AttributionWrapper::AttributionParams()) parameters[key] = value;
    // Set only after the flag has been written into the parameters; set earlier, even the first
    // report would count as a resync.
    hasSentInitialCacheLoadedEvent = true;
    SendEvent("Initial_CacheLoaded", std::move(parameters));
}

// Asks the given function about each of three providers and builds the parameter from its name,
// such as "FacebookSynced". The other providers are not reported.
void AnalyticsWrapper::SyncedProviders(const std::function<bool(ProviderType)>& isAssociated) {
    Parameters parameters;
    for (const auto provider : {ProviderType::Facebook, ProviderType::GooglePlay, ProviderType::SignInWithApple}) {
        parameters[std::string(NameOf(provider)) + "Synced"] = Flag(isAssociated(provider)).written;
    }
    SendEvent("SyncedProviders", std::move(parameters));
}

// The caller chooses the names as well as the values; only the player's id is added on the way.
void AnalyticsWrapper::HasEvent(Parameters parameters) {
    SendEvent("HasEvent", std::move(parameters));
}

// Takes a fraction and reports whole percents, with halves going to the even neighbour: 0.125 is
// 12.5 and becomes 12, while 0.375 is 37.5 and becomes 38. Nothing is clamped, so 1.2 would be
// sent as 120.
void AnalyticsWrapper::IntroMotionComplete(double completePercent) {
    const float percent = static_cast<float>(completePercent) * 100;
    SendEvent("Intro_MotionComplete",
              {{"completePercent", Number(engine::ToInt32(engine::RoundHalfToEven(percent))).written}});
}

void AnalyticsWrapper::ProviderLoginStart(ProviderType provider) {
    SendEvent("ProviderLoginStart", {{"Provider", NameOf(provider)}});
}
void AnalyticsWrapper::ProviderLoginFailure(ProviderType provider) {
    SendEvent("ProviderLoginFailure", {{"Provider", NameOf(provider)}});
}
void AnalyticsWrapper::AccountRecoveryStart(ProviderType provider) {
    SendEvent("AccountRecoveryStart", {{"Provider", NameOf(provider)}});
}
// The two flags are separate, so an old account that was found but not recovered can be told from
// there being none.
void AnalyticsWrapper::AccountRecoverySuccess(ProviderType provider, bool hasOldAccount, bool didRecoverAccount) {
    SendEvent("AccountRecoverySuccess", {{"Provider", NameOf(provider)},
                                         {"HasOldAccount", Flag(hasOldAccount).written},
                                         {"DidRecoverAccount", Flag(didRecoverAccount).written}});
}
void AnalyticsWrapper::AccountRecoveryFailure(ProviderType provider) {
    SendEvent("AccountRecoveryFailure", {{"Provider", NameOf(provider)}});
}

// The step and the substep are part of the event's name, so each pair is an event of its own. They
// are also sent as parameters.
void AnalyticsWrapper::Onboarding(const std::string& step, std::string topViewController, const std::string& subStep) {
    constexpr std::string_view ending = "ViewController";
    // "MainHubViewController" is reported as "MainHub"; a name without this ending stays as it is.
    if (topViewController.ends_with(ending)) topViewController.resize(topViewController.size() - ending.size());
    SendEvent("Onboarding_" + step + "_" + subStep,
              {{"Step", step}, {"SubStep", subStep}, {"Screen", topViewController}});
}

// Sends the fixed facts of a match together with a parameter for each portrait stat. Either map
// may be null, which adds nothing.
void AnalyticsWrapper::MatchEntering(const Text& matchType, const Text& matchId, std::int32_t homePower,
                                     const HeroList& homeHeroes, const Text& stage, std::int32_t numberOfTries,
                                     std::int32_t gauntletCounter,
                                     const std::map<std::string, std::int32_t>* homePortraitStatMap,
                                     const std::map<std::string, std::int32_t>* visitorPortraitStatMap) {
    Parameters parameters{
        {"MatchType", matchType.written},
        {"Stage", stage.written},
        {"MatchId", matchId.written},
        {"NumberOfTries", Number(numberOfTries).written},
        {"HomePower", Number(homePower).written},
        {"HomeHeroes", homeHeroes.written},
        {"GauntletCounter", Number(gauntletCounter).written},
    };
    // The prefix keeps the two sides apart: without it, a stat that both have would be overwritten
    // by the visitor's value.
    const auto add = [&](const std::string& prefix, const std::map<std::string, std::int32_t>* stats) {
        if (!stats) return;
        for (const auto& [stat, value] : *stats) parameters[prefix + stat] = Number(value).written;
    };
    add("HomePortraitStat.", homePortraitStatMap);
    add("VisitorPortraitStat.", visitorPortraitStatMap);
    SendEvent("MatchEntering", std::move(parameters));
}

// The three amounts travel as one parameter, in the form that Cashback writes; retiring and
// ascending use the same form.
void AnalyticsWrapper::ResetHero(const std::string& heroId, const std::string& heroKey, std::int32_t heroLevel,
                                 std::int64_t cashbackSoft, std::int64_t cashbackHeroExp, std::int64_t cashbackDust) {
    SendEvent("ResetHero", {{"HeroId", heroId},
                            {"HeroKey", heroKey},
                            {"HeroLevel", Number(heroLevel).written},
                            {"Cashback", Cashback(cashbackSoft, cashbackHeroExp, cashbackDust)}});
}

// Ids, keys and levels are written as separate lists, so the caller must give them in the same
// order for the entries to match. The cashback is one sum for the whole call, not one for each
// hero.
void AnalyticsWrapper::RetireHero(const CommaList& heroesIds, const CommaList& heroesKeys,
                                  const CommaList& heroesLevels, std::int64_t cashbackSoft,
                                  std::int64_t cashbackHeroExp, std::int64_t cashbackDust) {
    SendEvent("RetireHero", {{"HeroesIds", heroesIds.written},
                             {"HeroesKeys", heroesKeys.written},
                             {"HeroesLevels", heroesLevels.written},
                             {"Cashback", Cashback(cashbackSoft, cashbackHeroExp, cashbackDust)}});
}

// Sends the parameter names of RetireHero, so both events can be read alike. The lists must match
// entry by entry here too.
void AnalyticsWrapper::AscendHero(const CommaList& heroIds, const CommaList& heroKeys, const CommaList& heroLevels,
                                  std::int64_t cashbackSoft, std::int64_t cashbackHeroExp, std::int64_t cashbackDust) {
    SendEvent("AscendHero", {{"HeroesIds", heroIds.written},
                             {"HeroesKeys", heroKeys.written},
                             {"HeroesLevels", heroLevels.written},
                             {"Cashback", Cashback(cashbackSoft, cashbackHeroExp, cashbackDust)}});
}

// The entries are joined as they are, without quotes: "a" and "b" become "[a, b]", and no heroes
// give "[]".
void AnalyticsWrapper::SummonBackendResult(const std::string& summonType,
                                           const std::vector<std::string>& heroesParameters) {
    SendEvent("Summon_BackendResult",
              {{"SummonType", summonType}, {"Heroes", fmt::format("[{}]", fmt::join(heroesParameters, ", "))}});
}

// Reports the click whether or not the player can pay. A balance equal to the cost counts as
// enough: 300 for a cost of 300 is true, 299 is false.
void AnalyticsWrapper::TransferOfficeSummonClicked(const std::string& summonType, std::int32_t summonAmount,
                                                   const std::string& costType, std::int64_t costAmount,
                                                   std::int64_t playerCurrencyAmount) {
    SendEvent("TransferOfficeSummonClicked", {{"SummonType", summonType},
                                              {"SummonAmount", Number(summonAmount).written},
                                              {"CostType", costType},
                                              {"CostAmount", Number(costAmount).written},
                                              {"PlayerCurrencyAmount", Number(playerCurrencyAmount).written},
                                              {"HasEnoughCurrency", Flag(playerCurrencyAmount >= costAmount).written}});
}

// Reports a change of a balance. The delta and the balance after it come from the caller and are
// not checked against each other.
void AnalyticsWrapper::CurrencyVariation(const std::string& type, const std::string& currency,
                                         const std::string& reason, std::int64_t delta, std::int64_t balanceAfter,
                                         const std::string& stage, std::int32_t league) {
    std::string name = currency;
    if (name.starts_with("currency_")) {
        // Cuts up to the first underscore, then drops all that are left: "currency_hero_exp"
        // becomes "_hero_exp" and then "heroexp". Names without the prefix keep their underscores.
        name.erase(0, name.find('_'));
        std::erase(name, '_');
    }
    SendEvent("CurrencyVariation", {{"type", type},
                                    {"currency", name},
                                    {"reason", reason},
                                    {"delta", Number(delta).written},
                                    {"balanceAfter", Number(balanceAfter).written},
                                    {"stage", stage},
                                    {"league", Number(league).written}});
}

// One method for two events: a blank query means that friends were recommended rather than
// searched for, and then the query is left out altogether.
void AnalyticsWrapper::SearchFriend(const std::string& query, std::int32_t resultCount, std::int32_t totalFriends) {
    const bool hasName = !foundation::IsBlank(query);
    Parameters parameters;
    if (hasName) parameters["query"] = query;
    parameters["resultCount"] = Number(resultCount).written;
    parameters["totalFriends"] = Number(totalFriends).written;
    SendEvent(hasName ? "SearchFriend" : "RecommendFriend", std::move(parameters));
}

// Attribution is told first, and whether or not analytics exist; only the event below depends on
// them.
void AnalyticsWrapper::InviteFriendsShared() {
    AttributionInviteFriends();
    SendEvent("InviteFriendsShared");
}

// Only the member's id is sent; the second argument is not used.
void AnalyticsWrapper::PromoteGuildMember(const std::string& memberId, const std::string&) {
    SendEvent("PromoteGuildMember", {{"MemberId", memberId}});
}

// Each key of the map becomes a parameter's name, so the set of parameters varies with what the
// caller passes.
void AnalyticsWrapper::HasLeaderboardRewardsToCollect(const base::OrderedMap<std::string, bool>& canCollectByKey) {
    Parameters parameters;
    for (const auto& [key, canCollect] : canCollectByKey) parameters[key] = Flag(canCollect).written;
    SendEvent("HasLeaderboardRewardsToCollect", std::move(parameters));
}

// Defines a method whose name is also the event's name, so renaming the method renames the event.
// The fourth number is derived: with 5 collected and 2 converted, 3 are not yet converted.
#define HC_QUEST_VIEW(Name)                                                                                  \
    void AnalyticsWrapper::Name(std::int32_t notCollected, std::int32_t collected, std::int32_t converted) { \
        QuestView(#Name)(notCollected, collected, converted, collected - converted);                         \
    }
HC_QUEST_VIEW(OpenDailyQuestView)
HC_QUEST_VIEW(CloseDailyQuestView)
HC_QUEST_VIEW(OpenWeeklyQuestView)
HC_QUEST_VIEW(CloseWeeklyQuestView)
HC_QUEST_VIEW(OpenBootcampQuestView)
HC_QUEST_VIEW(CloseBootcampQuestView)
#undef HC_QUEST_VIEW

void AnalyticsWrapper::KingsRoadChestCollected(std::uint32_t totalRoyalEmblems,
                                               const std::vector<std::int32_t>& chestIndexes) {
    // The amount is the length of the list, so an index given twice counts twice.
    SendEvent("KingsRoadChestCollected", {{"TotalRoyalEmblems", Number(totalRoyalEmblems).written},
                                          {"ChestIndexes", "[" + CommaList(chestIndexes).written + "]"},
                                          {"ChestAmount", Number(chestIndexes.size()).written}});
}

}  // namespace analytics
