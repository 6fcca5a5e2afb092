/*
 * Gives the game a single static front for reporting named events. Most members are compile-time
 * Report objects: the template arguments fix which value types a call takes and in what order,
 * while the braces hold the event's outside name and its keys. The remaining events, which take
 * such things as a callback, a map or a provider, are declared as functions but are called with
 * the same syntax. Init comes first and InjectDeps follows once there is a player. The struct
 * declares no changeable data of its own, and some reports borrow the key list of an earlier one,
 * so the order of declarations matters.
 */
#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "analytics/catalogue/report.h"
#include "analytics/pipeline/parameters.h"

namespace analytics {

// Used only by reference in this header, so a declaration is enough here. A caller that builds one
// for LogAttributionEvent must include its full definition.
struct AttributionEvent;
class IPlayerDataProvider;

// The numbers are written out, so reordering the names does not change them, and 5 to 98 are free
// between the real providers and the last two. There is no value for "none": a ProviderType{}
// equals GameCenter, so a missing provider has to be expressed in some other way.
enum class ProviderType {
    GameCenter = 0,
    GooglePlay = 1,
    Facebook = 2,
    SignInWithApple = 3,
    DeviceId = 4,
    Dummy = 99,
    Test = 100,
};

// Every event that the game reports. Callers name the event and pass its values; how the event is called outside, its
// parameters and their order are settled here. Each event also carries the player's id.
//
//     AnalyticsWrapper::PlayerChangeName(oldName, newName);
struct AnalyticsWrapper {
    // Starts the reports; called once by the app's start.
    static void Init();
    // The player is known from here on.
    static void InjectDeps(const IPlayerDataProvider& player);
    // There is no matching call here to take a listener off again, so whatever the function
    // captures by reference or pointer must stay alive for as long as consent can still change.
    static void AddTrackingConsentListener(std::function<void(bool)> listener);
    // The open route for events that have no member of their own. Nothing ties the id to a set of
    // keys, so a misspelt id or key still compiles, unlike a Report call with the wrong number of
    // values. As oneTime is the third argument, the parameters must be given before it even when
    // there are none: SendEvent(id, {}, true).
    static void SendEvent(const std::string& eventId, Parameters parameters = {}, bool oneTime = false);

    // Where players come from and what they are worth: for the attribution service alone.
    static void LogAttributionEvent(const AttributionEvent& event);
    // Takes a whole number: a price of 4.99 passed here converts silently to 4. Use
    // AttributionIAPRevenue where the fraction matters.
    static void AttributionIAP(std::int32_t value);
    // There is no argument for the currency, so a price in another currency must be converted to
    // dollars before the call. The double keeps the cents.
    static void AttributionIAPRevenue(double priceUSD);
    static void AttributionInviteFriends();
    // Milestones that no service asks for at present.
    static void AttributionEndChapter1() {}
    static void AttributionWinMatch3() {}
    static void AttributionStartMatch7() {}

    // clang-format off

    // Start-up and connection
    static constexpr Report<> InitialLoadingStarted{"Initial_LoadingStarted"};
    // An empty Report<> has no value slots, so it needs no key list and is called with no
    // arguments: AnalyticsInitialized().
    static constexpr Report<> AnalyticsInitialized{"Initial_AnalyticsInitialized"};
    static constexpr Report<> FacebookInitialized{"Initial_FacebookInitialized"};
    static constexpr Report<> LocalizationInitialized{"Initial_LocalizationInitialized"};
    // The member name and the outside name are independent: this one is reported as
    // Initial_LoadingDone. Renaming the member touches only the callers, while changing the string
    // starts a new event for whoever reads the reports.
    static constexpr Report<> InitialLoadingComplete{"Initial_LoadingDone"};
    static constexpr Report<Text> MetagameResyncStatus{"MetagameResyncStatus", {"Status"}};
    static constexpr Report<Number> MetagameReportLongQueue{"MetagameReportLongQueue", {"QueueSize"}};
    static void InitialCacheLoaded(const std::string& mainPlayerId, std::int32_t serverNumber);
    // Whether each of the providers for account linking is in use: "FacebookSynced" and so on.
    static void SyncedProviders(const std::function<bool(ProviderType)>& isAssociated);
    // Takes ready-made Parameters, so the key names are the caller's choice and the compiler can't
    // check them.
    static void HasEvent(Parameters parameters);
    // The part of the intro that was played, 0 to 1.
    static void IntroMotionComplete(double completePercent);

    // Account linking
    static void ProviderLoginStart(ProviderType provider);
    // Login has a start and a failure here but no success event, whereas recovery below has all
    // three.
    static void ProviderLoginFailure(ProviderType provider);
    static void AccountRecoveryStart(ProviderType provider);
    // The two flags are separate, so a recovery that found an old account but did not take it
    // over, (provider, true, false), can be told from one that did, (provider, true, true). Both
    // are bool, so swapping them compiles.
    static void AccountRecoverySuccess(ProviderType provider, bool hasOldAccount, bool didRecoverAccount);
    static void AccountRecoveryFailure(ProviderType provider);

