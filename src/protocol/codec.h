#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <variant>

namespace google::protobuf {
class Message;
}

namespace protocol {

// How messages travel: the server chooses one form for a session.
enum class Format { Json = 0, Protobuf = 1 };

// A message read from outside, or the reason why it could not be read. There is nothing in between:
// bytes that break off or break the rules give no message at all.
template <class T>
class Decoded {
public:
    explicit Decoded(T message) : result_(std::in_place_index<0>, std::move(message)) {}
    static Decoded Failure(std::string reason) { return Decoded(std::in_place_index<1>, std::move(reason)); }

    explicit operator bool() const { return result_.index() == 0; }
    const T& operator*() const& { return std::get<0>(result_); }
    T operator*() && { return std::get<0>(std::move(result_)); }
    const T* operator->() const { return &std::get<0>(result_); }
    const std::string& Error() const { return std::get<1>(result_); }

private:
    Decoded(std::in_place_index_t<1> index, std::string reason) : result_(index, std::move(reason)) {}

    std::variant<T, std::string> result_;
};

// Fills an empty message; returns what is wrong with the bytes, or nothing. After a failure the message is empty.
// For callers that know the message's type only at run time; others use Decode.
std::string DecodeInto(google::protobuf::Message& message, std::string_view bytes, Format format = Format::Protobuf);

// Reads a message. The JSON form is read strictly: a member that the schema does not know is an error.
template <class T>
Decoded<T> Decode(std::string_view bytes, Format format = Format::Protobuf) {
    T message;
    std::string error = DecodeInto(message, bytes, format);
    return error.empty() ? Decoded<T>(std::move(message)) : Decoded<T>::Failure(std::move(error));
}

// The same message always gives the same bytes. The JSON form writes fields at their defaults too; it throws for an
// Any that holds a message of no schema here.
std::string Encode(const google::protobuf::Message& message, Format format = Format::Protobuf);

// Whether two messages of one type hold the same, fields unknown to the schema included.
bool Equal(const google::protobuf::Message& a, const google::protobuf::Message& b);

}  // namespace protocol
