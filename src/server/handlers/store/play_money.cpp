// Products that are priced in real money, paid for with money that doesn't exist. A payment makes an order; the game
// has it delivered right away, or claims it later if it was cut off in between.
#include "server/handlers/store/play_money.h"

#include <algorithm>
#include <cmath>

#include "engine/device/guid.h"
#include "metagame/economy/currencies/currencies.h"
#include "metagame/economy/premium/metagame_purchase_gifts_config.h"
#include "metagame/economy/premium/premium_kinds.h"
#include "metagame/economy/rewards/reward_rules.h"
#include "metagame/economy/store/content_rewards.h"
#include "metagame/social/mailbox/mailbox_entry.h"
#include "protocol/claim_pending_orders.pb.h"
#include "protocol/play_money.pb.h"
#include "protocol/refund.pb.h"
#include "protocol/routes/custom_store.h"
#include "protocol/simple_bool.pb.h"
#include "protocol/store/content.pb.h"
#include "protocol/store/get_pending_orders_response.pb.h"
#include "protocol/store/product.pb.h"
#include "server/bounds.h"
#include "server/handlers/economy/balances.h"
#include "server/handlers/economy/grant_rewards.h"
#include "server/handlers/mailbox/mail.h"
#include "server/handlers/seasons/seasons.h"
#include "server/handlers/store/catalogue.h"
#include "server/handlers/store/player_store.h"
#include "server/records/store.pb.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

namespace {

// This is the player's own record, so an order is opened by adding to the list and closed by
// erasing from it.
auto& GetOrders(RouteContext& context) {
    return *context.Own<protos::GetPendingOrdersResponse>().mutable_pending_orders();
}

// An order carries the content that the product had when it was paid, so a later change of the
// catalogue doesn't alter what is owed.
std::vector<metagame::Reward> GetOrderedRewards(const protos::Order& order) {
    return metagame::GetRewards(modules::content::Content::FromProto(order.content()));
}

// Tells the player of the gifts that are on offer, and unlocks those that their payments have earned.
void UpdatePurchaseGifts(RouteContext& context) {
    auto& gifts = *context.State().mutable_datapurchasegifts();
    const auto& payments = context.Own<records::StoreMemory>().payments();
    const auto& config = Config<metagame::MetagamePurchaseGiftsConfig>(context);
    for (const auto& entry : config.GetValidPurchaseGiftConfigMap(context.Now())) {
        const auto& offered = entry.second;
        const auto known = std::ranges::find(gifts, entry.first, &protos::DataPurchaseGift::key);
        // The gift is listed even before a payment counts for it, so that the game can show the
        // offer.
        protos::DataPurchaseGift& gift = known == gifts.end() ? *gifts.Add() : *known;
        gift.set_key(entry.first);
        // Payments are counted one by one, not summed up: for a Price of 5, payments of 4, 5 and
        // 10 count as two, if they were made after the start.
        const auto counted = std::ranges::count_if(payments, [&](const records::Payment& payment) {
            return payment.amount() >= offered.Price && payment.time() >= offered.UnixStartDate;
        });
        // What is unlocked stays so, even if the payments behind it are refunded or dropped from
        // the record later.
        if (gift.unixclaimunlockedat() > 0 || gift.unixclaimedat() > 0) continue;
        // At least one payment is needed, also when the configuration asks for 0.
        if (counted < std::max(1, offered.PurchasesToUnlock)) continue;
        gift.set_canclaim(true);
        gift.set_unixclaimunlockedat(context.Now());
    }
}

// The reward's type has to be the beginning of the kind, not the other way round: "pass" would fit
// the kind "pass_2", but "pass_2" wouldn't fit "pass". Without a kind, rewards for any season
// count.
bool IsForSeason(const metagame::Reward& reward, std::string_view kind = {}) {
    const bool isSeasons =
        reward.Category == metagame::Categories::Season ||
        (reward.Category == metagame::Categories::Premium && metagame::PremiumKinds::IsSeason(reward.Type));
    return isSeasons && (kind.empty() || kind.starts_with(reward.Type));
}

// The season of a pass or a pack may have ended since it was paid, or not have been opened yet.
void PrepareSeasons(RouteContext& context) {
    // Looks through all open orders, whichever is about to be delivered, and leaves the seasons
    // alone when none of them needs one.
    const bool needsThem = std::ranges::any_of(GetOrders(context), [](const protos::Order& order) {
        return std::ranges::any_of(GetOrderedRewards(order), [](const auto& reward) { return IsForSeason(reward); });
    });
    if (needsThem && UpdateSeasons(context)) context.Push<routes::RefreshSeasonPush>(context.PlayerId(), {});
}

}  // namespace

