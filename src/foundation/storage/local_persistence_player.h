/*
 * Gives typed access to one player's stored marks, choices and counters. Macros generate the plain
 * settings, those with one value for each id, and the marks that can only be set; the methods
 * written out below them handle letters, bounties, event counts and skills. All of them go through
 * the same wrapper, which puts the account's prefix before the key, so SetPrefix has to come
 * before that account's values are read or written. They also share one event, which carries no
 * arguments: a listener has to read again what it cares about.
 */
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "foundation/storage/preferences_wrapper.h"

namespace foundation {

// What belongs to the logged-in player: what was seen, chosen and counted. Its keys begin with the account's id, which
// each log-in sets; the first one finds them without.
class LocalPersistencePlayer {
public:
    // Raises no event and moves no stored value. The next key is built with the new prefix, so the
    // same getter may answer differently right after this call.
    void SetPrefix(std::string prefix) { settings_.SetPrefix(std::move(prefix)); }
    engine::Event<>& PropertyChanged() { return settings_.PropertyChanged(); }

// clang-format off
#define HC_SETTING(Type, Kind, Name, key)                                  \
    Type Name() const { return settings_.Get##Kind(key); }                 \
    void Set##Name(const Type& value) { settings_.Set##Kind(key, value); }

    // Each line becomes a getter and a setter. The getters pass no fallback, so a setting that was
    // never written reads as false or 0. The key is what ties a setting to its stored value: a
    // changed key starts again from that default. ForestRunSeen shares its key with
    // GetViewSeen("ForestRunEnterPopupView"), so writing either changes both.
    HC_SETTING(bool,         Bool, TimerRewardsUnlocked,      "timer_rewards_unlocked")
    HC_SETTING(bool,         Bool, TimerRewardsCollectedOnce, "timer_rewards_collected_once")
    HC_SETTING(bool,         Bool, HeroSummoned,              "hero_summoned")
    HC_SETTING(std::int32_t, Int,  OxiRewardsCollectCounter,  "oxi_rewards_collect_counter")
    HC_SETTING(bool,         Bool, IsMatchStatisticsExpanded, "match_statistics_expanded")
    HC_SETTING(bool,         Bool, GameplayAutoPlayOn,        "gameplay_auto_play_on")
    HC_SETTING(std::int32_t, Int,  RewardPileLastLevel,       "reward_pile_last_level")
    HC_SETTING(std::int32_t, Int,  GuildSortOption,           "guild_sort_option")
    HC_SETTING(std::int64_t, Long, MailDeletionTimestamp,     "deleted_mail_unix")
    HC_SETTING(bool,         Bool, HasOpenedGuildView,        "has_opened_guild_view")
    HC_SETTING(bool,         Bool, IsIntroMotionViewed,       "intro_motion_viewed")
    HC_SETTING(bool,         Bool, WantsToRecover,            "wants_to_recover")  // another club, instead of this one
    HC_SETTING(bool,         Bool, GauntletFirstLostShowed,   "gauntlet_first_lost_showed")
    HC_SETTING(std::int32_t, Int,  StartGauntletCounter,      "start_gauntlet_counter")
    HC_SETTING(std::int64_t, Long, LastGauntletUnixFinishAt,  "last_gauntlet_unix_finishat")
    HC_SETTING(std::int32_t, Int,  GauntletRetryCounter,      "gauntlet_retry_counter")
    HC_SETTING(bool,         Bool, GauntletAutoSelectOn,      "gauntlet_auto_select_on")
    HC_SETTING(bool,         Bool, ForestRunSeen,             "view_seen_ForestRunEnterPopupView")
#undef HC_SETTING

// Settings with one value for each id.
#define HC_SETTING(Type, Kind, Getter, Setter, key)                                             \
    Type Getter(std::string_view id) const { return settings_.Get##Kind(Join(key, id)); }       \
    void Setter(std::string_view id, const Type& value) { settings_.Set##Kind(Join(key, id), value); }

    HC_SETTING(bool,         Bool, GetOfferTabSeen, SetOfferTabSeen, "offers_tab_seen_")
    HC_SETTING(DateTime,     Date, GetEventSeen,    MarkEventSeen,   "event_seen_")  // the zero date: never
    HC_SETTING(bool,         Bool, GetViewSeen,     SetViewSeen,     "view_seen_")
    HC_SETTING(bool,         Bool, GetDealSeen,     SetDealSeen,     "deal_")  // or its announcement
    HC_SETTING(std::int64_t, Long, GetUnixSeen,     SetUnixSeen,     "unix_seen_")
#undef HC_SETTING

// Marks that are only ever set.
#define HC_MARK(Name, key)                                                 \
    void Mark##Name() { settings_.SetBool(key, true); }                    \
    bool Get##Name() const { return settings_.GetBool(key); }

    HC_MARK(SharedGameWithFriend,    "shared_game_with_friend")
    HC_MARK(SharedReplayWithFriend,  "shared_replay_with_friend")
    HC_MARK(SharedNewHeroWithFriend, "shared_new_hero_with_friend")
#undef HC_MARK
    // clang-format on

    void MarkMailRead(std::string_view mailId) {
        // ForgetMail finds this mark by its "mail_" start.
        settings_.SetBool(Join("mail_", mailId), true);
    }
    // False for a letter that was never marked, and again once ForgetMail has dropped it.
    bool GetMailRead(std::string_view mailId) const {
        return settings_.GetBool(Join("mail_", mailId));
    }
    // When it was read or claimed on this device.
    void SetMailDoneTime(std::string_view mailId, std::int64_t time) {
        // This key begins with "mail_" too, so that a single pass of ForgetMail removes the mark
        // and the time together.
        settings_.SetLong(Join("mail_done_", mailId), time);
    }
    // 0 when no time is stored.
    std::int64_t GetMailDoneTime(std::string_view mailId) const {
        return settings_.GetLong(Join("mail_done_", mailId));
    }
    // What is remembered of letters and heroes that are no longer there.
    void ForgetMail(const std::function<bool(std::string_view mailId)>& isThere);
    // `isThere` gets the bare hero id, once for each stored skill of that hero, and the marks of
    // heroes it denies are deleted.
    void ForgetHeroes(const std::function<bool(std::string_view heroId)>& isThere);
    // One date for all bounties. It is stored as text in whole seconds, so fractions and the
    // date's kind are lost.
    void MarkBountyLastSeen(const DateTime& date) {
        settings_.SetDate("bounty_last_seen", date);
    }
    // The zero date if none was stored.
    DateTime GetBountyLastSeen() const {
        return settings_.GetDate("bounty_last_seen");
    }
    void SetBountyStartTime(std::string_view slotId, std::int64_t time) {
        settings_.SetLong(Join("bounty_start_time_", slotId), time);
    }
    // The caller picks the fallback and can so tell a slot without a stored start from one that
    // has it.
    std::int64_t GetBountyStartTime(std::string_view slotId, std::int64_t fallback) const {
        return settings_.GetLong(Join("bounty_start_time_", slotId), fallback);
    }
    // Afterwards GetBountyStartTime gives its fallback again. A slot without a stored start is
    // left alone, and nothing is raised.
    void ForgetBounty(std::string_view slotId) {
        settings_.Delete(Join("bounty_start_time_", slotId));
    }
    // This key has no underscore before the id: "a" is counted under "show_event_counta". Adding
    // one would lose the counts stored so far.
    std::int32_t GetShowEventCount(std::string_view eventKey) const {
        return settings_.GetInt(Join("show_event_count", eventKey));
    }
    // Raises PropertyChanged twice, as IncrementIntValue does.
    void IncrementShowEventCount(std::string_view eventKey) {
        settings_.IncrementIntValue(Join("show_event_count", eventKey), 1);
    }

    // A skill is marked as newly unlocked once; when the player has seen it the mark goes, and never comes back.
    void MarkSkillUnlocked(std::string_view heroId, std::string_view skillId, bool seen);
    // True only between the mark and the player's look at it; a skill never marked and one already
    // seen both give false.
    bool GetSkillUnlocked(std::string_view heroId, std::string_view skillId) const;

private:
    // Adds no separator, so the key has to bring its own: "deal_" and "a1" give "deal_a1".
    static std::string Join(std::string_view key, std::string_view id) {
        return std::string(key).append(id);
    }

    // Starts with an empty prefix; until SetPrefix is called, a key such as "hero_summoned" is
    // stored as "_hero_summoned".
    PreferencesWrapper settings_;
};

}  // namespace foundation