    // Player
    static constexpr Report<Number, Number, Number, Number, Text, Number> PlayerStatus{"PlayerStatus", {"soft", "hard", "hero-exp", "dust", "stage", "league"}};
    // The arguments go level pair first, then experience pair, not all the old values and then all
    // the new ones. PlayerLevelUp(4, 5, 120, 10) reports PreviousLevel 4, CurrentLevel 5,
    // PreviousExp 120 and CurrentExp 10. All four are Number, so a wrong order is not caught by
    // the compiler.
    static constexpr Report<Number, Number, Number, Number> PlayerLevelUp{"Player_LevelUp", {"PreviousLevel", "CurrentLevel", "PreviousExp", "CurrentExp"}};
    static constexpr Report<Text, Text> PlayerChangeName{"Player_ChangeName", {"OldName", "NewName"}};
    // Eleven values in four groups: the two masks, the three old ids, the three new ids, then the
    // three flags. Shape, pattern and symbol keep that order in each group of three, so the flag
    // at index 9 belongs to the pattern ids at 3 and 6.
    static constexpr Report<Number, Number, Number, Number, Number, Number, Number, Number, Flag, Flag, Flag> PlayerChangeClubBadge{"Player_ChangeClubBadge", {"OldClubBadgeMask", "NewClubBadgeMask", "OldShapeId", "OldPatternId", "OldSymbolId", "NewShapeId", "NewPatternId", "NewSymbolId", "IsRandomShape", "IsRandomPattern", "IsRandomSymbol"}};

    // Screens
    static constexpr Report<Text> OpenView{"OpenView", {"ViewName"}};
    static constexpr Report<Text> CloseView{"CloseView", {"ViewName"}};
    static constexpr Report<> RatingPopUp{"RatingPopUp"};
    static constexpr Report<Text> RatingPopUpButton{"RatingPopUpButton", {"ButtonClicked"}};
    // A moment of the tutorial, on the screen of this class name.
    static void Onboarding(const std::string& step, std::string topViewController, const std::string& subStep);

