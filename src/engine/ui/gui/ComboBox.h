#pragma once
#include "engine/scene/CallbackList.h"
#include "engine/scene/Component.h"

namespace engine {

// A list of texts of which one is chosen. A DeveloperPanel shows it.
class ComboBox final : public Component {
public:
    std::span<const std::string> Options() const { return m_options; }
    void ClearOptions(); // the index is 0 again, and nobody is told
    void AddOptions(std::span<const std::string> options);

    int Index() const { return m_index; }
    void SetIndex(int index);            // held within the list
    std::string_view ChosenText() const; // empty without options

    CallbackList<int>& OnChanged() { return m_onChanged; } // also when code sets another index

private:
    std::vector<std::string> m_options;
    CallbackList<int> m_onChanged;

    int m_index = 0;

    DESCRIBE(ComboBox, Component, m_options, m_onChanged)
};

}
