#pragma once

#include <map>
#include <memory>
#include <typeindex>

#include "ui/framework/flows/forest_run_flow.h"
#include "ui/framework/flows/reward_flow.h"

namespace ui {

class ContextualOffersFlow;
class VcPresentFlow;

// Has one of each flow, made when it is first asked for.
class UIFlow {
public:
    explicit UIFlow(UIContext& context) : context_(context) {}

    RewardFlow& Reward() { return Get<RewardFlow>(); }
    ForestRunFlow& ForestRun() { return Get<ForestRunFlow>(); }
    // These two are defined beside the screens that they open; callers include their headers.
    template <class Flow = ContextualOffersFlow>
    Flow& ContextualOffers() {
        return Get<Flow>();
    }
    template <class Flow = VcPresentFlow>
    Flow& VcPresent() {
        return Get<Flow>();
    }

private:
    template <class Flow>
    Flow& Get() {
        std::unique_ptr<BaseFlow>& flow = flows_[typeid(Flow)];
        if (!flow) flow = std::make_unique<Flow>(context_);
        return static_cast<Flow&>(*flow);
    }

    UIContext& context_;
    std::map<std::type_index, std::unique_ptr<BaseFlow>> flows_;
};

}  // namespace ui
