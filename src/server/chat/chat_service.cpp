/*
 * Checks who may enter, read and speak in the chat, and serves its pages. An invitation made for a
 * logged-in player is traded in Register for a chat password, which the broker's callback and the
 * pages then check. Broker and pages run outside the game server's thread and reach it through
 * server_.Act and server_.Answer, so invitations_ and said_ need no lock of their own. The broker
 * doesn't deliver what users publish: the text goes to PassOnChatMessage instead.
 */
#include "server/chat/chat_service.h"

#include <charconv>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <utility>

#include "engine/core/log.h"
#include "engine/device/base64.h"
#include "engine/device/files.h"
#include "engine/device/guid.h"
#include "protocol/data_chat_rooms.pb.h"
#include "server/accounts.h"
#include "server/bounds.h"
#include "server/chat/chat_rooms.h"
#include "server/failure.h"
#include "server/server_key.h"

namespace server {

namespace {

constexpr std::string_view HistoryPath = "/history/";

// Empty when the body has no such text.
std::string TextInBody(const WebRequest& request, const char* name) {
    // Without exceptions, a broken body gives a discarded value. Looking up a name in that, or in
    // JSON that is no object, finds nothing, so both end as an empty text.
    const auto body = nlohmann::json::parse(request.Body, nullptr, false);
    const auto found = body.find(name);
    return found != body.end() && found->is_string() ? found->get<std::string>() : std::string();
}

// Empty unless the request carries a password for this user.
std::string PasswordInHeader(const WebRequest& request, const std::string& user) {
    constexpr std::string_view scheme = "Basic ";
    const auto header = request.Headers.find("authorization");
    if (header == request.Headers.end() || !header->second.starts_with(scheme)) return {};
    const std::string both = engine::FromBase64(header->second.substr(scheme.size())).value_or("");
    // The user is compared together with the colon, so only the first one after the name
    // separates. For the user "ab", "ab:x:y" gives the password "x:y", while "abc:x" gives none.
    return both.starts_with(user + ":") ? both.substr(user.size() + 1) : std::string();
}

// AnswerPage has matched HistoryPath already, so what follows it is the topic. The password is
// checked before the room: 401 tells that the user isn't proved, 403 that this user may not read
// here.
WebAnswer AnswerHistory(RouteContext& context, const WebRequest& request) {
    const std::string user = request.Parameter("userid");
    const std::string topic = request.Path.substr(HistoryPath.size());
    if (!IsChatPassword(context, user, PasswordInHeader(request, user))) return {401};
    if (!MayReadChat(context, user, topic)) return {403};
    const std::string text = request.Parameter("limit");
    int limit = Bounds::MostChatHistory;
    // On failure from_chars leaves the number untouched, so a text that doesn't start with a
    // number keeps the default. "20x" counts as 20.
    std::from_chars(text.data(), text.data() + text.size(), limit);
    return {.Body = DescribeChatHistory(context, topic, limit)};
}

}  // namespace

ChatService::ChatService(const std::string& folder, const std::string& address, Server server)
    : server_(std::move(server)),
      options_{folder, address, std::filesystem::absolute(folder + "/chat.key"),
               std::filesystem::absolute(folder + "/chat.crt")} {
    engine::MakeFolder(folder);
    // The folder has to exist by now, and the certificate can be read only after this. The paths
    // in options_ could be made earlier, as absolute() doesn't need the files.
    MakeServerKey(options_.KeyFile, options_.CertificateFile);
    certificate_ = engine::ReadFile(options_.CertificateFile).value();
    const ServePage::Page page = [this](RouteContext& context, const WebRequest& request) {
        return AnswerPage(context, request);
    };
    StartBroker();
    // The handler keeps a copy of page, since the local one ends with the constructor. A body that
    // is too long is turned away here, before it takes up the server's thread.
    pages_.emplace(
        0,
        [this, page](const WebRequest& request) {
            return request.Body.size() > Bounds::LongestText ? WebAnswer{413} : server_.Answer(page, request);
        },
        WebServer::Tls{address, options_.KeyFile, options_.CertificateFile});
}

// Also replaces a broker that has ended. The callback has to answer each question with yes or no,
// so failures are logged and count as no.
void ChatService::StartBroker() {
    using broker_link::Question;
    broker_.emplace(options_, [this](Question question, const std::string& user, const std::string& subject,
                                     const std::string& payload) {
        bool may = false;
        try {
            // The work writes to may by reference, so Act must not return before it has run.
            server_.Act([&](RouteContext& context) {
                if (question == Question::MayConnect) may = IsChatPassword(context, user, subject);
                if (question == Question::MayRead) may = MayReadChat(context, user, subject);
                // Here may stays false even for a message that is passed on, so the broker drops
                // the original. MaySpeak comes first, so that one over the limit never reaches the
                // room.
                if (question == Question::MayPublish && MaySpeak(user, context.NowMilliseconds()))
                    PassOnChatMessage(context, user, subject, payload);
            });
        } catch (...) {
            ExplainFailure("The chat");
            // Not may: it could have been set to true before Act failed.
            return false;
        }
        return may;
    });
}

protos::DataChatService ChatService::Invite(RouteContext& context) {
    if (!broker_ || broker_->HasEnded()) StartBroker();
    if (!broker_->WaitUntilListening()) {
        engine::LogWarning("The chat's broker doesn't start; see its log in {}", options_.Folder);
        throw Refusal{"OXI-600", "chat_connection_failed"};
    }
    // Invitations that were never used are cleared away here. One whose Until equals the present
    // second still counts, as it does in Register.
    std::erase_if(invitations_, [&](const auto& each) { return each.second.Until < context.Now(); });
    context.KeepAnswerSecret();
    const std::string invitation = engine::RandomGuid();
    // Only the hash is kept. Asking again overwrites the player's earlier invitation, which is
    // then worthless.
    invitations_[context.PlayerId()] = {HashOfSecret(invitation), context.Now() + Bounds::SecondsToRegisterForChat};

    // A server that listens on both kinds of addresses sees those of the older kind in the form of the newer.
    constexpr std::string_view mapped = "::ffff:";
    const std::string address = server_.AddressFor(context.PlayerId());
    const std::string host = address.substr(address.starts_with(mapped) ? mapped.size() : 0);
    protos::DataChatService service;
    service.set_gameid(ChatGameId);
    // An address with colons needs brackets in front of a port. The broker's endpoint goes without
    // them, because its port has a field of its own.
    service.set_webendpoint((host.find(':') == std::string::npos ? host : "[" + host + "]") + ":" +
                            std::to_string(pages_->Port()));
    service.set_brokerendpoint(host);
    service.set_brokerport(broker_->Port());
    service.set_certificate(certificate_);
    service.set_invitation(invitation);
    return service;
}

bool ChatService::MaySpeak(const std::string& user, std::int64_t utcMilliseconds) {
    // Refused messages are counted too. The one that brings the count to exactly
    // ChatMessagesPerMinute still passes.
    return ++said_.Of(user, utcMilliseconds) <= Bounds::ChatMessagesPerMinute;
}

void ChatService::Publish(const std::string& topic, const std::string& payload) {
    if (broker_) broker_->Publish(topic, payload);
}

WebAnswer ChatService::AnswerPage(RouteContext& context, const WebRequest& request) {
    if (request.Method == "POST" && request.Path == "/api/v1/authenticate") return Authenticate(context, request);
    // Only the end of the path is compared here; Register checks the rest, for which it needs the
    // player's id from the body.
    if (request.Method == "PUT" && request.Path.ends_with("/register")) return Register(context, request);
    if (request.Method == "GET" && request.Path.starts_with(HistoryPath)) return AnswerHistory(context, request);
    return {404};
}

WebAnswer ChatService::Authenticate(RouteContext& context, const WebRequest& request) {
    const std::string user = TextInBody(request, "username");
    if (!IsChatPassword(context, user, TextInBody(request, "password"))) return {401};
    // Whoever has logged in with a password no longer needs the invitation, so it can't be used to
    // set another one.
    invitations_.erase(PlayerOfChatUser(context, user));
    return {.Body = "{}"};
}

// Anybody can ask for it, and ids are public. Who registers is proved by the secret that only the player got, over the
// game's own connection. A new device replaces the password of the old one.
WebAnswer ChatService::Register(RouteContext& context, const WebRequest& request) {
    const std::string playerId = TextInBody(request, "userId");
    const std::string password = TextInBody(request, "password");
    const std::string path = std::string("/api/v1/game/") + ChatGameId + "/player/" + playerId + "/register";
    // The path must name the same player as the body. An empty password is refused because
    // TextInBody and PasswordInHeader return just that when there is none.
    if (request.Path != path || password.empty()) return {400};
    const auto invited = invitations_.find(playerId);
    if (invited == invitations_.end() || invited->second.Until < context.Now() ||
        invited->second.SecretHash != HashOfSecret(TextInBody(request, "invitation")))
        return {403};
    // Spent before the password is set, so that it works once. A wrong secret doesn't get this far
    // and leaves the invitation standing.
    invitations_.erase(invited);
    SetChatPassword(context, playerId, password);
    return {.Body = "{}"};
}

}  // namespace server
