// Clients keep their callbacks until the server has answered, and the screen may be gone by then. The compiler can't
// tell a callback that knows this from one that doesn't, so the sources are read: wherever a client's header has a
// callback, screens may pass only what is known to be safe.

#include <gmock/gmock.h>

#include <algorithm>
#include <cctype>
#include <filesystem>
#include <fstream>
#include <map>
#include <regex>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace {

using std::string;
using std::string_view;
constexpr auto Nowhere = string::npos;

// Each file with that ending, without comments and blanks at the beginning of lines.
std::map<string, string> Sources(const char* folder, string_view ending) {
    // The lines are joined with one space each, so that a declaration or call broken over several
    // lines reads as one and the searches below can count on single spaces. A comment is
    // recognised by two slashes with a blank after them; slashes without that blank stay.
    std::map<string, string> sources;
    for (const auto& file : std::filesystem::recursive_directory_iterator(string(HC_SOURCE_DIR) + folder)) {
        if (!file.path().string().ends_with(ending)) continue;
        string& source = sources[file.path().string()];
        std::ifstream in(file.path());
        for (string line; std::getline(in >> std::ws, line);) source += line.substr(0, line.find("// ")) + ' ';
    }
    return sources;
}

// The name that ends just before a place.
string_view NameBefore(string_view source, std::size_t end) {
    // The result is a view into the source, which has to outlive it. It is empty when no letter,
    // digit or underscore stands before the place, as at the parenthesis in "[this](auto)".
    std::size_t begin = end;
    while (begin > 0 && (std::isalnum(static_cast<unsigned char>(source[begin - 1])) || source[begin - 1] == '_'))
        --begin;
    return source.substr(begin, end - begin);
}

// What stands between a parenthesis and its partner, split at the commas. In a declaration <> are brackets too.
std::vector<string> Arguments(string_view source, std::size_t open, bool isDeclaration) {
    // In a call < may be a comparison, and the > of an arrow would close a bracket that was never
    // opened, so angles count in declarations only.
    const string_view opening = isDeclaration ? "({[<" : "({[", closing = isDeclaration ? ")}]>" : ")}]";
    // Starting with one empty element means that "()" yields one argument, not none. Declarations
    // and calls are both counted this way, so a method without parameters has fewest and most at 1
    // and a call without arguments still fits it.
    std::vector<string> arguments(1);
    int depth = 0;
    for (const char c : source.substr(open + 1)) {
        depth += (opening.find(c) != Nowhere) - (closing.find(c) != Nowhere);
        // The partner of the opening parenthesis takes the depth from 0 to -1. Commas within inner
        // brackets stand deeper than 0 and stay in their argument: "ids[0], Guard([a, b] {})"
        // gives two.
        if (depth < 0) break;
        if (depth == 0 && c == ',')
            arguments.emplace_back();
        else if (c != ' ' || !arguments.back().empty())
            arguments.back() += c;
    }
    return arguments;
}

// What one overload accepts. A parameter with a default value raises most but not fewest, and
// callbacks holds places that are counted from 0.
struct Signature {
    std::size_t fewest = 0, most = 0;  // arguments
    std::set<std::size_t> callbacks;
};
using Methods = std::map<string, std::vector<Signature>, std::less<>>;

void AddMethods(Methods& methods, string_view header, const std::regex& callbackType) {
    for (auto open = header.find('('); open != Nowhere; open = header.find('(', open + 1)) {
        const string_view name = NameBefore(header, open), before = header.substr(0, open - name.size());
        // A declared name follows its return type and a blank. After "return " or "{ " it is a
        // call in an inline body, and a name after a dot or an arrow has no blank before it.
        if (!before.ends_with(' ') || before.ends_with("return ") || before.ends_with("{ ")) continue;
        Signature& signature = methods[string(name)].emplace_back();
        for (const string& parameter : Arguments(header, open, true)) {
            // A cheap look that spares most parameters the regex. Both patterns that are passed in
            // need one of these words, so nothing is lost; a new pattern without them would need
            // this line changed too.
            const bool mayBe = parameter.find("Callback") != Nowhere || parameter.find("function") != Nowhere;
            // Here most is still the place of this parameter, since it is raised only at the end
            // of the round.
            if (mayBe && std::regex_search(parameter, callbackType)) signature.callbacks.insert(signature.most);
            signature.fewest += parameter.find('=') == Nowhere;
            ++signature.most;
        }
    }
}