    // Battles
    static void MatchEntering(const Text& matchType, const Text& matchId, std::int32_t homePower, const HeroList& homeHeroes, const Text& stage, std::int32_t numberOfTries, std::int32_t gauntletCounter, const std::map<std::string, std::int32_t>* homePortraitStatMap, const std::map<std::string, std::int32_t>* visitorPortraitStatMap);
    // MatchId is what joins the records of one battle across the events below, so the same id must
    // be passed from loading to the end.
    static constexpr Report<Text, Text, Text, Number> MatchLoading{"MatchLoading", {"MatchType", "MatchId", "Seed", "GauntletCounter"}};
    // The barrier values are GroupedNumber while GauntletCounter is a plain Number. The value type
    // is part of what the report defines, so keep each one when adding or moving a slot.
    static constexpr Report<Text, Text, Text, Number, GroupedNumber, GroupedNumber> MatchStart{"MatchStart", {"MatchType", "MatchId", "KickOffTeam", "GauntletCounter", "HomeBarrierHP", "VisitorBarrierHP"}};
    static constexpr Report<Text, Text, TwoDecimals> MatchTimeScale{"MatchTimeScale", {"MatchType", "MatchId", "TimeScale"}};
    static constexpr Report<Text, Text, Flag> MatchAutoCast{"MatchAutoCast", {"MatchType", "MatchId", "IsOn"}};
    static constexpr Report<Text, Text, Flag> MatchSkip{"MatchSkip", {"MatchType", "MatchId", "SkipEnabled"}};
    static constexpr Report<Text, Text, Text, Number> MatchGiveUp{"MatchGiveUp", {"MatchType", "MatchId", "Action", "GauntletCounter"}};
    // Three offered buffs laid out flat, with four texts for each: effect, rarity, target and
    // target key. The group of buff n starts at index 3 + 4n, so Effect1 is argument 7 and Effect2
    // is argument 11. All fifteen slots are part of the call, so an offer with fewer buffs still
    // has to fill the unused texts.
    static constexpr Report<Text, Text, Number, Text, Text, Text, Text, Text, Text, Text, Text, Text, Text, Text, Text> MatchBuffsSelection{"MatchBuffsSelection", {"MatchType", "MatchId", "WaveIndex", "Effect0", "Rarity0", "Target0", "TargetKey0", "Effect1", "Rarity1", "Target1", "TargetKey1", "Effect2", "Rarity2", "Target2", "TargetKey2"}};
    // Carries a single group of the four buff texts, so the keys have no number. AutoSelect tells
    // a choice made automatically from one made by the player.
    static constexpr Report<Text, Text, Number, Text, Text, Text, Text, Flag> MatchBuffsConfirm{"MatchBuffsConfirm", {"MatchType", "MatchId", "WaveIndex", "Effect", "Rarity", "Target", "TargetKey", "AutoSelect"}};
    static constexpr Report<Text, Text, Flag, Text> MatchBuffsAutoSelect{"MatchBuffsAutoSelect", {"MatchType", "MatchId", "IsAutoSelectOn", "Reason"}};
    // A Key with a number takes its value from the argument at that index, counted from 0; a plain
    // name takes the argument at its own place. Callers pass type, id, stage, but the stage is
    // reported before the id: with MatchEnd("a", "b", "c", ...) Stage is "c" and MatchId is "b".
    // Adding an argument in the middle shifts the later ones, so both the plain names and the
    // numbers must then be checked.
    static constexpr Report<Text, Text, Text, Flag, Number, Number, TwoDecimals, Number, Number, Number, Number, Number, HeroList, CommaList, Number> MatchEnd{"MatchEnd", {"MatchType", Key("Stage", 2), Key("MatchId", 1), "Won", "WaveIndex", "FinalBaseHp", "Duration", "Timer", "AverageFPS", "NumberOfTries", "TopMaxEnemyCount", "HomePower", "HomeHeroes", "HomeHeroDamages", "GauntletCounter"}};
    static constexpr Report<Text, Text, Text, Number, Number, Number, Number> BackgroundTap{"BackgroundTap", {"MatchType", "MatchId", "Stage", "NumberOfTries", "HeroCardClicked", "BackgroundTap", "BackgroundDrag"}};
    static constexpr Report<Text, TwoDecimals> MatchResponseReceived{"MatchResponseReceived", {"MatchId", "Duration"}};
    // The last four keys are reported in a different order from the call. Arguments 4 to 7 are the
    // gauntlet counter, ladder position, ladder key and action, but the action is reported first
    // of them and the position last. The value types follow the call, not the key list: two
    // Numbers, then two Texts.
    static constexpr Report<Text, Text, Text, Text, Number, Number, Text, Text> MatchResult{"MatchResult", {"MatchType", "MatchId", "Stage", "Result", Key("Action", 7), Key("GauntletCounter", 4), Key("LadderKey", 6), Key("LadderPosition", 5)}};
    // Has no MatchId, so it can't be joined to the other battle events by id. The game mode and
    // stage number are what identify the battle here.
    static constexpr Report<Text, Flag, Number, Number, Number, Number, Number> ShooterStageMatchEnd{"ShooterStageMatchEnd", {"GameMode", "HasWon", "StageNumber", "HeroesCount", "LastPossibleStageNumber", "PreviousStars", "CurrentStars"}};
    static constexpr Report<Text, Number, DeckHeroList> SetDeck{"SetDeck", {"DeckKey", "DeckId", "Heroes"}};

    // Gauntlet
    static constexpr Report<Number, Number, Number, Number, Text, Number, Number, Number> OpenGauntletView{"OpenGauntletView", {"GauntletCounter", Key("GauntletRetryCounter", 7), Key("CurrentPhase", 1), Key("CurrentStage", 2), Key("CurrentWave", 3), Key("CurrentState", 4), Key("UnixFinishAt", 5), Key("UnixTimeNow", 6)}};
    // Both times are sent, so the time left can be worked out from the report alone: with
    // UnixFinishAt 5000 and UnixTimeNow 4400 it is 600. Take both in the same unit.
    static constexpr Report<Number, Number, Number, Number> GauntletStart{"GauntletStart", {"GauntletCounter", "CampaignStageId", "UnixFinishAt", "UnixTimeNow"}};
    // Accepts the same value types as OpenGauntletView, but the arguments mean different things:
    // index 1 is the campaign stage here and the current phase there, which moves phase and round
    // to 2 and 3. A call copied from one to the other compiles and reports wrong values. The retry
    // counter is passed last and reported second.
    static constexpr Report<Number, Number, Number, Number, Text, Number, Number, Number> GauntletFinish{"GauntletFinish", {"GauntletCounter", Key("GauntletRetryCounter", 7), Key("CampaignStageId", 1), Key("CurrentPhase", 2), Key("CurrentRound", 3), Key("CurrentState", 4), Key("UnixFinishAt", 5), Key("UnixTimeNow", 6)}};
    // Borrows the keys of GauntletFinish at compile time, so that member must stay declared above
    // this one. Any change to its key list, the index numbers included, applies here too, and the
    // value types of the two must be kept in step.
    static constexpr Report<Number, Number, Number, Number, Text, Number, Number, Number> GauntletLost{"GauntletLost", GauntletFinish.keys};
    // Shorter than the other gauntlet events: it has no retry counter and no times, and its keys
    // are in the order of the call.
    static constexpr Report<Number, Number, Number, Number, Text> GauntletPrizeClicked{"GauntletPrizeClicked", {"GauntletCounter", "CurrentPhase", "CurrentStage", "CurrentWave", "CurrentState"}};

