#pragma once

#include <string>

#include "ui/framework/flows/base_flow.h"

namespace ui {

// Puts offers in front of the player at a fitting moment. Each run tells whether it has shown any; one that is started
// while another is under way is cancelled.
class ContextualOffersFlow final : public BaseFlow {
public:
    using BaseFlow::BaseFlow;

    Task<bool> TryShowNewContextualOffers() { return TryShowContextualOffers(Mode::OnlyNew); }
    Task<bool> TryShowAnyContextualOfferIfThereIsNoNewOffers() {
        return TryShowContextualOffers(Mode::OnlyIfNoneIsNew);
    }
    Task<bool> TryShowAnyContextualDealOrPackOffer() { return TryShowContextualOffers(Mode::Any); }
    bool IsRunning() const { return locker_.IsLocked(); }

private:
    enum class Mode { OnlyNew, OnlyIfNoneIsNew, Any };
    // Of one kind of offer.
    struct Offers {
        bool IsDue(Mode mode) const {
            return Exist && (mode == Mode::Any || (mode == Mode::OnlyNew) != FirstNew.empty());
        }

        bool Exist = false;
        std::string FirstNew = {};  // empty when the player has seen them all
    };

    Task<bool> TryShowContextualOffers(Mode mode);
    bool IsAnnouncementDue(const std::string& sectionId) const;
    Offers GetDeals(const std::string& sectionId) const;
    Offers GetPackOffers() const;
    Task<bool> CheckContextualOffers(Mode mode);
    Task<bool> Announce(ScreenTask<> making);
};

}  // namespace ui
