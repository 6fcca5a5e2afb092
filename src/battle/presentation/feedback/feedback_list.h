#pragma once

#include <string>
#include <vector>

#include "battle/presentation/feedback/feedback_controller.h"

namespace battle::FeedbackList {

/// The feedbacks that battles can ask for, with one for each of these keys: a key that names no file gets a plain one.
/// See assets/data/feedbacks.json.
std::vector<FeedbackController::FeedBack> For(const std::vector<std::string>& keys);

}  // namespace battle::FeedbackList
