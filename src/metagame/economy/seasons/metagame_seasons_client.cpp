/*
 * Sends the season requests of the client and keeps the seasons cache in step with the answers. A
 * refresh replaces the cached seasons, and it runs after login, on a server push or when called.
 * Collecting takes what the cache holds for a kind and reports it to the server, while expired
 * rewards come from the server's answer. The task versions wrap callbacks in a completion source,
 * or await the request directly, and turn errors into results.
 */
#include "metagame/economy/seasons/metagame_seasons_client.h"

#include <utility>

#include "foundation/time/safe_clock.h"
#include "metagame/economy/seasons/metagame_seasons_cache.h"
#include "metagame/economy/seasons/season_kinds.h"
#include "metagame/framework/metagame_provider.h"
#include "protocol/base.pb.h"
#include "protocol/data_season.pb.h"
#include "protocol/reward.pb.h"
#include "protocol/routes/custom_store.h"
#include "protocol/routes/seasons.h"
#include "protocol/simple_bool.pb.h"

namespace metagame {

namespace {

// The time comes from the provider's clock at the moment of the call, so build the arguments anew
// for a request instead of keeping them.
protos::CollectSeasonRewards OfKind(const std::string& kind, const MetagameProvider& provider) {
    protos::CollectSeasonRewards args;
    args.set_kind(kind);
    args.set_unixclientnow(provider.SafeClock().Now());
    return args;
}

}  // namespace

void MetagameSeasonsClient::SubscribeToRoutes() {
    Subscribe<routes::RefreshSeasonPush>([this](const protos::DefaultPush&) { Refresh({}, {}); });
}

// The refreshing flag is cleared here as well as in the refresh callbacks, so that it does not
// depend on an answer still arriving.
void MetagameSeasonsClient::Dispose() {
    RewardingClient::Dispose();
    Provider().SeasonsCache().SetIsRefreshing(false);
    Provider().SeasonsCache().Dispose();
}

void MetagameSeasonsClient::Refresh(SuccessCallback success, FailureCallback failure) {
    MetagameSeasonsCache& cache = Provider().SeasonsCache();
    cache.SetIsRefreshing(true);
    RewardingClient::Refresh<routes::SeasonsRefresh>(
        protos::DefaultArgs(),
        [&cache, success = std::move(success)](const protos::RefreshSeasonsResponse& answer) {
            // The flag falls and the cache is filled before the caller is told, so a success
            // callback that reads the cache finds the new seasons and no refresh under way.
            cache.SetIsRefreshing(false);
            cache.UpdateCache(answer.dataseasons());
            if (success) success();
        },
        [&cache, failure = std::move(failure)](const std::string& code) {
            cache.SetIsRefreshing(false);
            Fail(failure, code);
        });
}

engine::Task<Result<>> MetagameSeasonsClient::Refresh(engine::CancellationToken token) {
    // Both callbacks hold a copy of the completion source, so it outlives this call. The token
    // goes to the returned task and is not handed to the request.
    const engine::CompletionSource<Result<>> end;
    Refresh(Unguarded([end] { end.SetValue(); }),
            Unguarded([end](const std::string& code) { end.SetValue(Error(code, Error::Unexplained)); }));
    return engine::WithToken(end.Task(), std::move(token));
}

RewardsOutput MetagameSeasonsClient::CollectRewards(const std::string& kind, SuccessCallback success,
                                                    FailureCallback failure) {
    // Worked out in a statement of its own, so a kind without an origin throws before the cache is
    // asked or a request is made.
    const std::string origin = SeasonKinds::GetRewardOriginForKind(kind);
    return Collect<routes::SeasonsCollectRewards>(Provider().SeasonsCache().OptCollectRewards(kind), origin,
                                                  OfKind(kind, Provider()), std::move(success), std::move(failure));
}

void MetagameSeasonsClient::CheckExpiredRewards(const std::string& kind, Callback<bool> success,
                                                FailureCallback failure) {
    Request<routes::SeasonsHasExpiredRewards>(
        OfKind(kind, Provider()),
        [success = std::move(success)](const protos::BoolResponse& answer) {
            if (success) success(answer.result());
        },
        std::move(failure));
}

engine::Task<Result<RewardsOutput>> MetagameSeasonsClient::CollectExpiredRewards(const std::string& kind,
                                                                                 engine::CancellationToken token) {
    const engine::CompletionSource<Result<RewardsOutput>> end;
    const std::string origin = SeasonKinds::GetRewardOriginForKind(kind);
    // The rewards are applied inside the answer's callback and not by whoever awaits the task, so
    // a caller's cancelled token does not hold them back. The client's own token is tested first
    // because Rewards() is reached through `this`.
    Queue().Request<routes::SeasonsCollectExpiredRewards>(
        OfKind(kind, Provider()),
        [this, end, origin, life = CancellationToken()](const protos::RewardsResponse& answer) {
            if (!life.IsCancelled()) end.SetValue(Rewards().ApplyRewards(ToRewards(answer.rewards()), origin, false));
        },
        [end](const MetagameError& error) { end.SetValue(Error(error)); });
    return engine::WithToken(end.Task(), std::move(token));
}

engine::Task<Result<std::string>> MetagameSeasonsClient::TryCreateSeasonStoreProduct(std::string kind,
                                                                                     bool isPremiumLane,
                                                                                     std::int32_t productIndex,
                                                                                     engine::CancellationToken token) {
    // `kind` is taken by value because it is used again after the co_await, when a reference to
    // the caller's string could dangle.
    protos::TryCreateSeasonStoreProductArgs args;
    args.set_kind(kind);
    args.set_ispremiumlane(isPremiumLane);
    args.set_productindex(productIndex);
    auto request = engine::WithToken(RequestTask<routes::TryCreateSeasonStoreProduct>(args), token);
    const Result<protos::TryCreateSeasonStoreProductResponse> answer = co_await request;
    if (!answer) co_return answer.Error;
    // Stored before returning, so a caller that looks the entry up in the cache finds the same id.
    // A failed request has left above and changes nothing.
    Provider().SeasonsCache().SetProductId(kind, isPremiumLane, productIndex, answer.Data.productid());
    co_return answer.Data.productid();
}

}  // namespace metagame
