#include "metagame/framework/login/metagame_initializer.h"

#include <map>
#include <utility>

#include "analytics/catalogue/analytics_wrapper.h"
#include "analytics/services/crashlytics_wrapper.h"
#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "foundation/config/metagame_configuration_client.h"
#include "foundation/localization/localization_extensions.h"
#include "foundation/localization/localization_manager.h"
#include "foundation/storage/local_persistence_device.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/store/metagame_store_client.h"
#include "metagame/framework/config/localization_fills_config.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/constants/ui_assets.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/hero/metagame_hero_config.h"
#include "metagame/progression/stages/campaign_place.h"
#include "protocol/configuration/get_configs.pb.h"
#include "protocol/routes/configuration.h"
#include "session/requests/imetagame_request_handler.h"

namespace metagame {

namespace {

constexpr std::int64_t LongestRoundTrip = 5;  // seconds
constexpr double LongestCatchUp = 3;          // seconds

using foundation::ConfigInfo;
using foundation::GetConfigsAnswer;
using foundation::GetConfigsQuery;
using foundation::LocalPersistenceDevice;

// Of the wallet and the inventory; the game's own are in the configuration cache.
const std::vector<std::string> ModuleConfigurations = {"wallet", "items"};

std::vector<ConfigInfo> Infos(const std::vector<std::string>& names) {
    std::vector<ConfigInfo> infos;
    for (const std::string& name : names) infos.push_back({name});
    return infos;
}

engine::Task<GetConfigsAnswer<MetagameError>> RequestConfigs(session::IMetagameClient* client, GetConfigsQuery query) {
    protos::GetConfigsArgs args;
    args.set_id(query.Id);
    args.set_security_token(query.SecurityToken);
    for (const auto& [name, hash] : query.Configs) {
        protos::ConfigSpec& spec = *args.add_configs();
        spec.set_name(name);
        spec.set_hash(hash);
    }
    auto request = client->Request<routes::GetConfigs>(args);
    session::Answer<protos::GetConfigsResponse> answer = co_await request;
    GetConfigsAnswer<MetagameError> result{{}, std::move(answer.Error)};
    if (answer) {
        for (protos::Config& config : *answer.Value->mutable_updated_configs()) {
            result.UpdatedConfigs.push_back({std::move(*config.mutable_name()), std::move(*config.mutable_data()),
                                             std::move(*config.mutable_hash())});
        }
    }
    co_return result;
}

// A log-in that failed on this side.
MetagameError Unusable(const std::string& reason, const char* code = UnusableLoginCode) {
    engine::LogError("The log-in failed: {}", reason);
    return {code, reason, {}};
}

// Heroes of some rarity can be put together from shards, which look like the hero.
void ShowHeroShards(const MetagameProvider& provider) {
    std::map<std::string, UIAssets::DynamicItem, std::less<>> shards;
    const auto heroes = provider.ConfigCache().HeroConfig().GetCollectableHeroes(CollectableContext::Of(provider));
    for (const MetagameHeroConfig::HeroItemInfo* hero : heroes) {
        const std::int32_t rarity = hero->Metadata.Rarity;
        if (rarity < 2) continue;
        const std::string name = foundation::Localize("hero_name_" + hero->Id);
        shards["currency_shard_" + hero->Id] = {
            .Icon = hero->Metadata.AssetKey + "_portrait",
            .Tier = rarity == 2 ? TierType::R : TierType::E,
            .Foreground = rarity > 2 ? "iconShardEliteForeground" : "iconShardRareForeground",
            .LocalizedName = foundation::Localize("item_name_currency_currency_shard_hero", name),
            .LocalizedDescription = foundation::Localize("item_description_currency_currency_shard_hero", name),
        };
    }
    UIAssets::AddDynamicItems(std::move(shards));
}

// Once in a run of the program.
void ReportPlayerStatus(const MetagameProvider& provider) {
    static bool isReported = false;
    if (std::exchange(isReported, true)) return;
    const MetagameCurrenciesCache& pocket = provider.CurrenciesCache();
    const CampaignPlace place = GetCampaignPlace(provider);
    analytics::AnalyticsWrapper::PlayerStatus(pocket.Soft(), pocket.Hard(), pocket.HeroExp(), pocket.Dust(),
                                              place.StageCode, place.Chapter);
}

}  // namespace

MetagameFiles MetagameFiles::OfDevice() {
    return {LocalPersistenceDevice::GetAuthenticationFile(), LocalPersistenceDevice::GetKeyFile(),
            LocalPersistenceDevice::GetConfigsPath()};
}

MetagameInitializer::MetagameInitializer(session::IMetagameClient& client, session::IMetagameRequestHandler& queue,
                                         foundation::SafeClock& safeClock, IMetagameFlowControl& flowControl,
                                         const MetagameFiles& files)
    : client_(client),
      queue_(queue),
      accounts_(files.Account, files.Key),
      configurations_(std::make_shared<foundation::ConfigurationStore>(files.Configurations)),
      provider_(std::make_unique<MetagameProvider>(
          MetagameProvider::Services{client, queue, safeClock, accounts_, *configurations_, flowControl})),
      authenticationClient_(client, accounts_) {
    for (const auto& names : {ModuleConfigurations, MetagameConfigCache::Names()}) {
        configClients_.push_back(
            std::make_shared<foundation::MetagameConfigurationClient>(Infos(names), configurations_));
    }
}

MetagameInitializer::~MetagameInitializer() {
    load_.Cancel();
}

void MetagameInitializer::Initialize() {
    hasState_ = false;
    provider_->Setup();
}

void MetagameInitializer::Dispose() {
    load_.Cancel();
    provider_->Dispose();
}

engine::Task<std::optional<MetagameError>> MetagameInitializer::Load() {
    load_ = engine::CancellationSource();
    // Requests that a lost connection leaves behind get no answer.
    session::MetagameClientStatusEventHandler& connection = *client_.StatusHandler();
    const auto lost = [this](session::IMetagameClient&, const session::NetworkError&) { load_.Cancel(); };
    disconnected_ = connection.OnDisconnectedEvent.Subscribe(lost);
    kicked_ = connection.OnKickedEvent.Subscribe(lost);
    return LogIn(load_.Token());
}

engine::Task<std::optional<MetagameError>> MetagameInitializer::LogIn(engine::CancellationToken token) {
    try {
        const int requestsMade = queue_.RequestsMade();
        const std::int64_t askedAt = provider_->SafeClock().Now();
        auto authenticating = engine::WithToken(authenticationClient_.AuthenticateOrCreate(), token);
        MetagameAuthenticationClient::Outcome login = co_await authenticating;
        // An answer that was long on its way, as when the device fell asleep, would set the clock back by as much, and
        // its state may be that of the day before.
        if (login && provider_->SafeClock().Now() - askedAt > LongestRoundTrip) {
            auto askingAgain = engine::WithToken(authenticationClient_.AuthenticateOrCreate(), token);
            login = co_await askingAgain;
        }
        if (!login) co_return login.Error;
        const protos::AuthenticatePayload& payload = login.Value->Payload;
        if (!payload.has_dataplayer() || !payload.has_datafriendspending()) {
            co_return Unusable("the server sent no player");
        }
        provider_->SafeClock().SetServerTimestamp(login.Value->ServerTimestamp);

        auto downloading = DownloadConfigurations(login.Value->Account, token);
        std::optional<MetagameError> error = co_await downloading;
        if (error) co_return error;

        // What the player did without the server knowing yet is under way, too.
        provider_->BeforeRequest.Raise();
        const bool complete = queue_.IsIdle() && queue_.RequestsMade() == requestsMade;
        if (!complete) {
            auto catchingUp = CatchUp(token);
            const bool isUpToDate = co_await catchingUp;
            // What the player sees holds all that was done. This log-in's state doesn't, and would take it back.
            if (isUpToDate || hasState_) co_return std::nullopt;
        }
        Accept(*login.Value);
        co_return std::nullopt;
    } catch (const engine::TaskCancelled&) {
        throw;
    } catch (const foundation::DamagedAccount& error) {
        co_return Unusable(error.what(), DamagedAccountCode);
    } catch (const std::exception& error) {
        co_return Unusable(error.what());
    }
}

engine::Task<std::optional<MetagameError>> MetagameInitializer::DownloadConfigurations(
    foundation::AccountRecord account, engine::CancellationToken token) {
    std::vector<engine::Task<std::optional<MetagameError>>> downloads;
    for (const auto& client : configClients_) {
        // The preparation may outlast this object, and keeps its client with it. By then the session may be gone.
        const auto request = [session = &client_, client, token](GetConfigsQuery query) {
            token.ThrowIfCancelled();
            return RequestConfigs(session, std::move(query));
        };
        downloads.push_back(engine::WithToken(
            client->RequestConfigs<MetagameError>(account.Id, account.SecurityToken, request), token));
    }
    std::optional<MetagameError> first;
    for (const auto& download : downloads) {
        std::optional<MetagameError> error = co_await download;
        if (!first) first = std::move(error);
    }
    co_return first;
}

void MetagameInitializer::Accept(const Authentication& login) {
    hasState_ = true;
    analytics::CrashlyticsWrapper::EnableLogging(login.Payload.has_logs());
    if (login.Payload.has_store()) provider_->StoreClient().OnAuthenticated(login.Payload.store());
    provider_->UpdateCaches({login.Payload, login.Account});
    provider_->OnLoggedIn();
    foundation::SetLocalizationFills(provider_->ConfigCache().LocalizationFills());
    ShowHeroShards(*provider_);
    // Their names are finished texts, and the player's language may still be on its way.
    textsChanged_ = foundation::LocalizationManager::TextsChanged().Subscribe([this] { ShowHeroShards(*provider_); });
    ReportPlayerStatus(*provider_);
}

// Requests that were still under way at the log-in may be missing in what it brought, or be part of it before their
// answers are there. These belong to the state that the player knows, as if the connection had never been lost; so they
// come first, and the whole state after them. False when that takes long: then it goes on beside the game.
engine::Task<bool> MetagameInitializer::CatchUp(engine::CancellationToken token) {
    queue_.ResumeRequests();
    const double end = engine::FrameLoop::Current().RealTime() + LongestCatchUp;
    completion_ = LogInAgainWhenIdle(token);
    auto patience = engine::Until(
        [this, end] { return completion_.IsDone() || engine::FrameLoop::Current().RealTime() > end; }, token);
    co_await patience;
    co_return completion_.Succeeded() && completion_.Result();
}

engine::Task<bool> MetagameInitializer::LogInAgainWhenIdle(engine::CancellationToken token) {
    for (bool complete = false; !complete;) {
        auto idle = engine::Until([this] { return queue_.IsIdle(); }, token);
        co_await idle;
        const int requestsMade = queue_.RequestsMade();
        auto authenticating = engine::WithToken(authenticationClient_.AuthenticateOrCreate(), token);
        const MetagameAuthenticationClient::Outcome login = co_await authenticating;
        if (!login) {
            // The next connection brings what this one has not.
            client_.ForceDisconnect();
            co_return false;
        }
        provider_->BeforeRequest.Raise();
        complete = queue_.IsIdle() && queue_.RequestsMade() == requestsMade;
        if (complete) Accept(*login.Value);
    }
    co_return true;
}

}  // namespace metagame
