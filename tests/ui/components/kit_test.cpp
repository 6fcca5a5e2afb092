/*
 * Exercises the small widgets on a headless host: buttons, countdowns, tabs, bars, input fields,
 * the safe area, gradients and colours. Kit loads the texts and clears the shared volatile storage
 * before each test, then Make puts a view on the root and runs a frame. From there a test either
 * calls the widget directly or lets the driver tap, type and pass time. Several tests put many
 * cases through one widget, so they also show that a new setup replaces the old one.
 */
#include <gtest/gtest.h>

#include "engine/driver/driver.h"
#include "engine/driver/host.h"
#include "foundation/localization/localization_manager.h"
#include "foundation/storage/local_persistence_volatile.h"
#include "metagame/heroes/hero/metagame_hero_config.h"
#include "ui/components/amounts/amount_bar.h"
#include "ui/components/amounts/progress_bar_view.h"
#include "ui/components/buttons/price_button.h"
#include "ui/components/colors.h"
#include "ui/components/display/team_bonus_view.h"
#include "ui/components/effects/custom_rotated_gradient.h"
#include "ui/components/input/auto_select_view.h"
#include "ui/components/input/smart_input_field.h"
#include "ui/components/layout/safe_area.h"
#include "ui/components/layout/safe_area_utils.h"
#include "ui/components/tabs/tab_bar_view.h"
#include "ui/components/time/countdown.h"

namespace ui {
namespace {

using namespace engine;
using foundation::LocalPersistenceVolatile;

struct Kit : testing::Test {
    Kit() {
        const Task<> texts = foundation::LocalizationManager::Initialize();
        while (!texts.IsDone()) host.RunFrame();
        // This storage is static, so a back request from an earlier test would otherwise still be
        // there.
        LocalPersistenceVolatile::Clear();
    }

    // In the middle of the screen.
    template <class T>
    T& Make(std::string_view view) {
        Node& node = host.Views().Create(view, host.Ui().Root());
        // One frame lets the view start and be laid out before a test touches it. The T must sit
        // on the view's own top node, since the result is dereferenced unchecked.
        host.RunFrame();
        return *node.Get<T>();
    }

