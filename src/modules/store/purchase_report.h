#pragma once

#include <string>

namespace modules::store {

// What the analytics learn of a purchase, whatever it is paid with: that it was attempted, and how it ended.
class PurchaseReport {
public:
    // Reports the attempt. The placement tells where in the game it is made.
    PurchaseReport(std::string productId, std::string placement);

    void Succeeded(bool convertedCurrencies) const;
    void Failed(const std::string& reason) const;

private:
    // What all events of a purchase tell.
    template <class Event>
    Event NewEvent() const;

    std::string productId_;
    std::string placement_;
    std::string purchaseId_;
};

}  // namespace modules::store
