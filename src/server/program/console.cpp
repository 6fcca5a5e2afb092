/*
 * Carries out the lines typed at the running server. Obey takes the first word, finds it in the
 * Commands table and lets that entry read the remaining words from the same stream. Commands that
 * concern players or game data run inside Server.As, which supplies a RouteContext; the others act
 * on the server or its clock directly. The returned text is what the user sees, and an empty one
 * means there is nothing to say. Refusals and other exceptions become text in Obey, so commands
 * may simply throw.
 */
#include "server/program/console.h"

#include <fmt/chrono.h>
#include <google/protobuf/message.h>

#include <charconv>
#include <chrono>
#include <functional>
#include <iomanip>
#include <memory>
#include <optional>
#include <sstream>
#include <system_error>

#include "protocol/codec.h"
#include "protocol/routes.h"
#include "server/game_server.h"
#include "server/handlers/account_recovery/new_sign_in.h"
#include "server/handlers/player/find_player.h"
#include "server/handlers/store/play_money.h"

namespace server {
namespace {

struct Command {
    // The word that has to match exactly; Usage is the line that help shows for it.
    const char* Name;
    const char* Usage;
    std::function<std::string(Console, std::istringstream&)> Run;
};

// Takes the rest of the line without its leading blanks. Blanks at the end stay, and with nothing
// left the result is empty.
std::string Rest(std::istringstream& words) {
    std::string rest;
    std::getline(words >> std::ws, rest);
    return rest;
}

// A name of several words may stand in quotes.
std::string IdOf(Console console, std::string called) {
    // The stream holds its own copy of the text, so called can be overwritten while it is read.
    // Without quotes the whole text is the name, blanks included.
    if (called.starts_with('"')) std::istringstream(called) >> std::quoted(called);
    std::string id;
    // The id is read right after this call, so the function has to have run by the time As
    // returns. The other commands that fill a local variable rely on the same.
    console.Server.As("", [&](RouteContext& context) { id = FindPlayer(context, called); });
    return id;
}

// Makes the command for one kind of fault. The words are read in a fixed order: \"delay * 500 3\"
// gives the route *, 500 milliseconds and 3 times, and \"fail ROUTE 404 Not here\" gives the code
// 404 and the message \"Not here\".
std::function<std::string(Console, std::istringstream&)> Inject(FaultKind kind) {
    return [kind](Console console, std::istringstream& words) {
        std::string route;
        Fault fault{.Kind = kind};
        words >> route;
        if (kind == FaultKind::Delay) words >> fault.Milliseconds;
        if (kind == FaultKind::Fail) words >> fault.Code;
        // Tested before the optional words are read, since a missing count also makes the stream
        // fail and is no mistake. Without a count, Times keeps its default.
        if (!words) return std::string("Something is missing; see help");
        if (kind == FaultKind::Fail) {
            fault.Message = Rest(words);
        } else if (int times = 0; words >> times) {
            fault.Times = times;
        }
        console.Server.Inject(route, fault);
        return std::string();
    };
}

std::string Push(Console console, std::istringstream& words) {
    std::string player, route;
    words >> std::quoted(player) >> route;
    const protocol::RouteInfo* info = protocol::FindRoute(route);
    // Only a push route may go on, as its Answer type decides which message is built below.
    if (!info || !info->IsPush()) return "No push has the route " + route;
    auto* factory = google::protobuf::MessageFactory::generated_factory();
    const std::unique_ptr<google::protobuf::Message> message(factory->GetPrototype(info->Answer)->New());
    const std::string text = Rest(words);
    // Without JSON the message is decoded from an empty object, so its fields keep their defaults.
    // An empty problem means that the text was understood.
    const std::string problem = protocol::DecodeInto(*message, text.empty() ? "{}" : text, protocol::Format::Json);
    if (!problem.empty()) return problem;
    const std::string playerId = IdOf(console, player);
    console.Server.As(playerId, [&](RouteContext& context) { context.Push(playerId, route, *message); });
    return {};
}

std::string NewPhrase(Console console, std::istringstream& words) {
    SignIn made;
    console.Server.As(IdOf(console, Rest(words)), [&](RouteContext& context) { made = MakeNewSignIn(context); });
    return "The old ones no longer count. Settings, Account, Google Play brings the club back with the name " +
           made.Name + " and the phrase " + made.Phrase;
}

// A mistyped moment would cost everybody who logs in meanwhile what they have begun.
std::optional<std::int64_t> ReadMoment(const std::string& text) {
    using namespace std::chrono;
    constexpr milliseconds first = sys_days(2026y / December / 1).time_since_epoch();  // there was no club before
    constexpr milliseconds last = sys_days(2100y / January / 1).time_since_epoch();
    std::int64_t moment = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), moment);
    const bool isWhole = error == std::errc() && end == text.data() + text.size();
    // The whole text must be a number within the range, the end excluded. \"1800000000000\" lies
    // in January 2027 and passes; \"1800000000\", the same moment in seconds, would be in January
    // 1970 and is refused, as is \"12x\". So 0, which would let the clock run, can't come from
    // here either.
    return isWhole && moment >= first.count() && moment < last.count() ? std::optional(moment) : std::nullopt;
}

