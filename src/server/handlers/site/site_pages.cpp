/*
 * Serves the terms, the privacy policy and the status page as HTML files from the content folder.
 * SitePage builds a handler for a file name; the handler prefers the translation named by the "fl"
 * parameter, falls back to the English file and answers 404 if that can't be read.
 */
#include "engine/device/files.h"
#include "foundation/storage/file_persistency.h"
#include "server/route_context.h"
#include "server/web_server.h"

// What players read in their browser: content/server/pages, and its folders for other languages than English.

namespace server {
namespace {

auto SitePage(const char* name) {
    // The lambda keeps the pointer and not the text, so name must outlive the handler, as string
    // literals do.
    return [name](RouteContext& context, const WebRequest& request) {
        const std::string pages = context.ContentFolder() + "/server/pages/";
        const std::string language = request.Parameter("fl");
        const std::string translated = pages + language + "/" + name + ".html";
        const bool isTranslated = foundation::FilePersistency::IsPlainName(language) && engine::FileExists(translated);
        const auto page = engine::ReadFile(isTranslated ? translated : pages + name + ".html");
        return page ? WebAnswer{.Body = *page, .Type = "text/html; charset=utf-8"} : WebAnswer{404};
    };
}

const ServePage termsPage("GET", "/policy-center/terms-of-use/", SitePage("terms"));
const ServePage privacyPage("GET", "/policy-center/privacy-policy/", SitePage("privacy"));
const ServePage statusPage("GET", "/status", SitePage("status"));

}  // namespace
}  // namespace server
