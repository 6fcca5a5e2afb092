#include "foundation/util/url.h"

#include <fmt/format.h>

#include <cctype>

#include "foundation/util/text_case.h"

namespace foundation {

Url::Url(std::string_view url) {
    if (IsBlank(url)) return;
    const auto mark = url.find('?');
    if (mark == std::string_view::npos || url.find('?', mark + 1) != std::string_view::npos) {
        base_ = url;
        return;
    }
    base_ = url.substr(0, mark);
    std::string_view query = url.substr(mark + 1);
    if (query.size() < 2) return;
    while (true) {
        const auto end = query.find('&');
        const std::string_view piece = query.substr(0, end);
        const auto equals = piece.find('=');
        const bool named = equals != std::string_view::npos && equals > 0;
        params_[std::string(named ? piece.substr(0, equals) : piece)] = named ? piece.substr(equals + 1) : "";
        if (end == std::string_view::npos) break;
        query.remove_prefix(end + 1);
    }
}

std::string Url::Param(std::string_view name) const {
    const auto found = params_.find(name);
    return found == params_.end() ? std::string() : found->second;
}

std::string EscapeForUrl(std::string_view text) {
    std::string escaped;
    for (const char letter : text) {
        const auto byte = static_cast<unsigned char>(letter);
        const bool plain = byte < 0x80 && (std::isalnum(byte) || std::string_view("-._~").find(letter) != text.npos);
        escaped += plain ? std::string(1, letter) : fmt::format("%{:02X}", byte);
    }
    return escaped;
}

}  // namespace foundation