std::string SetClock(Console console, std::istringstream& words) {
    std::string typed = Rest(words);
    // If the text has only blanks or nothing, find_last_not_of gives npos, and npos + 1 wraps to
    // 0, so everything is erased.
    typed.erase(typed.find_last_not_of(" \t\r") + 1);
    const std::optional<std::int64_t> moment = ReadMoment(typed);
    const bool isMistyped = !typed.empty() && !moment;
    // There are three cases: no text sets 0 and lets the clock run, a valid moment stops it there,
    // and a mistyped one leaves it alone and is only reported.
    if (!isMistyped) {
        console.Clock.Set(moment.value_or(0));
        console.Server.TrustClock();
    }
    std::int64_t now = 0;
    // Asked of the server after the change, so the reply shows the time that requests now get.
    console.Server.As("", [&](RouteContext& context) { now = context.NowMilliseconds(); });
    const std::string time = fmt::format("{:%F %R}", fmt::localtime(now / 1000));
    if (isMistyped) {
        return fmt::format("It is still {}. The clock takes milliseconds since 1970, such as {} for now, and not {}",
                           time, now, typed);
    }
    return moment ? fmt::format("It is {} for everybody who plays here, until you type clock again", time)
                  : fmt::format("The clock runs: it is {}", time);
}

// Obey goes through these in order, and help lists them in the same order. A new command needs no
// more than an entry here.
const Command Commands[] = {
    {"delay", "delay ROUTE MILLISECONDS [TIMES]   answer late; * stands for every route", Inject(FaultKind::Delay)},
    {"stall", "stall ROUTE                        do it, but send nothing more until `well`", Inject(FaultKind::Stall)},
    {"fail", "fail ROUTE CODE [MESSAGE]          answer with an error", Inject(FaultKind::Fail)},
    {"ignore", "ignore ROUTE [TIMES]               don't answer", Inject(FaultKind::Ignore)},
    {"drop", "drop ROUTE [TIMES]                 lose the connection instead of answering",
     Inject(FaultKind::DropRequest)},
    {"forget", "forget ROUTE [TIMES]               do it, and lose the connection before the answer",
     Inject(FaultKind::DropAnswer)},
    {"well", "well                               no more trouble",
     [](Console console, std::istringstream&) {
         console.Server.ClearFaults();
         return std::string();
     }},
    {"players",
     "players                            all of them; a PLAYER below is a name or what stands before it here",
     [](Console console, std::istringstream&) {
         std::string lines;
         console.Server.As("", [&](RouteContext& context) { lines = DescribePlayers(context); });
         return lines;
     }},
    {"phrase",
     "phrase PLAYER                      a new name and phrase for a player who has lost theirs and their device",
     NewPhrase},
    {"kick", "kick [PLAYER]                      end a player's connection, or everybody's",
     [](Console console, std::istringstream& words) {
         const std::string player = Rest(words);
         // With no name there is nobody to look up: an empty id stands for everybody's
         // connections.
         console.Server.Kick(player.empty() ? "" : IdOf(console, player));
         return std::string();
     }},
    {"cut", "cut                                lose all connections",
     [](Console console, std::istringstream&) {
         console.Server.DropConnections();
         return std::string();
     }},
    {"refund", "refund PLAYER                      undo a player's last payment",
     [](Console console, std::istringstream& words) {
         bool isRefunded = false;
         console.Server.As(IdOf(console, Rest(words)),
                           [&](RouteContext& context) { isRefunded = RefundLastPayment(context); });
         return std::string(isRefunded ? "" : "Nothing was paid");
     }},
    {"push", "push PLAYER ROUTE [JSON]           send a push; a name of several words stands in \"quotes\"", Push},
    {"clock", "clock [MILLISECONDS]               stop the clock at this time since 1970, or let it run again",
     SetClock},
};

}  // namespace

std::int64_t SettableClock::UtcMilliseconds() const {
    using namespace std::chrono;
    // Read once into a local: with two reads, a Set(0) from another thread between them could make
    // this return 0 as the time.
    const std::int64_t standsAt = standsAt_;
    return standsAt != 0 ? standsAt : duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

std::string Obey(Console console, const std::string& line) {
    std::istringstream words(line);
    std::string name;
    if (!(words >> name)) return {};
    std::string help;
    for (const Command& command : Commands) {
        try {
            // The first match returns, so the help gathered so far is dropped. For a word that
            // matches nothing, \"help\" among them, the loop reaches the end and all usage lines
            // are returned.
            if (name == command.Name) return command.Run(console, words);
        } catch (const Refusal& refusal) {
            return refusal.Message;
        } catch (const std::exception& error) {
            return error.what();
        }
        help += std::string(command.Usage) + "\n";
    }
    return help;
}

}  // namespace server