    // Gear
    static constexpr Report<Text, Number, Number, Number, Text, Text> EquipGear{"EquipGear", {"HeroKey", "HeroLevel", "PreviousHeroPower", "CurrentHeroPower", "CurrentGear", "PreviousGear"}};
    static constexpr Report<Text, Number, Number, Number, Text> RemoveGear{"RemoveGear", {"HeroKey", "HeroLevel", "PreviousHeroPower", "CurrentHeroPower", "CurrentGear"}};
    // The previous gears come before the current ones, which is the reverse of EquipGear, where
    // the current gear comes first. Both lists have the same type, so the compiler does not notice
    // a mix-up.
    static constexpr Report<Text, Number, Number, Number, SemicolonList, SemicolonList> EquipAllGears{"EquipAllGears", {"HeroKey", "HeroLevel", "PreviousHeroPower", "CurrentHeroPower", "PreviousEquippedGears", "CurrentEquippedGears"}};
    static constexpr Report<Text, Number, Number, Number, SemicolonList> RemoveAllGears{"RemoveAllGears", {"HeroKey", "HeroLevel", "PreviousHeroPower", "CurrentHeroPower", "PreviousEquippedGears"}};

    // Heroes
    static constexpr Report<Text, Text, Number, Number, Number> LevelUp{"LevelUp", {"HeroId", "HeroKey", "HeroTier", "CurrentLevel", "TargetLevel"}};
    // The cashback amounts are 64-bit and come in the order soft, hero experience, dust, as they
    // do in the two methods below. All three have one type, so only their order tells them apart.
    static void ResetHero(const std::string& heroId, const std::string& heroKey, std::int32_t heroLevel, std::int64_t cashbackSoft, std::int64_t cashbackHeroExp, std::int64_t cashbackDust);
    // Ids, keys and levels arrive as three separate lists, and nothing in their types makes them
    // match. Build them in one pass so that entry n in each means the same hero. The cashback is
    // one total per currency for the whole group, not one per hero.
    static void RetireHero(const CommaList& heroesIds, const CommaList& heroesKeys, const CommaList& heroesLevels, std::int64_t cashbackSoft, std::int64_t cashbackHeroExp, std::int64_t cashbackDust);
    static void AscendHero(const CommaList& heroIds, const CommaList& heroKeys, const CommaList& heroLevels, std::int64_t cashbackSoft, std::int64_t cashbackHeroExp, std::int64_t cashbackDust);
    static constexpr Report<Flag> SetAutoRetire{"SetAutoRetire", {"AutoRetire"}};

    // Summons
    static constexpr Report<Text, Number> SummonBackendCall{"Summon_BackendCall", {"SummonType", "SummonAmount"}};
    static void SummonBackendResult(const std::string& summonType, const std::vector<std::string>& heroesParameters);
    static constexpr Report<Text, Text> SetPlayerSummonSelectedHeroType{"SetPlayerSummonSelectedHeroType", {"SummonType", "HeroType"}};
    // The price comes before the player's balance, and both are 64-bit, so a swap compiles. The
    // summon amount is the number of summons, not a price.
    static void TransferOfficeSummonClicked(const std::string& summonType, std::int32_t summonAmount, const std::string& costType, std::int64_t costAmount, std::int64_t playerCurrencyAmount);
    static constexpr Report<> TransferOfficeShowInsufficientCurrenciesPopup{"TransferOfficeShowInsufficientCurrenciesPopup"};
    // One event covers both ways out of the popup: the flag is true when the player went on to buy
    // currency and false otherwise.
    static constexpr Report<Flag> TransferOfficeCloseInsufficientCurrenciesPopup{"TransferOfficeCloseInsufficientCurrenciesPopup", {"HasChosenBuyCurrency"}};

    // Portraits, resonance, gym
    static constexpr Report<Text> PortraitHeroSeen{"PortraitHeroSeen", {"HeroKey"}};
    // Two pairs, the earlier state first, and in each pair the highest tier comes before the
    // collected one. With ("h", 3, 1, 4, 4) the player had collected tier 1 of 3 before and has 4
    // of 4 now.
    static constexpr Report<Text, Number, Number, Number, Number> CollectPortraitProgression{"CollectPortraitProgression", {"HeroInfoID", "PreviousMaxTier", "PreviousCollectedTier", "MaxTier", "CollectedTier"}};
    static constexpr Report<Text> CollectStorySeenReward{"CollectStorySeenReward", {"HeroKey"}};
    // Called as capacity, used, unlocked, but reported with the unlocked slots first.
    // UnlockResonationSlot(10, 4, 6, "x") gives UnlockedSlots 6, Capacity 10 and UsedSlots 4.
    static constexpr Report<Number, Number, Number, Text> UnlockResonationSlot{"UnlockResonationSlot", {Key("UnlockedSlots", 2), Key("Capacity", 0), Key("UsedSlots", 1), "CostCurrencyType"}};
    static constexpr Report<Text, Number, Number, Number, HeroList> SetHeroToResonated{"SetHeroToResonated", {"HeroKey", "HeroLevel", "Capacity", "UsedSlots", "ResonatingHeroes"}};
    static constexpr Report<Text, Number, Number, Number, HeroList> SetHeroToNotResonated{"SetHeroToNotResonated", SetHeroToResonated.keys};
    static constexpr Report<Flag> OpenGymView{"OpenGymView", {"HasAscendable"}};
    static constexpr Report<Flag> CloseGymView{"CloseGymView", {"HasAscendable"}};

