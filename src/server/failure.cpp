#include "server/failure.h"

#include <algorithm>
#include <exception>
#include <string>

#include "engine/core/log.h"
#include "engine/core/utf8.h"
#include "server/bounds.h"

namespace server {
namespace {

// One line, so that no request writes lines of its own into the log.
std::string Printable(std::string_view text) {
    std::string line = engine::ToValidUtf8(engine::FirstCharacters(text, Bounds::LongestErrorText));
    std::ranges::replace_if(
        line, [](unsigned char c) { return c < ' '; }, ' ');
    return line;
}

}  // namespace

Refusal ExplainFailure(std::string_view doing) {
    try {
        throw;
    } catch (const Refusal& refusal) {
        const Refusal told{refusal.Code, Printable(refusal.Message), refusal.Metadata};
        engine::LogInfo("{} refused: {} {}", Printable(doing), told.Code, told.Message);
        return told;
    } catch (const std::exception& error) {
        engine::LogError("{} failed: {}", Printable(doing), Printable(error.what()));
    } catch (...) {
        engine::LogError("{} failed", Printable(doing));
    }
    return {"500", "The server made a mistake"};
}

}  // namespace server
