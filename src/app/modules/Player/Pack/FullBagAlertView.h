#pragma once

namespace FullBagAlertView {

/// Tells that the bag is full and offers to open it. Does nothing while that alert is shown.
void show();

}  // namespace FullBagAlertView