    // Has to stay above the driver, which is built from it and must be destroyed first.
    Host host{{.headless = true, .graphics = false}};
    Driver player{host};
};

TEST_F(Kit, CloseAndShadeAreTheBackKeyUntilAScreenListens) {
    auto& close = *Make<Widget>("Popup").Owner().Find("close")->Get<BasicButton>();
    // This point lies outside the panel, on the shade. Without a listener on the close button the
    // tap turns into a back request.
    player.Tap({0, -800});
    EXPECT_TRUE(LocalPersistenceVolatile::BackRequested());

    // Put back by hand, so that the last check speaks only of the taps that follow.
    LocalPersistenceVolatile::SetBackRequested(false);
    int closed = 0;
    close.OnClick().Add([&] { ++closed; });
    player.Press("close");
    player.Tap({0, 0});  // the panel
    // With the close button hidden, the shade must not count as a click on it either: closed stays
    // at 1.
    close.SetVisible(false);
    player.Tap({0, -800});
    EXPECT_EQ(closed, 1);
    EXPECT_FALSE(LocalPersistenceVolatile::BackRequested());
}

TEST_F(Kit, AButtonThatGoesAwayUnderTheFingerEndsItsHold) {
    // The two times lie on either side of the moment a hold starts. After 0.2 seconds nothing has
    // started, so nothing may end; after 0.7 there must be a Started and an Ended.
    for (const double pressed : {0.2, 0.7}) {
        auto& button = Make<SmartButton>("SmartButton");
        std::vector<HoldState> holds;
        button.OnHold().Add([&](HoldState state) { holds.push_back(state); });
        button.OnPointerDown({});
        player.Advance(pressed);
        // No pointer-up is ever sent; hiding the button alone has to end the hold.
        button.SetVisible(false);
        player.Advance(1);
        EXPECT_EQ(holds,
                  (pressed < 0.5 ? std::vector<HoldState>{} : std::vector{HoldState::Started, HoldState::Ended}));
    }
}

TEST_F(Kit, WhoTapsOnBuysNothingWhereSomethingWasFree) {
    auto& button = Make<PriceButton>("PriceButton");
    int bought = 0;
    button.SetPriceText("price_free");
    button.OnClick().Add([&] {
        ++bought;
        // The price changes under the finger here. The same call on later purchases sets the price
        // that is already shown, which must not block the next tap.
        button.SetPrice("gems", 50, 1000);
    });
    // Only the first tap buys. The last one comes 2.4 seconds after the price changed and is still
    // refused, while a rest of 1.8 seconds is enough further down, so it is the pause between taps
    // that counts and not the time since the change.
    for (int taps = 0; taps < 4; ++taps) {
        player.Tap({});
        player.Advance(0.8);
    }
    EXPECT_EQ(bought, 1);
    player.Advance(1);
    for (int taps = 0; taps < 2; ++taps) {
        player.Tap({});
        player.Advance(0.1);
    }
    // One free purchase and two quick ones at the known price.
    EXPECT_EQ(bought, 3) << "the price was there before the taps";
}

TEST_F(Kit, CountdownStopsAtZeroAndSaysSoOnce) {
    auto& timer = Make<Countdown>("Countdown");
    const foundation::SafeClock clock;
    int ended = 0;
    timer.Run(clock, clock.Now() + 61, [&] { ++ended; });
    EXPECT_EQ(timer.label->Text(), "00:01:01");
    // Goes 39 seconds past the end: the text must not turn negative and the callback must not run
    // again.
    player.Advance(100);
    EXPECT_EQ(timer.label->Text(), "00:00:00");
    EXPECT_EQ(ended, 1);
}

TEST_F(Kit, CountdownRefreshesOneAtATimeAndEverMoreRarely) {
    auto& timer = Make<Countdown>("Countdown");
    const foundation::SafeClock clock;
    // The end is already reached, so the first refresh is due at once.
    std::int64_t end = clock.Now();
    int refreshes = 0;
    const CompletionSource<> answer;
    // Each refresh hands out a task of the same source. Until SetValue they all stay open, and
    // after it later refreshes are answered immediately.
    timer.RunAndRefresh(
        clock, [&] { return end; }, [&] { return ++refreshes, answer.Task(); });
    player.Advance(30);
    // A refresh without an answer holds back the next one, however long it takes.
    EXPECT_EQ(refreshes, 1);
    answer.SetValue();
    player.Advance(45);  // after pauses of 2, 4, 8 and 16 seconds
    // The four pauses add up to 30 seconds and the next of 32 would end at 62, so 45 seconds bring
    // four more refreshes: 1 + 4 = 5.
    EXPECT_EQ(refreshes, 5);
    // A new end in the future stops the refreshing until it is reached. The next one then comes
    // within a second, not after the long pause that was running.
    end = clock.Now() + 5;
    player.Advance(3);
    EXPECT_EQ(refreshes, 5);
    player.Advance(3);
    EXPECT_EQ(refreshes, 6);
}

TEST_F(Kit, TabsCanBeRefusedAndIndicesAreClamped) {
    auto& tabs = Make<TabBarView>("TabBarView");
    std::string calls;
    for (const std::string name : {"A", "B", "C"}) {
        tabs.AddButton(
            name, {}, {}, {}, [&calls, name] { calls += "+" + name; }, [&calls, name] { calls += "-" + name; });
    }
    tabs.CanSelectTab = [](int index) { return index != 1; };
    // 7 is clamped to the last index, 2, which selects C.
    tabs.SelectTab(7);
    host.RunFrame();
    for (const char* name : {"B", "A", "A"}) player.Press(name);
    // B is refused without a call. The first press on A leaves C and enters A; the second enters A
    // again without leaving it.
    EXPECT_EQ(calls, "+C-C+A+A");
    EXPECT_EQ(tabs.SelectedTabName(), "A");
}

TEST_F(Kit, AmountBarReachesBothEndsAndNothingBeyond) {
    auto& bar = Make<AmountBar>("AmountBar");
    // The second range has its maximum below its minimum and behaves like 1 to 1. The last is
    // large enough to show a loss of precision at the end of the slider.
    const struct {
        std::int64_t min, max, atEnd;
    } ranges[] = {{1, 1, 1}, {1, 0, 1}, {0, 41, 41}, {1, 123'456'789, 123'456'789}};
    for (const auto& [min, max, atEnd] : ranges) {
        // Lies outside all the ranges, so the checks fail if the callback is never called, even
        // where there is just one value.
        std::int64_t told = -1;
        bar.Setup(min, max, [&](AmountBar::ValueChangeInfo change) { told = change.Value; });
        bar.OnSlide(1);
        bar.OnIncrement();
        EXPECT_EQ(told, atEnd);
        bar.OnSlide(0);
        bar.OnDecrement();
        EXPECT_EQ(told, min);
    }
}

TEST_F(Kit, AFillThatIsReplacedEndsCancelled) {
    auto& progress = Make<ProgressBarView>("ProgressBarView");
    // Asks for more than full, 15 of 10, which would light the complete image if it were allowed
    // to finish.
    const Task<> filling = progress.PlayFill(15, 10);
    player.Advance(0.1);
    // A maximum of zero has to give an empty bar and not a division by zero. The second that
    // follows would reveal the old fill if it were still running.
    progress.Fill(5, 0);
    player.Advance(1);
    EXPECT_TRUE(filling.IsCancelled());
    EXPECT_EQ(progress.bar->Value(), 0);
    EXPECT_FALSE(progress.completeImage->ActiveSelf());
}

TEST_F(Kit, InputFieldKeepsToItsRules) {
    auto& submit = Make<SmartButton>("SmartButton");
    auto& field = Make<SmartInputField>("SmartInputField");
    field.submitButton = Ref<SmartButton>(&submit);
    // "ab " loses its trailing space and is one short of three. "a!  b🏆" loses the special
    // characters and one of the two spaces, which leaves exactly three. The accented letter in
    // "Zoë 123" is kept, and sixteen letters are cut to twelve.
    const struct {
        const char *typed, *text, *footer;
        bool valid;
    } cases[] = {{"ab ", "ab", "At least 3 characters", false},
                 {"a!  b🏆", "a b", " ", true},
                 {"Zoë 123", "Zoë 123", "Up to 12 characters", true},
                 {"abcdefghijklmnop", "abcdefghijkl", "Up to 12 characters", true}};
    for (const auto& [typed, text, footer, valid] : cases) {
        // Sets the same field up anew, which must drop the text of the case before. AutoFocus lets
        // Type reach it without a tap.
        field.Setup({.MinCharacters = 3, .MaxCharacters = 12, .AutoFocus = true, .EnableSpecialCharacters = false});
        player.Type(typed);
        EXPECT_EQ(field.InputText(), text);
        EXPECT_EQ(field.inputFooterText->Text(), footer);
        EXPECT_EQ(submit.Type(), valid ? ButtonType::Primary : ButtonType::Disabled) << typed;
    }
}

TEST_F(Kit, AutoSelectRunsInRealTimeAndEndsWithItsView) {
    auto& view = Make<AutoSelectView>("AutoSelectView");
    int finished = 0;
    view.OnCooldownFinished = [&] { ++finished; };
    view.SetCooldownDuration(1);
    // Stops game time; the cooldown of one second must still run out within the 1.2 seconds.
    host.Loop().SetTimeScale(0);
    player.Press("button");
    player.Advance(1.2);
    view.StartSelectCooldown(true);
    // Hiding the view ends the second cooldown without calling OnCooldownFinished, so the count
    // stays at 1.
    view.SetVisible(false);
    player.Advance(2);
    EXPECT_EQ(finished, 1);
    EXPECT_FALSE(view.IsCooldownActive());
}

TEST_F(Kit, SafeAreaFollowsThePhone) {
    using SafeAreaUtils::SimulatedDeviceType;
    host.SetScreenSize({1080, 2436});
    auto& area = Make<SafeArea>("PageBody");
    area.sides = {SafeArea::Side::Top, SafeArea::Side::Bottom};
    // The top offset is added to the inset of the device. The bottom one takes away more than the
    // inset there, and the result stops at 0 instead of reaching past the screen.
    area.safeAreaExtraOffset = {.top = 10, .bottom = -200};
    SafeAreaUtils::SetSimulatedDevice(SimulatedDeviceType::iPhoneX);
    host.RunFrame();
    EXPECT_NEAR(area.Box().OffsetMax().y, -100, 0.01);
    EXPECT_NEAR(area.Box().OffsetMin().y, 0, 0.01);
    SafeAreaUtils::SetSimulatedDevice(SimulatedDeviceType::None);
    host.RunFrame();
    // Without an inset the extra 10 at the top isn't applied either.
    EXPECT_NEAR(area.Box().OffsetMax().y, 0, 0.01);
}

TEST_F(Kit, GradientBandsCoverAShapeAwayFromItsPivotExactlyOnce) {
    auto& gradient = host.Ui().Root().AddChild().Add<CustomRotatedGradient>();
    gradient.SetColors({{1, 0, 0, 1}, {0, 1, 0, 1}, {0, 0, 1, 1}});
    gradient.SetAngle(30);
    Mesh mesh;
    // The quad starts at 50, 10, so the pivot at the origin lies outside it. Bands measured from
    // the pivot alone would miss part of it.
    mesh.AddQuad({50, 10, 100, 40}, {0, 0, 1, 1}, {});
    gradient.Modify(mesh);
    float area = 0;
    for (std::size_t i = 0; i < mesh.indices.size(); i += 3) {
        const auto corner = [&](std::size_t k) { return mesh.vertices[mesh.indices[i + k]].position; };
        const Vec3 a = corner(1) - corner(0), b = corner(2) - corner(0);
        // Half the cross product is the area of a triangle, and abs makes the winding irrelevant.
        // The sum must be 100 * 40 = 4000: a gap makes it smaller, an overlap larger.
        area += std::abs(a.x * b.y - a.y * b.x) / 2;
    }
    EXPECT_NEAR(area, 4000, 0.5);
    // More than the four corners of the quad: it really was cut into bands.
    EXPECT_GT(mesh.vertices.size(), 4u);
}

TEST(TeamBonus, LightsThoseWhoCount) {
    using metagame::TeamBonusType;
    // Light counts along with the strongest faction: three fire and one light are lit while the
    // single ice is not, and two light with one ice make three. Empty places stay dark, and there
    // is one lamp per place given, so a team of three yields "000".
    const struct {
        std::vector<std::string> team;
        TeamBonusType type;
        const char* lit;
    } cases[] = {{{"ice", "fire", "fire", "fire", "light"}, TeamBonusType::Team_3, "01111"},
                 {{"light", "light", "", "ice", ""}, TeamBonusType::Team_3, "11010"},
                 {{"ice", "ice", "fire", "fire", "fire"}, TeamBonusType::Team_3_2, "11111"},
                 {{"light", "dark", "ice"}, TeamBonusType::Disabled, "000"}};
    for (const auto& [team, type, lit] : cases) {
        std::string lamps;
        for (const TeamBonusFaction& slot : GetTeamBonusFactions(team, type)) lamps += slot.TurnOn ? '1' : '0';
        EXPECT_EQ(lamps, lit);
    }
}

TEST_F(Kit, TiersShareTheirPlainTiersColour) {
    using namespace Colors::Tier;
    // The first pair is spelled out because it gives the list its element type; the others convert
    // to it. Tier -2 takes the colour of Common.
    for (const auto& [tier, color] :
         {std::pair{-2, Common}, {0, Crude}, {1, Common}, {3, Rare}, {9, Mythical}, {15, Ascended}}) {
        EXPECT_EQ(GetColorByTierNumber(tier), Color(color)) << tier;
    }
}

}  // namespace
}  // namespace ui
