/*
 * Keeps the options and the chosen index, and reports changes of the index.
 */
#include "engine/ui/gui/ComboBox.h"

namespace engine {

REGISTER_TYPE(ComboBox);

void ComboBox::ClearOptions() {
    m_options.clear();
    m_index = 0;
}

void ComboBox::AddOptions(std::span<const std::string> options) {
    m_options.insert(m_options.end(), options.begin(), options.end());
}

void ComboBox::SetIndex(int index) {
    // The max() comes last, so an empty list gives 0 and not -1.
    index = std::max(std::min(index, int(m_options.size()) - 1), 0);
    if (index == m_index) return;
    m_index = index;
    m_onChanged(index);
}

std::string_view ComboBox::ChosenText() const { return m_options.empty() ? std::string_view() : m_options[m_index]; }

}
