// What a playtest adds to the driver's language. README.md tells what each command is for.

#include <fmt/format.h>
#include <google/protobuf/message.h>

#include <algorithm>
#include <cctype>

#include "app/battle/single_battle.h"
#include "app/gallery/gallery.h"
#include "app/game.h"
#include "app/script/player_commands.h"
#include "base/json_fill.h"
#include "engine/driver/host.h"
#include "engine/views/value.h"
#include "foundation/localization/localization_manager.h"
#include "foundation/storage/player_run.h"
#include "foundation/ui/smart_text.h"
#include "metagame/framework/constants/onboarding.h"
#include "metagame/framework/metagame_provider.h"
#include "protocol/codec.h"
#include "protocol/data_season.pb.h"
#include "protocol/store/store_content.pb.h"
#include "server/game_server.h"
#include "server/handlers/quests/quest_steps.h"
#include "server/handlers/seasons/seasons.h"
#include "server/handlers/store/player_store.h"
#include "server/program/console.h"
#include "server/route.h"
#include "session/transport/tavrin_types.h"
#include "tour/playtest/accounts.h"
#include "tour/playtest/playtest.h"
#include "tour/playtest/second_game.h"
#include "tour/playtest/translation.h"
#include "tour/playtest/tree.h"

namespace tour {

using engine::DriverError;
using engine::ParseValue;
using server::RouteContext;
using Words = engine::Script::Words;

namespace {

// The deals and packs that the account has earned, and that would greet it at every start.
void EndOffers(server::RouteContext& context) {
    // The store and the seasons are brought up to date before they are edited, so that the loops
    // below go over the current products and seasons.
    server::UpdateStore(context);
    server::UpdateSeasons(context);
    for (protos::Product& product : *server::GetStore(context).mutable_products()) {
        const std::string& section = product.section_id();
        // The product stays in the store's list and merely has none left to sell.
        if (section == "contextual_deals" || section.ends_with("_popup")) product.set_supply(0);
    }
    for (protos::PlayerSeason& season : *server::GetSeasons(context).mutable_seasons()) {
        // The end is set just before the present, so the offer is already over when UpdateSeasons
        // runs again below.
        if (season.kind().starts_with("packoffer")) season.set_endsat(context.Now() - 1);
    }
    server::UpdateSeasons(context);
}

// For optional arguments: an index past the end gives the fallback, while a word that was given is
// returned even if it is empty.
std::string WordAt(const Words& words, std::size_t index, const char* fallback = "") {
    return index < words.size() ? words[index] : fallback;
}

// "collectRewards" is enough where only one route ends so; else "bountyHandler.collectRewards".
std::string FullRoute(const std::string& end) {
    // "*" is passed on unchanged and not looked up among the routes.
    if (end == "*") return end;
    std::vector<std::string_view> found;
    for (const protocol::RouteInfo& info : protocol::AllRoutes()) {
        // The dot keeps the match to whole parts of a route: "collectRewards" finds
        // "bountyHandler.collectRewards" but not a route whose last part merely ends in those
        // letters.
        if (info.Route == end || info.Route.ends_with("." + end)) found.push_back(info.Route);
    }
    if (found.size() == 1) return std::string(found.front());
    if (found.empty()) throw DriverError(fmt::format("no route of protocol/routes ends with '{}'", end));
    // The error lists the candidates, so that the caller can lengthen the ending until one route
    // is left.
    throw DriverError(fmt::format("'{}' may be {}", end, fmt::join(found, " or ")));
}

// DecodeInto reports a problem as text and success as an empty string. Here the text becomes a
// DriverError, so that bad JSON stops the command.
void ReadJson(google::protobuf::Message& message, const std::string& json) {
    const std::string problem = protocol::DecodeInto(message, json, protocol::Format::Json);
    if (!problem.empty()) throw DriverError(problem);
}

// The value of a step is itself a bit mask and is not shifted. Clearing 0b0010 in 0b0111 leaves
// 0b0101, so the other steps stay learnt, and forgetting a step twice changes nothing more.
void Forget(RouteContext& context, const Words& steps) {
    for (const std::string& name : steps) {
        const auto step = base::EnumFromName<metagame::Onboarding::Step>(name);
        if (!step) throw DriverError(fmt::format("the tutorial has no step '{}'", name));
        context.Player().set_onboardingstep(context.Player().onboardingstep() & ~static_cast<std::uint64_t>(*step));
    }
}

// A plain function pointer is enough because the handlers capture nothing: they get the account's
// context and the words from AddAccountCommands. This also lets the table be constexpr.
struct AccountCommand {
    const char* name;
    const char* arguments;
    void (*run)(RouteContext&, const Words&);
};

constexpr AccountCommand AccountCommands[] = {
    {"give", "THING [AMOUNT TIER]",
     [](RouteContext& context, const Words& words) {
         // Without an amount one is given, and without a tier an empty one is passed. The tier
         // travels as a view of a temporary string, which lives until Give returns.
         Give(context, words[0], ParseValue<std::int64_t>(WordAt(words, 1, "1")), WordAt(words, 2));
     }},
    {"have", "CURRENCY AMOUNT",
     [](RouteContext& context, const Words& words) {
         SetBalance(context, words[0], ParseValue<std::int64_t>(words[1]));
     }},
    {"stage", "NUMBER",
     [](RouteContext& context, const Words& words) {
         context.Player().set_campaignstageid(ParseValue<int>(words[0]));
     }},
    {"did", "QUEST_STEP [TIMES]",
     [](RouteContext& context, const Words& words) {
         server::NotifyQuestStep(context, words[0], ParseValue<std::int64_t>(WordAt(words, 1, "1")));
     }},
    {"team-level", "LEVEL",
     [](RouteContext& context, const Words& words) { SetTeamLevel(context, ParseValue<int>(words[0])); }},
    {"without", "name|guild|friends|mail|gear|portraits|offers …",
     [](RouteContext& context, const Words& words) {
         // "offers" is handled in this file and every other word goes to TakeAway. Several words
         // are worked through in the order given.
         for (const std::string& what : words) what == "offers" ? EndOffers(context) : TakeAway(context, what);
     }},
    {"untaught", "STEP …", Forget},
    {"state", "JSON",
     [](RouteContext& context, const Words& words) {
         // The JSON is read into an empty message first and then merged. By protobuf's rules
         // fields that are set replace the old ones, nested messages merge and repeated fields are
         // appended: one entry merged into a list of two makes three. So this can't shorten a
         // list.
         protos::AuthenticatePayload change;
         ReadJson(change, words[0]);
         context.State().MergeFrom(change);
     }},
};

}  // namespace

void Playtest::Play(std::string_view commands) {
    for (const Words& command : engine::Script::Split(commands)) Run(command);
}

// Routes a command in two steps. On the turn of a second game the command goes there whole, unless
// it is in staysHere_. Otherwise it runs here, and a name outside beforeStart_ first gets the game
// started through Player(), whose result isn't needed.
void Playtest::Run(const Words& command) {
    if (Second() && !staysHere_.contains(command.front())) return Second()->Run(command);
    if (!beforeStart_.contains(command.front())) Player();
    script_->Run(InTheGamesLanguage(command));
}

// Enters the name in both sets, so that Run neither starts a game for the command nor hands it to
// a second game. The name has to be read before the command is moved into the script.
void Playtest::AddSetUp(engine::Script::Command command) {
    beforeStart_.insert(command.name);
    staysHere_.insert(command.name);
    script_->Add(std::move(command));
}

void Playtest::AddCommands() {
    // The order of this method matters, because both sets are assigned and not extended. This line
    // has to precede the first AddSetUp. The assignment to staysHere_ further down drops the names
    // entered until then, so "start", "launch", "quit", "setting" and "with-store" go to the
    // second game on its turn, while set-up commands added later stay here.
    beforeStart_ = {"allow-errors", "pace", "size", "notch"};
    AddSetUp({"start", "", [this](const Words&) { Start(); }});
    AddSetUp({"launch", "", [this](const Words&) { Launch(); }});
    AddSetUp({"quit", "", [this](const Words&) {
                  // Finish comes before the game is destroyed. Without a game the command does
                  // nothing, so AddAccountCommands can run it every time.
                  if (game_) game_->Finish();
                  game_.reset();
              }});
    AddSetUp({"setting", "KEY VALUE", [this](const Words& words) {
                  engine::Settings& settings = host_->Device().Settings();
                  const auto isDigit = [](unsigned char c) { return std::isdigit(c) != 0; };
                  // The type of the setting follows from its look: "12" is stored as a number,
                  // while "-3", "1.5" and an empty value are stored as text. The digit test takes
                  // an unsigned char because isdigit is undefined for negative values.
                  if (!words[1].empty() && std::ranges::all_of(words[1], isDigit)) {
                      settings.SetInt(words[0], ParseValue<int>(words[1]));
                  } else {
                      settings.SetText(words[0], words[1]);
                  }
              }});
    AddSetUp({"with-store", "", [this](const Words&) { host_->Device().Platform().SetHasStore(true); }});
    // Of the set-up, what stands above is a device's own affair, and what follows the server's.
    staysHere_ = {"shot", "kick", "log-in-elsewhere", "cut", "push"};
    // A field of foundation::PlayerRun.
    script_->Add({"flag", "NAME [true|false]", [this](const Words& words) {
                      // The value goes into the JSON as it stands, so "flag NAME" becomes {"NAME":
                      // true}. Text would have to bring its own quotes.
                      base::FillFromJson(Provider().ThisRun(),
                                         fmt::format(R"({{"{}": {}}})", words[0], WordAt(words, 1, "true")));
                  }});
    script_->Add({"open", "VIEW", [this](const Words& words) { Open(words[0]); }});
    script_->Add({"away", "90|5m|2h|3d", [this](const Words& words) {
                      engine::Platform& platform = host_->Device().Platform();
                      platform.Paused.Raise(true);
                      // The time passes between the two Paused signals, both for the platform's
                      // background time and for the host's clock. The game thus finds the whole
                      // absence behind it when it resumes.
                      platform.PassBackgroundTime(engine::ParseDuration(words[0]));
                      host_->Skip(engine::ParseDuration(words[0]));
                      platform.Paused.Raise(false);
                  }});
    script_->Add({"expect-in-sync", "", [this](const Words&) { ExpectInSync(); }});

    // Without a game. The gallery and a single battle look after all that they need, texts included.
    const auto showAlone = [this](const char* name, const char* arguments, std::function<void(const Words&)> show) {
        // These names are not in beforeStart_, so Run still calls Player(). That leaves the game
        // out when there is neither a server nor a visit, as with the account "none"; otherwise a
        // game is started first.
        script_->Add({name, arguments, [this, show](const Words& words) {
                          show(words);
                          driver_.Advance(engine::Leisurely.pause);
                      }});
    };
    showAlone("show-view", "FILE", [this](const Words& words) {
        const engine::Task<> texts = foundation::LocalizationManager::Initialize();
        // The texts have to be loaded before the labels are connected and the view is created,
        // because no game has loaded them.
        driver_.Until([&] { return texts.IsDone(); });
        foundation::ConnectLabels();
        host_->Views().Create(words[0], host_->Ui().Root());
    });
    showAlone("show-gallery", "", [this](const Words&) { app::ShowGallery(host_->Views(), host_->Ui()); });
    showAlone("show-battle", "MATCH", [this](const Words& words) {
        // The argument is a file name without its ending: "duel" stands for
        // content/matches/duel.json in the tree.
        app::ShowBattle(*host_, TreeFolder("content") / "matches" / (words[0] + ".json"));
    });
    AddBattleCommands();
    AddAccountCommands();
    AddChatCommands();
    AddServerCommands();
    AddSecondGameCommands();
    // The game is passed as a function and not as a reference, because "quit" and "launch" replace
    // it. Asking for it starts one if there is none.
    app::AddPlayerCommands(*script_, *host_, driver_, [this]() -> app::Game& { return Game(); });
}

void Playtest::AddAccountCommands() {
    for (const AccountCommand& command : AccountCommands) {
        // The closing "quit" goes through Run as well and is not in staysHere_. On the turn of
        // other1 it therefore ends the game of other1, which is also the account that was changed.
        AddSetUp({command.name, command.arguments, [this, run = command.run](const Words& words) {
                      OnServer([&](RouteContext& context) {
                          // OnServer acts for this playtest's own player, so the context is
                          // switched to the player whose turn it is.
                          RouteContext player = context.For(IdOf(turn_));
                          run(player, words);
                      });
                      // The game learns of it at its log-in.
                      Run({"quit"});
                  }});
    }
    AddSetUp({"mail", "TITLE [THING AMOUNT]", [this](const Words& words) {
                  OnServer([&](RouteContext& context) {
                      // A running game hears of it.
                      context.LogInAs(IdOf(turn_));
                      // Without a THING an empty one is passed, which makes a mail with nothing
                      // attached; the amount then has no effect.
                      Mail(context, words[0], WordAt(words, 1), ParseValue<std::int64_t>(WordAt(words, 2, "1")));
                  });
              }});
    AddSetUp({"skip", "90|5m|2h|3d", [this](const Words& words) {
                  host_->Skip(engine::ParseDuration(words[0]));
                  // A new player has no account until the first log-in.
                  if (game_ && (!playerId_.empty() || game_->IsLoggedIn())) OnServer(server::WhilePlaying::RunAll);
                  driver_.Advance(1.5);
              }});
    AddSetUp({"set-clock", "2h|-40d", [this](const Words& words) {
                  const bool isBack = words[0].starts_with('-');
                  // The sign is taken off before parsing and put back after: "-40d" is read as
                  // "40d" and then negated.
                  const double time = engine::ParseDuration(std::string_view(words[0]).substr(isBack ? 1 : 0));
                  host_->SetClock(isBack ? -time : time);
              }});
}

void Playtest::AddServerCommands() {
    // Players are "me" and "other0", "other1", …; in a message "$me" and "$other0" stand for their ids.
    const auto withIds = [this](std::string text) {
        for (std::size_t i = 0; i <= others_.size(); ++i) {
            const std::string name = i < others_.size() ? fmt::format("$other{}", i) : "$me";
            // Each pass replaces one occurrence until none is left. PlayerId() is called just
            // where "$me" is found, so a text without it doesn't start a game to learn the id.
            for (std::size_t at; (at = text.find(name)) != std::string::npos;) {
                text.replace(at, name.size(), i < others_.size() ? others_[i] : PlayerId());
            }
        }
        return text;
    };
    AddSetUp({"request", "me|otherN ROUTE [JSON]", [this, withIds](const Words& words) {
                  const server::Handler* handler = server::FindHandler(FullRoute(words[1]));
                  if (!handler) throw DriverError("the server does not serve " + words[1]);
                  // The handler supplies an empty message of its own type, and the JSON is decoded
                  // into that. A malformed argument therefore fails before the server is touched.
                  const auto argument = handler->NewArgument();
                  ReadJson(*argument, withIds(WordAt(words, 2, "{}")));
                  // The player's word is turned into an id by the same replacement as in messages:
                  // "other0" becomes "$other0" and then the id. This happens before OnServer is
                  // entered.
                  OnServer([&, who = withIds("$" + words[0])](RouteContext& context) {
                      context.LogInAs(who);
                      handler->Run(context, *argument);
                  });
              }});

    // These are the lines of the server's console.
    const auto tell = [this](const std::string& line) {
        // The console answers with a complaint, or with an empty string when it has obeyed.
        const std::string complaint = server::Obey({Server(), serverClock_}, line);
        if (!complaint.empty()) throw DriverError(complaint);
    };
    // Errors are allowed in this game and in all second games before the fault is set, since they
    // share the server and the fault may meet a request from whichever comes first.
    const auto trouble = [this, tell](const std::string& line) {
        driver_.AllowErrors("");
        for (const auto& [who, second] : seconds_) second->Run({"allow-errors"});
        tell(line);
    };
    AddSetUp({"fail", "ROUTE [CODE MESSAGE]", [trouble](const Words& words) {
                  trouble(fmt::format("fail {} {} {}", FullRoute(words[0]), WordAt(words, 1, "OXI-600"),
                                      WordAt(words, 2, "error_generic_desc")));
              }});
    for (const char* name : {"ignore", "drop", "forget"}) {
        // These words are lines for the server's console. "forget" has nothing to do with Forget
        // above, which clears steps of the tutorial.
        AddSetUp({name, "ROUTE [TIMES]", [trouble, name](const Words& words) {
                      trouble(fmt::format("{} {} {}", name, FullRoute(words[0]), WordAt(words, 1)));
                  }});
    }
    // A slow line is no excuse for errors.
    AddSetUp({"stall", "ROUTE", [tell](const Words& words) { tell("stall " + FullRoute(words[0])); }});
    // Added without AddSetUp, so that Run first sees to a running game. Their names are in
    // staysHere_ because they act on this playtest's server even on the turn of a second game.
    for (const char* name : {"kick", "cut"}) script_->Add({name, "", [trouble, name](const Words&) { trouble(name); }});
    script_->Add(
        {"log-in-elsewhere", "", [this](const Words&) { Server().Kick(PlayerId(), session::PlayedElsewhere); }});
    AddSetUp({"lag", "SECONDS [MOST]", [this](const Words& words) {
                  const auto milliseconds = [&](std::size_t index) {
                      // Seconds become whole milliseconds, and a missing upper bound equals the
                      // lower one: "0.5" gives 500 and 500, "0.2 1" gives 200 and 1000.
                      return static_cast<int>(1000 * ParseValue<double>(WordAt(words, index, words[0].c_str())));
                  };
                  Server().Lag(milliseconds(0), milliseconds(1));
                  // What the server holds back is sent at the end of a frame, so lag follows the
                  // frames of the host. The subscription lasts until "well" or a new server resets
                  // it.
                  late_ = host_->Loop().On(engine::Phase::EndOfFrame).Subscribe([this] { Server().SendWhatIsDue(); });
              }});
    AddSetUp({"well", "", [this, tell](const Words&) {
                  late_.Reset();
                  tell("well");
              }});
    script_->Add({"push", "ROUTE [JSON]", [this, tell, withIds](const Words& words) {
                      // The message goes to this playtest's own player, whoever has the turn;
                      // "$otherN" may still appear inside the JSON.
                      tell(fmt::format("push {} {} {}", PlayerId(), FullRoute(words[0]), withIds(WordAt(words, 1))));
                  }});
}

}  // namespace tour