    // Rewards and currencies
    static constexpr Report<Text, Number, Text, RewardList> CollectRewards{"CollectRewards", {"Origin", Key("Rewards", 3), Key("VipLevel", 1), Key("Stage", 2)}};
    // The call ends with the earned list and then the spent list, while the report puts both right
    // after Origin. They share the type CurrencyList, so it is their order at indexes 3 and 4 that
    // keeps gains apart from costs.
    static constexpr Report<Text, Number, Text, CurrencyList, CurrencyList> SyncCurrencies{"SyncCurrencies", {"Origin", Key("EarnCurrencies", 3), Key("SpendCurrencies", 4), Key("VipLevel", 1), Key("Stage", 2)}};
    // Of a type such as "currency_dust" only "dust" is reported.
    static void CurrencyVariation(const std::string& type, const std::string& currency, const std::string& reason, std::int64_t delta, std::int64_t balanceAfter, const std::string& stage, std::int32_t league);
    static constexpr Report<Number, Number, Number, Text> CollectOXIRewards{"CollectOXIRewards", {"RedeemCounter", "OxiTimerOnRedeem", "TimerSinceLastRedeemed", "CurrentCampaignStage"}};
    static constexpr Report<Number, Text> CollectFastRewards{"CollectFastRewards", {"DayCollectCount", "CurrentCampaignStage"}};
    static constexpr Report<> ValidRefreshTimer{"ValidRefreshTimer"};
    static constexpr Report<Text> ErrorRefreshTimer{"ErrorRefreshTimer", {"Error"}};
    // The last three lists belong together: the first names the currencies, the other two hold
    // their amounts before and after. Entry n must mean the same currency in all of them, so a
    // currency whose amount did not change still needs its entry if it is named.
    static constexpr Report<Text, Number, Number, SemicolonList, SemicolonList, SemicolonList> ConsumeTimeConsumableItem{"ConsumeTimeConsumableItem", {"ConsumeItemType", "ConsumeItemAmount", "PreviousItemAmount", "CurrencyTypes", "PreviousCurrenciesAmount", "CurrentCurrenciesAmount"}};
    // Takes the same six values as the event above in the same order, with the timestamp added at
    // the end.
    static constexpr Report<Text, Number, Number, SemicolonList, SemicolonList, SemicolonList, Number> ConsumeMultipleTimeConsumableItems{"ConsumeMultipleTimeConsumableItems", {"ConsumeItemType", "ConsumeItemAmount", "PreviousItemAmount", "CurrencyTypes", "PreviousCurrenciesAmount", "CurrentCurrenciesAmount", "Timestamp"}};

