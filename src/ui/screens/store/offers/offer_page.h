#pragma once

#include <string>

#include "ui/framework/i_view_controller_component.h"
#include "ui/framework/tab_view_controller.h"

namespace ui {

struct OfferPageInfo {
    std::string NameKey;        // of its tab
    std::string AnalyticsName;  // in the reports of its opening and closing
    std::string SectionId;      // counts as seen once the page was; may be empty
};

// What every page does when it comes and goes.
class OfferPageVisit final : public IViewControllerComponent {
public:
    OfferPageVisit(OfferPageInfo info, UIContext& context) : info_(std::move(info)), context_(context) {}

    std::string Name() const;
    void PresentImplementation() override;
    void DismissImplementation() override;

private:
    OfferPageInfo info_;
    UIContext& context_;
};

// The base of a page of the offers screen; T is the class of its view, which begins with a TabPage.
template <class T>
class OfferPage : public TabViewController<T> {
public:
    OfferPage(T& view, UIContext& context, OfferPageInfo info)
        : TabViewController<T>(view, context),
          visit_(this->template AddComponent<OfferPageVisit>(std::move(info), context)) {}

    std::string Name() const override { return visit_.Name(); }

private:
    const OfferPageVisit& visit_;
};

}  // namespace ui
