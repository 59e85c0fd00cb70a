/*
 * Deactivates the object on each activation, either at once or from a routine in the next frame.
 */
#include "spare/common/ui/utilities/ObjectDisabler.h"

REGISTER_TYPE(ObjectDisabler);

void ObjectDisabler::OnEnable() {
    if (immediately) GetObject().SetActive(false);
    else StartRoutine(CallAfter(NextFrame(), [this] { GetObject().SetActive(false); }));
}
