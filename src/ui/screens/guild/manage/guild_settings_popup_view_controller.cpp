// A leader changes the guild's name, badge, language and whom it takes, all in one request.

#include <algorithm>
#include <array>
#include <utility>

#include "foundation/localization/localization_language.h"
#include "metagame/social/guild/metagame_guild_cache.h"
#include "metagame/social/guild/metagame_guild_client.h"
#include "metagame/social/guild/metagame_guild_config.h"
#include "ui/framework/popups/generic_options.h"
#include "ui/framework/popups/screens.h"
#include "ui/framework/screen.h"
#include "ui/screens/guild/common/guild_components.h"
#include "ui/screens/guild/manage/guild_identity_form.h"
#include "ui/screens/guild/screens.h"

namespace ui {

namespace {

// The carousel's index is used directly as the place in this list, both to show the guild's type
// and to send the chosen one, so both sides must use the same list in the same order.
constexpr std::array MemberRequirements = {metagame::Guild::TypeOpen, metagame::Guild::TypeApplication,
                                           metagame::Guild::TypeClosed};
constexpr std::array LevelRequirements = {10, 15, 20, 25, 30, 35, 40, 45, 50, 55, 60, 65, 70, 75, 80, 85, 90, 95, 100};

// A value that isn't in the list counts as the first. A guild with a minimum level of 12 is thus
// shown with 10, and 10 is what a confirmation then sends.
template <class List, class Value>
std::size_t PlaceOrFirst(const List& list, const Value& value) {
    const auto found = std::find(list.begin(), list.end(), value);
    return found == list.end() ? 0 : static_cast<std::size_t>(found - list.begin());
}

}  // namespace

// One of several texts between two arrows; after the last comes the first.
class GuildSettingCarousel final : public Widget {
public:
    Ref<Label> valueText;

    template <class List, class ToText>
    void Setup(const List& values, ToText toText) {
        // Neither the index nor the label changes here, so a Select has to follow before the
        // carousel shows one of the new texts.
        texts_.clear();
        for (const auto& value : values) texts_.push_back(toText(value));
    }
    std::size_t SelectedIndex() const { return index_; }
    void Select(std::size_t index) {
        // The remainder makes the carousel go round: with 3 texts, going on from 2 gives 3 % 3 =
        // 0. There must be at least one text, as a remainder by zero is undefined.
        index_ = index % texts_.size();
        valueText->SetText(texts_[index_]);
    }

    void SelectNext() { Select(index_ + 1); }
    // The index is unsigned, so the size is added before one is taken off. With 3 texts, going
    // back from 0 gives 0 + 3 - 1 = 2, the last.
    void SelectPrevious() { Select(index_ + texts_.size() - 1); }

private:
    std::vector<std::string> texts_;
    std::size_t index_ = 0;
};
ELEMENT(GuildSettingCarousel, Widget, valueText, SelectNext, SelectPrevious)

class GuildSettingsPopupView final : public GuildIdentityView {
public:
    Ref<GuildSettingCarousel> memberRequirement, levelRequirement;
    Ref<Button> changeLanguageButton;
};
ELEMENT(GuildSettingsPopupView, GuildIdentityView, memberRequirement, levelRequirement, changeLanguageButton)

class GuildSettingsPopupViewController final : public ViewControllerOf<GuildSettingsPopupView> {
public:
    GuildSettingsPopupViewController(GuildSettingsPopupView& view, UIContext& context)
        : ViewControllerOf(view, context), form_(AddComponent<GuildIdentityForm>(context, view)) {
        AddComponent<CheckHasGuildComponent>(context);
        const metagame::GuildPtr guild = Provider().GuildCache().Guild();
        // Without a guild nothing below is filled or wired, so the handlers can count on
        // languages_ and both carousels being set up.
        if (!guild) return;
        languages_ = guild->Config->Languages;
        // The list must not stay empty, since OnConfirmClicked looks up the language by index
        // without a check. The guild's own language is then the one choice.
        if (languages_.empty()) languages_ = {guild->Language};
        view.memberRequirement->Setup(MemberRequirements, [](std::string_view type) {
            return foundation::Localize("requirement_" + std::string(type));
        });
        view.levelRequirement->Setup(LevelRequirements, [](int level) { return std::to_string(level); });
        // This comes after the lists are filled: GetSettings searches languages_, and Select needs
        // the carousels' texts. It comes before the observer, so that FollowGuild has an earlier
        // state to compare with.
        Show(shown_ = GetSettings(*guild));
        AddCacheObserverCallback(Provider().GuildCache(), &GuildSettingsPopupViewController::FollowGuild);
        OnClick(view.changeLanguageButton, &GuildSettingsPopupViewController::OnChangeLanguageClicked);
        OnClick(view.confirmButton, &GuildSettingsPopupViewController::OnConfirmClicked);
    }

private:
    // The last three are places in their lists.
    struct Settings {
        // Compares all five settings, which lets FollowGuild see at once whether anything in the
        // form is concerned.
        bool operator==(const Settings&) const = default;