    // Store and offers
    static constexpr Report<Text, Text, Text, Text, Flag, RewardList> StoreIapProductClicked{"StoreIapProductClicked", {"ViewName", "SectionId", "ProductId", "SKU", "IsIAP", "Rewards"}};
    // The events from the click to the successful purchase share one key list, so the steps of a
    // purchase can be compared field by field. A new key has to be added to
    // StoreIapProductClicked, with a matching value type in all four.
    static constexpr Report<Text, Text, Text, Text, Flag, RewardList> StoreIapConfirmationPopupConfirmed{"StoreIapConfirmationPopupConfirmed", StoreIapProductClicked.keys};
    static constexpr Report<Text, Text, Text, Text, Flag, RewardList> StoreIapConfirmationPopupCanceled{"StoreIapConfirmationPopupCanceled", StoreIapProductClicked.keys};
    static constexpr Report<Text, Text, Text, Text, Flag, RewardList> StoreIapPurchaseSucceeded{"StoreIapPurchaseSucceeded", StoreIapProductClicked.keys};
    // Needs its own key list because the sixth value is an error text in place of the rewards. The
    // first five match the other store events, so a failure can still be tied to its click.
    static constexpr Report<Text, Text, Text, Text, Flag, Text> StoreIapPurchaseFailed{"StoreIapPurchaseFailed", {"ViewName", "SectionId", "ProductId", "SKU", "IsIAP", "Error"}};
    // Kind and Index stand where the store events have the view and the section. Index is a
    // Number, so the two kinds of call are not interchangeable.
    static constexpr Report<Text, Number, Text, Text, Flag, RewardList> PackOfferCollected{"PackOfferCollected", {"Kind", "Index", "ProductId", "SKU", "IsIAP", "Rewards"}};
    static constexpr Report<> ClaimPendingOrdersBackendCall{"ClaimPendingOrders_BackendCall"};
    // Rewards here and in ClaimPurchaseGift are a BracketedRewardList, not the RewardList of the
    // store events, so keep the type when copying a line.
    static constexpr Report<BracketedRewardList> ClaimPendingOrdersBackendResult{"ClaimPendingOrders_BackendResult", {"Rewards"}};
    static constexpr Report<> ClickOnAdvancementRewardsPopupGoToStore{"ClickOnAdvancementRewardsPopupGoToStore"};
    static constexpr Report<Text, Flag> OpenPurchaseGiftPopup{"OpenPurchaseGiftPopup", {"key", "CanClaim"}};
    static constexpr Report<Text, Flag> ClosePurchaseGiftPopup{"ClosePurchaseGiftPopup", {"Key", "CanClaim"}};
    static constexpr Report<Text, BracketedRewardList> ClaimPurchaseGift{"ClaimPurchaseGift", {"Key", "Rewards"}};
    static constexpr Report<> ClickOnPurchaseGiftPopupGoToStoreButton{"ClickOnPurchaseGiftPopupGoToStoreButton"};
    static constexpr Report<> OpenDiamondShopView{"OpenDiamondShopView"};
    static constexpr Report<> CloseDiamondShopView{"CloseDiamondShopView"};
    static constexpr Report<Text, Text, Number> DiamondShopProductClicked{"DiamondShopProductClicked", {"ProductId", "SKU", "Diamonds"}};
    static constexpr Report<Text, Text, Number> DiamondShopConfirmationPopupConfirmed{"DiamondShopConfirmationPopupConfirmed", DiamondShopProductClicked.keys};
    static constexpr Report<Text, Text, Number> DiamondShopConfirmationPopupCanceled{"DiamondShopConfirmationPopupCanceled", DiamondShopProductClicked.keys};
    // Adds the balance before and after the purchase, so it can't share the keys of the click. For
    // 100 diamonds bought with 40 in hand, the last three values are 100, 40 and 140.
    static constexpr Report<Text, Text, Number, Number, Number> DiamondShopPurchaseSucceeded{"DiamondShopPurchaseSucceeded", {"ProductId", "SKU", "Diamonds", "PreviousPlayerDiamonds", "CurrentPlayerDiamonds"}};
    static constexpr Report<Text, Text, Number, Text> DiamondShopPurchaseFailed{"DiamondShopPurchaseFailed", {"ProductId", "SKU", "Diamonds", "Error"}};
    static constexpr Report<Text, RewardList> RedemptionCodeClaimed{"RedemptionCodeClaimed", {"Code", "Rewards"}};
    // The refusals each have an event name of their own and carry just the code, so the reason is
    // read from the name and not from a value.
    static constexpr Report<Text> RedemptionCodeNotExists{"RedemptionCodeNotExists", {"Code"}};
    static constexpr Report<Text> RedemptionCodeHasExpired{"RedemptionCodeHasExpired", {"Code"}};
    static constexpr Report<Text> RedemptionCodeAlreadyClaimed{"RedemptionCodeAlreadyClaimed", {"Code"}};

    // Friends
    static constexpr Report<> OpenFriendsView{"OpenFriendsView"};
    static constexpr Report<> OpenFriendsManagementView{"OpenFriendsManagementView"};
    static constexpr Report<Number> FetchFriendsSuccess{"FetchFriendsSuccess", {"totalFriends"}};
    static constexpr Report<> FetchFriendsFail{"FetchFriendsFail"};
    static constexpr Report<Text, Number> SendGift{"SendGift", {"friendId", "totalFriends"}};
    static constexpr Report<Text, Number> ReceiveGift{"ReceiveGift", {"friendId", "totalFriends"}};
    // Reports counts, not friend ids: first the gifts to send, then those to receive, then the
    // size of the friend list.
    static constexpr Report<Number, Number, Number> SendAndReceiveGiftAll{"SendAndReceiveGiftAll", {"amountToSend", "amountToReceive", "totalFriends"}};
    static constexpr Report<Text, Number> FriendRequest{"FriendRequest", {"friendId", "totalFriends"}};
    static constexpr Report<Text, Number> FriendApprove{"FriendApprove", {"friendId", "totalFriends"}};
    // The count comes first in the call but second in the report: FriendApproveAll(3, 20) gives
    // totalFriends 20 and approveCount 3. Both are Numbers, so the index numbers alone keep them
    // right.
    static constexpr Report<Number, Number> FriendApproveAll{"FriendApproveAll", {Key("totalFriends", 1), Key("approveCount", 0)}};
    static constexpr Report<Text, Number> FriendDeny{"FriendDeny", {"friendId", "totalFriends"}};
    // Called like FriendApproveAll, count first, but here the report keeps that order, so the keys
    // need no index.
    static constexpr Report<Number, Number> FriendDenyAll{"FriendDenyAll", {"denyCount", "totalFriends"}};
    static constexpr Report<Text, Number> FriendRemove{"FriendRemove", {"friendId", "totalFriends"}};
    static constexpr Report<Text, Number> FriendBlock{"FriendBlock", {"friendId", "totalFriends"}};
    static constexpr Report<Text, Number> FriendUnblock{"FriendUnBlock", {"friendId", "totalFriends"}};
    // A search without a name is one for recommendations.
    static void SearchFriend(const std::string& query, std::int32_t resultCount, std::int32_t totalFriends);
    static constexpr Report<Text> RunFriendlyMatch{"RunFriendlyMatch", {"friendId"}};

