/*
 * Ties sign-in identities to accounts through two records that have to agree: an IdentityOwner
 * document, which leads from an identity to a player and holds the hash of its token, and an entry
 * in that player's Credentials, which leads back to the document. Link and Unlink change both
 * together. FindOwner checks the token and gives a player id, which Describe turns into a summary
 * with an access token. Linking, listing and unlinking by request act on the player who is logged
 * in, and MakeNewSignIn replaces all their identities with a fresh one.
 */
#include <google/protobuf/empty.pb.h>

#include <algorithm>
#include <nlohmann/json.hpp>
#include <string_view>

#include "engine/device/guid.h"
#include "engine/device/hash.h"
#include "foundation/util/phrase_token.h"
#include "protocol/account-recovery/associate_account_response.pb.h"
#include "protocol/account-recovery/associate_account_to_player_args.pb.h"
#include "protocol/account-recovery/dissociate_account_from_player_args.pb.h"
#include "protocol/account-recovery/get_game_center_accounts_args.pb.h"
#include "protocol/account-recovery/get_player_by_provider_args.pb.h"
#include "protocol/account-recovery/get_player_providers_response.pb.h"
#include "protocol/account-recovery/multiple_game_center_accounts.pb.h"
#include "protocol/account-recovery/player_info_response.pb.h"
#include "protocol/account-recovery/simple_response.pb.h"
#include "protocol/account_recovery.pb.h"
#include "protocol/cluster/hooks/protos/intermediate.pb.h"
#include "protocol/routes/account_recovery.h"
#include "server/accounts.h"
#include "server/handlers/account_recovery/new_sign_in.h"
#include "server/records/account.pb.h"
#include "server/route.h"

// Accounts that can be found again through a sign-in provider. This server can't ask the providers whether a token is
// genuine. So the first token that comes with an identity becomes its password: only who has it gets in.