// The places at which a call has callbacks, whichever of the overloads it means.
std::set<std::size_t> CallbackPlaces(const Methods& methods, string_view name, std::size_t arguments) {
    std::set<std::size_t> places;
    if (const auto found = methods.find(name); found != methods.end()) {
        for (const Signature& signature : found->second) {
            if (arguments >= signature.fewest && arguments <= signature.most)
                places.insert(signature.callbacks.begin(), signature.callbacks.end());
        }
    }
    return places;
}

// Reads the headers once and then judges one source text at a time by pattern, without knowing
// types. Two tables are kept: the methods of clients, and the methods of the UI that take a
// client's callback as a parameter and so move the question on to their callers.
class CallbackCheck {
public:
    CallbackCheck() {
        const std::regex any(R"(^(const )?(\w*Callback|std::function)\b)"), ofClients(R"(^metagame::\w+Callback\b)");
        for (const auto& [file, header] : Sources("/src/metagame", "_client.h")) AddMethods(ofClients_, header, any);
        for (const auto& [file, header] : Sources("/src/ui", ".h")) AddMethods(passedOn_, header, ofClients);
    }

    // The callbacks that could outlive their screen, and the clients that are called by a name that hides them.
    std::vector<string> Faults(const string& source) const {
        std::vector<string> faults = HiddenClients(source);
        for (auto open = source.find('('); open != Nowhere; open = source.find('(', open + 1)) {
            const string_view method = NameBefore(source, open);
            const string_view before = string_view(source).substr(0, open - method.size());
            if (!before.ends_with('.') && !before.ends_with("->")) continue;
            const bool keepsCallbacks = KeepsCallbacks(before);
            const auto arguments = Arguments(source, open, false);
            // The receiver's name chooses the table. A method of the same name on another object
            // is looked up among those that pass callbacks on.
            const auto places = CallbackPlaces(keepsCallbacks ? ofClients_ : passedOn_, method, arguments.size());
            for (std::size_t i = 0; i < arguments.size(); ++i) {
                // A lambda handed to a client or the animator counts even where the table has no
                // callback at that place, which covers methods that aren't declared in a client's
                // header.
                const bool isCallback = places.contains(i) || (keepsCallbacks && arguments[i].starts_with('['));
                if (isCallback && !IsSafe(arguments[i], source)) faults.push_back(arguments[i]);
            }
        }
        return faults;
    }

private:
    // Whether a method that follows this is a client's, or the reward animator's.
    static bool KeepsCallbacks(string_view before) {
        before.remove_suffix(before.ends_with('.') ? 1 : 2);
        // When the receiver is itself a call, its argument list is cut off to reach the name:
        // "mode.Client(provider)" becomes "mode.Client", and NameBefore gives "Client".
        if (before.ends_with(')')) before = before.substr(0, before.rfind('('));
        const string_view receiver = NameBefore(before, before.size());
        return receiver.find("lient") != Nowhere || receiver == "Rewards" || receiver == "RewardAnimator";
    }