    // Sharing
    static constexpr Report<> InviteFriendsClicked{"InviteFriendsClicked"};
    static void InviteFriendsShared();
    static constexpr Report<> InviteFriendsNotShared{"InviteFriendsNotShared"};
    static constexpr Report<> ShareHeroClicked{"ShareHeroClicked"};
    static constexpr Report<> ShareHeroShared{"ShareHeroShared"};
    static constexpr Report<> ShareHeroNotShared{"ShareHeroNotShared"};
    static constexpr Report<> ShareReplayClicked{"ShareReplayClicked"};
    static constexpr Report<> ShareReplayShared{"ShareReplayShared"};
    static constexpr Report<> ShareReplayNotShared{"ShareReplayNotShared"};

    // Guilds
    static constexpr Report<> OpenGuildView{"OpenGuildView"};
    static constexpr Report<SemicolonList> OpenSearchGuildView{"OpenSearchGuildView", {"RecommendedGuildIds"}};
    static constexpr Report<Text, Number> CreateGuild{"CreateGuild", {"Name", "BadgeMask"}};
    static constexpr Report<Text, Text, Number, Text, Number> EditGuild{"EditGuild", {"Name", "Language", "BadgeMask", "GuildType", "MinPlayerLevel"}};
    static constexpr Report<Text> EditGuildAnnouncement{"EditGuildAnnouncement", {"Announcement"}};
    static constexpr Report<Text> SearchGuild{"SearchGuild", {"GuildName"}};
    static constexpr Report<Text> GuildApplicationSent{"GuildApplicationSend", {"GuildId"}};
    // Five Numbers follow the id, with the present size before the limit: a guild with 28 of 30
    // places taken passes 28, then 30.
    static constexpr Report<Text, Number, Number, Number, Number, Number> JoinGuild{"JoinGuild", {"GuildId", "MembersCount", "MaxMembers", "GuildExp", "GuildActivityPoints", "GuildLevel"}};
    static constexpr Report<> LeaveGuild{"LeaveGuild"};
    static constexpr Report<> DisbandGuild{"DisbandGuild"};
    static constexpr Report<Text> KickMember{"KickMember", {"MemberId"}};
    static constexpr Report<> KickedFromGuild{"KickedFromGuild"};
    static void PromoteGuildMember(const std::string& memberId, const std::string& role);
    // Accepting and refusing share this event, and the flag applies to the whole list. A mixed
    // decision therefore needs two calls, one for each answer.
    static constexpr Report<Flag, SemicolonList> ManageApplications{"ManageApplications", {"Accept", "PlayerIds"}};
    static constexpr Report<Text, Text> SendGuildCommunityMail{"SendGuildCommunityMail", {"Title", "Message"}};
    static constexpr Report<Text, Number, Number, Number> UnlockGuildBoss{"UnlockGuildBoss", {"BossKey", "GuildExp", "OldActivityPoints", "NewActivityPoints"}};
    static constexpr Report<Text, Number> PlayGuildQuickBattle{"PlayGuildQuickBattle", {"BossKey", "RemainingTrials"}};

    // Competition
    static constexpr Report<> OpenPvPArenaView{"OpenPvPArenaView"};
    static constexpr Report<Text, Flag> OpenLeaderboardView{"OpenLeaderboardView", {"LeaderboardKey", "HasRewardToCollect"}};
    // Four events, for the leaderboard and for its goal popup, use the keys of
    // OpenLeaderboardView, so renaming a key there renames it in all of them.
    static constexpr Report<Text, Flag> CloseLeaderboardView{"CloseLeaderboardView", OpenLeaderboardView.keys};
    static constexpr Report<Text, Flag> OpenLeaderboardGoalPopupView{"OpenLeaderboardGoalPopupView", OpenLeaderboardView.keys};
    static constexpr Report<Text, Flag> CloseLeaderboardGoalPopupView{"CloseLeaderboardGoalPopupView", OpenLeaderboardView.keys};
    // The reward index sits between the key and the flag, so the shared two-key list does not fit
    // and this event has its own.
    static constexpr Report<Text, Number, Flag> CollectLeaderboardReward{"CollectLeaderboardReward", {"LeaderboardKey", "RewardIndex", "HasRewardToCollect"}};
    static void HasLeaderboardRewardsToCollect(const base::OrderedMap<std::string, bool>& canCollectByKey);

