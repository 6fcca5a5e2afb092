/*
 * Keeps the books for one transport client: it encodes messages, numbers requests and matches what
 * the binding reports to whoever waits for it. A request leaves an entry under its number, which
 * the first answer or error takes out again, so that its handlers run at most once. Pushes go by
 * route to all handlers registered for it. Dispose sets the handle to 0, and from then on new
 * requests fail at once.
 */
#include "session/transport/tavrin_client.h"

#include <google/protobuf/message.h>

#include <nlohmann/json.hpp>
#include <utility>

#include "engine/core/faults.h"
#include "engine/core/log.h"
#include "protocol/codec.h"
#include "session/transport/plain_data.h"

namespace session {

using google::protobuf::Message;

namespace {

const TavrinError Exited{"TVR-LIB-INT", "tavrin exited", {}};

}  // namespace

TavrinClient::TavrinClient(const TavrinConfig& config, std::shared_ptr<ITavrinBinding> binding)
    : binding_(std::move(binding)),
      client_(binding_->CreateClient(config.CertificateName.has_value(), config.EnableReconnect,
                                     config.ConnectionTimeout, *this)) {
    // The name alone turns TLS on. It has to be known to the binding before Connect, which refuses
    // a TLS client without a file.
    if (config.CertificateName) binding_->SetCertificateName(*config.CertificateName);
}

TavrinClient::~TavrinClient() {
    Dispose();
}

TavrinClientState TavrinClient::State() const {
    return binding_->State(client_);
}

void TavrinClient::Connect(const std::string& host, int port,
                           const base::OrderedMap<std::string, std::string>& handshakeOptions) {
    // Starts as an object, so that no options give {} and not null.
    nlohmann::ordered_json options = nlohmann::ordered_json::object();
    for (const auto& [name, value] : handshakeOptions) options[name] = value;
    using nlohmann::ordered_json;
    // Bytes that aren't valid UTF-8 are replaced, where dump would throw by default. If the
    // binding throws, the waiting requests below are kept.
    binding_->Connect(client_, host, port, options.dump(-1, ' ', false, ordered_json::error_handler_t::replace));
    // What an earlier connection left open can't be answered any more. Whoever awaits it sees a cancellation.
    const auto forgotten = std::exchange(waiting_, {});
}

void TavrinClient::Disconnect() {
    binding_->Disconnect(client_);
}

void TavrinClient::Request(const std::string& route, const Message& argument, const Message& answerType,
                           MessageHandler action, ErrorHandler errorAction, std::uint64_t ticket) {
    if (client_ == 0) return errorAction(Exited);
    const bool plain = IsPlainData(argument);
    // The answer is read in the same format as the argument was written: JSON for plain data,
    // otherwise what the server chose. It is fixed now, so a later change of format doesn't affect
    // this request.
    const protocol::Format format = plain ? protocol::Format::Json : binding_->ClientSerializer(client_);
    std::string body = plain ? EncodePlainData(argument) : protocol::Encode(argument, format);

    const std::uint32_t request = ++lastRequest_;
    auto answered = [=, answer = std::shared_ptr<Message>(answerType.New())](const std::string& bytes) {
        const std::string problem = protocol::DecodeInto(*answer, bytes, format);
        if (problem.empty()) return action(*answer);
        errorAction({"TVR-BAD-ANSWER", "The answer of " + route + " can't be read: " + problem, {}});
    };
    // Entered before the binding is called, since it may refuse the request within the call, and
    // OnRequestError must find the entry then.
    waiting_[request] = {std::move(answered), errorAction};
    binding_->Request(client_, route, std::move(body), request, ticket);
}

void TavrinClient::OnRoute(const std::string& route, const Message& pushType, MessageHandler action) {
    // Each handler has one message that is filled anew for each push, so an action that wants to
    // keep the content has to copy it.
    listeners_[route].push_back(
        [this, push = std::shared_ptr<Message>(pushType.New()), action = std::move(action)](const std::string& body) {
            const auto format = IsPlainData(*push) ? protocol::Format::Json : binding_->ClientSerializer(client_);
            const std::string problem = protocol::DecodeInto(*push, body, format);
            // Caught in OnUserDefinedPush, which reports it for this handler and goes on to the
            // next.
            if (!problem.empty()) throw std::runtime_error(problem);
            action(*push);
        });
}

void TavrinClient::OffRoute(const std::string& route) {
    listeners_.erase(route);
}

void TavrinClient::Dispose() {
    if (client_ == 0) return;
    engine::LogInfo("TavrinClient Disposed {}", client_);
    // The handle becomes 0 before the handlers below are called: a Dispose from one of them
    // returns at once, and a Request gets the same error.
    binding_->Dispose(std::exchange(client_, 0));
    listeners_.clear();
    lastRequest_ = 0;
    for (const auto& [request, waiting] : std::exchange(waiting_, {})) waiting.Failed(Exited);
}

// A second report about the same request finds nobody.
std::optional<TavrinClient::Waiting> TavrinClient::Take(std::uint32_t request) {
    // Taken out before its handler runs, so the handler is free to make requests or dispose of the
    // client.
    auto node = waiting_.extract(request);
    if (node.empty()) return std::nullopt;
    return std::move(node.mapped());
}

void TavrinClient::OnRequestResponse(std::uint32_t request, const std::string& body) {
    if (const auto waiting = Take(request)) waiting->Answered(body);
}

void TavrinClient::OnRequestError(std::uint32_t request, const TavrinError& error) {
    if (const auto waiting = Take(request)) waiting->Failed(error);
}

void TavrinClient::OnNetworkEvent(TavrinNetWorkState state, const NetworkError& error) {
    NetWorkStateChangedEvent.Raise(state, error);
}

void TavrinClient::OnUserDefinedPush(const std::string& route, const std::string& body) {
    const auto found = listeners_.find(route);
    if (found == listeners_.end()) return;
    // A copy, because a handler may add or remove handlers of this route. Such changes count from
    // the next push on.
    const auto handlers = found->second;
    for (const auto& handler : handlers) {
        try {
            handler(body);
        } catch (...) {
            engine::ReportCurrentFault(("Push " + route).c_str());
        }
    }
}

}  // namespace session
