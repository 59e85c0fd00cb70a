/*
 * Keeps one reference for each form of a ribbon, and a type value that selects the one callers
 * get. SetRibbon stores a ribbon in the field that fits it, moves the selection and then tells the
 * former ribbon about its successor. GetRibbon follows the selection, and InitialiseRibbon
 * provides a first ribbon.
 */
#include "core/splines/ribbon/Ribbon.h"
#include "core/logging/QVOutput.h"

namespace Quovell {

REGISTER_TYPE(Ribbon);

Ref<IRibbon> Ribbon::GetRibbon() const {
    switch (m_activeRibbonType) {
    case RibbonVariantType::Editable: return m_editableRibbon;
    case RibbonVariantType::Inert: return m_inertRibbon;
    case RibbonVariantType::Segmented: return m_segmentedRibbon;
    }
    throw std::out_of_range("m_activeRibbonType");
}

IRibbon& Ribbon::InitialiseRibbon(int lutCount) {
    if (const Ref<IRibbon> existing = GetObject().FindBelow<IRibbon>()) return *existing;
    m_editableRibbon = Object::Make(Name() + "_Ribbon", GetObject()).Add<EditableRibbon>();
    // A ribbon that already existed has been returned above unchanged, so `lutCount` affects only
    // a new one.
    if (lutCount > 0) m_editableRibbon->SetLUTCount(lutCount);
    return *m_editableRibbon;
}

void Ribbon::SetRibbon(Ref<IRibbon> ribbon) {
    if (!ribbon) return;
    // Read the old ribbon before keepAs changes the field and the type. Otherwise, when one
    // EditableRibbon replaces another, the new one would be notified about itself.
    const Ref<IRibbon> former = GetRibbon();
    const auto keepAs = [&]<class Variant>(Ref<Variant>& field, RibbonVariantType type) {
        if (!ribbon.As<Variant>()) return false;
        field = ribbon.As<Variant>();
        m_activeRibbonType = type;
        return true;
    };
    using enum RibbonVariantType;
    if (!keepAs(m_editableRibbon, Editable) && !keepAs(m_inertRibbon, Inert) && !keepAs(m_segmentedRibbon, Segmented))
        QVOutput::LogError("Attempting to set unsupported ribbon type");
    if (former) former->UpdateRibbonType(*ribbon);
}

}
