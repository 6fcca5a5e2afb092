#include "engine/device/files.h"
#include "server/route_context.h"
#include "server/web_server.h"

// What players read in their browser: content/server/pages.

namespace server {
namespace {

auto SitePage(const char* name) {
    return [name](RouteContext& context, const WebRequest&) {
        const auto page = engine::ReadFile(context.ContentFolder() + "/server/pages/" + name + ".html");
        return page ? WebAnswer{.Body = *page, .Type = "text/html; charset=utf-8"} : WebAnswer{404};
    };
}

const ServePage termsPage("GET", "/policy-center/terms-of-use/", SitePage("terms"));
const ServePage privacyPage("GET", "/policy-center/privacy-policy/", SitePage("privacy"));
const ServePage statusPage("GET", "/status", SitePage("status"));

}  // namespace
}  // namespace server
