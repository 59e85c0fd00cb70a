/*
 * Adds m_activePosition to the base position on enabling; disabling restores the base.
 */
#include "spare/common/ui/ornaments/MenuObjectMover.h"

REGISTER_TYPE(MenuObjectMover);

void MenuObjectMover::OnEnable() {
    if (!m_positionCached) m_basePosition = GetObject().LocalPosition();
    GetObject().SetLocalPosition(m_basePosition + m_activePosition);
}
