/*
 * Shows how the damage of a boss fight opens chest after chest. The results controller sets the
 * order: it creates enough item views, then for each chest fills the bar, opens the chest and lets
 * its gear fly to the list. Fill and flight share one tween slot, so they have to be awaited in
 * turn; starting one replaces the other. ShowEnd can cut in at any moment and leaves the area at
 * rest.
 */
#include "ui/screens/guild/boss/guild_chest_area.h"

#include <algorithm>
#include <cmath>

#include "engine/motion/node_tweens.h"
#include "engine/motion/ui_tweens.h"
#include "engine/views/element.h"
#include "engine/views/views.h"
#include "foundation/audio/audio_manager.h"
#include "ui/components/sound.h"
#include "ui/screens/guild/common/guild_texts.h"

namespace ui {

ELEMENT(GuildChestArea, Widget, barGroup, chestCountText, rewardMessageText, chestProgressBarView, chest,
        itemViewParent, sparks, itemBoxView, rewardsPanel)

ChestSegment GetChestSegment(const GuildBoss& boss, std::size_t chest, std::int64_t damage) {
    const auto& chests = boss.DamageRewardConfigs;
    const std::size_t index = std::min(chest, chests.size() - 1);
    const std::int64_t from = index == 0 ? 0 : chests[index - 1].Damage, to = chests[index].Damage;
    // The reached value is kept within the segment. With chests at 100 and 300 and a damage of
    // 250, chest 0 gives {0, 100, 100} and chest 1 gives {100, 250, 300}; a damage of 50 would
    // give {100, 100, 300} for chest 1.
    return {from, std::max(from, std::min(damage, to)), to};
}

std::size_t CountChestsWithGear(const GuildBoss& boss, std::size_t before) {
    const auto holdsGear = [](const auto& chest) {
        return std::ranges::any_of(
            chest.Rewards, [](const auto& reward) { return reward.Category != metagame::Categories::Currency; });
    };
    const auto first = boss.DamageRewardConfigs.begin();
    // Looks at the first "before" chests only, so that number must not exceed the number of
    // chests.
    return static_cast<std::size_t>(std::count_if(first, first + static_cast<std::ptrdiff_t>(before), holdsGear));
}

void GuildChestArea::MakeRoomFor(std::size_t rewards) {
    constexpr std::size_t Columns = 7, FewestRows = 2, MostRows = 4;
    constexpr float RowHeight = 136, Padding = 12;
    // Rounds up to whole rows: 15 rewards need (15 + 6) / 7 = 3 rows, a height of 420. With none
    // there are still 2 rows (284), and from 22 on it stays at 4 (556).
    const std::size_t rows = std::clamp((rewards + Columns - 1) / Columns, FewestRows, MostRows);
    rewardsPanel->SetPreferredHeight(RowHeight * static_cast<float>(rows) + Padding);
}

void GuildChestArea::CreateItemViews(std::size_t amount) {
    // Only the missing views are added, so a second call with the same amount creates nothing.
    while (itemViews_.size() < amount) {
        ItemView& tile = Views::Current().Create<ItemView>(*itemViewParent);
        tile.SetVisible(false);
        itemViews_.emplace_back(&tile);
    }
}

void GuildChestArea::AnimateIn() {
    barGroup->SetAlpha(0);
    fadeIn_ = FadeTo(*barGroup, 1, 0.4f).Delay(1);
}

Task<> GuildChestArea::PlayFill(ChestSegment segment, float seconds, CancellationToken token) {
    const Tween fill =
        Animate(*this, 0.f, 1.f, seconds, [this, segment](const float& share) {
            // Rounds to whole damage points: halfway from 100 to 250 the bar shows 175.
            ShowBar(segment, segment.From + std::llround(static_cast<double>(segment.Reached - segment.From) *
                                                         static_cast<double>(share)));
        }).Ease(Ease::Linear);
    motion_ = fill;
    return fill.Wait(token);
}

void GuildChestArea::OpenChest(std::size_t count) {
    chestCountText->SetText(std::to_string(count));
    chest->SetScale({1.3f, 1.3f, 1});
    ScaleTo(*chest, 1, 0.3f).Ease(Ease::OutBack);
    sparks->Play();
    PlaySound(foundation::EVENTS::PLAY_SFX_GENERAL_REWARD_COLLECT);
}

Task<> GuildChestArea::Fly(std::vector<ItemView::Item> items, float seconds, CancellationToken token) {
    if (items.empty()) return DoneTask();
    Sequence flights(*this);
    for (std::size_t i = 0; i < items.size(); ++i) {
        const Ref<ItemView> tile = itemViews_[i];
        Node& node = tile->Owner();
        // Each tile starts 0.05 s after the one before: with 0.4 s of flight the third leaves at
        // 0.1 s and lands at 0.5 s.
        const float start = 0.05f * static_cast<float>(i);
        tile->Setup(items[i], {}, {}, ItemViewConfig::HideNewIcon);
        node.SetWorldPosition(chest->WorldPosition());
        // The tiles are reused from chest to chest, and the last flight left them at 0.7.
        node.SetScale({1, 1, 1});
        flights.CallAt(start, [tile] { tile->SetVisible(true); })
            .Insert(start, MoveWorldTo(node, itemBoxView->Owner().WorldPosition(), seconds).Ease(Ease::Linear))
            .Insert(start, ScaleTo(node, 0.7f, seconds).Ease(Ease::Linear))
            .CallAt(start + seconds, [tile] { tile->SetVisible(false); });
    }
    motion_ = flights;
    return flights.Wait(token);
}

void GuildChestArea::ShowEnd(const ChestSegment& segment, std::size_t count) {
    // Empty tweens replace the running ones first, so that they cannot overwrite what is set
    // below. A flight cut short never reaches the call that hides its tile, hence the loop.
    fadeIn_ = Tween();
    motion_ = Tween();
    barGroup->SetAlpha(1);
    for (const auto& tile : itemViews_) tile->SetVisible(false);
    chestCountText->SetText(std::to_string(count));
    ShowBar(segment, segment.Reached);
}

void GuildChestArea::ShowBar(const ChestSegment& segment, std::int64_t damage) {
    // The bar counts from the last chest, the text from zero: 250 between 100 and 300 fills 150 of
    // 200 but reads "250 / 300".
    chestProgressBarView->Fill(damage - segment.From, segment.To - segment.From);
    chestProgressBarView->progressText->SetText(WithSeparators(damage) + " / " + WithSeparators(segment.To));
}

}  // namespace ui