namespace server {
namespace {

// The game reports a failure for each other name that it finds among a player's providers.
constexpr std::string_view Providers[] = {"appleid",    "deviceid",   "dummy",          "facebook",
                                          "gamecenter", "googleplay", "signinwithapple"};

// Hashing turns a user id of whatever length and characters into a plain document name. The line
// feed keeps the parts apart: without it, "ab" with "c" would give the same name as "a" with "bc".
std::string DocumentOf(const std::string& provider, const std::string& userId) {
    return "identities/" + engine::ToHex(engine::Sha1(provider + "\n" + userId));
}

// Test accounts are off unless the settings turn them on: a missing "AllowTestAccounts" counts as
// false.
void RequireIdentity(const RouteContext& context, const std::string& provider, const std::string& userId) {
    Require(std::ranges::find(Providers, provider) != std::end(Providers), "No provider " + provider);
    Require(provider != "dummy" || context.Settings().value("AllowTestAccounts", false),
            "This server allows no test accounts");
    Require(!userId.empty(), "An identity needs a user");
}

// The account that the identity leads to; empty when there is none.
std::string FindOwner(RouteContext& context, const std::string& provider, const std::string& userId,
                      const std::string& token) {
    // An identity that nobody has linked is no failure, and its token isn't looked at: there is
    // nothing yet to compare it with.
    Document* identity = context.Documents().Find(DocumentOf(provider, userId));
    if (!identity) return {};
    const auto& owner = identity->Get<records::IdentityOwner>();
    // A wrong token ends the request instead of giving an empty result. Otherwise
    // associateAccountToPlayer would take the identity for a free one and link it anew.
    if (owner.token_hash() != HashOfSecret(token)) throw Refusal{"401", "The sign-in token is not valid"};
    // The document may name an account that is gone. The identity then counts as free, though only
    // for the token that it was linked with.
    return context.HasAccount(owner.player_id()) ? owner.player_id() : "";
}

// Goes backwards because deleting an entry moves the later ones down. The document goes first,
// since its name is worked out from the entry's user id. Without an entry for the provider,
// nothing happens.
void Unlink(RouteContext& context, const std::string& playerId, const std::string& provider) {
    auto& identities = *context.Account(playerId).Get<records::Credentials>().mutable_identities();
    for (int i = identities.size() - 1; i >= 0; --i) {
        if (identities[i].provider() != provider) continue;
        context.Documents().Delete(DocumentOf(provider, identities[i].user_id()));
        identities.DeleteSubrange(i, 1);
    }
}

// Leaves the player one identity for each provider, as the old one is unlinked first. If another
// account holds this identity, the caller has to unlink it there before: an entry left behind
// would let a later Unlink of that account delete the document that now leads to this player.
void Link(RouteContext& context, const std::string& provider, const std::string& userId, const std::string& token) {
    Unlink(context, context.PlayerId(), provider);
    auto& identity = *context.Own<records::Credentials>().add_identities();
    identity.set_provider(provider);
    identity.set_user_id(userId);
    Document& document = context.Documents().Open(DocumentOf(provider, userId));
    document.Get<records::IdentityOwner>().set_player_id(context.PlayerId());
    document.Get<records::IdentityOwner>().set_token_hash(HashOfSecret(token));
}

// What the player has to know to choose between the accounts, and the key to the one found.
protos::PlayerInfoResponse Describe(RouteContext& context, const std::string& playerId) {
    protos::PlayerInfoResponse info;
    // No owner gives an answer without a player id, not a refusal.
    if (playerId.empty()) return info;
    Document& account = context.Account(playerId);
    const protos::DataPlayer& player = account.Get<protos::AuthenticatePayload>().dataplayer();
    protos::RecoveredAccountAdditionalPayload summary;
    summary.set_username(player.username());
    summary.set_campaignstageid(player.campaignstageid());
    protos::v1::Intermediate payload;
    payload.add_values()->PackFrom(summary);

    info.set_player_id(playerId);
    // Whoever finds the account that they are playing already gets no further token for it.
    if (playerId != context.PlayerId()) info.set_player_access_token(IssueToken(context, playerId));
    info.set_additional_payload(payload.SerializeAsString());
    return info;
}

}  // namespace

// Only the hash of the token made from the phrase is stored, so the phrase can't be read from the
// records later: the returned value is the one chance to show it.
SignIn MakeNewSignIn(RouteContext& context) {
    constexpr char provider[] = "googleplay";
    constexpr std::size_t length = 8;
    const SignIn made{engine::RandomGuid().substr(0, length), engine::RandomGuid().substr(0, length)};
    // Somebody else may know any of the old ones.
    for (const std::string_view old : Providers) Unlink(context, context.PlayerId(), std::string(old));
    Link(context, provider, made.Name, foundation::TokenOfPhrase(provider, made.Name, made.Phrase));
    return made;
}

const Serve<routes::GetPlayerByProvider> getPlayerByProvider([](RouteContext& context,
                                                                const protos::GetPlayerByProviderArgs& args) {
    // The provider and user are checked before the lookup; a valid identity without an owner gets
    // an empty description.
    RequireIdentity(context, args.provider_name(), args.provider_user_id());
    return Describe(context,
                    FindOwner(context, args.provider_name(), args.provider_user_id(), args.provider_user_token()));
});

const Serve<routes::GetGameCenterAccounts> getGameCenterAccounts([](RouteContext& context,
                                                                    const protos::GetGameCenterAccountsArgs& args) {
    // One token has to fit both ids: if either is linked with another token, the whole request is
    // refused. An id without an owner just leaves its half empty.
    const std::string& token = args.provider_user_token();
    protos::GameCenterAccounts answer;
    *answer.mutable_from_gcid() = Describe(context, FindOwner(context, "gamecenter", args.gcid(), token));
    *answer.mutable_from_team_id() = Describe(context, FindOwner(context, "gamecenter", args.team_id(), token));
    return answer;
});

// An identity that led to another account leads to this one from now on.
const Serve<routes::AssociateAccountToPlayer> associateAccountToPlayer(
    [](RouteContext& context, const protos::AssociateAccountToPlayerArgs& args) {
        const std::string& provider = args.provider_name();
        RequireIdentity(context, provider, args.provider_user_id());
        // FindOwner doesn't check the token of an unlinked identity, so an empty one would
        // otherwise become its password.
        Require(!args.provider_user_token().empty(), "An identity needs a token");
        // Has to come before Link, which overwrites the token's hash and the owner that are read
        // here.
        const std::string before = FindOwner(context, provider, args.provider_user_id(), args.provider_user_token());
        if (!before.empty()) Unlink(context, before, provider);
        Link(context, provider, args.provider_user_id(), args.provider_user_token());

        protos::AssociateAccountResponse answer;
        answer.set_player_id(context.PlayerId());
        return answer;
    });

const Serve<routes::GetPlayerProviders> getPlayerProviders([](RouteContext& context, const google::protobuf::Empty&) {
    protos::GetPlayerProvidersResponse answer;
    // Reads the player's own entries, which hold no token.
    for (const auto& identity : context.Own<records::Credentials>().identities()) {
        protos::Provider& provider = *answer.add_providers();
        provider.set_provider_name(identity.provider());
        provider.set_provider_id(identity.user_id());
    }
    return answer;
});

const Serve<routes::DissociateAccountFromPlayer> dissociateAccountFromPlayer(
    [](RouteContext& context, const protos::DissociateAccountFromPlayerArgs& args) {
        Require(args.player_id() == context.PlayerId(), "The account belongs to somebody else");
        // The provider's name needs no check: one that the player hasn't linked matches no entry.
        Unlink(context, context.PlayerId(), args.provider_name());
    });

}  // namespace server
