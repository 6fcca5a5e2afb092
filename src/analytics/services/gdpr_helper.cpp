/*
 * Answers whether the player must be asked for consent and what was answered, through an
 * exchangeable plugin. Initialize starts the plugin given to UsePlugin, or a local one built on
 * the device's region and settings; until then queries return false or ConsentUnknown. News from a
 * plugin comes in as text, is checked, and goes out as events.
 */
#include "analytics/services/gdpr_helper.h"

#include <algorithm>
#include <string_view>

#include "engine/device/device.h"
#include "foundation/util/text_case.h"

namespace analytics {
namespace {

constexpr const char* AnswerKey = "analytics-consent";

// Where players have to be asked: the European Economic Area, Switzerland and the United Kingdom.
constexpr std::string_view ConsentRegions[] = {"AT", "BE", "BG", "CH", "CY", "CZ", "DE", "DK", "EE", "ES", "FI",
                                               "FR", "GB", "GR", "HR", "HU", "IE", "IS", "IT", "LI", "LT", "LU",
                                               "LV", "MT", "NL", "NO", "PL", "PT", "RO", "SE", "SI", "SK"};

class LocalConsentPlugin final : public IConsentPlugin {
public:
    void Init() override {}
    // Only a player in a listed region with ConsentUnknown is asked; elsewhere the status is
    // ConsentNotApplicable.
    bool ShouldAskForConsent() override { return GetCurrentConsentStatus() == GDPRConsentStatus::ConsentUnknown; }
    void GrantConsent() override {
        engine::Settings& settings = engine::Device::Current().Settings();
        settings.SetInt(AnswerKey, static_cast<std::int32_t>(GDPRConsentStatus::ConsentGranted));
        settings.Save();
        // "2" is ConsentGranted as text; the answer is already saved when the listeners hear of
        // it.
        GDPRHelper::OnConsentResolved("2");
    }
    bool UserIsInGDPRCountry() override {
        const std::string& region = engine::Device::Current().Info().region;
        // The match is exact: "DE" is found, "de" or an empty region is not.
        return std::find(std::begin(ConsentRegions), std::end(ConsentRegions), region) != std::end(ConsentRegions);
    }
    GDPRConsentStatus GetCurrentConsentStatus() override {
        // The region comes first, so a stored answer counts only while the region is a listed one.
        if (!UserIsInGDPRCountry()) return GDPRConsentStatus::ConsentNotApplicable;
        return static_cast<GDPRConsentStatus>(engine::Device::Current().Settings().Int(AnswerKey));
    }
};

std::unique_ptr<IConsentPlugin> plugin;
// While this is true, plugin is not null; the queries below rely on it.
bool consentStarted = false;

}  // namespace

void GDPRHelper::UsePlugin(std::unique_ptr<IConsentPlugin> replacement) {
    plugin = std::move(replacement);
    // The new plugin has not had its Init yet, so Initialize must run again.
    consentStarted = false;
}

void GDPRHelper::Initialize() {
    if (consentStarted) return;
    if (!plugin) plugin = std::make_unique<LocalConsentPlugin>();
    plugin->Init();
    consentStarted = true;
}

bool GDPRHelper::Initialized() {
    return consentStarted;
}
bool GDPRHelper::ShouldAskForConsent() {
    return consentStarted && plugin->ShouldAskForConsent();
}
bool GDPRHelper::UserIsInGDPRCountry() {
    return consentStarted && plugin->UserIsInGDPRCountry();
}

GDPRConsentStatus GDPRHelper::GetCurrentConsentStatus() {
    return consentStarted ? plugin->GetCurrentConsentStatus() : GDPRConsentStatus::ConsentUnknown;
}

void GDPRHelper::GrantConsent() {
    if (consentStarted) plugin->GrantConsent();
}

void GDPRHelper::OnConsentResolved(std::string_view status) {
    // Keeps the cast within the enum: "3" passes, "4", "12" and an empty text don't.
    if (status.size() != 1 || status[0] < '0' || status[0] > '3') return;
    OnConsentResolvedAction().Raise(static_cast<GDPRConsentStatus>(status[0] - '0'));
}

void GDPRHelper::OnShouldAskForConsentUpdated(std::string_view shouldAsk) {
    const std::string text = foundation::ToLower(shouldAsk);
    if (text == "true" || text == "false") OnShouldAskForConsentUpdatedAction().Raise(text == "true");
}

engine::Event<GDPRConsentStatus>& GDPRHelper::OnConsentResolvedAction() {
    static engine::Event<GDPRConsentStatus> resolved;
    return resolved;
}

engine::Event<bool>& GDPRHelper::OnShouldAskForConsentUpdatedAction() {
    static engine::Event<bool> updated;
    return updated;
}

}  // namespace analytics
