/*
 * Turns the exception being handled into a log line and a Refusal for the client. A thrown Refusal
 * keeps its code and metadata, and its line is logged at once or counted under a lock until
 * TellOfCounted() sums up. Anything else is logged as an error, while the client only gets a plain
 * 500.
 */
#include "server/failure.h"

#include <algorithm>
#include <exception>
#include <mutex>
#include <string>

#include "engine/core/log.h"
#include "engine/core/utf8.h"
#include "server/bounds.h"

namespace server {
namespace {

// One line, so that no request writes lines of its own into the log.
std::string Printable(std::string_view text) {
    std::string line = engine::ToValidUtf8(engine::FirstCharacters(text, Bounds::LongestErrorText));
    // Unsigned, since the bytes of "é", 195 and 169, would be negative in a signed char and pass
    // for control characters.
    std::ranges::replace_if(
        line, [](unsigned char c) { return c < ' '; }, ' ');
    return line;
}

// Also on threads of the web server.
std::mutex counting;
int counted = 0;
std::string lastCounted;

}  // namespace

void TellOfCounted() {
    const std::lock_guard lock(counting);
    if (counted > 0) engine::LogInfo("{} more requests were refused, the last one: {}", counted, lastCounted);
    counted = 0;
}

Refusal ExplainFailure(std::string_view doing, Telling ofRefusals) {
    try {
        // Throws again what the caller is handling; outside a catch block this would end the
        // program.
        throw;
    } catch (const Refusal& refusal) {
        const Refusal told{refusal.Code, Printable(refusal.Message), refusal.Metadata};
        const std::string line = fmt::format("{} refused: {} {}", Printable(doing), told.Code, told.Message);
        if (ofRefusals == Telling::AtOnce) {
            engine::LogInfo("{}", line);
        } else {
            const std::lock_guard lock(counting);
            ++counted;
            lastCounted = line;
        }
        return told;
    } catch (const std::exception& error) {
        engine::LogError("{} failed: {}", Printable(doing), Printable(error.what()));
    } catch (...) {
        engine::LogError("{} failed", Printable(doing));
    }
    return {"500", "The server made a mistake"};
}

}  // namespace server
