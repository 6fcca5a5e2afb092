#pragma once

#include <string>
#include <string_view>
#include <utility>

#include "session/client/metagame_error.h"

namespace metagame {

using session::MetagameError;

// Why a call failed: a code, and what the player is told of it, a text or its key.
struct Error {
    // The server refuses with this code what players may ask for and can't have, and gives the key of a text that tells
    // them why. All its other reasons are written for developers: they stand in the log, and players read Unexplained.
    static constexpr std::string_view Explained = "OXI-600";
    static constexpr const char* Unexplained = "error_generic_desc";

    Error() = default;
    Error(std::string code, std::string message) : Code(std::move(code)), Message(std::move(message)) {}
    explicit Error(std::string message) : Error("generic-error", std::move(message)) {}
    explicit Error(const MetagameError& error) : Error(error.Code, error.Code == Explained ? error.Msg : Unexplained) {}

    std::string Code;
    std::string Message;
};

// What an awaited call ends with. A failure is a value, never an exception:
//     co_return Error(message);            co_return data;            if (!result) Show(result.Error.Message);
template <class T = void>
struct Result {
    Result(T data) : Data(std::move(data)), Success(true) {}
    Result(metagame::Error error) : Error(std::move(error)) {}

    explicit operator bool() const { return Success; }
    operator Result<void>() const;

    T Data{};
    bool Success = false;
    metagame::Error Error;
};

template <>
struct Result<void> {
    Result() : Success(true) {}
    Result(metagame::Error error) : Error(std::move(error)) {}

    explicit operator bool() const { return Success; }

    bool Success = false;
    metagame::Error Error;
};

template <class T>
Result<T>::operator Result<void>() const {
    return Success ? Result<void>() : Result<void>(Error);
}

}  // namespace metagame
