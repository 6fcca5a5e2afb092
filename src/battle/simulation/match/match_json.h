#pragma once

#include <stdexcept>
#include <string>
#include <string_view>

namespace battle {

struct InputData;
struct Match;

/// A match that can't be read or can't be played; the message names the entry.
class InvalidMatchError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// The compact JSON form that the match report carries.
std::string ToJson(const Match& match);
/// Members are matched by name, absent ones keep their defaults. Throws InvalidMatchError.
Match ParseMatch(std::string_view json);

/// An input as the elements of Match::InputsData hold it: all five members, absent ones as null.
std::string ToJson(const InputData& input);
/// Names match without regard to letter case. Throws InvalidMatchError.
InputData ParseInput(std::string_view json);

}  // namespace battle
