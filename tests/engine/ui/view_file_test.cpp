/*
 * Writes small XML views to disk, lets the host build them and checks the nodes, bound fields and
 * error texts that come out. ShopView is the class that several of the views fill: its ELEMENT
 * line lists the members a file may name, and Create binds them before OnCreated runs. Write has
 * to come before Create, which finds a view by its name among the assets. The last two tests edit
 * files between calls and share the counter edits_, which gives every edit a later file time than
 * the one before.
 */
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/picture.h"
#include "engine/ui/view_test.h"

namespace engine {

enum class Metal { Gold, Silver };

class ShopView : public Widget {
public:
    // Must be filled: a view without this id fails to load, and so does one that puts the id on an
    // element that is no Label.
    Ref<Label> title;
    // May stay empty; the reference then tests as false.
    OptionalRef<Node> badge;
    // Takes every element that carries the id, so two pictures with the id stars give a size of 2.
    std::vector<Ref<Picture>> stars;
    // Filled through ids with a key in brackets: panels[silver] lands under Metal::Silver, the
    // enum name being written in lower case.
    std::map<Metal, Ref<Node>> panels;
    std::map<std::string, Color> colors;
    std::vector<float> times;
    Metal metal = Metal::Gold;
    int bought = 0;
    // Keeps what OnCreated saw, so that a test can tell the fields were filled before the call and
    // not just after Create returned.
    std::string titleWhenCreated;

