#pragma once

#include <memory>
#include <string>

#include "engine/core/task.h"

namespace services {

enum class ReviewErrorCode { NoError, ErrorRequestingFlow, ErrorLaunchingFlow, PlayStoreNotFound };

// The store's own dialog for rating the game. What the player did there is never told.
class IReviewManager {
public:
    struct Request {
        ReviewErrorCode Error = ReviewErrorCode::NoError;
        std::string ReviewInfo{};
    };

    virtual ~IReviewManager() = default;
    virtual engine::Task<Request> RequestReviewFlow() = 0;
    virtual engine::Task<ReviewErrorCode> LaunchReviewFlow(std::string reviewInfo) = 0;
};

// Stands in for that dialog with the game's page in the store.
std::shared_ptr<IReviewManager> MakeStorePageReview();

// Errors go to the crash reports' log alone.
engine::Task<> DisplayGoogleRating(std::shared_ptr<IReviewManager> manager = MakeStorePageReview());

}  // namespace services
