/*
 * Asks for a rating in two awaited steps: a request yields a string, and the launch takes that
 * string. The manager built here fills it with a store link carrying the app's id, then opens that
 * link. An error at either step is logged under that step's name and isn't returned to the caller.
 */
#include "services/review/in_app_review.h"

#include "analytics/services/observability_wrapper.h"
#include "engine/device/device.h"

namespace services {
namespace {

class StorePageReview final : public IReviewManager {
public:
    engine::Task<Request> RequestReviewFlow() override {
        co_return Request{.ReviewInfo = "market://details?id=" + engine::Device::Current().Info().appId};
    }
    engine::Task<ReviewErrorCode> LaunchReviewFlow(std::string reviewInfo) override {
        engine::Device::Current().Platform().OpenLink(reviewInfo);
        co_return ReviewErrorCode::NoError;
    }
};

void LogReviewError(const std::string& operation, ReviewErrorCode error) {
    // Indexed by the enum's value, so it must keep the order of ReviewErrorCode:
    // ErrorLaunchingFlow is 2 and picks the third name.
    constexpr const char* Names[] = {"NoError", "ErrorRequestingFlow", "ErrorLaunchingFlow", "PlayStoreNotFound"};
    analytics::ObservabilityWrapper::Log("DisplayGoogleRating - " + operation +
                                         " error found: " + Names[static_cast<int>(error)]);
}

}  // namespace

std::shared_ptr<IReviewManager> MakeStorePageReview() {
    return std::make_shared<StorePageReview>();
}

// Taking the pointer by value keeps the manager alive in the coroutine's frame while it is
// suspended.
engine::Task<> DisplayGoogleRating(std::shared_ptr<IReviewManager> manager) {
    const auto requesting = manager->RequestReviewFlow();
    const IReviewManager::Request request = co_await requesting;
    if (request.Error != ReviewErrorCode::NoError) co_return LogReviewError("requestFlowOperation", request.Error);
    const auto launching = manager->LaunchReviewFlow(request.ReviewInfo);
    const ReviewErrorCode error = co_await launching;
    if (error != ReviewErrorCode::NoError) LogReviewError("launchFlowOperation", error);
}

}  // namespace services