    // Reads through title without a check, which holds because a view lacking that element is
    // refused.
    void OnCreated() override { titleWhenCreated = title->Text(); }
    void OnBuy() { ++bought; }
    // Its int parameter makes it unfit as a click handler; the error table below relies on that.
    void OnNamed(int) {}
};
// bought and titleWhenCreated are not listed, as they serve the tests and not the view files.
ELEMENT(ShopView, Widget, title, badge, stars, panels, colors, times, metal, OnBuy, OnNamed)

namespace {

using ViewFileTest = ViewTest;

TEST_F(ViewFileTest, FillsTheFieldsOfItsClass) {
    Write("ShopView", R"(
        <ShopView metal="silver" times="0.5, 2" colors="common: #FF0000, rare: #00FF00">
          <Column>
            <Picture id="stars" name="first"/>
            <Label id="title" text="Shop"/>
            <Picture id="stars"/>
            <Node id="panels[silver]"/>
          </Column>
        </ShopView>)");
    const auto& shop = host_.Views().Create<ShopView>(host_.Ui().Root());
    EXPECT_EQ(shop.titleWhenCreated, "Shop");
    EXPECT_EQ(shop.stars.size(), 2u);
    EXPECT_EQ(shop.panels.count(Metal::Silver), 1u);
    EXPECT_FALSE(shop.badge);
    EXPECT_EQ(shop.metal, Metal::Silver);
    EXPECT_EQ(shop.times, (std::vector<float>{0.5f, 2}));
    // Hex pairs become channels from 0 to 1, and a colour written without alpha is opaque: #00FF00
    // gives 0, 1, 0, 1.
    EXPECT_EQ(shop.colors.at("rare"), (Color{0, 1, 0, 1}));
}

// Values that the file sets are no news.
TEST_F(ViewFileTest, CallsNobodyWhileItLoads) {
    // Both handlers are written ahead of the values on and value, so a loader that applied
    // attributes in order and raised events would count purchases here.
    Write("ShopView", R"(
        <ShopView><Label id="title"/><Switch onToggled="OnBuy" on="true"/><SliderBar onChanged="OnBuy" value="1"/></ShopView>)");
    EXPECT_EQ(host_.Views().Create<ShopView>(host_.Ui().Root()).bought, 0);
}

// An included file sees its own parts only, takes parameters, and makes room for what the including element contains.
TEST_F(ViewFileTest, IncludesOtherFiles) {
    // The part after the bar is the default: the first Frame shows Offers, the second, which
    // passes no heading, shows none. Leaving out onGo is allowed too and gives a button without a
    // handler.
    Write(
        "Frame",
        R"(<Column><Label name="heading" text="$heading|none"/><Slot/><TextButton text="Go" onClick="$onGo"/></Column>)");
    Write("ShopView", R"(
        <ShopView>
          <Frame heading="Offers" onGo="OnBuy"><Label id="title" text="inside"/></Frame>
          <Frame name="second"/>
        </ShopView>)");
    auto& shop = host_.Views().Create<ShopView>(host_.Ui().Root());
    host_.RunFrame();
    // Without a name attribute the included node is found under the name of its file. The inner
    // label appears between heading and button, where the Slot stands.
    EXPECT_EQ(player_.TextOf("Frame"), "Offers inside Go");
    EXPECT_EQ(player_.TextOf("second"), "none Go");
    // Both frames have a button that reads Go. Switching off the second leaves one for the press,
    // the one whose handler is OnBuy.
    shop.Owner().Find("second")->SetActive(false);
    player_.Press("Go");
    EXPECT_EQ(shop.bought, 1);
}

TEST_F(ViewFileTest, CopiesElementsAsTheyWereWritten) {
    Write("ShopView", R"(
        <ShopView><Column><TextButton id="badge" active="false" text="Buy" onClick="OnBuy"/></Column><Label id="title" anchor="top"/></ShopView>)");
    auto& shop = host_.Views().Create<ShopView>(host_.Ui().Root());
    Node* pattern = shop.badge.Get();
    Node& copy = host_.Views().Copy(*pattern);
    host_.RunFrame();
    // The pattern is written with active="false", yet its copy is switched on. The copy also
    // leaves the badge field alone, which still points at the pattern.
    EXPECT_TRUE(copy.Active());
    EXPECT_EQ(copy.Parent(), pattern->Parent());
    EXPECT_EQ(shop.badge.Get(), pattern);
    // The pattern is inactive, so the press reaches the copy, and its handler still leads to the
    // same ShopView.
    player_.Press("Buy");
    EXPECT_EQ(shop.bought, 1);
}

TEST_F(ViewFileTest, SaysWhatIsWrongAndWhere) {
    // A view file can be used as an element by its name, which is how this one comes to contain
    // itself.
    Write("Loop", "<Node><Loop/></Node>");
    const struct {
        const char* view;
        const char* message;
    } cases[] = {
        {"<Node>\n<Lable/>\n</Node>", "xml:2: there is no element 'Lable' (did you mean 'Label'?)"},
        {"<Node>\n<Label\n text=\"x\"\n colour=\"gold\"/>\n</Node>",
         "xml:4: <Label> has no attribute 'colour' (did you mean 'color'?)"},
        {"<Node>\n<Label color=\"golden\"/>\n</Node>", "xml:2: 'golden' is neither a colour"},
        {"<Picture sprite=\"noSuchSprite\"/>", "xml:1: there is no sprite 'noSuchSprite'"},
        {"<Node width=\"wide\"/>", "xml:1: 'wide' is no number"},
        {"<ShopView>\n<Label id=\"title\"/>\n<Node id=\"sign\"/>\n</ShopView>", "xml:3: nothing uses the id 'sign'"},
        {"<ShopView>\n<Node id=\"title\"/>\n</ShopView>", "xml:2: <Node> is not what ShopView needs as 'title'"},
        {"<ShopView/>", "xml:1: ShopView needs an element with the id 'title'"},
        {"<ShopView>\n<Label id=\"title\"/><Button onClick=\"OnBye\"/></ShopView>",
         "xml:2: no element around has a method 'OnBye' (did you mean 'OnBuy'?)"},
        {"<ShopView>\n<Label id=\"title\"/><Button onClick=\"OnNamed\"/></ShopView>",
         "xml:2: the method 'OnNamed' of ShopView does not take"},
        {"<Node>\n<Label>text</Label>\n</Node>", "xml:2: text belongs into an attribute"},
        {"<Node>\n<Label\n</Node>", "xml:3: "},
        {"<Node>\n<Loop/></Node>", "Loop.xml:1: 'Loop' would contain itself"},
        {"", "xml:1: "},
        {"<Node name=\"\xff\"/>", "is not UTF-8"},
    };
    // Show has to throw for each entry; returning normally counts as a failure.
    for (const auto& test : cases) {
        try {
            Show(test.view);
            ADD_FAILURE() << "no error for " << test.view;
        } catch (const ViewError& error) {
            EXPECT_THAT(error.what(), testing::HasSubstr(test.message)) << test.view;
        }
    }
    // Nothing is left of them.
    host_.RunFrame();
    EXPECT_EQ(host_.Ui().Root().ChildCount(), 0u);
}

TEST_F(ViewFileTest, ShowsEditedFilesWithoutARestart) {
    Write("ShopView", R"(<ShopView><Label id="title" text="old"/></ShopView>)");
    Write("Tab", "<Node/>");
    auto& shop = host_.Views().Create<ShopView>(host_.Ui().Root());
    const auto edit = [&](const char* text) {
        Write("ShopView", text);
        // The file time is set by hand, one hour further ahead per edit, since two writes in quick
        // succession could otherwise carry the same time and look unchanged.
        std::filesystem::last_write_time(Assets::Current().Find("views", "ShopView")->file,
                                         std::filesystem::file_time_type::clock::now() + std::chrono::hours(++edits_));
        host_.Views().ReloadChanged();
        host_.RunFrame();
    };
    edit(R"(<ShopView><Label id="title" text="new"/></ShopView>)");
    EXPECT_EQ(shop.title->Text(), "new");
    // One child means that the new label took the place of the old one and was not added beside
    // it.
    EXPECT_EQ(shop.Owner().ChildCount(), 1u);
    // A faulty edit does not throw here and leaves the last good content on screen.
    edit(R"(<ShopView><Lable/></ShopView>)");
    EXPECT_EQ(shop.title->Text(), "new");

    const Ref<Node> tab = &host_.Views().Create("Tab", host_.Ui().Root());
    // The tab comes from another view and hangs below a label that the next reload replaces. It
    // has to outlive that label.
    tab->SetParent(&shop.title->Owner());
    edit(R"(<ShopView><Label id="title" text="newer"/></ShopView>)");
    EXPECT_TRUE(tab);
}

TEST_F(ViewFileTest, AFileThatWasReadAheadIsFollowedToo) {
    // Unlike the helper in the test above, this one only writes the file; the test decides when
    // the reload happens.
    const auto edit = [&](const std::string& title) {
        Write("ShopView", R"(<ShopView><Label id="title" text=")" + title + R"("/></ShopView>)");
        std::filesystem::last_write_time(Assets::Current().Find("views", "ShopView")->file,
                                         std::filesystem::file_time_type::clock::now() + std::chrono::hours(++edits_));
    };
    edit("read ahead");
    const Task<> reading = host_.Views().ReadAhead();
    host_.RunFrame();
    ASSERT_TRUE(reading.IsDone());

    // No ShopView exists yet, so only the text that was read ahead can be out of date. Create must
    // use the edited one.
    edit("unused");
    host_.Views().ReloadChanged();
    auto& shop = host_.Views().Create<ShopView>(host_.Ui().Root());
    EXPECT_EQ(shop.title->Text(), "unused");
    edit("shown");
    host_.Views().ReloadChanged();
    host_.RunFrame();
    EXPECT_EQ(shop.title->Text(), "shown");
}

}  // namespace

}  // namespace engine
