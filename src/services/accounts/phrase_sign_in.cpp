#include "services/accounts/phrase_sign_in.h"

#include <set>

#include "analytics/services/facebook_wrapper.h"
#include "base/letters.h"
#include "foundation/util/phrase_token.h"
#include "foundation/util/text_case.h"
#include "services/accounts/facebook_provider.h"
#include "services/accounts/google_play_games_provider.h"

namespace services {
namespace {

// Until 2026-12-27 only the letters A to Z were folded, so "Özil", "ÖZIL" and "özil" were different names.
std::set<std::string> FormerNames(const std::string& typed) {
    std::set<std::string> names;
    for (const std::string& name :
         {typed, foundation::ToLower(typed), foundation::ToTitle(typed), foundation::ToUpper(typed)}) {
        names.insert(base::ToLower(name));
    }
    names.erase(foundation::FoldCase(typed));
    return names;
}

// One service's signed-in user, for this run of the game.
class PhraseSession {
public:
    explicit PhraseSession(std::string service) : service_(std::move(service)) {}
    ~PhraseSession() { life_.Cancel(); }

    // Afterwards there is a user unless the player has declined, or there is an error.
    void SignIn(std::function<void(const std::string& error)> done) {
        if (User) return done({});
        if (!SignInWindow::Current()) return done("There is no window to sign in with");
        const auto asking = SignInWindow::Current()();
        asking.Then([this, asking, done = std::move(done), life = life_.Token()] {
            if (life.IsCancelled()) return;
            if (asking.IsFaulted()) return done("The window to sign in with has failed");
            if (asking.Succeeded() && asking.Result()) User = UserOf(*asking.Result());
            done({});
        });
    }

    std::optional<PlayerInfoFromProvider> User;

private:
    PlayerInfoFromProvider UserOf(const SignInWindow::Typed& typed) const {
        const auto named = [&](const std::string& name) {
            return PlayerInfoFromProvider{name, foundation::TokenOfPhrase(service_, name, typed.Phrase)};
        };
        // Keyboards of phones begin with a capital by themselves.
        PlayerInfoFromProvider user = named(foundation::FoldCase(typed.Name));
        for (const std::string& name : FormerNames(typed.Name)) user.Former.push_back(named(name));
        return user;
    }

    std::string service_;
    engine::CancellationSource life_;
};

// All but the sign-in is the library that analytics has started.
class FacebookStandIn final : public IFacebookSdk {
public:
    bool IsInitialized() const override { return isInitialized_; }
    void Init(std::function<void()> onInitComplete) override {
        analytics::FacebookWrapper::Init();
        isInitialized_ = true;
        onInitComplete();
    }
    void ActivateApp() override { analytics::FacebookWrapper::Resume(); }
    void SetAdvertiserTrackingEnabled(bool enabled) override {
        analytics::FacebookWrapper::SetTrackingConsent(enabled);
    }
    bool IsLoggedIn() const override { return session_.User.has_value(); }
    std::optional<PlayerInfoFromProvider> CurrentAccessToken() const override { return session_.User; }
    void LogInWithReadPermissions(const std::vector<std::string>&, LoginCallback callback) override {
        session_.SignIn([this, callback](const std::string& error) {
            if (session_.User) return callback(LoginResult{.AccessToken = *session_.User, .RawResult = "signed in"});
            callback(LoginResult{.Error = error, .Cancelled = error.empty()});
        });
    }
    void LogOut() override { session_.User.reset(); }

private:
    PhraseSession session_{"facebook"};
    bool isInitialized_ = false;
};

class PlayGamesStandIn final : public IPlayGamesSdk {
public:
    // The one token that it can make serves every configuration, and it keeps no log.
    void Activate(const PlayGamesClientConfiguration&, bool) override {}
    void Authenticate(std::function<void(bool, const std::string&)> callback) override {
        session_.SignIn([this, callback](const std::string& error) {
            callback(IsAuthenticated(), IsAuthenticated() || !error.empty() ? error : Cancelled);
        });
    }
    bool IsAuthenticated() const override { return session_.User.has_value(); }
    User LocalUser() const override {
        const PlayerInfoFromProvider user = session_.User.value_or(PlayerInfoFromProvider{});
        return {user.Id, user.Id, user.Token, user.Former};
    }
    void SignOut() override { session_.User.reset(); }

private:
    PhraseSession session_{"googleplay"};
};

}  // namespace

std::shared_ptr<IFacebookSdk> MakeFacebookStandIn() {
    return std::make_shared<FacebookStandIn>();
}

std::unique_ptr<IPlayGamesSdk> MakePlayGamesStandIn() {
    return std::make_unique<PlayGamesStandIn>();
}

}  // namespace services
