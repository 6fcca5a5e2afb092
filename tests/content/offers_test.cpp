/*
 * Holds the badges and prices of offers against the other prices in the content files. Prices
 * works out what goods are worth in gems and how many gems a sum of dollars buys, and GetWorth
 * divides the one by the other; the two tests of badges rest on these. The other tests compare
 * gear tiers, gem packs, the choice of goods and bounties, and the shards of heroes straight from
 * the JSON. File keeps what it has parsed, so the references taken from it stay valid throughout.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <functional>
#include <limits>
#include <map>
#include <string>
#include <vector>

#include "content_files.h"

// What offers promise, worked out from the game's own prices.
namespace {

using content::File;
using content::Json;

const Json& Products() {
    return File("content/server/store")["Products"];
}

// Rounded to whole dollars, 4.99 to 5, so that Prices can split a sum into bundles with integers.
// The product must have a Sku, which CostsMoney tells.
int Dollars(const Json& product) {
    const std::string sku = product["Price"]["Sku"];
    return static_cast<int>(std::lround(File("content/server/store")["SkuPrices"][sku]["Amount"].get<double>()));
}

bool CostsMoney(const Json& product) {
    return product["Price"].contains("Sku");
}

// The gems that goods would cost. Gold, experience and dust by themselves lose their worth as a club grows, so they
// count nothing; by the hour they count.
class Prices {
public:
    // The order matters: prices from summons come first, goods of the store only fill the gaps,
    // and goods by the hour are priced last, when the worth of an hour is known.
    Prices() {
        for (const auto& [name, summon] : File("content/hero")["Summons"].items()) {
            if (summon["FallbackCost"]["Currency"] != "hard") continue;
            // Where gems can be paid in place of a summon's own currency, their amount becomes the
            // price of that currency.
            gems_[summon["Cost"]["Currency"]] = summon["FallbackCost"]["Amount"].get<double>();
        }
        const Json& items = File("content/time_consumables")["Items"];
        for (const Json& product : Products()) {
            if (product["SectionId"] == "diamond_shop") {
                bundles_[Dollars(product)] = product["Rewards"][0]["Amount"].get<int>();
            }
            // The section is asked first, so Currencies is looked up only for goods of the main
            // store.
            if (product["SectionId"] != "main_store" || !product["Price"]["Currencies"].contains("hard")) continue;
            const Json& good = product["Rewards"][0];
            // For a single piece: ten for 300 gems make 30.
            const double price = product["Price"]["Currencies"]["hard"].get<double>() / good["Amount"].get<double>();
            const auto hours = std::ranges::find(items, good["Type"], [](const Json& item) { return item["Id"]; });
            if (hours == items.end()) {
                // Unlike an assignment, this keeps a price that is already known, be it from a
                // summon or from an earlier product.
                gems_.try_emplace(good["Type"], price);
                continue;
            }
            // The dearest hour counts. Two hours for 100 gems make 50 an hour, and eight hours for
            // 320, at 40, don't lower it. A new currency starts at 0, so its first price is taken
            // as it is.
            double& hour = hours_[(*hours)["RewardCurrencyTypes"][0]];
            hour = std::max(hour, price / (*hours)["Hours"].get<double>());
        }
        for (const Json& item : items) {
            // An item is worth its hours of each currency it yields: with hours at 50 and 30 gems,
            // eight hours of both make 640. `at` throws for a currency that no product in the main
            // store has priced.
            for (const std::string currency : item["RewardCurrencyTypes"])
                gems_[item["Id"]] += hours_.at(currency) * item["Hours"].get<double>();
        }
    }

    // Goods without a price add nothing, so the sum is rather too low than too high. A hero counts
    // as 60 elite shards, whichever hero it is.
    double Of(const Json& rewards) const {
        double sum = 0;
        for (const Json& reward : rewards) {
            const bool isHero = reward["Category"] == "hero";
            const auto price = gems_.find(isHero ? "currency_shard_elite" : reward["Type"].get<std::string>());
            constexpr int shardsOfAHero = 60;
            if (price == gems_.end()) continue;
            sum += price->second * reward["Amount"].get<double>() * (isHero ? shardsOfAHero : 1);
        }
        return sum;
    }

    // Those that the same money buys in the gem shop.
    double Of(int dollars) const {
        // Buys the largest bundles first and passes the rest on: with bundles for 5, 20 and 100
        // dollars, 45 become two of 20 and one of 5. What is less than the smallest bundle buys
        // nothing. An int argument picks this overload, although Json could be made from it too.
        double sum = 0;
        for (auto bundle = bundles_.rbegin(); bundle != bundles_.rend(); ++bundle) {
            sum += dollars / bundle->first * bundle->second;
            dollars %= bundle->first;
        }
        return sum;
    }

private:
    // Gems for one piece of each good; "hard" is the gems themselves and therefore 1.
    std::map<std::string, double> gems_ = {{"hard", 1}};
    // Gems for an hour's worth of a currency, needed only while the constructor prices the items.
    std::map<std::string, double> hours_;
    // Gems by whole dollars. The order of the map lets Of start with the largest bundle.
    std::map<int, int> bundles_;
};

// How many times its price an offer is worth; of those that players put together, the worst choice.
double GetWorth(const Prices& prices, const Json& offer) {
    // A fixed offer: goods worth 1500 gems, for money that buys 500, give 3.
    if (!offer.contains("Metadata") || !offer["Metadata"].contains("FlexSlots"))
        return prices.Of(offer["Rewards"]) / prices.Of(Dollars(offer));
    double least = std::numeric_limits<double>::max();
    for (std::size_t i = 0; const Json& slots : offer["Metadata"]["FlexSlots"]) {
        // FlexPrice runs parallel to FlexSlots, so `i` must move on exactly once for each set of
        // slots.
        const std::string sku = offer["Metadata"]["FlexPrice"][i++]["SKU"];
        double worth = 0;
        for (const Json& options : slots) {
            double worst = std::numeric_limits<double>::max();
            // A player takes one option for each slot, so the cheapest stands for the slot. Of
            // expects a list, hence the array around the single option. A slot needs at least one
            // option, or the huge starting value would be added.
            for (const Json& option : options) worst = std::min(worst, prices.Of(Json::array({option})));
            worth += worst;
        }
        // A product made of nothing but the Sku is all that Dollars needs. The smallest ratio of
        // all sets is kept, so that the badge holds for each of them.
        least = std::min(worth / prices.Of(Dollars({{"Price", {{"Sku", sku}}}})), least);
    }
    return least;
}

TEST(Offers, AreWorthWhatTheirBadgesSay) {
    const Prices prices;
    std::vector<Json> offers;
    // Copied, because offers from the seasons are added to those of the store.
    std::ranges::copy_if(Products(), std::back_inserter(offers), CostsMoney);
    for (const Json& season : File("content/season")["Seasons"]) {
        for (const Json& step : season["StaticRewards"]["BasicRewards"]["FreeLane"]) {
            // These aren't filtered by CostsMoney, so one that has a badge must also have a price
            // in money.
            if (step.contains("NewProduct")) offers.push_back(step["NewProduct"][0]);
        }
    }
    int badges = 0;
    for (const Json& offer : offers) {
        // No ratio means no badge. In contextual_deals a ratio of 1.5 promises 2.5 times the
        // price; elsewhere 0.25 promises 4 times.
        const double ratio = offer.value("DiscountRatio", 0.0);
        if (ratio <= 0) continue;
        ++badges;
        // Deals for an occasion say what comes on top, in hundredths; all others the whole worth.
        const double promised = offer["SectionId"] == "contextual_deals" ? 1 + ratio : 1 / ratio;
        const double worth = GetWorth(prices, offer);
        // Together with the check below this sets a range: for a worth of 5 the badge may promise
        // from 4 to 5.005. The thousandth allows for rounding.
        EXPECT_LE(promised, worth * 1.001) << offer;
        // Heroes are worth so much that nobody would believe it.
        const bool hasHero =
            std::ranges::any_of(offer["Rewards"], [](const Json& r) { return r["Category"] == "hero"; });
        EXPECT_TRUE(hasHero || promised >= worth * 0.8) << "promises " << promised << " of " << worth << ": " << offer;
    }
    // Without it the test would pass with nothing compared if DiscountRatio were renamed in the
    // data.
    EXPECT_GT(badges, 20);

    const Json& advancement = File("content/advancement_rewards");
    const auto offer = std::ranges::find(Products(), "advancement", [](const Json& product) { return product["Id"]; });
    // OfferValue is in hundredths, so 800 promises 8 times the price. OfferTotal is divided by the
    // gems that the same money buys. The product "advancement" must exist, as the iterator is used
    // unchecked.
    EXPECT_LE(advancement["OfferValue"].get<double>() / 100,
              advancement["OfferTotal"].get<double>() / prices.Of(Dollars(*offer)));
}

TEST(Offers, AreAsMuchCheaperAsTheirBadgesSay) {
    const Prices prices;
    const auto check = [&](const Json& product) {
        if (CostsMoney(product) || product.value("DiscountRatio", 0.0) <= 0) return;
        const double price = product["Price"]["Currencies"].value("hard", 0.0);
        // For prices in gems the ratio is the part that is saved: 0.3 on goods worth 1000 gems
        // holds at a price of 700.
        EXPECT_GE(1 - price / prices.Of(product["Rewards"]), product["DiscountRatio"].get<double>() - 0.001) << product;
    };
    for (const Json& product : Products()) check(product);
    for (const Json& level : File("content/store_client")["Vips"]) std::ranges::for_each(level, check);
}

// Its tier, by what is in the name of the chest.
int GetGearTier(const Json& product) {
    // From the lowest to the highest, because the position is what gets compared.
    static const std::vector<std::string> tiers = {"x", "c", "r", "rx", "e", "ex", "l", "lx", "m"};
    for (const Json& reward : product["Rewards"]) {
        if (reward["Category"] != "chest") continue;
        const std::string name = reward["Type"].get<std::string>().substr(std::string("chest_").size());
        // From "chest_gear_rx_10" the prefix is gone already; this drops "gear_", and the next
        // line cuts "rx_10" to "rx", which is tier 3. A tier that isn't listed gives 9, one past
        // the last.
        const std::string tier = name.substr(name.find('_') + 1);
        return static_cast<int>(std::ranges::find(tiers, tier.substr(0, tier.find('_'))) - tiers.begin());
    }
    // No chest among the rewards. Below all tiers, so goods without gear never stand in the way of
    // an offer.
    return -1;
}

TEST(Offers, GearForMoneyIsBetterThanGearForGold) {
    const auto from = [](const Json& product) { return product.value("AfterStage", 0); };
    const auto until = [](const Json& product) { return product.value("UntilStage", 1000); };
    int offers = 0;
    for (const Json& offer : Products()) {
        if (!CostsMoney(offer) || GetGearTier(offer) < 0) continue;
        ++offers;
        for (const Json& other : Products()) {
            // Only what is on sale at the same stages is compared. A product until stage 50 and
            // another from 50 on don't meet, because AfterStage itself isn't included yet.
            if (other["SectionId"] != "main_store" || from(other) >= until(offer) || from(offer) >= until(other))
                continue;
            EXPECT_GT(GetGearTier(offer), GetGearTier(other)) << offer["Id"] << " beside " << other["Id"];
        }
    }
    EXPECT_GT(offers, 0);
}

TEST(Offers, ALargerPackOfGemsIsNeverTheWorseDeal) {
    for (const char* section : {"diamond_shop", "diamond_shop_double"}) {
        // Sorted by price, so that the loop below goes from the cheapest pack to the dearest.
        std::map<double, double> gemsForADollar;
        for (const Json& pack : Products()) {
            if (pack["SectionId"] != section) continue;
            const std::string sku = pack["Price"]["Sku"];
            // The exact price, since the whole dollars of Dollars would distort what small packs
            // give.
            const double price = File("content/server/store")["SkuPrices"][sku]["Amount"];
            gemsForADollar[price] = pack["Rewards"][0]["Amount"].get<double>() / price;
        }
        EXPECT_GT(gemsForADollar.size(), 1);
        double least = 0;
        for (const auto& [price, gems] : gemsForADollar) {
            // Equal is allowed: 500 gems for $5 and 1000 for $10 pass, 900 for $10 don't.
            EXPECT_GE(gems, least) << section << ", the pack for $" << price;
            least = gems;
        }
    }
}

TEST(Offers, WhoPaysForOtherGoodsCanGetSome) {
    for (const Json& offer : File("content/store_client")["Offers"]) {
        if (offer["ResetCostType"] == "") continue;
        const auto& sections = File("content/server/store")["Sections"];
        const auto section = std::ranges::find(sections, offer["Id"], [](const Json& each) { return each["Id"]; });
        for (const int stage : {10, 50, 100, 150, 200, 250, 300}) {
            // Goods from 10 until 50 are on sale at stage 50 but not at 10. Where UntilStage is
            // absent, the stage itself stands in, so that such goods never run out.
            const auto goods = std::ranges::count_if(Products(), [&](const Json& product) {
                return product["SectionId"] == offer["Id"] && product.value("AfterStage", 0) < stage &&
                       product.value("UntilStage", stage) >= stage;
            });
            EXPECT_GT(section->value("Shown", 0), 0) << offer["Id"];
            // Three goods more than are shown at once, so that another draw can bring something
            // new: a section that shows 6 needs 9.
            EXPECT_GE(goods, section->value("Shown", 0) + 3) << offer["Id"] << " at stage " << stage;
        }
    }
}

TEST(Offers, WhoPaysTwiceForOtherBountiesGetsMoreThanTheFirst) {
    for (const Json& rarities : File("content/bounty")["BountyRarityPerLevel"]) {
        int solo = 0, team = 0;
        for (const Json& bounty : File("content/server/bounties")["slots"]) {
            if (std::ranges::count(rarities, bounty["bountyRarity"]) == 0) continue;
            // The conditional picks one of the two counters itself, not a copy, so the increment
            // reaches it. A place for a friend's hero makes it a team bounty.
            ++(bounty.value("friendHeroSlotsAmount", 0) > 0 ? team : solo);
        }
        // Five places for the one kind and one for the other. With twice as many, a board would swing between two sets.
        EXPECT_GE(solo, 3 * 5) << rarities;
        EXPECT_GE(team, 3 * 1) << rarities;
    }
}

TEST(Offers, AHeroCostsNoMoreThanTheShardsBesideIt) {
    for (const Json& hero : Products()) {
        // Emptiness is asked first, because the next condition reads the first reward.
        if (hero["Rewards"].empty() || hero["Rewards"][0]["Category"] != "hero" || CostsMoney(hero)) continue;
        // The same name leads to both sides: the summon "shard_..." tells how many shards a hero
        // takes, and "currency_shard_..." is the reward that sells them.
        const std::string shard = "shard_" + hero["Rewards"][0]["Type"].get<std::string>();
        const int needed = File("content/hero")["Summons"][shard]["Cost"]["Amount"];
        for (const Json& other : Products()) {
            if (other["SectionId"] != hero["SectionId"] || other["Rewards"][0]["Type"] != "currency_" + shard) continue;
            const auto price = [](const Json& product) { return product["Price"]["Currencies"].begin()->get<int>(); };
            // Multiplied before dividing, so that integers lose little: if 10 shards cost 300 and
            // 60 are needed, the hero may cost 1800 at most.
            EXPECT_LE(price(hero), price(other) * needed / other["Rewards"][0]["Amount"].get<int>()) << hero["Id"];
        }
    }
}

}  // namespace
