#pragma once
#include "engine/scene/CallbackList.h"
#include "engine/scene/Component.h"

namespace engine {

// A list of options, of which one is chosen. A DeveloperPanel shows it.
class ComboBox final : public Component {
public:
    std::span<const std::string> Options() const { return m_options; }
    void ClearOptions(); // removes all options and sets Index() to 0, without calling OnChanged()
    void AddOptions(std::span<const std::string> options);

    int Index() const { return m_index; }
    void SetIndex(int index);            // clamped to the list
    std::string_view ChosenText() const; // empty if there are no options

    CallbackList<int>& OnChanged() { return m_onChanged; } // also called when code changes the index

private:
    std::vector<std::string> m_options;
    CallbackList<int> m_onChanged;

    int m_index = 0;

    DESCRIBE(ComboBox, Component, m_options, m_onChanged)
};

}
