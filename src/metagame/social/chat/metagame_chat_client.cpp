/*
 * Brings the chat from login to joined rooms in steps that each start the next. AuthenticateChat()
 * asks the game server, whose answer sets the room names and makes or keeps the chat client; that
 * client authenticates, then connects, and ChatConnected() joins the named rooms. Failures on the
 * way end in ChatDisconnected(). While the game server's answer is awaited, authenticating_ is
 * set, and resetting it cancels the token by which late answers and the timer know that they no
 * longer count.
 */
#include "metagame/social/chat/metagame_chat_client.h"

#include <utility>

#include "chat/chat_builder.h"
#include "chat/chat_client.h"
#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "engine/device/device.h"
#include "engine/device/files.h"
#include "foundation/storage/local_persistence_device.h"
#include "foundation/time/safe_clock.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/social/chat/chat_credential_provider.h"
#include "metagame/social/chat/chat_room_wrapper.h"
#include "metagame/social/chat/metagame_chat_cache.h"
#include "metagame/social/chat/metagame_chat_config.h"
#include "protocol/data_chat_rooms.pb.h"
#include "protocol/routes/chat.h"

namespace metagame {

using chat::ChatAuthenticationStatus;
using chat::MqttConnectionStatus;

namespace {

// How long the game server may take to answer before the attempt is given up.
constexpr double SecondsToAuthorize = 15;

// The certificate can be trusted since it came from the game server.
chat::ChatClientInfo ToClientInfo(const protos::DataChatService& service) {
    const std::string& folder = engine::Device::Current().Folders().temporary;
    const std::string certificateFile = folder + "/chat.crt";
    // The folder has to be there before the file is written. A FileError from either step is
    // caught in MakeChatClient().
    engine::MakeFolder(folder);
    engine::WriteFile(certificateFile, service.certificate());
    return {service.gameid(),         service.webendpoint(), service.webendpoint(),
            service.brokerendpoint(), service.brokerport(),  certificateFile};
}

}  // namespace

MetagameChatClient::MetagameChatClient(MetagameProvider& provider) : MetagameClient(provider) {}
MetagameChatClient::~MetagameChatClient() = default;

void MetagameChatClient::SubscribeToRoutes() {
    Subscribe<routes::AuthorizeChatRooms>([this](const protos::DataChatRooms& push) {
        for (const std::string& room : push.rooms()) Provider().ChatCache().AddRoomName(room);
        // Without a connection only the names change, and ChatConnected() reads them when there is
        // one. With one, all rooms are joined anew, not just those in the push.
        if (IsConnected()) ChatConnected();
    });
    Subscribe<routes::UnauthorizeChatRooms>([this](const protos::DataChatRooms& push) {
        for (const std::string& room : push.rooms()) Provider().ChatCache().RemoveRoomName(room);
        // Joining anew is also how a room is left: the old ones are all cleared, and the removed
        // name isn't among those joined again.
        if (IsConnected()) ChatConnected();
    });
}

void MetagameChatClient::OnLoggedIn() {
    // What was asked on the connection before gets no answer.
    authenticating_.reset();
    AuthenticateChat();
}

void MetagameChatClient::Dispose() {
    MetagameClient::Dispose();
    authenticating_.reset();
    chatClient_.reset();
    Provider().ChatCache().ClearChatRooms();
}

bool MetagameChatClient::IsConnected() const {
    // Both are needed, since the client authenticates first and connects afterwards.
    return chatClient_ && chatClient_->AuthenticationStatus() == ChatAuthenticationStatus::Authenticated &&
           chatClient_->ConnectionStatus() == MqttConnectionStatus::Connected;
}

bool MetagameChatClient::IsConnecting() const {
    if (IsConnected()) return false;
    // Covers both waits: for the game server's answer, and for a client that has begun or finished
    // authenticating but has no connection yet.
    return authenticating_ ||
           (chatClient_ && chatClient_->AuthenticationStatus() != ChatAuthenticationStatus::NotAuthenticated);
}

void MetagameChatClient::AuthenticateChat() {
    // Nothing may start once this client's own token is cancelled.
    if (CancellationToken().IsCancelled()) return;
    // Set only by the feature flag, so a chat that the config turns off doesn't count as locked.
    wasLocked_ = !Provider().FeatureFlagCache().IsChatScreenEnabled();
    if (wasLocked_ || !Provider().ConfigCache().ChatConfig().Enabled) return ChatDisconnected();
    // A call during an attempt joins it instead of sending a second request.
    if (authenticating_) return;
    // The callbacks and the timer each hold this token, so they can still tell that their attempt
    // is over when another has taken its place in authenticating_.
    const engine::CancellationToken authorization = authenticating_.emplace().Token();
    GiveUpLater(authorization).Forget();

    protos::AuthorizeChatArgs args;
    args.set_language(foundation::LocalPersistenceDevice::Language());
    RequestOffQueue<routes::ChatAuthorizeUser>(
        args,
        [this, authorization](const protos::DataChatRooms& answer) {
            // The answer came after the time was up or after a new login, and must not disturb
            // what has happened since.
            if (authorization.IsCancelled()) return;
            // Also stops the timer, which would otherwise end a chat that is already under way.
            authenticating_.reset();
            // The names come first: a client that is still connected goes straight on to
            // ChatConnected(), which reads them.
            Provider().ChatCache().UpdateCache({answer.rooms().begin(), answer.rooms().end()});
            BuildChatClient(answer);
            ClientAuthenticateChat();
        },
        [this, authorization](const std::string&) {
            if (authorization.IsCancelled()) return;
            authenticating_.reset();
            ChatDisconnected();
        });
}

engine::Task<> MetagameChatClient::GiveUpLater(engine::CancellationToken authorization) {
    co_await engine::RealDelay(SecondsToAuthorize, authorization);
    // When the delay ends by cancellation, authenticating_ may already belong to a newer attempt,
    // which the lines below would end.
    authorization.ThrowIfCancelled();
    // Cancels the token, so an answer that comes after the time is up is ignored.
    authenticating_.reset();
    ChatDisconnected();
}

// A server that was started anew has its chat elsewhere.
void MetagameChatClient::BuildChatClient(const protos::DataChatRooms& answer) {
    protos::DataChatService place = answer.service();
    // The invitation is left out of the comparison, so that a new one alone doesn't cost a working
    // client.
    place.clear_invitation();
    const std::string service = place.SerializeAsString();
    // The new place is stored whether or not it differs. A missing client is made even for the
    // same place, as after a failed attempt to build one.
    if (std::exchange(service_, service) != service || !chatClient_) MakeChatClient(answer);
    // Has to follow MakeChatClient(), which creates the credentials before anything in it can
    // fail. A client that is kept shares this object and so gets the new invitation too.
    credentials_->SetInvitation(answer.service().invitation());
}

void MetagameChatClient::MakeChatClient(const protos::DataChatRooms& answer) {
    // The old client goes first, so a failure below leaves none, and ClientAuthenticateChat() then
    // reports the chat as disconnected.
    chatClient_.reset();
    credentials_ = std::make_shared<ChatCredentialProvider>(Provider().PlayerCache().PublicId());
    chat::ChatBuilder builder(credentials_);
    // The clock is held by reference and so has to outlive the chat client.
    builder.WithCustomRetrySettings({5, false, 1000, 6}).WithTimestampFunction([&clock = Provider().SafeClock()] {
        return clock.Now();
    });
    try {
        if (answer.has_service()) builder.WithCustomClientInfo(ToClientInfo(answer.service()));
    } catch (const engine::FileError& error) {
        return engine::LogWarning("The chat's certificate can't be kept: {}", error.what());
    }
    chatClient_ = builder.Build();
    if (!chatClient_) return;
    // A reconnection is treated like a first connection, so the rooms are joined anew and fetch
    // their history again.
    for (engine::Event<>* up : {&chatClient_->OnConnectSuccess, &chatClient_->OnReconnect})
        up->Subscribe([this] { ChatConnected(); }).Detach();
    // However the connection ends, or fails to come about, the outcome is the same.
    for (engine::Event<>* down :
         {&chatClient_->OnDisconnect, &chatClient_->OnConnectFailure, &chatClient_->OnConnectionLost}) {
        down->Subscribe([this] { ChatDisconnected(); }).Detach();
    }
}

void MetagameChatClient::ClientAuthenticateChat() {
    if (!chatClient_) return ChatDisconnected();
    Log("Authenticating Chat");
    // A kept client may have authenticated for an earlier answer, and then goes on from there.
    if (chatClient_->AuthenticationStatus() == ChatAuthenticationStatus::Authenticated) return ChatAuth();
    // The callbacks of the call that is still running will carry on.
    if (chatClient_->AuthenticationStatus() == ChatAuthenticationStatus::Authenticating) return;
    chatClient_->Authenticate([this] { ChatAuth(); }, [this](const std::string&) { ChatDisconnected(); });
}

void MetagameChatClient::ChatAuth() {
    Log("Chat Authenticated");
    // The connection's outcome arrives through the events set up in MakeChatClient(), not here.
    if (chatClient_->ConnectionStatus() == MqttConnectionStatus::Disconnected) return chatClient_->Connect();
    // An existing connection raises no new event, so the rooms are joined directly, by the names
    // just received. A client that is still connecting is left to its events.
    if (IsConnected()) ChatConnected();
}

void MetagameChatClient::ChatConnected() {
    Log("Chat Connected");
    MetagameChatCache& cache = Provider().ChatCache();
    // The old rooms have to go first, or IsSubscribedToRoom() would find them and their names
    // would be skipped.
    cache.ClearChatRooms();
    for (const std::string& name : cache.GetRoomNames()) {
        // A name can be listed twice, as when a push authorises a room that the answer had already
        // named.
        if (cache.IsSubscribedToRoom(name)) continue;
        chatClient_->SubscribeToRoom(
            name,
            [&](std::shared_ptr<chat::ChatRoom> room) {
                // The new wrapper asks for the room's history at once, and the cache owns it from
                // here on.
                cache.AddChatRoom(std::make_unique<ChatRoomWrapper>(std::move(room), Provider()));
            },
            [](const std::string& error) { engine::LogError("Failed to Subscribe to room: {}", error); });
    }
    // Clearing and adding rooms is silent, so observers have to be told here.
    cache.NotifyObservers();
}

// Gives up the connection but keeps the client for the next attempt and the rooms for reading. It
// also runs when there is no client, as when the chat is locked.
void MetagameChatClient::ChatDisconnected() {
    Log("Chat Disconnected");
    if (chatClient_) {
        chatClient_->Disconnect();
        // Without this, IsConnecting() would stay true for a client that has been given up.
        if (chatClient_->AuthenticationStatus() != ChatAuthenticationStatus::NotAuthenticated)
            chatClient_->InvalidateAuthentication();
    }
    // Observers are told even if no room has changed, since IsConnected() and IsConnecting() may
    // now answer differently.
    Provider().ChatCache().NotifyObservers();
}

void MetagameChatClient::Log(std::string_view step) const {
    // The steps are also logged before there is a client; both states are then empty.
    engine::LogInfo("{}: ({}, {}, {})", step, chatClient_ ? base::EnumName(chatClient_->AuthenticationStatus()) : "",
                    chatClient_ ? base::EnumName(chatClient_->ConnectionStatus()) : "",
                    Provider().ChatCache().ChatRooms().size());
}

}  // namespace metagame
