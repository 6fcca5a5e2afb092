#include "session/transport/server_error.h"

#include <nlohmann/json.hpp>

#include "protocol/codec.h"
#include "protocol/error.pb.h"

namespace session {
namespace {

TavrinError Unreadable(const std::string& problem) {
    return {"TVR-BAD-ERROR", "The server's error can't be read: " + problem, {}};
}

}  // namespace

TavrinError ReadServerError(const std::string& body, protocol::Format format) {
    if (format == protocol::Format::Protobuf) {
        const auto error = protocol::Decode<protos::Error>(body);
        if (!error) return Unreadable(error.Error());
        return {error->code(), error->msg(), {error->metadata().begin(), error->metadata().end()}};
    }
    // Not a message but a plain object: it may tell more than the client knows, which must not hide its code.
    try {
        const auto error = nlohmann::json::parse(body);
        using Metadata = std::map<std::string, std::string>;
        return {error.at("code"), error.value("msg", std::string()), error.value("metadata", Metadata())};
    } catch (const nlohmann::json::exception& exception) {
        return Unreadable(exception.what());
    }
}

}  // namespace session
