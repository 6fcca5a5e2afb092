#pragma once

#include <map>
#include <string>
#include <string_view>

namespace foundation {

// An address split at its question mark. Nothing is decoded.
class Url {
public:
    explicit Url(std::string_view url);

    // What stands before the parameters; the whole address when it has none, or more than one question mark.
    const std::string& UrlBase() const { return base_; }
    const std::map<std::string, std::string, std::less<>>& UrlParams() const { return params_; }
    // The value of a parameter; empty when it is missing.
    std::string Param(std::string_view name) const;

private:
    std::string base_;
    std::map<std::string, std::string, std::less<>> params_;
};

// A text as one part of an address: all but letters, digits and "-._~" become "%XX".
std::string EscapeForUrl(std::string_view text);

}  // namespace foundation
