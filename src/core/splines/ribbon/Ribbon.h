#pragma once
#include "core/splines/ribbon/BakedRibbons.h"
#include "core/splines/ribbon/EditableRibbon.h"

namespace Quovell {

ENUMERATION(RibbonVariantType, Editable, Inert, Segmented)

// Refers to a ribbon that can exist in three forms: as an EditableRibbon, an InertRibbon and a SegmentedRibbon.
// SetRibbon chooses the form that is used.
class Ribbon : public Component {
public:
    Ref<IRibbon> GetRibbon() const;
    // Returns the ribbon on this component's object or below it. If there is none, creates an EditableRibbon with
    // lookup tables of `lutCount` entries (0 for the default size).
    IRibbon& InitialiseRibbon(int lutCount);
    // Replaces the active ribbon by `ribbon`. The old ribbon notifies its OnRibbonTypeChanged listeners, so that they
    // can switch to the new ribbon.
    void SetRibbon(Ref<IRibbon> ribbon);

private:
    Ref<EditableRibbon> m_editableRibbon;
    Ref<InertRibbon> m_inertRibbon;
    Ref<SegmentedRibbon> m_segmentedRibbon;
    RibbonVariantType m_activeRibbonType = RibbonVariantType::Editable;

    DESCRIBE(Ribbon, Component, m_editableRibbon, m_inertRibbon, m_segmentedRibbon, m_activeRibbonType)
};

}
