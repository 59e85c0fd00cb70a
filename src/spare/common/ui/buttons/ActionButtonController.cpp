/*
 * Activates a button's root to show it, but hides it through its QVPop; a root without one stays
 * as it is.
 */
#include "spare/common/ui/buttons/ActionButtonController.h"
#include "common/ui/motion/QVPop.h"

REGISTER_TYPE(ActionButtonController);

void ActionButtonController::Show(Ref<Object> root, bool shown) {
    if (!root) return;
    if (shown) root->SetActive(true);
    else if (const Ref<QVPop> pop = root->Find<QVPop>()) pop->UnPop();
}