        std::string Name;
        std::uint64_t BadgeMask = 0;
        std::size_t Language = 0, MemberRequirement = 0, LevelRequirement = 0;
    };

    Settings GetSettings(const metagame::Guild& guild) const {
        return {guild.Name, guild.BadgeMask, PlaceOrFirst(languages_, guild.Language),
                PlaceOrFirst(MemberRequirements, guild.Type), PlaceOrFirst(LevelRequirements, guild.MinPlayerLevel)};
    }

    // Reads the form as it stands now, in the same shape as GetSettings, so that the two can be
    // compared setting by setting.
    Settings GetEdited() const {
        return {form_.GuildName(), form_.BadgeMask(), guildLanguageIndex_, view_->memberRequirement->SelectedIndex(),
                view_->levelRequirement->SelectedIndex()};
    }

    void Show(const Settings& settings) {
        form_.Setup(settings.Name, metagame::ClubBadgeInfo::FromMask(settings.BadgeMask));
        guildLanguageIndex_ = settings.Language;
        view_->memberRequirement->Select(settings.MemberRequirement);
        view_->levelRequirement->Select(settings.LevelRequirement);
    }

    // Another leader may change the guild meanwhile. All settings are sent, so those that the player hasn't touched
    // follow.
    void FollowGuild() {
        const metagame::GuildPtr guild = Provider().GuildCache().Guild();
        if (!guild) return;
        // shown_ takes the new state while before keeps the old one; the merge below needs both.
        const Settings before = std::exchange(shown_, GetSettings(*guild));
        // The cache may report changes that aren't settings. Leaving here spares the form a
        // needless refill.
        if (shown_ == before) return;
        Settings edited = GetEdited();
        const auto follow = [&](auto Settings::*setting) {
            // A setting that still equals the old state is untouched and takes the new one. If the
            // level was at place 0, the player picked 3 and another leader changes the name, the
            // name follows and the level stays at 3.
            if (edited.*setting == before.*setting) edited.*setting = shown_.*setting;
        };
        follow(&Settings::Name);
        follow(&Settings::BadgeMask);
        follow(&Settings::Language);
        follow(&Settings::MemberRequirement);
        follow(&Settings::LevelRequirement);
        Show(edited);
    }

    Task<> OnChangeLanguageClicked() {
        const auto popup = co_await CreateGenericOptionsViewController(Factory(), DismissCancellationToken());
        std::vector<std::string> names;
        for (const std::string& language : languages_)
            names.push_back(foundation::LocalizationLanguage::GetLanguageDisplayName(language));
        // The index counts in names, which was filled from languages_ in the same order, so it
        // serves as a place in languages_ too. The choice is only kept here; it is sent with the
        // rest on confirmation.
        const auto choose = Guard([this, options = popup.Get()](int index) {
            guildLanguageIndex_ = static_cast<std::size_t>(index);
            options->Close();
        });
        popup->GetView().ShowBanner("settingsLanguages");
        popup->Setup("settings_language", names, choose, static_cast<int>(guildLanguageIndex_));
        co_await PresentStackPopup(popup);
    }

    Task<> OnConfirmClicked() {
        if (!form_.IsValid()) co_return;
        // The three places are turned back into values through the lists they were found in. All
        // of them are read before the wait, so the request holds what the form showed at the
        // click.
        const Task<> saved = Call(Provider().GuildClient().EditGuild(
            form_.GuildName(), languages_[guildLanguageIndex_], form_.BadgeMask(),
            std::string(MemberRequirements[view_->memberRequirement->SelectedIndex()]),
            LevelRequirements[view_->levelRequirement->SelectedIndex()], DismissCancellationToken()));
        co_await saved;
        Tips().ShowAlertMessageTip("successfully_modified");
        Close();
    }

    GuildIdentityForm& form_;
    std::vector<std::string> languages_;
    // Must stay below the size of languages_. The language has no carousel to hold its place, so
    // it is kept here.
    std::size_t guildLanguageIndex_ = 0;
    Settings shown_;  // of the guild, as last heard
};
SCREEN(GuildSettingsPopupViewController, "GuildSettingsPopupView")

}  // namespace ui
