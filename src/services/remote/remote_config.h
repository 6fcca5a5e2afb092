#pragma once

#include <any>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "base/json_fill.h"
#include "base/ordered_map.h"
#include "engine/core/cancellation.h"
#include "engine/core/event.h"
#include "services/network/secure_networking.h"

namespace services {

// One JSON document of settings that can change without a new build. It is downloaded at the start and after a long
// pause, and the last one is kept on the device. Include this in source files only.
class RemoteConfig {
public:
    using Query = SecureNetworking::Query;
    using HTTPClientGet = std::function<engine::Task<std::optional<SecureNetworking::Response>>(
        engine::HttpRequest, engine::CancellationToken)>;
    static constexpr std::string_view ApiVersion = "2.1.0";

    struct Service {
        std::string Url;  // without one nothing is downloaded
        std::string UserName = {}, Password = {};
        std::function<Query()> DescribeDevice = [] { return Query(); };
        HTTPClientGet Get = SecureNetworking::GetResponse;
    };

    // Downloads nothing yet, so that others can add their parameters first.
    explicit RemoteConfig(Service service);
    ~RemoteConfig();
    RemoteConfig(const RemoteConfig&) = delete;
    RemoteConfig& operator=(const RemoteConfig&) = delete;

    // A member of the current document (that of the one made last), as a record. The default serves when there is none
    // or it doesn't fit.
    template <class T>
    static T Get(std::string_view rootElement, T defaultValue = {}) {
        const std::any* const section = Section(rootElement, typeid(T), [](base::JsonValue json) {
            T record{};
            base::FillValue(json, record);
            return std::any(std::move(record));
        });
        return section && section->has_value() ? std::any_cast<T>(*section) : defaultValue;
    }

    // Unless one is under way.
    void Download();
    // The answer to a download that is under way is dropped, and another follows. The old document serves meanwhile.
    void ForceUpdate();
    // Sent with all later downloads, in place of what this module has set before.
    void SetCustomParameters(const std::string& module, Query parameters) { custom_[module] = std::move(parameters); }

    engine::Event<> DownloadStarted, DownloadFinished, DownloadFailed, Changed, ConfigUnchanged;

private:
    // Null without a document; empty without such a member.
    static const std::any* Section(std::string_view rootElement, const std::type_info& type,
                                   std::any (*read)(base::JsonValue));
    engine::Task<> Fetch();
    void UpdateLocalConfig(const std::string& document);

    Service service_;
    std::string document_;
    std::map<std::string, std::any, std::less<>> sections_;
    base::OrderedMap<std::string, Query> custom_;
    bool downloading_ = false, downloadAgain_ = false;
    double downloadTime_ = 0;
    engine::Subscription pause_;
    engine::CancellationSource life_;
    RemoteConfig* outer_;
};

}  // namespace services