    // Mailbox
    static constexpr Report<Text, Text> ReadMailbox{"ReadMailbox", {"MessageId", "AnalyticsKey"}};
    static constexpr Report<Text, Text, RewardList> CollectMailbox{"CollectMailbox", {"MessageId", "AnalyticsKey", "Rewards"}};

    // Quests
    static constexpr Report<Text, Flag, Number, Number> CollectDailyQuest{"CollectDailyQuest", {"MissionId", "CollectAllMissions", "PrizeProgressBefore", "EarnedPrizeProgress"}};
    // Daily, weekly and bootcamp quests share one key list. The last two values are the progress
    // before and the amount gained, not a new total: 40 before and 20 earned means 60 afterwards.
    static constexpr Report<Text, Flag, Number, Number> CollectWeeklyQuest{"CollectWeeklyQuest", CollectDailyQuest.keys};
    static constexpr Report<Text, Flag, Number, Number> CollectBootcampQuest{"CollectBootcampQuest", CollectDailyQuest.keys};
    // Campaign quests have no collect-all flag and no prize progress. The progress being claimed
    // comes before the present progress, and both are Numbers.
    static constexpr Report<Text, Number, Number> CollectCampaignQuest{"CollectCampaignQuest", {"MissionId", "ProgressToClaim", "CurrentProgress"}};
    static constexpr Report<Text> CollectFirstDailyLoginQuest{"CollectFirstDailyLoginQuest", {"MissionId"}};
    static constexpr Report<Flag, Number, Number, Number> CollectDailyQuestPrize{"CollectDailyQuestPrize", {"CollectAllPrizes", "PrizeProgress", "CollectedPrizeIndex", "NumberOfCollectedPrizes"}};
    // The prize events also share one list. The index says which prize was taken, while the last
    // value is how many were, which matters when the first flag says that all were collected at
    // once.
    static constexpr Report<Flag, Number, Number, Number> CollectWeeklyQuestPrize{"CollectWeeklyQuestPrize", CollectDailyQuestPrize.keys};
    static constexpr Report<Flag, Number, Number, Number> CollectBootcampQuestPrize{"CollectBootcampQuestPrize", CollectDailyQuestPrize.keys};
    static constexpr Report<Text, Text, RewardList> CollectQuestGroupMission{"CollectQuestGroupMission", {"QuestId", "GroupMissionId", "Rewards"}};
    // The progress toward prizes that missions still hold, that was collected, and that has turned into prizes.
    static void OpenDailyQuestView(std::int32_t notCollected, std::int32_t collected, std::int32_t convertedToRewards);
    // Takes the same three values in the same order as the opening call, so the two can be
    // compared. Opening with (30, 10, 0) and closing with (10, 30, 0) shows that 20 points of
    // progress were collected in between.
    static void CloseDailyQuestView(std::int32_t notCollected, std::int32_t collected, std::int32_t convertedToRewards);
    static void OpenWeeklyQuestView(std::int32_t notCollected, std::int32_t collected, std::int32_t convertedToRewards);
    static void CloseWeeklyQuestView(std::int32_t notCollected, std::int32_t collected, std::int32_t convertedToRewards);
    static void OpenBootcampQuestView(std::int32_t notCollected, std::int32_t collected, std::int32_t convertedToRewards);
    static void CloseBootcampQuestView(std::int32_t notCollected, std::int32_t collected, std::int32_t convertedToRewards);
    static constexpr Report<> OpenFirstDailyLoginQuestView{"OpenFirstDailyLoginQuestView"};
    static constexpr Report<> CloseFirstDailyLoginQuestView{"CloseFirstDailyLoginQuestView"};
    static constexpr Report<Text, Text> FirstDailyLoginHeroRewardPressed{"FirstDailyLoginHeroRewardPressed", {"MissionId", "HeroKey"}};

    // Live events
    static void KingsRoadChestCollected(std::uint32_t totalRoyalEmblems, const std::vector<std::int32_t>& chestIndexes);
    // The position and the emblems come before the reward type, its amount and its limit after it.
    // KingsRoadExchange(2, 50, "dust", 100, 5) reports RoyalEmblems 50, RewardAmount 100 and
    // RewardLimit 5.
    static constexpr Report<Number, Number, Text, Number, Number> KingsRoadExchange{"KingsRoadExchange", {"Index", "RoyalEmblems", "RewardType", "RewardAmount", "RewardLimit"}};

    // clang-format on
};

}  // namespace analytics
