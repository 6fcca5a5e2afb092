/*
 * Checks the rules of Inventory by itself, such as which class serves an item and when items join,
 * and then InventoryProvider against a scripted server with mocked routes. Both share one
 * inventory, so the effect of a provider call can be read from it directly. A route without a mock
 * fails, which serves as the case of a server that cannot be reached.
 */
#include "modules/inventory/inventory.h"

#include "modules/inventory/inventory_provider.h"
#include "protocol/inventory/earn_items.pb.h"
#include "protocol/inventory/inventory.pb.h"
#include "protocol/inventory/mark_as_seen.pb.h"
#include "protocol/routes/inventory.h"
#include "protocol/routes/inventory_cheats.h"
#include "scripted_server.h"

namespace modules::inventory {
namespace {

using testing::ElementsAre;
using testing::SizeIs;

struct Ring : Item {
    // These values remain when the custom fields lack an entry or hold one of the wrong type.
    std::int32_t Power = 3;
    std::string Stone = "none";
    FIELDS(Power, Stone)
};

struct Stack : CountableItem {
    bool Cursed = false;
    // Amount is inherited, but has to be listed here to be written along with Cursed.
    FIELDS(Amount, Cursed)
};

// Sets only the two ids. T need not be the class that the info calls for, and some tests pass a
// plain Item on purpose.
template <class T>
T Make(const std::string& id, const std::string& info) {
    T item;
    item.SetId(id);
    item.SetItemInfoId(info);
    return item;
}

class InventoryTest : public testing::ModuleTest {
protected:
    InventoryTest() {
        // Gem has no class of its own below and is served as a CountableItem; club has no flags
        // and stays a plain Item.
        provider.Configuration().Receive(
            R"({"Items": [{"Id": "gem", "Flags": ["countable"], "Metadata": {}}, {"Id": "ring", "Flags": ["ring"]},
                          {"Id": "coin", "Flags": ["countable", "cursed"]}, {"Id": "club"}]})")();
    }
    // Declared before the provider, which is built on it.
    Inventory inventory{{TypeMatch::For<Ring>({"ring"}), TypeMatch::For<Stack>({"countable", "cursed"})}};
    InventoryProvider provider{inventory, queue};
};

TEST_F(InventoryTest, TheClosestClassServesAnItem) {
    const TypeMatcher matcher({TypeMatch::For<Ring>({"a", "b"}), TypeMatch::For<Stack>({"a"}),
                               TypeMatch::For<CountableItem>({"a"}), TypeMatch::For<Item>({})});
    EXPECT_EQ(matcher.GetMatchingType({"a"}).Type, typeid(Stack));
    EXPECT_EQ(matcher.GetMatchingType({"b", "a"}).Type, typeid(Ring));
    EXPECT_EQ(matcher.GetMatchingType({}).Type, typeid(Item));
    // No class asks for "c", and an unknown flag is an error, not a reason to fall back on Item.
    EXPECT_THROW(matcher.GetMatchingType({"a", "c"}), MissingType);
}

TEST_F(InventoryTest, ItemsKeepTheFieldsOfTheirClass) {
    // The names of fields are matched whatever their case, unknown ones are dropped, and a text
    // where a number belongs leaves the 3.
    inventory.Give({{"ring", R"({"power": 7, "Unknown": 1})"}, {"ring", R"({"Power": "much"})"}, {"club", ""}});
    ASSERT_THAT(inventory.Items(), SizeIs(3));
    EXPECT_EQ(inventory.Items()[0].custom_fields(), R"({"Power":7,"Stone":"none"})");
    EXPECT_EQ(inventory.Items()[0].id().size(), 36u);
    EXPECT_EQ(inventory.GetItems<Ring>()[1].Power, 3);
    EXPECT_THAT(inventory.GetItems<Ring>(), SizeIs(2));
    EXPECT_THAT(inventory.GetItems<CountableItem>(), SizeIs(0)) << "gems would be";
    EXPECT_THROW(inventory.Give({{"sword", ""}}), std::invalid_argument);
}

TEST_F(InventoryTest, CountableItemsJoin) {
    auto two = Make<Stack>("first", "coin");
    two.Amount = 2;
    two.Cursed = true;
    // The second coin brings the usual amount of 1, so 2 + 1 makes 3. The first keeps its id and
    // its curse.
    const auto added = inventory.AddItems({ToProto(two), ToProto(Make<Item>("second", "coin"))});
    ASSERT_THAT(added, SizeIs(1));
    EXPECT_EQ(added[0].id(), "first");
    EXPECT_EQ(inventory.Items()[0].custom_fields(), R"({"Amount":3,"Cursed":true})");
}

TEST_F(InventoryTest, NoTwoItemsShareAnId) {
    inventory.AddItems({ToProto(Make<Ring>("x", "ring"))});
    // The id alone decides, so a gem clashes with a ring too.
    for (const char* info : {"ring", "gem"}) {
        EXPECT_THROW(inventory.AddItems({ToProto(Make<Item>("x", info))}), std::invalid_argument);
    }
    EXPECT_THROW(inventory.UpdateItems({ToProto(Make<Item>("y", "ring"))}), std::invalid_argument);
    EXPECT_THAT(inventory.Items(), SizeIs(1));
}

TEST_F(InventoryTest, SeenItemsAreReportedOnceTheServerKnows) {
    auto ring = Make<Ring>("x", "ring");
    ring.SetIsNew(true);
    protos::InventoryProto login;
    *login.add_items() = ToProto(ring);
    provider.OnAuthenticateOrCreate(login);
    EXPECT_TRUE(Wait(provider.MarkAsSeen("x")).Error.has_value());
    // The mark is set here at once, even though the server was not reached.
    EXPECT_FALSE(inventory.GetItem<Item>("x")->IsNew());
    client.MockRoute<routes::InventoryMarkAsSeen>(
        [](const protos::MarkAsSeenArgs&) { return protos::MarkAsSeenResponse(); });
    EXPECT_EQ(Wait(provider.MarkAsSeen("x")).Value->ItemInfoId(), "ring");
    EXPECT_EQ(Wait(provider.MarkAsSeen("y")).Error->Code, "404");
    // One event for three calls: neither the failed call nor the unknown id reports anything.
    EXPECT_THAT(events, ElementsAre("inventory.ItemSeen item_id=x"));
}

TEST_F(InventoryTest, EarnedAmountsAreSentAsTheirSum) {
    // Sends back what it was given, so the stored items show what the provider sent.
    client.MockRoute<routes::EarnItems>([](const protos::EarnItemsArgs& args) {
        protos::EarnItemsResponse answer;
        *answer.mutable_items() = args.items();
        return answer;
    });
    Wait(provider.EarnItems({ToProto(Make<CountableItem>("", "gem"))}));
    // One gem is already there, so the second is sent as the sum 1 + 1 = 2 under the id of the
    // first.
    const auto earned = *Wait(provider.EarnItems({ToProto(Make<CountableItem>("", "gem"))})).Value;
    ASSERT_THAT(earned, SizeIs(1));
    EXPECT_EQ(earned[0].id(), inventory.Items()[0].id());
    EXPECT_EQ(FromProto<CountableItem>(earned[0]).Amount, 2);
}

}  // namespace
}  // namespace modules::inventory