double GetMoneySpent(RouteContext& context) {
    double cents = 0;
    // The amounts come from floats, so each is rounded to whole cents before it is added. Three
    // payments of 4.99 make 1497 cents and thus 14.97, without the small errors adding up.
    for (const auto& payment : context.Own<records::StoreMemory>().payments())
        cents += std::round(payment.amount() * 100);
    return cents / 100;
}

bool RefundLastPayment(RouteContext& context) {
    auto& payments = *context.Own<records::StoreMemory>().mutable_payments();
    if (payments.empty()) return false;
    // A copy, because the payment is removed from the list before its values are used.
    const records::Payment payment = *payments.rbegin();
    payments.RemoveLast();
    auto& orders = GetOrders(context);
    // While the order is open, its gems and VIP points haven't reached the player. Dropping it is
    // enough then, and nothing may be taken back.
    if (const auto order = std::ranges::find(orders, payment.order_id(), &protos::Order::id); order != orders.end()) {
        orders.erase(order);
        return true;
    }
    protos::RefundResponse taken;
    taken.set_hardcurrencyamount(payment.hard());
    taken.set_vipexpamount(payment.vip_exp());
    // The amounts are those noted when the payment was made, so they don't depend on what the
    // product contains by now.
    TakeBack(context, {metagame::Currencies::Hard, payment.hard()});
    context.Player().set_vipexp(context.Player().vipexp() - payment.vip_exp());
    context.Push<routes::RefundPush>(context.PlayerId(), taken);
    return true;
}

// Splits each open order in two: what is for the season is granted now, and the rest remains in
// the order. An order that is left empty stays open, so that DeliverOrder still finds it by its
// id.
void DeliverToSeason(RouteContext& context, const std::string& kind) {
    std::vector<metagame::Reward> due;
    for (protos::Order& order : GetOrders(context)) {
        std::vector<metagame::Reward> rewards = GetOrderedRewards(order);
        const auto isForSeason = [&](const metagame::Reward& reward) { return IsForSeason(reward, kind); };
        if (std::ranges::none_of(rewards, isForSeason)) continue;
        std::ranges::copy_if(rewards, std::back_inserter(due), isForSeason);
        // The condition has to be the same as for the copy above, or a reward would be lost or
        // given twice.
        std::erase_if(rewards, isForSeason);
        *order.mutable_content() = metagame::ToContent(rewards).ToProto();
    }
    // Granted together after the loop, when all orders have already been reduced.
    if (!due.empty()) GrantOwedRewards(context, due);
}

// At login too, since a gift may have come on offer without any new payment.
const AtLogin offerPurchaseGifts(UpdatePurchaseGifts);

const Serve<routes::AcceptsPlayMoney> acceptsPlayMoney([](RouteContext& context, const protos::DefaultArgs&) {
    protos::BoolResponse answer;
    answer.set_result(context.AcceptsPlayMoney());
    return answer;
});