    static bool IsSafe(const string& argument, const string& source) {
        static const std::regex safe(R"(^(\{\}$|nullptr$|\[\]|(\w+(\.|->))?Guard\(|\w+\.(Success|Failure)\())");
        // Takes the bare name out of done, done() and std::move(done). Anything more complex, such
        // as a std::bind_front, doesn't match and is reported.
        static const std::regex named(R"(^(?:std::move\()?(\w+)(?:\(\)|\))?$)");
        if (argument.empty() || std::regex_search(argument, safe)) return true;
        std::smatch found;
        if (!std::regex_match(argument, found, named)) return false;
        // A variable, a method, or a parameter whose callers are looked at in their turn.
        const string name = found[1];
        // The origins are plain text, spaces included, and are looked for in the same source only.
        // A parameter is accepted because passedOn_ has its method, so that the callers' arguments
        // are checked instead.
        const string origins[] = {" " + name + " = Guard(", name + "() { return Guard(",
                                  "metagame::SuccessCallback " + name + ",", "metagame::FailureCallback " + name + ")"};
        return std::ranges::any_of(origins, [&](const string& origin) { return source.find(origin) != Nowhere; });
    }

    static std::vector<string> HiddenClients(const string& source) {
        std::vector<string> names;
        // Going back from the call to the nearest =, ; or brace tells an assignment from a bare
        // statement. In "auto& gear = Provider().GearClient();" it stops at the = and the name
        // ends one blank before it.
        for (auto at = source.find("Client();"); at != Nowhere; at = source.find("Client();", at + 1)) {
            const auto assigned = source.find_last_of("=;{}", at);
            if (assigned != Nowhere && source[assigned] == '=') names.emplace_back(NameBefore(source, assigned - 1));
        }
        for (auto at = source.find("Client& "); at != Nowhere; at = source.find("Client& ", at + 1)) {
            const auto name = at + string_view("Client& ").size();
            names.push_back(source.substr(name, source.find_first_of(" ,;()", name) - name));
        }
        // KeepsCallbacks knows a client by these same letters, so a name that has them hides
        // nothing.
        std::erase_if(names, [](const string& name) { return name.find("lient") != Nowhere; });
        return names;
    }

    Methods ofClients_, passedOn_;
};

TEST(Callbacks, TheCheckKnowsTheWaysToGetItWrong) {
    const CallbackCheck check;
    // The tables come from the real headers, so these cases depend on them: failed_ is reported
    // only as long as a UI header declares CollectMissionItem with a client's callback in third
    // place.
    const std::pair<string, std::vector<string>> cases[] = {
        {"Provider().GearClient().RemoveGear(ids[0], id, Guard([this] { Draw(); }), [this](auto) { Close(); });",
         {"[this](auto) { Close(); }"}},
        {"const auto done = [this] { Draw(); }; client.RemoveGear(hero, id, done, {});", {"done"}},
        {"const auto done = Guard([this] { Draw(); }); client.RemoveGear(hero, id, done, reply.Failure());", {}},
        {"mode.Client(provider).HasNewMatchRecords(std::bind_front(&Pvp::Show, this), {});",
         {"std::bind_front(&Pvp::Show, this)"}},
        {"auto& gear = Provider().GearClient(); gear.RemoveGear(hero, id, [this] { Draw(); });", {"gear"}},
        {"helper_.CollectMissionItem(mission, false, failed_);", {"failed_"}},
        {"Rewards().Play(items, true, [&] { Close(); });", {"[&] { Close(); }"}},
    };
    for (const auto& [source, faults] : cases) EXPECT_EQ(check.Faults(source), faults) << source;
}

TEST(Callbacks, NoScreenHandsAClientACallbackThatCouldOutliveIt) {
    const CallbackCheck check;
    // Headers are read as well, since inline methods call clients too. Each file is judged alone,
    // and a guarded member that is set up in the header isn't recognised by name in the .cpp.
    for (const char* ending : {".h", ".cpp"}) {
        for (const auto& [file, source] : Sources("/src/ui", ending)) {
            EXPECT_THAT(check.Faults(source), testing::IsEmpty())
                << file << ": wrap a callback in Guard(…) or use a Reply, and have 'client' in the name of a client";
        }
    }
}

}  // namespace
