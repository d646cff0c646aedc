#include "ui/widgets/FActEvent.h"

namespace Lumora {

namespace {

bool Leads(const FSelectedPages& from, const FSelectedPages& to, const FPage& last, const FPage& current) {
    return current.IsValid() && (from.IsAnyPage() || (last.IsValid() && from.Contains(last.pageID))) &&
           (to.IsAnyPage() || to.Contains(current.pageID));
}

}  // namespace

bool FActEvent::TryInvoke(UWidget& widget, const FPage& last, const FPage& current, bool isInstant) {
    if (!enabledMethod || !Leads(condFrom, condTo, last, current)) return false;
    method.Invoke(widget, isInstant);
    return true;
}

bool FActEvent::TryReverseInvoke(UWidget& widget, const FPage& last, const FPage& current, bool isInstant) {
    if (!enabledReverseMethod || !Leads(condTo, condFrom, last, current)) return false;
    reverseMethod.Invoke(widget, isInstant);
    return true;
}

}  // namespace Lumora