const Serve<routes::PayWithPlayMoney> payWithPlayMoney([](RouteContext& context,
                                                          const protos::PayWithPlayMoneyArgs& args) {
    // Everything that can be refused is checked before the order is made. TakeOneOf() comes last
    // because it lowers the supply.
    Check(context.AcceptsPlayMoney(), "error_store_purchases_unavailable");
    protos::Product& product = GetProduct(context, args.productid());
    const StoreCatalogue::SkuPrice* price = GetCatalogue(context).SkuPrices.Find(args.sku());
    // The sku comes with the request, so it must also be the product's own. Otherwise a product
    // could be paid at the price of another.
    Check(price && product.price().sku() == args.sku(), "error_store_product_id_not_found");
    Check(GetOrders(context).size() < Bounds::MostOpenOrders, "error_store_purchases_unavailable");
    // What isn't delivered at once comes by mail.
    CheckRoomForRewards(context, GetOrders(context).size() + 1);
    TakeOneOf(context, product);

    protos::Order& order = *GetOrders(context).Add();
    order.set_id(engine::RandomGuid());
    order.set_product_id(product.id());
    *order.mutable_content() = product.content();
    // The call alone makes the empty submessage present in the order.
    order.mutable_metagame_order();

    records::Payment& payment = *context.Own<records::StoreMemory>().add_payments();
    payment.set_order_id(order.id());
    payment.set_time(context.Now());
    payment.set_amount(price->Amount);
    // Notes what a refund has to take back. The amounts are summed, since a product may hold
    // several rewards of a type: 100 and 50 gems are noted as 150.
    for (const metagame::Reward& reward : GetOrderedRewards(order)) {
        if (reward.Type == metagame::Currencies::Hard) payment.set_hard(payment.hard() + reward.Amount);
        if (reward.Type == "vip_exp") payment.set_vip_exp(payment.vip_exp() + reward.Amount);
    }
    auto& payments = *context.Own<records::StoreMemory>().mutable_payments();
    // New payments are added at the end, so the oldest are dropped from the front. Below the limit
    // the difference is negative, and max() turns it into a deletion of nothing.
    payments.DeleteSubrange(0, std::max(0, payments.size() - Bounds::MostPayments));
    // After the payment is on record, so that it counts, and before the answer, which carries the
    // gifts.
    UpdatePurchaseGifts(context);

    protos::PayWithPlayMoneyResponse answer;
    answer.set_orderid(order.id());
    *answer.mutable_datapurchasegifts() = context.State().datapurchasegifts();
    return answer;
});

const Serve<routes::DeliverOrder> deliverOrder([](RouteContext& context, const protos::DeliverOrderArgs& args) {
    // Before the order is looked up, so that its rewards are read as they stand once the seasons
    // are up to date.
    PrepareSeasons(context);
    auto& orders = GetOrders(context);
    const auto order = std::ranges::find(orders, args.orderid(), &protos::Order::id);
    // ClaimPendingOrders may have emptied the list in the meantime and sent the goods by mail,
    // hence this error.
    Check(order != orders.end(), "pending_purchased_rewards_on_mailbox");
    // Read before the order is erased, which would invalidate the iterator.
    const std::vector<metagame::Reward> rewards = GetOrderedRewards(*order);
    orders.erase(order);
    // The answer names what was given, which needn't be the same as what was ordered.
    const ProtoRewards given = GrantOwedRewards(context, rewards);
    return metagame::ToContent({given.begin(), given.end()}).ToProto();
});

// Answers with what has taken effect; the goods come by mail.
const Serve<routes::ClaimPendingOrders> claimPendingOrders([](RouteContext& context, const protos::DefaultArgs&) {
    PrepareSeasons(context);
    std::vector<metagame::Reward> atOnce;
    for (const protos::Order& order : GetOrders(context)) {
        metagame::MailboxEntry mail = WriteMail(context, metagame::MailboxMessageType::Custom);
        mail.UnixExpiresAt = 0;
        // Each reward goes to exactly one side: into the common list that is granted below, or
        // into this order's mail.
        for (const metagame::Reward& reward : GetOrderedRewards(order))
            (metagame::RewardRules::TakesEffectAtOnce(reward) ? atOnce : mail.Rewards).push_back(reward);
        // A mail is sent even when it has nothing to carry. It then only tells that the purchase
        // is active.
        const char* message = mail.Rewards.empty() ? "mailbox_purchase_active_message" : "mailbox_purchase_message";
        mail.Metadata = {{"Title", "mailbox_purchase_title"}, {"Message", message}};
        SendMail(context, context.PlayerId(), mail);
    }
    // All orders have been split by now. If they stayed, the next claim would deliver them again.
    GetOrders(context).Clear();
    protos::ClaimPendingOrdersResponse answer;
    *answer.mutable_rewards() = GrantOwedRewards(context, atOnce);
    return answer;
});

}  // namespace server
