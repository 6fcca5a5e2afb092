#include "battle/presentation/visuals/feedback_holder.h"

#include "engine/scene/node.h"

namespace battle {

void FeedbackHolder::Attach(engine::Node& child) {
    formerParent_ = child.Parent();
    child.SetParent(teamRoot_.Get());
    child.SetPosition({});
    child.SetRotation({});
    vfx_ = &child;
}

// An effect that has gone back to its pool belongs to whoever gets it next.
bool FeedbackHolder::IsAttached() const {
    return vfx_ && vfx_->Parent() == teamRoot_.Get();
}

void FeedbackHolder::SetPosition(engine::Vec3 position) {
    if (IsAttached()) vfx_->SetPosition(position);
}

void FeedbackHolder::Detach(engine::Node*) {
    if (IsAttached()) vfx_->SetParent(formerParent_.Get(), true);
}

}  // namespace battle
