/*
 * Creates accounts, ties the accounts of one person together, and issues and checks the tokens
 * with which they log in. The tie is a list in the credentials of the main account: CreateAccount
 * extends it, AccountsOfPerson reads it, and the other accounts point to it by their main id.
 * Tokens are stored as hashes, ordered by last use, which both IssueToken and TokenOpens must keep
 * up. StateAtLogin brings the stored state up to date first and then adds to a copy of it what the
 * client needs from elsewhere.
 */
#include "server/accounts.h"

#include <openssl/sha.h>

#include <algorithm>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/device/guid.h"
#include "protocol/codec.h"
#include "protocol/store/store_content.pb.h"
#include "server/handlers/mailbox/mail.h"
#include "server/handlers/store/player_store.h"
#include "server/moments.h"
#include "server/records/account.pb.h"
#include "server/route.h"

namespace server {
namespace {

// As many devices stay logged in; the one that was away longest drops out.
constexpr int TokensKept = 32;

// Name and badge are read from the state of each account rather than from the credentials, so they
// are as current as that account.
protos::DataServer ServersOf(RouteContext& context) {
    protos::DataServer servers;
    servers.set_currentserver(CurrentServer(context));
    const std::string mainId = context.Own<records::Credentials>().main_id();
    for (const std::string& id : AccountsOfPerson(context)) {
        const protos::DataPlayer& player = context.Account(id).Get<protos::AuthenticatePayload>().dataplayer();
        protos::Server& server = *servers.add_servers();
        server.set_playerid(id);
        server.set_mainplayerid(mainId);
        server.set_server(player.servernumber());
        server.mutable_club()->set_name(player.username());
        server.mutable_club()->set_badgeid(player.clubbadgemask());
    }
    return servers;
}

}  // namespace

// The result is the 32 raw bytes, not hex text, and may contain zeros. One secret gives one hash,
// which lets a token be found by comparing hashes.
std::string HashOfSecret(const std::string& secret) {
    std::string hash(SHA256_DIGEST_LENGTH, '\0');
    SHA256(reinterpret_cast<const unsigned char*>(secret.data()), secret.size(),
           reinterpret_cast<unsigned char*>(hash.data()));
    return hash;
}

int CurrentServer(const RouteContext& context) {
    // Server 1 when the settings name none.
    return context.Settings().value("CurrentServer", 1);
}

std::string CreateAccount(RouteContext& context, int serverNumber, const std::string& mainId) {
    const std::string id = engine::RandomGuid();
    Document& account = context.Documents().Open("accounts/" + id);

    auto& state = account.Get<protos::AuthenticatePayload>();
    const std::string problem = protocol::DecodeInto(state, context.NewAccount(), protocol::Format::Json);
    if (!problem.empty()) throw std::runtime_error("new_account.json: " + problem);
    // These values are set after decoding, so that they replace whatever the template holds for
    // them.
    state.set_createdat(context.Now());
    state.mutable_dataplayer()->set_id(id);
    state.mutable_dataplayer()->set_servernumber(serverNumber);
    state.mutable_datatimer()->set_lastcollect(context.Now());
    state.mutable_datatimer()->set_lastrefresh(context.Now());

    // Without a main account the new one is its own: a first account A gets main id A and the list
    // [A]. Creating B with A as its main then gives B the main id A, and A's list becomes [A, B].
    const std::string& main = mainId.empty() ? id : mainId;
    account.Get<records::Credentials>().set_main_id(main);
    context.Account(main).Get<records::Credentials>().add_accounts(id);
    return id;
}

std::vector<std::string> AccountsOfPerson(RouteContext& context) {
    std::vector<std::string> ids;
    const std::string& mainId = context.Own<records::Credentials>().main_id();
    if (context.HasAccount(mainId)) {
        for (const std::string& id : context.Account(mainId).Read<records::Credentials>().accounts()) {
            if (context.HasAccount(id)) ids.push_back(id);
        }
    }
    // The player is in the result even when the main account is lost or its list lacks them, so it
    // is never empty.
    if (std::ranges::find(ids, context.PlayerId()) == ids.end()) ids.push_back(context.PlayerId());
    return ids;
}

std::string IssueToken(RouteContext& context, const std::string& playerId) {
    context.KeepAnswerSecret();
    const std::string token = engine::RandomGuid();
    auto& hashes = *context.Account(playerId).Get<records::Credentials>().mutable_token_hashes();
    // Makes room for the one that is added next: of 32 hashes the first goes (32 - 32 + 1 = 1), of
    // 40 the first nine.
    if (hashes.size() >= TokensKept) hashes.DeleteSubrange(0, hashes.size() - TokensKept + 1);
    hashes.Add(HashOfSecret(token));
    return token;
}

bool TokenOpens(Document& account, const std::string& token) {
    auto& hashes = *account.Get<records::Credentials>().mutable_token_hashes();
    const auto found = std::find(hashes.begin(), hashes.end(), HashOfSecret(token));
    if (found == hashes.end()) return false;
    // Moves the used hash to the end and keeps the order of the others: using a in [a, b, c] gives
    // [b, c, a]. IssueToken drops from the front, where the longest unused are.
    std::rotate(found, found + 1, hashes.end());
    return true;
}

bool HasToken(Document& account, const std::string& token) {
    return std::ranges::count(account.Read<records::Credentials>().token_hashes(), HashOfSecret(token)) > 0;
}

protos::AuthenticatePayload StateAtLogin(RouteContext& context) {
    context.State().set_createdat(NoLaterThan(context.Now(), context.State().createdat()));
    // Both sets of hooks run before the state is copied, so that the answer contains their
    // changes.
    BeforeRequest::RunAll(context);
    AtLogin::RunAll(context);
    // From here on a copy is filled: the server list, store and mailbox go to the client without
    // being stored in the player's state.
    protos::AuthenticatePayload state = context.State();
    *state.mutable_dataserver() = ServersOf(context);
    UpdateStore(context);
    *state.mutable_store()->mutable_store_content() = GetStore(context);
    *state.mutable_datamailbox() = GetMailbox(context, context.PlayerId());
    // The client relies on its being there, empty or not.
    state.mutable_datafriendspending();
    return state;
}

}  // namespace server
