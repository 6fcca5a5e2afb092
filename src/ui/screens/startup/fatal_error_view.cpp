/*
 * Shows the path of the log file, three sorting offsets above the initial loading layer, and quits
 * the application on closing.
 */
#include "ui/screens/startup/fatal_error_view.h"

#include "engine/device/device.h"
#include "engine/views/element.h"

namespace ui {

ELEMENT(FatalErrorView, CanvasView, logFile, OnClose)

void FatalErrorView::Show(const std::string& logPath) {
    OverrideSortingOrder(ViewSortingOrder::InitialLoading + 3 * ViewSortingOrder::ViewSortingOffset);
    logFile->SetPlayerText(logPath);
}

void FatalErrorView::OnClose() {
    Device::Current().Platform().Quit();
}

}  // namespace ui
