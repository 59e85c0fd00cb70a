#pragma once
#include "core/splines/ribbon/BakedRibbons.h"
#include "core/splines/ribbon/EditableRibbon.h"

namespace Quovell {

ENUMERATION(RibbonVariantType, Editable, Inert, Segmented)

// Holds the variants of one ribbon, and knows which of them counts.
class Ribbon : public Component {
public:
    Ref<IRibbon> GetRibbon() const;
    // The first variant on or below its object; else a new editable one, with tables of this size if it is above 0.
    IRibbon& InitialiseRibbon(int lutCount);
    // The variant that counted before is told of it.
    void SetRibbon(Ref<IRibbon> ribbon);

private:
    Ref<EditableRibbon> m_editableRibbon;
    Ref<InertRibbon> m_inertRibbon;
    Ref<SegmentedRibbon> m_segmentedRibbon;
    RibbonVariantType m_activeRibbonType = RibbonVariantType::Editable;

    DESCRIBE(Ribbon, Component, m_editableRibbon, m_inertRibbon, m_segmentedRibbon, m_activeRibbonType)
};

}
