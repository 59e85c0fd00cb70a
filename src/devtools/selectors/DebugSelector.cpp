#include "devtools/selectors/DebugSelector.h"

REGISTER_TYPE(DebugSelector);

void DebugSelector::Offer(ComboBox& box, std::span<const std::string> options, std::string_view chosen) {
    m_box = box;
    box.ClearOptions();
    box.AddOptions(options);
    if (const auto found = std::ranges::find(options, chosen); found != options.end())
        box.SetIndex(int(found - options.begin()));
    box.OnChanged().Add(Bind<&DebugSelector::OnChanged>(this));
}

void DebugSelector::OnDisable() {
    if (m_box) m_box->OnChanged().Remove(Bind<&DebugSelector::OnChanged>(this));
}
