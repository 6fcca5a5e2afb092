/*
 * Keeps the tally of what is offered to enhance one piece and of the experience those picks add up
 * to. The constructor turns tokens and spare gear into entries, and every later pick or removal
 * goes through Take, which moves an entry's count and exp_ together. Grade, progress, cost and
 * preview are worked out from exp_ on demand, so nothing else has to be updated after a pick.
 */
#include "ui/screens/gear/enhance/enhancement_selection.h"

#include <algorithm>
#include <tuple>

namespace ui {

EnhancementSelection::EnhancementSelection(const metagame::MetagameGearConfig& config, metagame::Gear gear,
                                           const std::vector<metagame::Currency>& tokens, metagame::GearList spareGear)
    : config_(config), gear_(std::move(gear)), exp_(gear_.Exp()) {
    for (const metagame::Currency& token : tokens) {
        if (token.Amount() > 0) entries_.push_back({token.Clone(), config.GetTokenEnhancementPoints(token.Type())});
    }
    // AutoSelect spends entries in this order, so the lowest tiers go first, and within a tier and
    // slot the pieces with the least experience.
    std::ranges::stable_sort(spareGear, {}, [](const metagame::GearPtr& piece) {
        return std::tuple(piece->Tier(), std::string_view(piece->Slot()), piece->Exp());
    });
    // A piece is worth the points of its tier plus the experience it holds: 50 for the tier and 30
    // held give 80.
    for (const metagame::GearPtr& piece : spareGear)
        entries_.push_back(
            {piece, config.GetEnhancementPoints(piece->Tier()) + piece->Exp(), 0, piece->IsBetterThan(gear_)});
}

EnhancementSelection::Step EnhancementSelection::Progress() const {
    const auto startOf = [this](std::int32_t level) {
        return level < 1 ? 0 : config_.GetTotalLevelUpExp(gear_.Tier(), level - 1);
    };
    std::int32_t level = Level();
    // If grade 1 starts at 100 points, a selection that reaches exactly 100 is measured from grade
    // 0 and gives 100 done instead of 0. The highest grade steps back as well, since no further
    // step follows it.
    if (level > 0 && HasSelectedAny() && (exp_ == startOf(level) || level >= gear_.MaxLevel())) --level;
    return {exp_ - startOf(level), config_.GetLevelUpExp(gear_.Tier(), level)};
}

metagame::Currency EnhancementSelection::Cost() const {
    // With a maximum of 1000 and a piece at 900, picks that lead to 1200 are charged for 100
    // points. The outer max keeps the difference from going below zero.
    return config_.GetLevelUpCost(std::max(0, std::min(config_.GetMaxExp(gear_.Tier()), exp_) - gear_.Exp()));
}

float EnhancementSelection::PreviewStat(std::size_t stat) const {
    // The percentages are added, not multiplied: grade 3 at 10 percent each and a faction bonus of
    // 20 give 150, so a base of 40 becomes 60.
    const std::int32_t percent = 100 + Level() * config_.PercentLevelStatsMultiplier +
                                 (gear_.HasFactionBonus() ? config_.PercentFactionBonus : 0);
    return gear_.Attributes().GetBaseStat(stat) * static_cast<float>(percent) / 100;
}

metagame::EnhanceGearInfo EnhancementSelection::ToInfo() const {
    metagame::EnhanceGearInfo info;
    info.GearId = gear_.Id();
    info.CostCurrency = Cost();
    for (const Entry& entry : entries_) {
        if (entry.ConsumeAmount < 1) continue;
        if (const auto* piece = dynamic_cast<const metagame::Gear*>(entry.Item.get())) {
            info.MapGearGroupKeyToAmount[piece->GroupKey()] += entry.ConsumeAmount;
            if (entry.IsMythic()) info.IsConsumingMythicGear = true;
        } else {
            info.TokenCurrencies.emplace_back(entry.Item->Type(), entry.ConsumeAmount);
        }
    }
    return info;
}

std::string_view EnhancementSelection::Add(std::size_t entry, bool spareMythic) {
    Entry& picked = entries_.at(entry);
    if (picked.IsMaxConsume()) return "already_selected";
    if (Level() >= gear_.MaxLevel()) return "enhancement_points_maxed_out";
    if (spareMythic && picked.IsMythic()) return "mythic_gear_cannot_used_as_enhancement_resource";
    Take(picked, 1);
    return {};
}

std::string_view EnhancementSelection::AutoSelect(bool spareMythic) {
    if (Level() >= gear_.MaxLevel()) return "enhancement_points_maxed_out";
    // The target is fixed before the loop, so one call aims for one grade, though a large piece
    // may overshoot it.
    const std::int32_t before = exp_, target = config_.GetTotalLevelUpExp(gear_.Tier(), Level());
    bool hasBetter = false;
    for (Entry& entry : entries_) {
        if (exp_ >= target) break;
        if (entry.Points < 1 || (spareMythic && entry.IsMythic())) continue;
        if (entry.IsBetter) {
            hasBetter = hasBetter || !entry.IsMaxConsume();
            continue;
        }
        // Rounds up: 250 missing points at 100 each give (250 + 99) / 100 = 3. Entries worth
        // nothing were skipped above, which also rules out a division by zero.
        const std::int64_t needed = (target - exp_ + entry.Points - 1) / entry.Points;
        Take(entry, static_cast<std::int32_t>(std::min(needed, entry.Item->Amount() - entry.ConsumeAmount)));
    }
    // Falling short of the target still counts as success, as long as something was added.
    if (exp_ > before) return {};
    return hasBetter ? "only_better_gear_left" : "insufficient_resources";
}

void EnhancementSelection::Remove(std::size_t entry) {
    if (entries_.at(entry).ConsumeAmount > 0) Take(entries_[entry], -1);
}

// Call this on a selection with nothing picked: the cap is the whole amount of an entry, not what
// is left of it. Five picked before and three still there give three.
void EnhancementSelection::PickAgain(const EnhancementSelection& before) {
    const auto keyOf = [](const Entry& entry) {
        const auto* piece = dynamic_cast<const metagame::Gear*>(entry.Item.get());
        return piece ? piece->GroupKey() : entry.Item->Type();
    };
    for (const Entry& picked : before.entries_) {
        const auto same = std::ranges::find(entries_, keyOf(picked), keyOf);
        if (same != entries_.end())
            Take(*same, static_cast<std::int32_t>(std::min<std::int64_t>(picked.ConsumeAmount, same->Item->Amount())));
    }
}

// Keeps exp_ equal to the piece's own experience plus the points of all picks. It checks no
// bounds, so callers must keep the count between zero and the amount.
void EnhancementSelection::Take(Entry& entry, std::int32_t amount) {
    entry.ConsumeAmount += amount;
    exp_ += entry.Points * amount;
}

}  // namespace ui
